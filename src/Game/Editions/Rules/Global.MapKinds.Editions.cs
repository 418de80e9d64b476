namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    // Index of the character parameter with the server type, and the bits of its value.
    private const int ServerTypeParameter = 72, CrossServerBit = 1, WarZoneBit = 2, KingsZoneBit = 3;

    private const int NotInBattleZone = 5050001, NotInKingsZone = 5050002;

    private static int ServerKind => GetRoleCommonUseParamsValue(ServerTypeParameter);

    public static bool IsKuafuMap() => GetIntSomeBit(ServerKind, CrossServerBit) == 1;

    public static bool IsZhanQuMap() => ServerKind >= 0 && GetIntSomeBit(ServerKind, WarZoneBit) == 1;

    public static bool IsZhanWangMap() => ServerKind >= 0 && GetIntSomeBit(ServerKind, KingsZoneBit) == 1;

    public static int GetIntSomeBit(int value, int mask) => value >> mask & 1;

    public static bool IsShowHintQueueIcon(SceneUIClasses sceneUI) => IsZhanQuMap() || sceneUI is
        SceneUIClasses.NewPlayerMap or SceneUIClasses.SV_CangYueLand or SceneUIClasses.ChiXueLongYu or SceneUIClasses.HuYueDong;

    /// <summary>Whether a function is available on this server, optionally with a message if not.</summary>
    /// <param name="mask">Bit 0 hides it in the war zone, bit 1 in the kings' zone, bit 2 on all servers.</param>
    public static bool IsShowByMapAndMask(int mask, bool isHint)
    {
        var reason = IsZhanQuMap() && GetIntSomeBit(mask, 0) == 1 ? NotInBattleZone : IsZhanWangMap() && GetIntSomeBit(mask, 1) == 1
            ? NotInKingsZone
            : 0;
        if (reason == 0)
            return GetIntSomeBit(mask, 2) == 0;
        if (isHint) Super.HintMainText(LangVO.GetContent(reason));
        return false;
    }

    public static bool InActivityMap() => CurrentSceneUIClass is SceneUIClasses.CrimsonKeep or SceneUIClasses.Demon or SceneUIClasses.Battle
        or SceneUIClasses.PKKing or SceneUIClasses.AngelTemple or SceneUIClasses.HuanYingSiYuan or SceneUIClasses.TianTi
        or SceneUIClasses.KuaFuBoss or SceneUIClasses.KFShouHuGongZhu or SceneUIClasses.XingHeHuiLang or SceneUIClasses.Nightmare
        or SceneUIClasses.RobMap or SceneUIClasses.SparFuBen or SceneUIClasses.ShiMuMiZhen or SceneUIClasses.ShiMuMiZhenBoss
        or SceneUIClasses.KFXuHuanFuBen;

    /// <summary>Whether the character is meditating.</summary>
    public static bool IsMingXiang() => Data.MeditateState > 0;

    /// <summary>Whether the events for a new server are over.</summary>
    public static bool IsXinFuActivityEnd() => GetCorrectDateTime() > GetHuodongTimeDateTime(Data.roleData?.KaifuDaysNum ?? 0, 0, 0, 0);
}
