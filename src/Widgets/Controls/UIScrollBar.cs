namespace Dawnmere.Widgets;

/// <summary>A scroll bar. The length of the bar is the visible part of the content, its position is the value.</summary>
public class UIScrollBar : UISlider
{
    private float _grabOffset;

    /// <summary>The visible part of the content, from 0 to 1.</summary>
    [field: Serialized]
    public float barSize
    {
        get;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (field == value)
                return;
            field = value;
            if (!this.IsInTemplate())
                ForceUpdate();
        }
    } = 1;

    /// <summary>Length of the bar from 0 to 1, but at least 20 units, so that the player can grab it.</summary>
    private float BarLength => Math.Max(barSize, Math.Min(1, 20 / Math.Max(1, isVertical ? fullSize.Y : fullSize.X)));

    public override void ForceUpdate()
    {
        base.ForceUpdate();
        var free = (1 - BarLength) * Math.Clamp(value, 0, 1);
        var from = isInverted ? 1 - free - BarLength : free;
        Fill(from, from + BarLength);
    }

    public override void OnPress(bool pressed)
    {
        if (!pressed)
            return;
        var place = PointerPosition();
        var start = (1 - BarLength) * value;
        // Pressing on the bar keeps its position under the pointer. Pressing beside it centres it there.
        _grabOffset = place >= start && place <= start + BarLength ? place - start : BarLength / 2;
        FollowPointer();
    }

    protected override void FollowPointer()
    {
        if (BarLength < 1)
            value = Math.Clamp((PointerPosition() - _grabOffset) / (1 - BarLength), 0, 1);
    }
}
