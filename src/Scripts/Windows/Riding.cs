namespace Dawnmere.Scripts.Windows;

/// <summary>When the hero rides, and why he goes on foot.</summary>
internal static class Riding
{
    /// <summary>In centimetres: no more than a second in the saddle.</summary>
    private const int MinRideDistance = 800;

    /// <summary>He rides this one now.</summary>
    public static bool IsRiding(GoodVO row) => GoodsInfo.IsMount(row) && Global.Data.roleData!.HorseDbID == row.ID;

    /// <summary>Whether the hero would rather ride on: he walks, and has a mount that he knows.</summary>
    public static bool WantsToRide => Global.CanAutoUseHorse() && HasMount && !Global.IsAutoFighting() && CanRideHere;

    /// <summary>He goes somewhere, and is there before a ride would be worth it. Who is led by a hand, be it click by click,
    /// or goes after a friend, never knows where his way ends.</summary>
    public static bool IsAlmostThere => Global.Data is { GameScene.Leader: { } leader, AutoTravel: { ArrivalAction: { IsFollowing: false } errand } journey }
        && (journey.Legs != null || errand.Action != ExtActionTypes.EXTACTION_NONE) && Global.InCircle(leader.Coordinate, leader.Destination, MinRideDistance);

    public static bool CanRideHere => ConfigSettings.GetSettingMapVOByCode(Global.Data.roleData!.MapCode) is not { IsRide: 0 };

    /// <summary>One that he may ride lies in the bag: the one that he rode last may be sold or in the store.</summary>
    private static bool HasMount => GoodsInfo.SlotsOf(GoodsInfo.InBag).Any(static item =>
        ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { Categoriy: GoodsInfo.Mount } row && row.ToLevel <= Global.Data.roleData!.Level);

    /// <summary>Up on the mount that was ridden last, or down from it.</summary>
    public static void ToggleMount()
    {
        var role = Global.Data.roleData!;
        UIGlobal.StaysDismounted = role.HorseDbID > 0 && Global.Data.GameScene?.Leader is { Action: GActions.Walk or GActions.Run };
        if (role.HorseDbID > 0) GameInstance.Game.SpriteHorse(HorseCmds.Off);
        else if (!HasMount) Super.HintMainText(Global.GetLang("你还没有能骑的坐骑。"));
        else if (!CanRideHere) ExplainNoRiding();
        else GameInstance.Game.SpriteHorse(HorseCmds.On);
    }

    public static void ExplainNoRiding() => Super.HintMainText(Global.GetLang("这里不能骑坐骑。"));
}
