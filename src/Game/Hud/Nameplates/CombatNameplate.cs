using System.Numerics;

namespace Dawnmere.Game;

/// <summary>What hangs over whoever can fight: also the life that is left while it matters, a shield, and what has befallen him.</summary>
public abstract class CombatNameplate : Nameplate
{
    private const float BarHalfWidth = 33;

    /// <summary>Icons of states, the first of them with their atlas.</summary>
    public List<BatchesSprite> skillBuffer = [];

    private NameplateBar? _life;
    private NameplateBar? _shield;

    private protected abstract (BatchesSprite Bar, BatchesSprite Ground) LifeBar { get; }

    private protected abstract (BatchesSprite Bar, BatchesSprite Ground) ShieldBar { get; }

    /// <summary>No list for no icons.</summary>
    public void SetJingMaiBuffer(List<string>? icons)
    {
        var count = icons?.Count ?? 0;
        for (var i = 0; i < count || i < skillBuffer.Count; i++)
            SetIcon(GetOrCopySlot(skillBuffer, i), i < count ? icons![i] : null, IconSize, skillBuffer[0].atlas);
    }

    /// <summary>The parts that are left, from 0 to 1; null for no bar.</summary>
    internal void SetLife(float? part, string? look = null) =>
        NeedsLayout |= (_life ??= new NameplateBar(LifeBar.Bar, LifeBar.Ground)).SetValue(part, look);

    internal void SetShield(float? part, string? look = null) =>
        NeedsLayout |= (_shield ??= new NameplateBar(ShieldBar.Bar, ShieldBar.Ground)).SetValue(part, look);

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
