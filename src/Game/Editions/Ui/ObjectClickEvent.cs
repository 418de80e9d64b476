namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An item was clicked that a window wants to use.</summary>
public class ObjectClickEvent : EventArgs
{
    public const string ObjectClickDown = "ObjectClickDown";

    /// <summary>Scripts pass these arguments. They have no effect.</summary>
    public ObjectClickEvent(string type = "", bool bubbles = false, bool cancelable = false)
    {
    }

    public ClickGetThingTypes ClickGetThingType { get; set; }
    public long ClickGetThingDbID { get; set; }
    public object? Tag { get; set; }
    public MouseEvent? e { get; set; }
    public bool NextClick { get; set; }
    public object? sender { get; set; }
}

/// <summary>Another part of a text was selected.</summary>
public class TextSelectionChangedEventArgs : ObjectClickEvent
{
    public string Text { get; set; } = "";
}

/// <summary>What a clicked item is used for.</summary>
public enum ClickGetThingTypes
{
    None = -1,
    Forge,
    Enchance,
    SaleOut,
    EquipUp,
    EnchaseEquip,
    EnchaseJewel,
    PetSite,
    Exchange,
    BGGoods,
    QuickEnchance,
    QuickForge,
    SubForge,
    ZhuangBeiChuanCheng,
    TianSheng,
    DestroyGoods,
    MendEquipment,
    SaleGoodsToNpc,
    JinDan,
    ClickEquip,
}
