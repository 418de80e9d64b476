using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Mouse input on the map.
public partial class GScene
{
    /// <summary>In seconds: how long the mouse button must be held before it steers the leader, and the time between two changes of
    /// course.</summary>
    private const double FirstSteerInterval = 0.35, SteerInterval = 0.2;

    /// <summary>Whether the player aims a skill with the mouse. Clicks have no other effect then.</summary>
    public bool IsAiming { get; set; }

    private const int ClickMarkerEffect = 29;

    private static readonly int SpriteLayer = Layers.Mask("Sprites");

    /// <summary>Buffer for all sprites that one ray hits.</summary>
    private static readonly RayHit[] _rayHits = new RayHit[64];

    private double _nextSteer;

    /// <summary>Whether a press of the mouse button still has to take effect, because the leader was frozen or a window had just closed
    /// there. If the button is still held when he can move, the press counts at the current mouse position.</summary>
    private bool _isPressPending;

    /// <summary>The sprite or loot under the mouse, or the gate whose name is there. Null for the ground, and while the mouse is over the
    /// interface.</summary>
    private object? _hoveredTarget;

    /// <summary>The sprite under the mouse.</summary>
    public GSprite? Hovered => _hoveredTarget as GSprite;

    /// <summary>The sprite under the mouse, or null if the mouse points only at its name. The name of this sprite takes priority where
    /// names overlap. If pointing at a name were enough, two names would keep changing places under the mouse.</summary>
    public GSprite? HoveredBody { get; private set; }

    /// <summary>Marker at the clicked place on the ground, until the leader arrives.</summary>
    public GDecoration? LeftMouseClickDeco { get; private set; }

    public bool LeftButtonDown => MovementControl.FollowsPointer;

    /// <summary>Handles the mouse on the map. Called once per frame.</summary>
    public void UpdateSelectedObject()
    {
        // Check this first, because the player may release the button while the leader is dead or a map loads.
        if (!Input.IsButtonHeld(0) || UIPointer.pressedObject != null) MovementControl.FollowsPointer = false;
        _isPressPending &= Input.IsButtonHeld(0);
        _hoveredTarget = HoveredBody = null;
        if (Leader is not { VLife: > 0 } leader || !Global.MainCamera.Exists())
            return;
        StopSteeringIfSuppressed(leader);
        if (LeftMouseClickDeco != null && !StoryBoard.ContainStoryBoard(leader.RoleID) && !Global.Data.AutoTravel.IsShortWalk)
            HideClickMarker();
        // Deselect a lamp or plant that no quest needs any more, and an enemy that was left behind.
        if (Targets.Selected is { } selected && (ArrivalAction.HasNoEffect(selected) || Targets.IsLeftBehind(selected)))
            Targets.Select(null);
        var isOverScene = IsPointerOverScene(leader);
        if (isOverScene)
        {
            var body = FindBody(Input.PointerPosition);
            _hoveredTarget = FindClickTarget(Input.PointerPosition, body);
            HoveredBody = _hoveredTarget == body ? Hovered : null;
        }
        HandleButtons(isOverScene, Global.IsDongJieSprite(leader));
        if (MovementControl.FollowsPointer && PlayZone.MapTransition.IsOver && GameTime.Time >= _nextSteer) RunToPointer(leader);
    }

