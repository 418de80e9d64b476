using System.Globalization;

namespace Dawnmere.Game;

/// <summary>What is collected on a new server.</summary>
public sealed class ConfigXinFuShouJi : ListTable<ConfigXinFuShouJi, XinFuShouJiVO>
{
    public List<XFShouJiData> datas = [];

    public List<XinFuShouJiVO>? ListXinFuShouJiVOCfg => Rows;

    public Dictionary<int, XinFuShouJiVO> DictXinFuShouJiVOCfg => RowsById;

    public XinFuShouJiVO? GetXinFuShouJiVODataById(int id) => Find(id);

    public List<XFShouJiData> GetAllShouJiData()
    {
        if (datas.Count == 0)
            datas.AddRange(RowsById.Values.Select(static row => new XFShouJiData
            {
                vo = row,
                needGoods = Array.ConvertAll(row.ShouJiAward.Split('|'), static item => Goods(item, static (goods, count) => goods.needCount = count)),
                awardGoods = Goods(row.DuiHuanAward, static (goods, count) => goods.GCount = count),
                ID = row.ID,
                maxCount = row.DuiHuanCiShu,
            }));
        if (datas.Count == 0)
            OBDebug.Log("新服收集表XinFuShouJi有错误！");
        return GetShowData();
    }

    /// <summary>Those that can be collected today.</summary>
    public List<XFShouJiData> GetShowData() => datas.FindAll(data => IsShow(data.vo));

    public bool IsShow(XinFuShouJiVO vo)
    {
        var (opening, now) = (Global.GetServerKaiFuStartTimes(), Global.GetCorrectDateTime());
        return opening.AddDays(vo.BeginDay - 1) <= now && now <= opening.AddDays(vo.EndDay).AddSeconds(-1);
    }

    /// <summary>Reads "goods,count,binding".</summary>
    private static GoodsData Goods(string text, Action<GoodsData, int> setCount)
    {
        var parts = Array.ConvertAll(text.Split(','), static part => int.Parse(part, CultureInfo.InvariantCulture));
        var goods = new GoodsData { GoodsID = parts[0], Binding = parts[2] };
        setCount(goods, parts[1]);
        return goods;
    }
}
