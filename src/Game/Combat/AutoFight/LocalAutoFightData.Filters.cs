namespace Dawnmere.Game;

/// <remarks>Filters for items to pick up and to recycle. The constructor fills most of them; a missing one is created when it is first
/// needed.</remarks>
public partial class LocalAutoFightData
{
    private const int Appraised = 1, Unappraised = 9;
    private const int Equipment = 1;

    /// <summary>Keys under which the dictionaries below are stored.</summary>
    public readonly string zhishengdan = "zhishengdan", yaoshui = "yaoshui", wupin = "wupin";
    public readonly string CWzhishengdan = "CWzhishengdan", CWyaoshui = "CWyaoshui", CWwupin = "CWwupin";
    public readonly string ZiDongHuiShou = "ZiDongHuiShou", ShiQuEquip = "ShiQuEquip", CWShiQuEquip = "CWShiQuEquip";

    /// <summary>Filters of the player for level-up pills, potions and other items, and below them those of the pet.</summary>
    public Dictionary<int, bool> ZhiShengDanDic = [], yaoshuiDic = [], wupinDic = [];
    public Dictionary<int, bool> CWZhiShengDanDic = [], CWyaoshuiDic = [], CWwupinDic = [];

    /// <summary>Equipment to recycle, to be picked up by the player, and to be picked up by the pet.</summary>
    public Dictionary<int, SVSettingData> ZiDongHuiShouDataDic = [], ShiQuEquipDataDic = [], CWShiQuEquipDataDic = [];

    // Marks for filters that the player has changed, so that new defaults do not overwrite them: the storage keys, and the cached values
    // (-1 if not read yet).
    public readonly string ZBSQ = "ZBSQ", ZBSQ_CW = "ZBSQ_CW", ZSDSQ = "ZSDSQ", ZSDSQ_CW = "ZSDSQ_CW";
    public int isChangeZBSQ = -1, isChangeZBSQ_CW = -1, isChangeZSDSQ = -1, isChangeZSDSQ_CW = -1;

    public int IsChangeZBSQ => ReadChangeMark(ref isChangeZBSQ, ZBSQ);

    public int IsChangeZBSQ_CW => ReadChangeMark(ref isChangeZBSQ_CW, ZBSQ_CW);

    public int IsChangeZSDSQ => ReadChangeMark(ref isChangeZSDSQ, ZSDSQ);

    public int IsChangeZSDSQ_CW => ReadChangeMark(ref isChangeZSDSQ_CW, ZSDSQ_CW);

    public void InitYaoShuiDic(int sType) => SwitchOn(ConfigSheZhiGoods.Instance.GetYaoShuiGoodID(sType), sType);

    public void InitZhiShengDanDic(int sType) => SwitchOn(ConfigSheZhiGoods.Instance.GetZhiShengDanGoodID(sType), sType);

    public void InitWuPinDic(int sType)
    {
        foreach (var item in ConfigSheZhiGoods.Instance.GetWuPinShiQuData(sType) ?? [])
            if (GoodsOf(sType) is { } goods)
                goods[item.sqType] = item.isSelect;
    }

    public void InitZiDongHuiShouDataDic()
    {
        var categories = ConfigZiDongHuiShou.Instance.DictZiDongHuiShouVOCfg.Values.Select(static row => row.PickUp);
        Fill(ZiDongHuiShouDataDic, categories, HuiShouSettingType.SystemSetting);
    }

    public void InitShiQuEquipDataDic() =>
        Fill(ShiQuEquipDataDic, ConfigZiDongShiQu.Instance.DictZiDongShiQuVOCfg.Keys, HuiShouSettingType.ShiQuEquip);

    public void InitNewShiQuEquipDataDic(int sType)
    {
        var kind = (HuiShouSettingType)sType;
        if (kind == HuiShouSettingType.NewShiQuEquip)
            Fill(ShiQuEquipDataDic, ConfigZiDongShiQu.Instance.DictZiDongShiQuVOCfg.Keys, kind);
        else if (kind == HuiShouSettingType.CWNewShiQuEquip)
            Fill(CWShiQuEquipDataDic, ConfigCWShiQu.Instance.DictCWShiQuVOCfg.Keys, kind);
    }

    public bool GetIsSelectByShiQuEquipDic(ZiDongShiQuShaiXuanVO vo) =>
        SVSettingData.IsSelected(ShiQuEquipDataDic, HuiShouSettingType.ShiQuEquip, vo.PickUp, vo.Type, vo.CanShu, vo.IsMoRen,
            unknownType: true);