    /// <summary>Stops the leader from following the mouse pointer when a question is shown or the joystick is suppressed, for example by a
    /// cutscene.</summary>
    private void StopSteeringIfSuppressed(GSprite leader)
    {
        if (!MovementControl.FollowsPointer
            || !UIManager.Instance.HasOpenQuestion && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick))
            return;
        MovementControl.FollowsPointer = false;
        StopMoving(leader);
    }

    /// <summary>Whether a click would count for the map. It does not while the camera turns to an NPC: the second of two quick clicks would
    /// end the dialog that the first one has started.</summary>
    private bool IsPointerOverScene(GSprite leader) => UIPointer.isOverScene && !IsAiming
        && !UIManager.Instance.Suppression.Has(SuppressedParts.Joystick) && leader.GetPlayerCameraCS() is not { IsTurningAway: true };

    private void HandleButtons(bool isOverScene, bool isFrozen)
    {
        // A click on a window that has just closed there does not move the leader, but a held button does.
        if (Input.IsButtonDown(0) && UIPointer.hoveredObject == null && !UIPointer.isOverScene)
        {
            _isPressPending = true;
            _nextSteer = GameTime.Time + FirstSteerInterval;
        }
        if (!isOverScene)
            return;
        if (Input.IsButtonDown(0) || _isPressPending && !isFrozen && GameTime.Time >= _nextSteer)
        {
            _isPressPending = isFrozen;
            HandleLeftPress();
        }
        else if (Input.IsButtonDown(1))
        {
            HandleAS3MouseDownEvent(Input.PointerPosition);
            // A right click that hits nothing does not stop the run.
            if (_hoveredTarget != null) MovementControl.FollowsPointer = false;
            AttackSelectedEnemy();
        }
    }

    private void HandleLeftPress()
    {
        // The first click on an enemy only selects it, and the next one attacks. In combat already the first click attacks.
        var isAttack = Targets.IsInCombat || Hovered is { } hovered && hovered == Targets.Selected;
        HandleAS3MouseDownEvent(Input.PointerPosition);
        MovementControl.FollowsPointer = _hoveredTarget == null;
        _nextSteer = GameTime.Time + FirstSteerInterval;
        if (isAttack) AttackSelectedEnemy();
    }

    private void RunToPointer(GSprite leader)
    {
        if (GroundAt(Input.PointerPosition) is not { } place)
            return;
        _nextSteer = GameTime.Time + SteerInterval;
        // No marker is needed, because the pointer itself shows the destination.
        HideClickMarker();
        LinearMove(leader, FindSteeringTarget(leader, place), GActions.Run, noMouseHint: true);
    }

    private void AttackSelectedEnemy()
    {
        if (SelectedSprite is { } enemy && IsEnemy(enemy)) AttackSelected();
    }

    /// <summary>Returns the ground position at a pixel, in cm; null if there is none. Also null while the camera is focused on a face or a
    /// view, where the ground would reach to the horizon.</summary>
    public static Point? GroundAt(Vector2 pixel) =>
        Global.Data.GameScene?.Leader?.GetPlayerCameraCS() is not { IsFocused: true }
        && Physics.Raycast(Global.MainCamera!.ScreenRay(pixel), 500, Layers.GroundMask, out var hit)
            ? new Point((int)(hit.Point.X * 100), (int)(hit.Point.Z * 100)) : null;

    /// <summary>Returns the position at which a skill is aimed. Pointing at an enemy means the enemy, not the ground behind it.</summary>
    public Point? FindAimPosition(Vector2 pixel) =>
        FindBody(pixel) is GSprite enemy && IsEnemy(enemy) ? enemy.Coordinate : GroundAt(pixel);

    /// <summary>Returns the sprite or loot that a click at this pixel selects, or the gate whose name is there; null for the
    /// ground.</summary>
    private object? FindClickTarget(Vector2 pixel) => FindClickTarget(pixel, FindBody(pixel));

    /// <param name="body">What <see cref="FindBody"/> returns for the pixel. The name of a gate, or the name or quest icon of an NPC, comes
    /// first, unless the body is closer to the camera or an enemy that is attacked. Behind an NPC's name only the right button attacks.
    /// Other players and loot never hide a name.</param>
    private object? FindClickTarget(Vector2 pixel, object? body)
    {
        var named = Nameplates.Instance?.FindNpcOrGateAt(pixel);
        if (named == null || named is GSprite npc && !IsClickable(npc))
            return body;
        if (body is not GSprite sprite || sprite.SpriteType == GSpriteTypes.Other)
            return named;
        // Otherwise a click in a fight could lead the hero out of it.
        var isAttack = IsEnemy(sprite) && (named is GTeleport || Input.IsButtonDown(1));
        return isAttack || DistanceToCamera(sprite) < DistanceToCamera(named) ? sprite : named;

        static float DistanceToCamera(IObject owner) =>
            Vector3.Distance(owner.The3DGameObject!.Transform.Position, Global.MainCamera!.Transform.Position);
    }

    /// <summary>Returns the clickable sprite or loot with its body at this pixel, or null.</summary>
    private object? FindBody(Vector2 pixel)
    {
        var first = FindFirstClickable(pixel);
        // A player who stands on loot is selected before the loot.
        if (first is GGoodsPack pack)
            foreach (var sprite in ObjectsManager.SpriteList.Values)
                if (sprite.SpriteType is GSpriteTypes.Other or GSpriteTypes.FakeRole && IsClickable(sprite)
                    && CellOf(sprite.Coordinate) == CellOf(pack.Coordinate))
                    return sprite;
        return first;
    }

    /// <summary>Returns the first clickable sprite or loot at a pixel. Another player does not hide an NPC, monster or plant at the same
    /// place. With the right button he does not hide an enemy either.</summary>
    private object? FindFirstClickable(Vector2 pixel)
    {
        var count = Physics.RaycastAll(Global.MainCamera!.ScreenRay(pixel), 500, SpriteLayer, _rayHits);
        var first = FindNearest(null);
        return first is GSprite { SpriteType: GSpriteTypes.Other } other ? FindNearest(other) ?? first : first;

        object? FindNearest(GSprite? previous)
        {
            var found = (object?)null;
            var nearest = float.MaxValue;
            for (var i = 0; i < count; i++)
                if (_rayHits[i].Distance < nearest && OwnerOf(_rayHits[i]) is var owner && IsCandidate(owner))
                {
                    found = owner;
                    nearest = _rayHits[i].Distance;
                }
            return found;

            bool IsCandidate(object? owner) => owner switch
            {
                GGoodsPack => previous == null,
                GSprite sprite => IsClickable(sprite) && (previous == null || HasPriorityOver(sprite, previous)),
                _ => false,
            };
        }
    }

    private bool HasPriorityOver(GSprite sprite, GSprite other) => sprite.SpriteType is GSpriteTypes.NPC or GSpriteTypes.Monster
        && (Global.GetTwoPointDistance(sprite.Coordinate, other.Coordinate) < OverlapRange
        || Input.IsButtonDown(1) && IsEnemy(sprite) && !IsEnemy(other));

    private static bool IsClickable(GSprite? sprite) => sprite is
    {
        TakesClicks: true,
        SpriteType: not GSpriteTypes.Leader,
        MonsterType: not (MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb)
    } && !Targeting.IsDead(sprite) && !HasExpired(sprite) && !ArrivalAction.HasNoEffect(sprite);

    private static object? OwnerOf(RayHit hit) => hit.Collider?.Host.GetComponentInParent<OwnerTypeManager>()?.OwnerObject;

    /// <summary>Ends the auto-fight, the route, following and all attacks, because the player wants something else.</summary>
    public void StopAutomaticActions()
    {
        AutoFight.StopAndKeepMoving();
        CancelAutoFindRoad(true);
        StopFollowTarget();
        AttackController.Cancel();
    }

    /// <summary>Marks the leader's destination on the ground.</summary>
    public void ShowMouseLeftButtonUpEffect(Point place)
    {
        HideClickMarker();
        LeftMouseClickDeco = Global.GetDecoration(ClickMarkerEffect, CenterOf(CellOf(place)));
    }

    private void HideClickMarker()
    {
        Global.RemoveObject(LeftMouseClickDeco, true);
        LeftMouseClickDeco = null;
    }
}
