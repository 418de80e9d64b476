namespace Dawnmere.Scripts.Windows;

/// <summary>Every value of the hero, and what the one at the pointer means.</summary>
public sealed class StatsPart : DockedWindow
{
    public XWrapContent Rows = null!;
    public UILabel ValueName = null!, Description = null!;

    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        Rows.InitItemData(Values());
        Rows.SelectItemIndex = 0;
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Rows.OnSelectItemHandler = chosen =>
        {
            if (chosen is not ExtPropIndexes.PropValue value)
                return;
            ValueName.text = ExtPropIndexes.ExtPropIndexChineseNames[value.ID];
            Description.text = ConfigAttribute.GetRoleTipsStrByID(value.ID) ?? "";
        };
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => Rows.RefreshItemData(Values()));
    }

    /// <summary>Those that the table lets players see, without the attacks of other occupations.</summary>
    private static List<ExtPropIndexes.PropValue> Values()
    {
        var sheet = Global.Data.CurrentRolePropFields ?? [];
        return ExtPropIndexes.PropValue.Sort([.. ConfigAttribute.GetAttributeDisplayItem()
            .Where(static row => ExtPropIndexes.IsMatchOcc(row.ExtPropIndex, Global.Data.roleData!.Occupation))
            .Select(row => new ExtPropIndexes.PropValue(row.ExtPropIndex,
                Of(ExtPropIndexes.IsRangeType(row.ExtPropIndex) ? row.ExtPropIndex + 1 : row.ExtPropIndex), Of(row.ExtPropIndex)))])!;

        double Of(int id) => id < sheet.Length ? sheet[id] : 0;
    }
}
