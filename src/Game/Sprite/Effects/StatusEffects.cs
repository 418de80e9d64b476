namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What works on a being until a moment of the server's clock, and shows on it so long: buffs, poison, the light of a set, the
/// ring of the chosen one. Each has the number of its effect; some colour the body, and some have nothing else to show.</summary>
public sealed class StatusEffects(GSprite being)
{
    /// <summary>Until it is ended.</summary>
    public const long Endless = long.MaxValue;

    private readonly Dictionary<int, StatusEffect> _active = [];
    private readonly Dictionary<int, PooledEffect> _playedOnce = [];

    public bool Has(int effect) => _active.ContainsKey(effect);

    /// <summary>Begins, or goes on until another moment: what shows already is not begun anew.</summary>
    /// <param name="onRoot">It hangs on the being, whatever its row says.</param>
    /// <param name="isHit">A blow has left it there.</param>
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

    /// <summary>It works on, but shows no more until the being has a new body.</summary>
    public void HideUntilRedressed(int effect)
    {
        if (!_active.TryGetValue(effect, out var glow))
            return;
        glow.Effect?.Dispose();
        being.OnBuffEnded(effect);
    }

    /// <summary>Plays an effect once, to its own end. If it still plays from the last time, it begins anew.</summary>
    internal void PlayOnce(int effect, FxResLoaderData wish, bool isHit = false)
    {
        if (_playedOnce.Remove(effect, out var before)) before.Dispose();
        if (!being.IsHidden) _playedOnce[effect] = new PooledEffect(wish, isHit: isHit);
    }

    /// <summary>The being has a new body, or is shown again: whatever still works shows on it.</summary>
    public void ShowAll()
    {
        var isColoured = false;
        foreach (var (effect, glow) in _active)
        {
            // It was to hang on the old body.
            if (glow.Effect is { IsLoading: true } late) late.Dispose();
            StartEffect(effect, glow);
            isColoured |= GSprite.IsColorEffect(effect);
        }
        if (isColoured) being.ShowColorByAllBuffs();
    }

    /// <summary>The being is hidden or goes: nothing shows any more. What works goes on.</summary>
    public void HideAll()
    {
        foreach (var glow in _active.Values) glow.Effect?.Dispose();
        foreach (var flash in _playedOnce.Values) flash.Dispose();
        _playedOnce.Clear();
    }

    /// <summary>Ends what has had its time. Once a frame.</summary>
    public void Update()
    {
        if (_active.Count == 0)
            return;
        var now = Global.GetCorrectLocalTime();
        // Whoever hears of an end may begin something else.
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
        // Its time is counted here.
        glow.Effect = new PooledEffect(wish, static player => player.SetDuration(0), glow.IsHit);
    }

    private sealed class StatusEffect
    {
        public long Expiry;
        public bool OnRoot, IsHit;
        public PooledEffect? Effect;
    }
}
