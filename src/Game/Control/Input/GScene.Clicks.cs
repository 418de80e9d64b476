using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// Clicks on the map: select a sprite, walk to it, talk to it, or pick up loot.
public partial class GScene
{
    private const int MonsterClickedEvent = 1000121;

    /// <summary>In ms: faster clicks belong to one series.</summary>
    private const int MultiClickTime = 300;

    private const int NothingLeftText = 2500257;

    /// <summary>Ground position of the last click, in cm: that of the gate for a click on its name. The leader's position if no ground was
    /// hit.</summary>
    public Point CurDestinationPos { get; private set; }

    /// <summary>Time of the last click, in ms of <see cref="Global.GetFangZhiJiaSuTime"/>.</summary>
    public double LeftButtonClickTicks { get; private set; }

    /// <summary>Number of clicks in the current series after the first one.</summary>
    public int MuchClickNum { get; private set; }

    /// <summary>Handles a click on the map, at a position in window pixels. Ends everything that the leader does automatically.</summary>
    public void HandleAS3MouseDownEvent(Vector2 position)
    {
        if (Leader is not { } leader || !EnableChangMap || !Global.IsMainCamera || !Global.MainCamera.Exists())
            return;
        // A frozen leader can still choose another enemy, and goes on fighting.
        if (Global.IsDongJieSprite(leader) && FindClickTarget(position) is GSprite enemy && IsEnemy(enemy))
        {
            SelectSprite(enemy);
            return;
        }
        var place = FindClickTarget(position) is GTeleport gate ? gate.Coordinate : GroundAt(position);
        CurDestinationPos = place ?? leader.Coordinate;
        var now = Global.GetFangZhiJiaSuTime();
        MuchClickNum = now - LeftButtonClickTicks <= MultiClickTime ? MuchClickNum + 1 : 0;
        LeftButtonClickTicks = now;
        if (Global.HasRoute) Global.WatchSprite = null;
        StopAutomaticActions();
        HideClickMarker();
        if (leader.VLife > 0) HandleMouseDownPoint(leader, position, place);
    }

    /// <summary>The cursor for the sprite or loot under the mouse. For a gate it is the same as for the ground.</summary>
    public CursorKind HoverCursor => _hoveredTarget switch
    {
        GGoodsPack pack => CanPickUp(pack) ? CursorKind.Take : CursorKind.Forbidden,
        GSprite sprite when FindRefusalText(sprite) != 0 => CursorKind.Forbidden,
        GSprite sprite => ClickActionFor(sprite).Action switch
        {
            ExtActionTypes.EXTACTION_NPCDLG => CursorKind.Talk,
            ExtActionTypes.EXTACTION_NONE when IsEnemy(sprite) => CursorKind.Attack,
            _ => CursorKind.Hand,
        },
        _ => CursorKind.Arrow,
    };

    /// <summary>Selects the sprite or loot at a pixel. Returns false for bare ground and for the name of a gate.</summary>
    public bool HitIObject(Vector2 position)
    {
        var target = FindClickTarget(position);
        SelectedSprite = target as GSprite;
        SelectedGoodsPack = target as GGoodsPack;
        return target is GSprite or GGoodsPack;
    }

    private void HandleMouseDownPoint(GSprite leader, Vector2 position, Point? place)
    {
        if (!HitIObject(position))
        {
            PlayZone.HideAllFace_Proxy();
            SelectedOtherRoleSpriteList.Clear();
            if (place != null) GoTo(leader, place.Value);
        }
        else if (SelectedGoodsPack is { } pack)
        {
            if (GoodsPackNotify == null || OnLeaderPreMove())
                return;
            StopMoving(leader);
            PickUpLoot(leader, pack);
        }
        else ClickSprite(leader, SelectedSprite!);
    }

    private void ClickSprite(GSprite leader, GSprite sprite)
    {
        SetWatched(sprite);
        if (FindRefusalText(sprite) is not 0 and var refusal)
        {
            Super.HintMainText(LangVO.GetContent(refusal));
            return;
        }
        if (sprite.SpriteType == GSpriteTypes.Monster)
            UIEventCenter.Instance.Execute(MonsterClickedEvent, [sprite.ExtensionID, sprite.RoleID]);
        var arrivalAction = ClickActionFor(sprite);
        if (sprite.FakeRoleType == FakeRoleTypes.MuBei && Global.InCircle(sprite.Coordinate, leader.Coordinate, arrivalAction.Range))
            LeftButtonClickOnSprite?.Invoke(this,
                new SpriteNotifyEventArgs
                {
                    RoleID = FirstNpcID + sprite.ExtensionID,
                    SpriteType = GSpriteTypes.FakeRole,
                    ShowDlg = true,
                    ExtensionID = sprite.FakeRoleID
                });
        else if (arrivalAction != ArrivalAction.None) Approach(leader, sprite, arrivalAction, arrivalAction.Range);
        if (arrivalAction.Action != ExtActionTypes.EXTACTION_CAIJI) NotifyClicked(sprite);
    }

    /// <summary>Returns the id of the text that tells why a click on this sprite does nothing; 0 if it does something.</summary>
    private static int FindRefusalText(GSprite sprite) => !HasLootLeft(sprite) ? NoLootLeftText
        : sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsZhuoZiCaiJiNPC: true } table
            && !(CommonFacade.GetCaiCount?.Invoke(table.ID) > 0) ? NothingLeftText : 0;

    private static ArrivalAction ClickActionFor(GSprite sprite) =>
        IsSelfMonster(sprite, Global.Data.SystemMonsters.GetValueOrDefault(sprite.RoleID), Global.Data.roleData)
            ? ArrivalAction.None : ArrivalAction.For(sprite);
}