    public void SetIsSelectByShiQuEquipDic(ZiDongShiQuShaiXuanVO vo, bool isSelect, bool isPlayerChange)
    {
        if (isPlayerChange)
            MarkChanged(ref isChangeZBSQ, ZBSQ);
        SVSettingData.SetSelected(ShiQuEquipDataDic, vo.PickUp, vo.Type, vo.CanShu, isSelect);
    }

    public void SetIsSelectByOtherShiQuDic(int sType, int goodID, bool check, bool isPlayerChange)
    {
        if (isPlayerChange && sType == (int)SettingType.ZhiShengDan)
            MarkChanged(ref isChangeZSDSQ, ZSDSQ);
        else if (isPlayerChange && sType == (int)SettingType.CWZhiShengDan)
            MarkChanged(ref isChangeZSDSQ_CW, ZSDSQ_CW);
        if (GoodsOf(sType) is { } goods)
            goods[goodID] = check;
    }

    /// <summary>Whether the filters allow to pick up this loot. An occupation, grade or number of stars that is missing in the filters is
    /// added as allowed.</summary>
    public bool GetIsPickUpData(GGoodsPack goodsPack, GoodVO goodVO)
    {
        var set = SVSettingData.GetOrCreate(ShiQuEquipDataDic, goodVO.PickUpType, HuiShouSettingType.ShiQuEquip);
        return IsPickedUp(set, goodsPack, goodVO, firstStar: 0);
    }

    /// <summary>Whether loot may be picked up by the player (3) or the pet (4), with separate filters for the stars of each
    /// grade.</summary>
    public bool GetIsPickUpDataByNew(GGoodsPack goodsPack, GoodVO goodVO, int sType)
    {
        var set = SVSettingData.GetOrCreate(SetsOf(sType), goodVO.PickUpType, (HuiShouSettingType)sType);
        var firstStar = goodVO.PickUpType == Equipment ? goodVO.SuitID * SVSettingData.Par : 0;
        return IsPickedUp(set, goodsPack, goodVO, firstStar);
    }

    /// <summary>For scripts: stores that this character has already done something that happens once at a certain level.</summary>
    public void SetSystemSet(int level, string type) => LocalStorage.SetInt(StorageKey(type + level), 1);

    /// <summary>For scripts: returns whether <see cref="SetSystemSet"/> was not called yet for this character and level.</summary>
    public bool GetSystemSet(int level, string type) => LocalStorage.GetIntValue(StorageKey(type + level)) == 0;

    private static bool IsPickedUp(SVSettingData set, GGoodsPack pack, GoodVO row, int firstStar)
    {
        var isAppraised = pack.WhetherJianDing == Appraised;
        var occupation = AllowOrAdd(set.occDic, row.ToOccupation);
        var star = AllowOrAdd(set.starDic, firstStar + (isAppraised ? ConfigeEquipUpStar.CountStars(pack.ExcellenceDic) : Unappraised));
        var grade = AllowOrAdd(set.jieDic, row.SuitID);
        return occupation && (star || !isAppraised) && grade;
    }

    private static bool AllowOrAdd(Dictionary<int, bool> filters, int key) =>
        filters.Count == 0 || filters.TryAdd(key, true) || filters[key];

    private static void Fill(Dictionary<int, SVSettingData> sets, IEnumerable<int> categories, HuiShouSettingType kind)
    {
        foreach (var category in categories)
        {
            var set = sets[category] = new SVSettingData(category);
            set.Init(kind);
        }
    }

    private static string StorageKey(string suffix) => (Global.Data.roleData?.RoleID ?? 0) + suffix;

    private static int ReadChangeMark(ref int mark, string suffix)
    {
        if (mark < 0) mark = LocalStorage.GetIntValue(StorageKey(suffix));
        return mark;
    }

    private static void MarkChanged(ref int mark, string suffix)
    {
        if (ReadChangeMark(ref mark, suffix) != 0)
            return;
        LocalStorage.SetInt(StorageKey(suffix), 1);
        mark = -1;
    }

    private void SwitchOn(List<int>? ids, int sType)
    {
        foreach (var id in ids ?? [])
            if (GoodsOf(sType) is { } goods)
                goods[id] = true;
    }

    private Dictionary<int, SVSettingData> SetsOf(int sType) =>
        sType == (int)HuiShouSettingType.NewShiQuEquip ? ShiQuEquipDataDic : CWShiQuEquipDataDic;

    private Dictionary<int, bool>? GoodsOf(int sType) => (SettingType)sType switch
    {
        SettingType.YaoShui => yaoshuiDic,
        SettingType.ZhiShengDan => ZhiShengDanDic,
        SettingType.WuPin => wupinDic,
        SettingType.CWYaoShui => CWyaoshuiDic,
        SettingType.CWZhiShengDan => CWZhiShengDanDic,
        SettingType.CWWuPin => CWwupinDic,
        _ => null,
    };
}
