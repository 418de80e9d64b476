using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What the player does with the mouse on the map.
public partial class GScene
{
    /// <summary>Seconds between two changes of course while the button is held.</summary>
    private const double FirstCourse = 0.35, CourseSpan = 0.2;

    /// <summary>A skill is aimed with the pointer, whose clicks mean nothing else now.</summary>
    public bool IsAiming { get; set; }

    private const int ClickMark = 29;

    private static readonly int Sprites = Layers.Mask("Sprites");

    /// <summary>Who stands behind each other at one pixel.</summary>
    private static readonly RayHit[] _hits = new RayHit[64];

    private double _nextCourse;

    /// <summary>Pressed while frost or a web held him, or for a window that had just closed there, and held since: as soon as he can go, it counts
    /// where the pointer is by then.</summary>
    private bool _isPressAwaited;

    /// <summary>What a click means where the pointer is, a being or goods; null for the ground, and while the pointer is on something else.</summary>
    private object? _meant;

    /// <summary>Whom the mouse points at.</summary>
    public GSprite? Hovered => _meant as GSprite;

    /// <summary>Marks the place on the ground that the player has clicked, until the leader is there.</summary>
    public GDecoration? LeftMouseClickDeco { get; private set; }

    public bool LeftButtonDown => MovementControl.ByPointer;

