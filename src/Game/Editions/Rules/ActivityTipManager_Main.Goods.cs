namespace Dawnmere.Game;

// Red dots that are lit while the leader has a certain item, such as a key, an egg or a token.
public static partial class ActivityTipManager_Main
{
    private static readonly (string Parameter, ActivityTipTypes Dot)[] ItemDots =
    [
        ("ZBJinZuanSongShen", ActivityTipTypes.EquipTokenVD), ("SongShenJinDan", ActivityTipTypes.GuradTokenVD),
        ("JinDan", ActivityTipTypes.GuradGoldVD), ("ZBLanZuanReplace", ActivityTipTypes.ZBBindKey),
        ("ZBJinZuanReplace", ActivityTipTypes.ZBJinZuanKey), ("ZQJinZuanReplace", ActivityTipTypes.ZQJinZuanKey),
    ];

    /// <summary>Red dot of each item. <see cref="m_GoodsActivityCount"/> is how many of them the leader had at the last count.</summary>
    public static Dictionary<int, int>? m_GoodsActivityTip, m_GoodsActivityCount;

    public static void InitGoodsActivityTip()
    {
        if (m_GoodsActivityTip == null)
        {
            m_GoodsActivityTip = [];
            m_GoodsActivityCount = [];
            foreach (var (parameter, dot) in ItemDots)
                if (ConfigSystemParam.GetSystemParamIntByName(parameter) is > 0 and var goods)
                    m_GoodsActivityTip.TryAdd((int)goods, (int)dot);
        }
        foreach (var goods in m_GoodsActivityTip.Keys) UpdateItemDot(goods, force: false);
    }

    /// <summary>Updates the red dot of an item after a change in the bag.</summary>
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
