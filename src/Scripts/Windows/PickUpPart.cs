namespace Dawnmere.Scripts.Windows;

/// <summary>Which gear and which potions the hero picks up by himself. Opened from the options, which keep it.</summary>
public sealed class PickUpPart : DefaultPanel
{
    private const int GearFilter = 1;

    public Repeater Occupations = null!, Grades = null!, Stars = null!, Potions = null!;
    public GButton CloseBtn = null!, DoneBtn = null!;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = DoneBtn.OnClick = _ => Close();
        var fight = Global.Data.AutoFightData!;
        var filters = ConfigZiDongShiQuShaiXuan.Instance.GetShowItemList(GearFilter);
        Offer(Occupations, FilterOptionRow.OccupationFilter);
        Offer(Grades, FilterOptionRow.GradeFilter);
        Offer(Stars, FilterOptionRow.StarFilter);
        var potions = (ConfigSheZhiGoods.Instance.GetYaoShuiGoodID((int)SettingType.YaoShui) ?? []).Select(static id => ConfigGoods.GetGoodsXmlNodeByID(id)).OfType<GoodVO>();
        Show(Potions, [.. potions], static row => row.Title, fight.YaoPin, row => fight.yaoshuiDic.GetValueOrDefault(row.ID, true),
            (row, on) => fight.SetIsSelectByOtherShiQuDic((int)SettingType.YaoShui, row.ID, on, isPlayerChange: true));

        void Offer(Repeater boxes, int type) => Show(boxes, filters.FindAll(row => row.Type == type), static row => row.Name, fight.ZhuangBei,
            fight.GetIsSelectByShiQuEquipDic, (row, on) => fight.SetIsSelectByShiQuEquipDic(row, on, isPlayerChange: true));
    }

    /// <summary>A box for each. They are grey while nothing of their kind is picked up at all.</summary>
    private static void Show<T>(Repeater copies, List<T> rows, Func<T, string> nameOf, bool isKindTaken, Func<T, bool> isOn, Action<T, bool> set)
    {
        foreach (var (box, row) in copies.Show<GCheckBox>(rows.Count).Zip(rows))
        {
            box.Text = Global.GetLang(nameOf(row));
            box.Check = isOn(row);
            box.IsEnabled = isKindTaken;
            box.CheckChanged = (_, _) => set(row, box.Check);
        }
    }
}
