namespace Dawnmere.Game;

// Dots that shine while the leader has the key, egg or token for something.
public static partial class ActivityTipManager_Main
{
    private static readonly (string Parameter, ActivityTipTypes Dot)[] ItemDots =
    [
        ("ZBJinZuanSongShen", ActivityTipTypes.EquipTokenVD), ("SongShenJinDan", ActivityTipTypes.GuradTokenVD), ("JinDan", ActivityTipTypes.GuradGoldVD),
        ("ZBLanZuanReplace", ActivityTipTypes.ZBBindKey), ("ZBJinZuanReplace", ActivityTipTypes.ZBJinZuanKey), ("ZQJinZuanReplace", ActivityTipTypes.ZQJinZuanKey),
    ];

    /// <summary>The dot of each of these goods, and how many the leader had when they were last counted.</summary>
    public static Dictionary<int, int>? m_GoodsActivityTip, m_GoodsActivityCount;

    public static void InitGoodsActivityTip()
    {
        if (m_GoodsActivityTip == null)
        {
            m_GoodsActivityTip = [];
            m_GoodsActivityCount = [];
            foreach (var (parameter, dot) in ItemDots)
                if (ConfigSystemParam.GetSystemParamIntByName(parameter) is > 0 and var goods) m_GoodsActivityTip.TryAdd((int)goods, (int)dot);
        }
        foreach (var goods in m_GoodsActivityTip.Keys) UpdateItemDot(goods, force: false);
    }

    /// <summary>Counts anew what has changed in the bag.</summary>
    public static void RefreshGoodsActivityTip(int goodsID, int count)
    {
        if (m_GoodsActivityTip?.ContainsKey(goodsID) == true) UpdateItemDot(goodsID, force: true);
    }

    public static int GetGoodsActivityCount(int type) =>
        m_GoodsActivityTip?.Where(dot => dot.Value == type).Sum(static dot => m_GoodsActivityCount!.GetValueOrDefault(dot.Key)) ?? 0;

    private static void UpdateItemDot(int goodsID, bool force)
    {
        var count = m_GoodsActivityCount![goodsID] = Global.GetTotalGoodsCountByID(goodsID, true, 0);
        SetActivityTipItemActive(m_GoodsActivityTip![goodsID], count > 0, force);
    }
}
