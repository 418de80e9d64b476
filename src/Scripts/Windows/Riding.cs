namespace Dawnmere.Scripts.Windows;

/// <summary>When the hero can ride, and mounting and dismounting.</summary>
internal static class Riding
{
    /// <summary>In centimetres: for shorter ways mounting is not worth it.</summary>
    private const int MinRideDistance = 800;

    /// <summary>Whether the hero rides this mount now.</summary>
    public static bool IsRiding(GoodVO row) => GoodsInfo.IsMount(row) && Global.Data.roleData!.HorseDbID == row.ID;

    /// <summary>Whether the hero should mount by himself: he has ridden before, is on foot and not in a fight, and may ride here.</summary>
    public static bool WantsToRide => Global.CanAutoUseHorse() && HasMount && !Global.IsAutoFighting() && CanRideHere;

    /// <summary>Whether the goal of auto-travel is too close for mounting. Always false when the player steers or the hero follows
    /// another player, because the end of the way is unknown then.</summary>
    public static bool IsAlmostThere =>
        Global.Data is { GameScene.Leader: { } leader, AutoTravel: { ArrivalAction: { IsFollowing: false } arrivalAction } autoTravel }
        && (autoTravel.Legs != null || arrivalAction.Action != ExtActionTypes.EXTACTION_NONE)
        && Global.InCircle(leader.Coordinate, leader.Destination, MinRideDistance);

    public static bool CanRideHere => ConfigSettings.GetSettingMapVOByCode(Global.Data.roleData!.MapCode) is not { IsRide: 0 };

    /// <summary>Whether the bag contains a mount that the hero can ride. The one that he rode last may be sold or in the storage.</summary>
    private static bool HasMount => GoodsInfo.SlotsOf(GoodsInfo.InBag).Any(static item =>
        ConfigGoods.GetGoodsXmlNodeByID(item?.GoodsID ?? 0) is { Categoriy: GoodsInfo.Mount } row
            && row.ToLevel <= Global.Data.roleData!.Level);

    /// <summary>Mounts or dismounts. The server prefers the mount that the hero rode last.</summary>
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
