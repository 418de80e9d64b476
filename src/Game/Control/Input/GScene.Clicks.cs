using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// What a click on somebody means: to choose him, to go to him, to speak to him.
public partial class GScene
{
    private const int MonsterClicked = 1000121;

    /// <summary>Milliseconds between clicks that belong together.</summary>
    private const int QuickClick = 300;

    private const int NothingLeft = 2500257;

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
        if (Global.IsDongJieSprite(leader) && MeantAt(position) is GSprite foe && IsEnemy(foe))
        {
            SelectSprite(foe);
            return;
        }
        var place = GroundAt(position);
        CurDestinationPos = place ?? leader.Coordinate;
        var now = Global.GetFangZhiJiaSuTime();
        MuchClickNum = now - LeftButtonClickTicks <= QuickClick ? MuchClickNum + 1 : 0;
        LeftButtonClickTicks = now;
        if (Global.HasRoute) Global.WatchSprite = null;
        GiveWay();
        HideClickMarker();
        if (leader.VLife > 0) HandleMouseDownPoint(leader, position, place);
    }

    /// <summary>What a click does where the pointer is now.</summary>
    public CursorKind Sign => _meant switch
    {
        GGoodsPack pack => MayTake(pack) ? CursorKind.Take : CursorKind.Forbidden,
        GSprite sprite when RefusalOf(sprite) != 0 => CursorKind.Forbidden,
        GSprite sprite => ErrandWith(sprite).Action switch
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
        var meant = MeantAt(position);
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
            Take(leader, pack);
        }
        else Meet(leader, SelectedSprite!);
    }

    private void Meet(GSprite leader, GSprite sprite)
    {
        Watch(sprite);
        if (RefusalOf(sprite) is not 0 and var refusal)
        {
            Super.HintMainText(LangVO.GetContent(refusal));
            return;
        }
        if (sprite.SpriteType == GSpriteTypes.Monster) UIEventCenter.Instance.Execute(MonsterClicked, [sprite.ExtensionID, sprite.RoleID]);
        var errand = ErrandWith(sprite);
        if (sprite.FakeRoleType == FakeRoleTypes.MuBei && Global.InCircle(sprite.Coordinate, leader.Coordinate, errand.Reach))
            LeftButtonClickOnSprite?.Invoke(this,
                new SpriteNotifyEventArgs { RoleID = FirstNpc + sprite.ExtensionID, SpriteType = GSpriteTypes.FakeRole, ShowDlg = true, ExtensionID = sprite.FakeRoleID });
        else if (errand != ArrivalAction.None) Approach(leader, sprite, errand, errand.Reach);
        if (errand.Action != ExtActionTypes.EXTACTION_CAIJI) NotifyClicked(sprite);
    }

    /// <summary>The text that says why a click on somebody does nothing; 0 when it does something.</summary>
    private static int RefusalOf(GSprite sprite) => !HasLootLeft(sprite) ? NoLootLeftText
        : sprite.SpriteType == GSpriteTypes.NPC && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsZhuoZiCaiJiNPC: true } table
            && !(CommonFacade.GetCaiCount?.Invoke(table.ID) > 0) ? NothingLeft : 0;

    private static ArrivalAction ErrandWith(GSprite sprite) =>
        IsSelfMonster(sprite, Global.Data.SystemMonsters.GetValueOrDefault(sprite.RoleID), Global.Data.roleData) ? ArrivalAction.None : ArrivalAction.For(sprite);
}