    /// <summary>Once a frame: what the mouse does on the map.</summary>
    public void UpdateSelectedObject()
    {
        // Who fell on the run may let go before he gets up, and press something else. So may who sees the picture of the next land.
        if (!Input.IsButtonHeld(0) || UIPointer.pressedObject != null) MovementControl.ByPointer = false;
        _isPressAwaited &= Input.IsButtonHeld(0);
        _meant = null;
        if (Leader is not { VLife: > 0 } leader || !Global.MainCamera.Exists())
            return;
        // Nobody leads him who is asked something, looks at the options or sees a film.
        if (MovementControl.ByPointer && (UIManager.Instance.HasOpenQuestion || UIManager.Instance.Suppression.Has(SuppressedParts.Joystick)))
        {
            MovementControl.ByPointer = false;
            StopMoving(leader);
        }
        if (LeftMouseClickDeco != null && !StoryBoard.ContainStoryBoard(leader.RoleID) && !Global.Data.AutoTravel.IsWalk) HideClickMarker();
        // The lamp burns now, or nobody asks for more of it.
        if (Targets.Selected is { } chosen && (ArrivalAction.HasNoEffect(chosen) || Targets.IsLeftBehind(chosen))) Targets.Select(null);
        // The first of two quick clicks may have begun a talk, which the second one would end.
        var isOverScene = UIPointer.isOverScene && !IsAiming && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick) && leader.GetPlayerCameraCS() is not { IsTurningAway: true };
        if (isOverScene) _meant = MeantAt(Input.PointerPosition);
        var isHeld = Global.IsDongJieSprite(leader);
        // A click on what has just closed there leads him nowhere. Who holds the button wants to walk.
        if (Input.IsButtonDown(0) && UIPointer.hoveredObject == null && !UIPointer.isOverScene) (_isPressAwaited, _nextCourse) = (true, GameTime.Time + FirstCourse);
        if ((Input.IsButtonDown(0) || _isPressAwaited && !isHeld && GameTime.Time >= _nextCourse) && isOverScene)
        {
            _isPressAwaited = isHeld;
            // The first click on a foe only shows who that is. The next one strikes him, as any does in a fight.
            var strikes = Targets.IsInCombat || Hovered is { } again && again == Targets.Selected;
            HandleAS3MouseDownEvent(Input.PointerPosition);
            (MovementControl.ByPointer, _nextCourse) = (Hovered == null && SelectedGoodsPack == null, GameTime.Time + FirstCourse);
            if (strikes) StrikeSelected();
        }
        else if (Input.IsButtonDown(1) && isOverScene)
        {
            HandleAS3MouseDownEvent(Input.PointerPosition);
            // Whoever has missed his foe runs on.
            if (Hovered != null || SelectedGoodsPack != null) MovementControl.ByPointer = false;
            StrikeSelected();
        }
        if (MovementControl.ByPointer && PlayZone.MapTransition.IsOver && GameTime.Time >= _nextCourse && GroundAt(Input.PointerPosition) is { } place)
        {
            _nextCourse = GameTime.Time + CourseSpan;
            HideClickMarker(); // the pointer shows where he goes
            LinearMove(leader, FollowedPlace(leader, place), GActions.Run, noMouseHint: true);
        }
    }

    private void StrikeSelected()
    {
        if (SelectedSprite is { } foe && IsEnemy(foe)) AttackSelected();
    }

    /// <summary>The place of the map that is seen at a pixel. Nobody means one while the eye looks at a face or out over the land:
    /// there the ground reaches to the horizon.</summary>
    public static Point? GroundAt(Vector2 pixel) =>
        Global.Data.GameScene?.Leader?.GetPlayerCameraCS() is not { IsFocused: true }
        && Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, Layers.GroundMask, out var hit)
            ? new Point((int)(hit.Point.X * 100), (int)(hit.Point.Z * 100)) : null;

    /// <summary>The place that a skill is aimed at: who points at a foe's body means him, not the ground that is seen behind it.</summary>
    public Point? AimAt(Vector2 pixel) => MeantAt(pixel) is GSprite foe && IsEnemy(foe) ? foe.Coordinate : GroundAt(pixel);

    /// <summary>What a click at a pixel means: a being, goods, or null for the ground.</summary>
    private object? MeantAt(Vector2 pixel)
    {
        var first = OwnerAt(pixel);
        // Who stands on goods goes before them.
        if (first is GGoodsPack pack)
            foreach (var sprite in ObjectsManager.SpriteList.Values)
                if (sprite.SpriteType is GSpriteTypes.Other or GSpriteTypes.FakeRole && CanBeChosen(sprite) && CellOf(sprite.Coordinate) == CellOf(pack.Coordinate)) return sprite;
        return first;
    }

    /// <summary>The first at a pixel that a click can mean, a being or goods: whoever has fallen, and what nobody asks for, hides nothing that is behind it.
    /// Whoever stands in a villager's place keeps nobody from speaking to him, nor from a foe or a herb. A blow means the foe behind a friend.</summary>
    private object? OwnerAt(Vector2 pixel)
    {
        var count = Physics.RaycastAll(Global.MainCamera!.ScreenRay(pixel), 500, Sprites, _hits);
        var first = First(null);
        return first is GSprite { SpriteType: GSpriteTypes.Other } somebody ? First(somebody) ?? first : first;

        object? First(GSprite? before)
        {
            var found = (object?)null;
            var nearest = float.MaxValue;
            for (var i = 0; i < count; i++)
                if (_hits[i].Distance < nearest && OwnerOf(_hits[i]) is var owner && IsMeant(owner)) (found, nearest) = (owner, _hits[i].Distance);
            return found;

            bool IsMeant(object? owner) => owner switch
            {
                GGoodsPack => before == null,
                GSprite sprite => CanBeChosen(sprite) && (before == null || GoesBefore(sprite, before)),
                _ => false,
            };
        }
    }

    private bool GoesBefore(GSprite sprite, GSprite somebody) => sprite.SpriteType is GSpriteTypes.NPC or GSpriteTypes.Monster
        && (Global.GetTwoPointDistance(sprite.Coordinate, somebody.Coordinate) < OverlapRange || Input.IsButtonDown(1) && IsEnemy(sprite) && !IsEnemy(somebody));

    private static bool CanBeChosen(GSprite? sprite) => sprite is
    {
        TakesClicks: true,
        SpriteType: not GSpriteTypes.Leader,
        MonsterType: not (MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb)
    } && !Targeting.IsDead(sprite) && !HasExpired(sprite) && !ArrivalAction.HasNoEffect(sprite);

    private static object? OwnerOf(RayHit hit) => hit.Collider?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject;

    /// <summary>What the leader did by himself gives way to what the player wants of him.</summary>
    public void GiveWay()
    {
        AutoFight.Abandon();
        CancelAutoFindRoad(true);
        StopFollowTarget();
        AttackController.Cancel();
    }

    /// <summary>Marks the place that the leader goes to.</summary>
    public void ShowMouseLeftButtonUpEffect(Point place)
    {
        HideClickMarker();
        LeftMouseClickDeco = Global.GetDecoration(ClickMark, CenterOf(CellOf(place)));
    }

    private void HideClickMarker()
    {
        Global.RemoveObject(LeftMouseClickDeco, true);
        LeftMouseClickDeco = null;
    }
}
