namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Effects that are active on a sprite until a certain server time: buffs, poison, effects of equipment sets, the ring of a
/// target. Some of them tint the body, and some are not visible at all.</summary>
public sealed class StatusEffects(GSprite being)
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
        if (!_active.TryGetValue(effect, out var glow)) _active[effect] = glow = new StatusEffect();
        glow.Expiry = until;
        glow.OnRoot = onRoot;
        glow.IsHit = isHit;
        StartEffect(effect, glow);
        if (GSprite.IsColorEffect(effect)) being.ShowColorByAllBuffs();
    }

    public void End(int effect)
    {
        if (!_active.Remove(effect, out var glow))
            return;
        glow.Effect?.Dispose();
        if (GSprite.IsColorEffect(effect)) being.ShowColorByAllBuffs();
        if (glow.Expiry != Endless) being.OnBuffEnded(effect);
    }

    /// <summary>Hides an effect until the sprite has a new body. The effect stays active.</summary>
    public void HideUntilRedressed(int effect)
    {
        if (!_active.TryGetValue(effect, out var glow))
            return;
        glow.Effect?.Dispose();
        being.OnBuffEnded(effect);
    }

    /// <summary>Plays an effect once. If it is still playing, it starts again.</summary>
    internal void PlayOnce(int effect, FxResLoaderData wish, bool isHit = false)
    {
        if (_playedOnce.Remove(effect, out var before)) before.Dispose();
        if (!being.IsHidden) _playedOnce[effect] = new PooledEffect(wish, isHit: isHit);
    }

    /// <summary>Shows all active effects, because the sprite has a new body or is visible again.</summary>
    public void ShowAll()
    {
        var isColoured = false;
        foreach (var (effect, glow) in _active)
        {
            // This effect would be attached to the old body.
            if (glow.Effect is { IsLoading: true } late) late.Dispose();
            StartEffect(effect, glow);
            isColoured |= GSprite.IsColorEffect(effect);
        }
        if (isColoured) being.ShowColorByAllBuffs();
    }

    /// <summary>Hides all effects, because the sprite is hidden or destroyed. They stay active.</summary>
    public void HideAll()
    {
        foreach (var glow in _active.Values) glow.Effect?.Dispose();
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
        foreach (var (effect, glow) in _active)
            if (now >= glow.Expiry) return effect;
        return null;
    }

    private void StartEffect(int effect, StatusEffect glow)
    {
        if (glow.Effect is { IsOver: false } || being.IsHidden || Global.GetCorrectLocalTime() >= glow.Expiry || being.CreateEffectRequest(effect, glow.OnRoot) is not { } wish)
            return;
        // The duration is controlled here and not by the effect itself.
        glow.Effect = new PooledEffect(wish, static player => player.SetDuration(0), glow.IsHit);
    }

    private sealed class StatusEffect
    {
        public long Expiry;
        public bool OnRoot, IsHit;
        public PooledEffect? Effect;
    }
}
