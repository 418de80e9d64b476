namespace ZaVidaRideva.GameEngine.Scene;

// What the leader can do with those beside him: gather, dig, or talk.
public partial class GScene
{
    private const int TreasureReach = 400;

    private enum Offer
    {
        None,
        Gather,

        /// <summary>Somebody is near enough, and still nothing is offered.</summary>
        Denied,

        /// <summary>The answer was given already.</summary>
        Done,
    }

    /// <summary>Offers the button for the first who is near enough, or takes it away.</summary>
    public void ShowPackUpHanderAraoundCaiJi()
    {
        if (Leader is not { } leader)
            return;
        if (CurrentMapData != null)
            foreach (var sprite in ObjectsManager.SpriteList.Values)
                switch (OfferOf(sprite, leader))
                {
                    case Offer.Gather:
                        PlayZone.ShowCaiJiHanderBtn_Proxy(true, sprite, CaijiTypes.None);
                        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
                        return;
                    case Offer.Denied:
                        OfferTreasure(leader);
                        return;
                    case Offer.Done:
                        return;
                }
        OfferTreasure(leader);
    }

    private static void OfferTreasure(GSprite leader)
    {
        var data = Global.Data;
        if (data.CangBaoTuPoint is { } treasure && treasure.MapID == data.roleData?.MapCode && Global.InCircle(treasure.ToPos, leader.Coordinate, TreasureReach))
        {
            data.CBTState = CangBaoTuState.DaoDa;
            PlayZone.ShowCaiJiHanderBtn_Proxy(true, null, CaijiTypes.XunBao);
            return;
        }
        PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
    }

    private Offer OfferOf(GSprite sprite, GSprite leader)
    {
        switch (sprite.SpriteType)
        {
            case GSpriteTypes.Monster when sprite.MonsterType is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime:
                break;
            case GSpriteTypes.NPC:
                var isForTask = Global.GetCaiJiTaskID(sprite.ExtensionID) > 0;
                if (isForTask || CommonFacade.GetCaiCount?.Invoke(sprite.ExtensionID) > 0 && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsZhuoZiCaiJiNPC: true })
                    break;
                if (!IsInNpcRange(sprite.cx, sprite.cy))
                    return Offer.None;
                UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, true, sprite.ExtensionID);
                PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
                return Offer.Done;
            case GSpriteTypes.FakeRole when sprite.FakeRoleType == FakeRoleTypes.DeadBody:
                if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var body))
                    return Offer.Done;
                if (ConfigBossYiLiu.GetBossYiLiuVOByBossID(body.BossID) == null)
                    return Offer.None;
                break;
            case GSpriteTypes.FakeRole when sprite.FakeRoleType == FakeRoleTypes.BaoKuang:
                if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var ore) || ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(ore.BossID) is not { } vein
                    || !vein.IsInArea(leader.cx / 100, leader.cy / 100))
                    return Offer.None;
                if (ore.ToExtensionID > 0) PlayZone.ShowCaiJiHanderBtn_Proxy(true, sprite, CaijiTypes.YeWaiCaiKuang);
                else PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
                return Offer.Done;
            default:
                return Offer.None;
        }
        return !IsCaiJiRange(sprite.cx, sprite.cy) ? Offer.None
            : Global.CurrentSceneUIClass == SceneUIClasses.JinBiFuBen || !IsCanShowCaiJiHand() ? Offer.Denied : Offer.Gather;
    }
}
