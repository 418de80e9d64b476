using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Nameplate of characters that can fight. It adds a life bar, a shield bar and status icons.</summary>
public abstract class CombatNameplate : Nameplate
{
    private const float BarHalfWidth = 33;

    /// <summary>Slots for status icons. The first one provides the atlas.</summary>
    public List<BatchesSprite> skillBuffer = [];

    private NameplateBar? _life;
    private NameplateBar? _shield;

    private protected abstract (BatchesSprite Bar, BatchesSprite Ground) LifeBar { get; }

    private protected abstract (BatchesSprite Bar, BatchesSprite Ground) ShieldBar { get; }

    /// <summary>Null removes all icons.</summary>
    public void SetJingMaiBuffer(List<string>? icons)
    {
        var count = icons?.Count ?? 0;
        for (var i = 0; i < count || i < skillBuffer.Count; i++)
            SetIcon(GetOrCopySlot(skillBuffer, i), i < count ? icons![i] : null, IconSize, skillBuffer[0].atlas);
    }

    /// <summary>Sets the length of the life bar, from 0 to 1. Null hides it.</summary>
    internal void SetLife(float? fraction, string? style = null) =>
        NeedsLayout |= (_life ??= new NameplateBar(LifeBar.Bar, LifeBar.Ground)).SetValue(fraction, style);

    /// <summary>Sets the length of the shield bar, from 0 to 1. Null hides it.</summary>
    internal void SetShield(float? fraction, string? style = null) =>
        NeedsLayout |= (_shield ??= new NameplateBar(ShieldBar.Bar, ShieldBar.Ground)).SetValue(fraction, style);

    internal override void Reset()
    {
        base.Reset();
        SetJingMaiBuffer(null);
        SetLife(null);
        SetShield(null);
    }

    internal override void Animate()
    {
        base.Animate();
        _life?.Animate(!lookAtCamera!.IsCovered);
        _shield?.Animate(!lookAtCamera!.IsCovered);
    }

    private protected override void MeasureBars()
    {
        lookAtCamera!.Bottom = _shield is { IsShown: true } ? 18 : _life is { IsShown: true } ? 11 : 0;
        if (lookAtCamera.Bottom > 0) lookAtCamera.HalfWidth = Math.Max(lookAtCamera.HalfWidth, BarHalfWidth);
    }
}
