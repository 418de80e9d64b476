namespace ZaVidaRideva.GameFramework.Logic;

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
