namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Arguments for showing a tooltip while the pointer is over an object.</summary>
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
