namespace ZaVidaRideva.GameEngine.Data;

/// <summary>Further settings of a character: reminders, filters for recycling items of the bag, and multipliers. Each part is stored with
/// its tag.</summary>
public class LocalOtherData
{
    private const int MultiplierCount = 50;

    public readonly string hfsj = "hfsj";
    public readonly string xfsj = "xfsj";
    public readonly string BeiBaoHuiShou = "BeiBaoHuiShou";
    public readonly string JingYuan = "JingYuan";
    public readonly string BaoDian = "BaoDian";
    public readonly string TieXinMiShu = "TieXinMiShu";

    public Dictionary<int, bool> hfsjDic = []; // reminders for collections on merged servers
    public Dictionary<int, bool> xfsjDic = []; // on new servers
    public Dictionary<int, bool> jrsjDic = []; // during the festival
    public int temp;
    public Dictionary<int, SVSettingData> BeiBaoHuiShouDataDic = [];
    public Dictionary<int, int> JYDic = [];
    public Dictionary<int, int> BDDic = [];
    public Dictionary<int, int> TieXinMiShuBeiShuDic = [];

    public LocalOtherData() => Init();

    /// <summary>Tag with the date of the festival, so that settings for the last festival do not apply to the next one.</summary>
    public string jrsj => Global.Data.roleData?.JieriStartDay is { Length: > 0 } start ? "jrsj" + start.Split(' ')[0] : "";

    public void Init()
    {
        foreach (var id in ConfigHeFuShouJi.Instance.HefushoujiIdList())
            hfsjDic[id] = true;
        foreach (var row in ConfigXinFuShouJi.Instance.GetAllShouJiData())
            xfsjDic[row.ID] = true;
        foreach (var row in ConfigBeiBaoHuiShou.Instance.DictBeiBaoHuiShouVOCfg.Values)
            SVSettingData.GetOrCreate(BeiBaoHuiShouDataDic, row.PickUp, HuiShouSettingType.BagSetting);
        foreach (var occupation in OccType.OccTypes)
            JYDic[occupation] = BDDic[occupation] = 0;
        for (var key = 1; key <= MultiplierCount; key++)
            TieXinMiShuBeiShuDic[key] = 1;
    }

    /// <summary>Whether an entry is selected. An unknown one is added as selected.</summary>
    public bool GetSaveDicSelect(Dictionary<int, bool>? dic, int key)
    {
        if (dic == null || dic.TryAdd(key, true))
            return true;
        return dic[key];
    }

    public int GetSaveDicSelect(Dictionary<int, int>? dic, int key)
    {
        if (dic == null || dic.TryAdd(key, 0))
            return 0;
        return dic[key];
    }

    public bool GetIsSelectByBeiBaoHuiShouDic(BeiBaoHuiShouShaiXuanVO row) => SVSettingData.IsSelected(
        BeiBaoHuiShouDataDic, HuiShouSettingType.BagSetting, row.PickUp, row.Type, row.CanShu, row.IsMoRen, unknownType: false);

    public void SetIsSelectByBeiBaoHuiShouDic(BeiBaoHuiShouShaiXuanVO row, bool isSelect) =>
        SVSettingData.SetSelected(BeiBaoHuiShouDataDic, row.PickUp, row.Type, row.CanShu, isSelect);
}
