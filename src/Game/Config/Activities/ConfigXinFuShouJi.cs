namespace Dawnmere.Game;

/// <summary>Items to collect and exchange on a new server.</summary>
public sealed class ConfigXinFuShouJi : ListTable<ConfigXinFuShouJi, XinFuShouJiVO>
{
    public List<XFShouJiData> datas = [];

    public List<XinFuShouJiVO>? ListXinFuShouJiVOCfg => Rows;

    public Dictionary<int, XinFuShouJiVO> DictXinFuShouJiVOCfg => RowsById;

    public XinFuShouJiVO? GetXinFuShouJiVODataById(int id) => Find(id);

    /// <summary>Parses all collections, and returns those that are open today. Rows that cannot be parsed are skipped, because this runs
    /// while the player enters the game.</summary>
    public List<XFShouJiData> GetAllShouJiData()
    {
        if (datas.Count == 0)
            foreach (var row in RowsById.Values)
            {
                var needed = Array.ConvertAll(row.ShouJiAward.Split('|'),
                    static item => Goods(item, static (goods, count) => goods.needCount = count));
                if (Goods(row.DuiHuanAward, static (goods, count) => goods.GCount = count) is { } award
                    && Array.TrueForAll(needed, static goods => goods != null))
                    datas.Add(new XFShouJiData
                    {
                        vo = row,
                        needGoods = needed!,
                        awardGoods = award,
                        ID = row.ID,
                        maxCount = row.DuiHuanCiShu
                    });
                else
                    OBDebug.LogError($"XinFuShouJi {row.ID}: items must have the form \"goods,count,binding\"");
            }
        if (datas.Count == 0)
            OBDebug.Log("新服收集表XinFuShouJi有错误！");
        return GetShowData();
    }

    /// <summary>The collections that are open today.</summary>
    public List<XFShouJiData> GetShowData() => datas.FindAll(data => IsShow(data.vo));

    public bool IsShow(XinFuShouJiVO vo)
    {
        var opening = Global.GetServerKaiFuStartTimes();
        var now = Global.GetCorrectDateTime();
        return opening.AddDays(vo.BeginDay - 1) <= now && now <= opening.AddDays(vo.EndDay).AddSeconds(-1);
    }

    /// <summary>Parses "goods,count,binding". Returns null for anything else.</summary>
    private static GoodsData? Goods(string text, Action<GoodsData, int> setCount)
    {
        if (text.Split(',') is not [var id, var number, var bound] || !int.TryParse(id, out var goodsID)
            || !int.TryParse(number, out var count) || !int.TryParse(bound, out var binding))
            return null;
        var goods = new GoodsData { GoodsID = goodsID, Binding = binding };
        setCount(goods, count);
        return goods;
    }
}
