namespace Dawnmere.Widgets;

/// <summary>Shows which part of something longer is visible: the bar's size is that part, its place the value.</summary>
public class UIScrollBar : UISlider
{
    private float _grip;

    /// <summary>The visible part of the whole, from 0 to 1.</summary>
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

    /// <summary>The bar never gets too small to be grasped.</summary>
    private float Length => Math.Max(barSize, Math.Min(1, 20 / Math.Max(1, isVertical ? fullSize.Y : fullSize.X)));

    public override void ForceUpdate()
    {
        base.ForceUpdate();
        var free = (1 - Length) * Math.Clamp(value, 0, 1);
        var from = isInverted ? 1 - free - Length : free;
        Fill(from, from + Length);
    }

    public override void OnPress(bool pressed)
    {
        if (!pressed)
            return;
        var place = PointerPlace();
        var start = (1 - Length) * value;
        // A press on the bar grasps it where it is; one beside it brings its middle there.
        _grip = place >= start && place <= start + Length ? place - start : Length / 2;
        Follow();
    }

    protected override void Follow()
    {
        if (Length < 1)
            value = Math.Clamp((PointerPlace() - _grip) / (1 - Length), 0, 1);
    }
}
