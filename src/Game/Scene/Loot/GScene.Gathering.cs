namespace ZaVidaRideva.GameEngine.Scene;

// Button to gather, dig or talk, depending on what is next to the leader.
public partial class GScene
{
    private const int TreasureRange = 400;

    private enum Offer
    {
        None,
        Gather,

        /// <summary>A sprite is near enough, but gathering is not allowed.</summary>
        Denied,

        /// <summary>The button has already been updated.</summary>
        Done,
    }

    /// <summary>Shows the button for the first sprite that is near enough, or hides it.</summary>
    public void ShowPackUpHanderAraoundCaiJi()
    {
        if (Leader is not { } leader)
            return;
        if (CurrentMapData != null)
            foreach (var sprite in ObjectsManager.SpriteList.Values)
                switch (CheckOffer(sprite, leader))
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
        if (data.CangBaoTuPoint is { } treasure && treasure.MapID == data.roleData?.MapCode
            && Global.InCircle(treasure.ToPos, leader.Coordinate, TreasureRange))
        {
            data.CBTState = CangBaoTuState.DaoDa;
            PlayZone.ShowCaiJiHanderBtn_Proxy(true, null, CaijiTypes.XunBao);
            return;
        }
        PlayZone.ShowCaiJiHanderBtn_Proxy(false, null, CaijiTypes.None);
        UIEventCenter.Instance.Execute(EventType.ButtonNPCTalk, false);
    }

    private Offer CheckOffer(GSprite sprite, GSprite leader)
    {
        switch (sprite.SpriteType)
        {
            case GSpriteTypes.Monster when sprite.MonsterType is MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime:
                break;
            case GSpriteTypes.NPC:
                var isForTask = Global.GetCaiJiTaskID(sprite.ExtensionID) > 0;
                if (isForTask || CommonFacade.GetCaiCount?.Invoke(sprite.ExtensionID) > 0
                    && ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsZhuoZiCaiJiNPC: true })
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
                if (!Global.Data.FakeRoles.TryGetValue(sprite.FakeRoleID, out var ore)
                    || ConfigWaKuangQuYu.Instance.GetWaKuangQuYuVODataById(ore.BossID) is not { } vein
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
