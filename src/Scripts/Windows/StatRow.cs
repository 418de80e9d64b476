namespace Dawnmere.Scripts.Windows;

/// <summary>A stat in a list. Selected when the pointer moves over it.</summary>
public sealed class StatRow : XBaseCell
{
    public RoleAttributeItem Item = null!;

    public override void OnRefreshItemData(object? data)
    {
        if (data is not ExtPropIndexes.PropValue value)
            return;
        Item.PropId = value.ID;
        Item.Lbl_Name!.text = ExtPropIndexes.ExtPropIndexChineseNames[value.ID];
        Item.Lbl_Value!.text = ExtPropIndexes.ExtPropIndexPercents[value.ID] == 1 ? $"{value.Max * 100:0}%"
            : value.Min == value.Max ? $"{value.Max:N0}" : GoodsInfo.FormatRange((int)value.Min, (int)value.Max);
        Item.Lbl_Value.color = value.Max == 0 ? TextColour.Muted : TextColour.Plain;
    }

    public override void OnSelectedItem(bool selected) => Item.Spr_Bak!.spriteName = selected ? "card_on" : "card";

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        UIEventListener.Get(Host).onHover = (_, over) => OnHover(over);
        Item.DPSelectedItem = (_, e) => OnHover(e.ShowFlagUpdate);
    }

    private void OnHover(bool isPointedAt)
    {
        if (isPointedAt) Click();
    }
}
