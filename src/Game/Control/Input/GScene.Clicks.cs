using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What a click on somebody means: to choose him, to go to him, to speak to him.
public partial class GScene
{
    private const int MonsterClickedEvent = 1000121;

    /// <summary>Milliseconds between clicks that belong together.</summary>
    private const int MultiClickTime = 300;

    private const int NothingLeftText = 2500257;

    /// <summary>The place on the ground under the last click.</summary>
    public Point CurDestinationPos { get; private set; }

    /// <summary>When the player has clicked last, on the clock that never goes back.</summary>
    public double LeftButtonClickTicks { get; private set; }

    /// <summary>How many clicks have followed each other at once.</summary>
    public int MuchClickNum { get; private set; }

    /// <summary>A click on the map, in pixels of the window. What the leader did by himself ends.</summary>
    public void HandleAS3MouseDownEvent(Vector2 position)
    {
        if (Leader is not { } leader || !EnableChangMap || !Global.IsMainCamera || !Global.MainCamera.Exists())
            return;
        // Whom frost or a web holds may choose another foe, and fights on.
        if (Global.IsDongJieSprite(leader) && FindClickTarget(position) is GSprite foe && IsEnemy(foe))
        {
            SelectSprite(foe);
            return;
        }
        var place = GroundAt(position);
        CurDestinationPos = place ?? leader.Coordinate;
        var now = Global.GetFangZhiJiaSuTime();
        MuchClickNum = now - LeftButtonClickTicks <= MultiClickTime ? MuchClickNum + 1 : 0;
        LeftButtonClickTicks = now;
        if (Global.HasRoute) Global.WatchSprite = null;
        StopAutomaticActions();
        HideClickMarker();
        if (leader.VLife > 0) HandleMouseDownPoint(leader, position, place);
    }

    /// <summary>What a click does where the pointer is now.</summary>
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

    /// <summary>Chooses what is seen at a pixel: a being, or goods. False for bare ground.</summary>
    public bool HitIObject(Vector2 position)
    {
        var meant = FindClickTarget(position);
        SelectedSprite = meant as GSprite;
        SelectedGoodsPack = meant as GGoodsPack;
        return meant != null;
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
        if (sprite.SpriteType == GSpriteTypes.Monster) UIEventCenter.Instance.Execute(MonsterClickedEvent, [sprite.ExtensionID, sprite.RoleID]);
        var errand = ClickActionFor(sprite);
        if (sprite.FakeRoleType == FakeRoleTypes.MuBei && Global.InCircle(sprite.Coordinate, leader.Coordinate, errand.Range))
            LeftButtonClickOnSprite?.Invoke(this,
                new SpriteNotifyEventArgs { RoleID = FirstNpcID + sprite.ExtensionID, SpriteType = GSpriteTypes.FakeRole, ShowDlg = true, ExtensionID = sprite.FakeRoleID });
        else if (errand != ArrivalAction.None) Approach(leader, sprite, errand, errand.Range);
        if (errand.Action != ExtActionTypes.EXTACTION_CAIJI) NotifyClicked(sprite);
    }

    /// <summary>The text that says why a click on somebody does nothing; 0 when it does something.</summary>
    private static int FindRefusalText(GSprite sprite) => !HasLootLeft(sprite) ? NoLootLeftText
        : sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsZhuoZiCaiJiNPC: true } table
            && !(CommonFacade.GetCaiCount?.Invoke(table.ID) > 0) ? NothingLeftText : 0;

    private static ArrivalAction ClickActionFor(GSprite sprite) =>
        IsSelfMonster(sprite, Global.Data.SystemMonsters.GetValueOrDefault(sprite.RoleID), Global.Data.roleData) ? ArrivalAction.None : ArrivalAction.For(sprite);
}
