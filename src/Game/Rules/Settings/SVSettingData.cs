namespace Dawnmere.Game;

/// <summary>Filters for the items of one category that are picked up or recycled: by occupation, stars and grade.</summary>
public class SVSettingData(int pickUp)
{
    /// <summary>Stars of a grade have the key grade * 100 + stars.</summary>
    public const int Par = 100;

    private const int EquipmentCategory = 1;

    public int PickUp = pickUp;
    public Dictionary<int, bool> occDic = [];
    public Dictionary<int, bool> starDic = [];
    public Dictionary<int, bool> jieDic = [];

    /// <summary>Sets the filters of the category to the defaults in their table.</summary>
    public void Init(HuiShouSettingType kind)
    {
        IReadOnlyList<FilterOptionRow>? rows = kind switch
        {
            HuiShouSettingType.SystemSetting => ConfigZiDongHuiShouShaiXuan.Instance.GetZiDongHuiShouShaiXuanVODataById(PickUp),
            HuiShouSettingType.BagSetting => ConfigBeiBaoHuiShouShaiXuan.Instance.GetBeiBaoHuiShouShaiXuanVODataById(PickUp),
            HuiShouSettingType.CWNewShiQuEquip => ConfigCWShiQuShaiXuan.Instance.GetCWShiQuShaiXuanVODataById(PickUp),
            _ => ConfigZiDongShiQuShaiXuan.Instance.GetZiDongShiQuShaiXuanVODataById(PickUp),
        };
        var byGrade = PickUp == EquipmentCategory && kind is HuiShouSettingType.NewShiQuEquip or HuiShouSettingType.CWNewShiQuEquip;
        foreach (var (_, type, value, isOn) in (rows ?? []).Select(static row => row.Option))
        {
            if (byGrade && type == FilterOptionRow.StarFilter)
                continue;
            if (FindFilters(type) is not { } filters)
                continue;
            filters[value] = isOn;
            if (byGrade && type == FilterOptionRow.GradeFilter)
                foreach (var star in rows!.Select(static row => row.Option).Where(static star => star.Type == FilterOptionRow.StarFilter))
                    starDic[value * Par + star.CanShu] = star.IsMoRen;
        }
    }

    /// <summary>Returns the filters of a type, or null for an unknown type.</summary>
    internal Dictionary<int, bool>? FindFilters(int type) => type switch
    {
        FilterOptionRow.OccupationFilter => occDic,
        FilterOptionRow.StarFilter => starDic,
        FilterOptionRow.GradeFilter => jieDic,
        _ => null,
    };

    internal bool IsEmpty => occDic.Count + starDic.Count + jieDic.Count == 0;

    /// <summary>Returns the filters of a category. Missing ones are created with the defaults.</summary>
    internal static SVSettingData GetOrCreate(Dictionary<int, SVSettingData> sets, int pickUp, HuiShouSettingType kind)
    {
        if (!sets.TryGetValue(pickUp, out var set))
        {
            sets[pickUp] = set = new SVSettingData(pickUp);
            set.Init(kind);
        }
        return set;
    }

    /// <summary>Returns whether a filter is on. An unknown one is added with its default.</summary>
    internal static bool IsSelected(
        Dictionary<int, SVSettingData> sets, HuiShouSettingType kind, int pickUp, int type, int key, bool isMoRen, bool unknownType)
    {
        if (!sets.TryGetValue(pickUp, out var set))
        {
            GetOrCreate(sets, pickUp, kind);
            return isMoRen;
        }
        if (set.FindFilters(type) is not { } filters)
            return unknownType;
        if (!filters.TryGetValue(key, out var isOn))
            filters[key] = isOn = isMoRen;
        return isOn;
    }

    /// <summary>Switches a filter, if the category and the type exist.</summary>
    internal static void SetSelected(Dictionary<int, SVSettingData> sets, int pickUp, int type, int key, bool isSelect)
    {
        if (sets.TryGetValue(pickUp, out var set) && set.FindFilters(type) is { } filters)
            filters[key] = isSelect;
    }
}
