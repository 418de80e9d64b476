namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An item was clicked that some panel wants to use.</summary>
public class ObjectClickEvent : EventArgs
{
    public const string ObjectClickDown = "ObjectClickDown";

    public ClickGetThingTypes ClickGetThingType { get; set; }
    public long ClickGetThingDbID { get; set; }
    public object? Tag { get; set; }
    public MouseEvent? e { get; set; }
    public bool NextClick { get; set; }
    public object? sender { get; set; }
}

/// <summary>Another stretch of a text was selected.</summary>
public class TextSelectionChangedEventArgs : ObjectClickEvent
{
    public string Text { get; set; } = "";
}

/// <summary>What a clicked item is wanted for.</summary>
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

/// <summary>The pointer rests on something that can explain itself.</summary>
public class NotifyTipEventArgs
{
    public bool MouseState { get; set; }
    public TipTypes TipType { get; set; }
    public string? Tip { get; set; }
    public MouseEvent? MouseEvent { get; set; }
}

public enum TipTypes
{
    NormalText,
    GoodsText,
    SkillText,
    JingMaiText,
    ExternalTip,
    BufferTip,
    ExperienceTip,
    LingLiTip,
    LifeSliderTip,
    MagicSliderTip,
}
