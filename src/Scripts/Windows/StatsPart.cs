namespace Dawnmere.Scripts.Windows;

/// <summary>Lists the hero's stats and explains the selected one.</summary>
public sealed class StatsPart : DockedWindow
{
    public XWrapContent Rows = null!;
    public UILabel StatName = null!, Description = null!;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Rows.InitItemData(VisibleStats());
        Rows.SelectItemIndex = 0;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Rows.OnSelectItemHandler = selected =>
        {
            if (selected is not ExtPropIndexes.PropValue value)
                return;
            StatName.text = ExtPropIndexes.ExtPropIndexChineseNames[value.ID];
            Description.text = ConfigAttribute.GetRoleTipsStrByID(value.ID) ?? "";
        };
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => Rows.RefreshItemData(VisibleStats()));
    }

    /// <summary>The stats that are marked as visible in the table, without the attacks of other classes.</summary>
    private static List<ExtPropIndexes.PropValue> VisibleStats()
    {
        var stats = Global.Data.CurrentRolePropFields ?? [];
        return ExtPropIndexes.PropValue.Sort([.. ConfigAttribute.GetAttributeDisplayItem()
            .Where(static row => ExtPropIndexes.IsMatchOcc(row.ExtPropIndex, Global.Data.roleData!.Occupation))
            .Select(row => new ExtPropIndexes.PropValue(row.ExtPropIndex,
                ValueOf(ExtPropIndexes.IsRangeType(row.ExtPropIndex) ? row.ExtPropIndex + 1 : row.ExtPropIndex),
                ValueOf(row.ExtPropIndex)))])!;

        double ValueOf(int id) => id < stats.Length ? stats[id] : 0;
    }
}
