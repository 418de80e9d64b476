namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Effects that are active on a sprite until a certain server time: buffs, poison, effects of equipment sets, the ring of a
/// target. Some of them tint the body, and some are not visible at all.</summary>
public sealed class StatusEffects(GSprite owner)
{
    /// <summary>End of effects that last until they are removed.</summary>
    public const long Endless = long.MaxValue;

    private readonly Dictionary<int, StatusEffect> _active = [];
    private readonly Dictionary<int, PooledEffect> _playedOnce = [];

    public bool Has(int effect) => _active.ContainsKey(effect);

    /// <summary>Starts an effect, or changes the end of an active one.</summary>
    /// <param name="until">Server time in ms.</param>
    /// <param name="onRoot">Whether the effect is attached to the root of the sprite, whatever its table says.</param>
    /// <param name="isHit">Whether it is the result of a hit.</param>
    public void Show(int effect, long until, bool onRoot = false, bool isHit = false)
    {
        if (!_active.TryGetValue(effect, out var active)) _active[effect] = active = new StatusEffect();
        active.Expiry = until;
        active.OnRoot = onRoot;
        active.IsHit = isHit;
        StartEffect(effect, active);
        if (GSprite.IsColorEffect(effect)) owner.ShowColorByAllBuffs();
    }

    public void End(int effect)
    {
        if (!_active.Remove(effect, out var active))
            return;
        active.Effect?.Dispose();
        if (GSprite.IsColorEffect(effect)) owner.ShowColorByAllBuffs();
        if (active.Expiry != Endless) owner.OnBuffEnded(effect);
    }

    /// <summary>Hides an effect until the sprite has a new body or becomes visible again. The effect stays active.</summary>
    public void HideUntilNewBody(int effect)
    {
        if (!_active.TryGetValue(effect, out var active))
            return;
        active.Effect?.Dispose();
        owner.OnBuffEnded(effect);
    }

    /// <summary>Plays an effect once. If it is still playing, it starts again.</summary>
    internal void PlayOnce(int effect, FxResLoaderData request, bool isHit = false)
    {
        if (_playedOnce.Remove(effect, out var before)) before.Dispose();
        if (!owner.IsHidden) _playedOnce[effect] = new PooledEffect(request, isHit: isHit);
    }

    /// <summary>Shows all active effects, because the sprite has a new body or is visible again.</summary>
    public void ShowAll()
    {
        var isColoured = false;
        foreach (var (effect, active) in _active)
        {
            // Cancel an effect that is still loading, because it would be attached to the old body.
            if (active.Effect is { IsLoading: true } late) late.Dispose();
            StartEffect(effect, active);
            isColoured |= GSprite.IsColorEffect(effect);
        }
        if (isColoured) owner.ShowColorByAllBuffs();
    }

    /// <summary>Hides all effects, because the sprite is hidden or destroyed. They stay active.</summary>
    public void HideAll()
    {
        foreach (var active in _active.Values) active.Effect?.Dispose();
        foreach (var flash in _playedOnce.Values) flash.Dispose();
        _playedOnce.Clear();
    }

    /// <summary>Ends all effects whose time is over. Called once per frame.</summary>
    public void Update()
    {
        if (_active.Count == 0)
            return;
        var now = Global.GetCorrectLocalTime();
        // Listeners may start or end other effects, so each search begins anew.
        while (FindExpired(now) is { } effect) End(effect);
    }

    private int? FindExpired(long now)
    {
        foreach (var (effect, active) in _active)
            if (now >= active.Expiry) return effect;
        return null;
    }

    private void StartEffect(int effect, StatusEffect active)
    {
        if (active.Effect is { IsOver: false } || owner.IsHidden || Global.GetCorrectLocalTime() >= active.Expiry
            || owner.CreateEffectRequest(effect, active.OnRoot) is not { } request)
            return;
        // The duration is controlled here and not by the effect itself.
        active.Effect = new PooledEffect(request, static player => player.SetDuration(0), active.IsHit);
    }

    private sealed class StatusEffect
    {
        public long Expiry;
        public bool OnRoot, IsHit;
        public PooledEffect? Effect;
    }
}
