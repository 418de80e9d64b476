namespace Dawnmere.Scripts.Windows;

/// <summary>Settings for automatic looting: which gear and potions the hero picks up. Opened from the options.</summary>
public sealed class LootFilterPart : DefaultPanel
{
    private const int GearFilter = 1;

    public Repeater Occupations = null!, Grades = null!, Stars = null!, Potions = null!;
    public GButton CloseBtn = null!, DoneBtn = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = DoneBtn.OnClick = _ => Close();
        var settings = Global.Data.AutoFightData!;
        var filters = ConfigZiDongShiQuShaiXuan.Instance.GetShowItemList(GearFilter);
        ShowFilter(Occupations, FilterOptionRow.OccupationFilter);
        ShowFilter(Grades, FilterOptionRow.GradeFilter);
        ShowFilter(Stars, FilterOptionRow.StarFilter);
        var potions = (ConfigSheZhiGoods.Instance.GetYaoShuiGoodID((int)SettingType.YaoShui) ?? [])
            .Select(static id => ConfigGoods.GetGoodsXmlNodeByID(id)).OfType<GoodVO>();
        Show(Potions, [.. potions], static row => row.Title, settings.YaoPin, row => settings.yaoshuiDic.GetValueOrDefault(row.ID, true),
            (row, on) => settings.SetIsSelectByOtherShiQuDic((int)SettingType.YaoShui, row.ID, on, isPlayerChange: true));

        void ShowFilter(Repeater boxes, int type) =>
            Show(boxes, filters.FindAll(row => row.Type == type), static row => row.Name, settings.ZhuangBei,
            settings.GetIsSelectByShiQuEquipDic, (row, on) => settings.SetIsSelectByShiQuEquipDic(row, on, isPlayerChange: true));
    }

    /// <summary>Creates a check box for each row. They are disabled if the whole category is not picked up.</summary>
    private static void Show<T>(Repeater repeater, List<T> rows, Func<T, string> nameOf, bool isKindTaken, Func<T, bool> isOn,
        Action<T, bool> set)
    {
        foreach (var (box, row) in repeater.Show<GCheckBox>(rows.Count).Zip(rows))
        {
            box.Text = Global.GetLang(nameOf(row));
            box.Check = isOn(row);
            box.IsEnabled = isKindTaken;
            box.CheckChanged = (_, _) => set(row, box.Check);
        }
    }
}
