using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Essences (items for meridians) that change one family of skills.</summary>
[ProtoContract, Table("JingMai/JingYuan", "JingYuan", Key = "SkillType")]
public sealed class JingYuanVO : XmlRow
{
    [ProtoMember(1)] public int SkillType; // the family
    [ProtoMember(2)] public int ZhiYe;
    [ProtoMember(3), ForeignKey("Goods")] public string JingYuanGoodsID = ""; // goods separated by commas
    [ProtoMember(4)] public string GeZi = ""; // icon frame for each essence item
    [ProtoMember(5)] public string HotExtended = "";

    public HashSet<int> JingYuanGoodsIDs => field ??= EssenceCellParser.ParseGoods(JingYuanGoodsID);

    /// <summary>Icon frames by essence item. Empty if the two lists have different lengths.</summary>
    public Dictionary<int, string> GeZis
    {
        get
        {
            if (field != null)
                return field;
            var goods = JingYuanGoodsID.Split(',');
            var frames = GeZi.Split(',');
            field = [];
            if (goods.Length == frames.Length)
                foreach (var (essence, frame) in goods.Zip(frames))
                    field[LibExt.SafeToInt32(essence, 0)] = frame;
            return field;
        }
    }

    /// <summary>The essence items by the type of their effect.</summary>
    public Dictionary<int, HashSet<int>> ToTypes() => JingYuanGoodsIDs
        .Select(static goods => (Goods: goods, Effect: ConfigJingYuanXiaoGuoIcon.Instance.GetByGoodsID(goods)))
            .Where(static pair => pair.Effect != null)
        .GroupBy(static pair => pair.Effect!.XiaoGuoType, static pair => pair.Goods)
            .ToDictionary(static effect => effect.Key, static effect => effect.ToHashSet());

    /// <summary>Finds the first meridian that contains one of these essences. Returns false if there is none.</summary>
    public bool IsEquiped(JingMaiData? serverData, out GoodsData? gd, out int pos)
    {
        foreach (var (tab, meridian) in serverData?.jingMaiDic ?? [])
            if (meridian.JingYuanData is { } essence && JingYuanGoodsIDs.Contains(essence.GoodsID))
            {
                gd = essence;
                pos = tab;
                return true;
            }
        gd = null;
        pos = -1;
        return false;
    }
}

public sealed class ListJingYuanVO : ProtBufList<JingYuanVO>;

/// <summary>Essences for meridians, by the skills they change.</summary>
public sealed class ConfigJingYuan : ListTable<ConfigJingYuan, JingYuanVO>
{
    private const string PlainFrame = "jm_jinengquan";

    public List<JingYuanVO>? ListJingYuanVOCfg => Rows;

    public Dictionary<int, JingYuanVO> DictJingYuanVOCfg => RowsById;

    public JingYuanVO? GetJingYuanVODataById(int id) => RowsById.GetValueOrDefault(id);

    public JingYuanVO? GetByGoodID(int goodID) => goodID < 1 ? null : Rows?.Find(row => row.JingYuanGoodsIDs.Contains(goodID));

    /// <summary>Whether both essences change the same skills.</summary>
    public bool IsSameType(GoodsData curr, GoodsData comp)
    {
        if (curr.GoodsID == comp.GoodsID)
            return true;
        if (GetByGoodID(curr.GoodsID) is { } row)
            return row.JingYuanGoodsIDs.Contains(comp.GoodsID);
        OBDebug.LogError("JingYuan 不存在ID:" + curr.GoodsID);
        return false;
    }

    /// <summary>Finds an equipped essence that changes the same skills as <paramref name="comp"/>: in a stone scheme, or in the meridians
    /// if <paramref name="scheme"/> is 0.</summary>
    public bool TryGetSameType(RoleData serverData, int scheme, GoodsData comp, out GoodsData? ret, out int pos)
    {
        ret = null;
        pos = -1;
        IEnumerable<(int Slot, GoodsData? Goods)> used = scheme >= 1
            ? (serverData._MS_CZStoneInfo?.GoodsUsingList?.GetValueOrDefault(scheme) ?? [])
            .Select((id, slot) => (slot + 1, serverData._MS_CZStoneInfo!.GetGoodsData(id)))
            : (serverData.JMData?.jingMaiDic ?? []).Select(static meridian => (meridian.Key, meridian.Value.JingYuanData));
        foreach (var (slot, goods) in used)
            if (goods is { GoodsID: not 0 } && IsSameType(goods, comp))
            {
                ret = goods;
                pos = slot;
                return true;
            }
        return false;
    }

    /// <summary>Shows the frame of the skill's essence around its icon, or hides the frame if it has none.</summary>
    public void SetBorderIcon(SceneObject borderObj, int skillID)
    {
        if (ConfigMagicsLevel.GetMagicsLevelVOBySkillId(skillID) is not { } level)
            return;
        borderObj.SetActive(level.SSGoods > 0);
        if (level.SSGoods > 0 && borderObj.GetComponent<UISprite>() is { } frame)
            frame.spriteName = GetByGoodID(level.SSGoods)?.GeZis.GetValueOrDefault(level.SSGoods) ?? PlainFrame;
    }

    /// <summary>Returns the name of the skill that the essence changes, or null.</summary>
    public string? GetMagicInfoVOByGoodID(int goodID)
    {
        if (GetByGoodID(goodID) is not { } row)
            OBDebug.LogError("JingYuan表中找不到数据,JingYuanZuHe表goodID:" + goodID);
        else if (ConfigMagicsLevel.GetMagicsLevelListByType(row.SkillType) is [var first, ..])
            return first.SkillName;
        else
            OBDebug.LogError("MagicsLevel中未找到类型:" + row.SkillType);
        return null;
    }
}
