namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>What works on a being until a moment of the server's clock, and shows on it so long: buffs, poison, the light of a set, the
/// ring of the chosen one. Each has the number of its effect; some colour the body, and some have nothing else to show.</summary>
public sealed class StatusEffects(GSprite being)
{
    /// <summary>Until it is ended.</summary>
    public const long Always = long.MaxValue;

    private readonly Dictionary<int, StatusEffect> _glows = [];
    private readonly Dictionary<int, PooledEffect> _flashes = [];

    public bool Has(int effect) => _glows.ContainsKey(effect);

    /// <summary>Begins, or goes on until another moment: what shows already is not begun anew.</summary>
    /// <param name="onRoot">It hangs on the being, whatever its row says.</param>
    /// <param name="isHit">A blow has left it there.</param>
    public void Show(int effect, long until, bool onRoot = false, bool isHit = false)
    {
        if (!_glows.TryGetValue(effect, out var glow)) _glows[effect] = glow = new StatusEffect();
        glow.Until = until;
        glow.OnRoot = onRoot;
        glow.IsHit = isHit;
        Light(effect, glow);
        if (GSprite.IsColour(effect)) being.ShowColorByAllBuffs();
    }

    public void End(int effect)
    {
        if (!_glows.Remove(effect, out var glow))
            return;
        glow.Effect?.Dispose();
        if (GSprite.IsColour(effect)) being.ShowColorByAllBuffs();
        if (glow.Until != Always) being.OnBuffEnded(effect);
    }

    /// <summary>It works on, but shows no more until the being has a new body.</summary>
    public void PutOut(int effect)
    {
        if (!_glows.TryGetValue(effect, out var glow))
            return;
        glow.Effect?.Dispose();
        being.OnBuffEnded(effect);
    }

    /// <summary>Plays an effect once, to its own end. If it still plays from the last time, it begins anew.</summary>
    internal void Flash(int effect, FxResLoaderData wish, bool isHit = false)
    {
        if (_flashes.Remove(effect, out var before)) before.Dispose();
        if (!being.IsHidden) _flashes[effect] = new PooledEffect(wish, isHit: isHit);
    }

    /// <summary>The being has a new body, or is shown again: whatever still works shows on it.</summary>
    public void Dress()
    {
        var isColoured = false;
        foreach (var (effect, glow) in _glows)
        {
            // It was to hang on the old body.
            if (glow.Effect is { IsComing: true } late) late.Dispose();
            Light(effect, glow);
            isColoured |= GSprite.IsColour(effect);
        }
        if (isColoured) being.ShowColorByAllBuffs();
    }

    /// <summary>The being is hidden or goes: nothing shows any more. What works goes on.</summary>
    public void Hide()
    {
        foreach (var glow in _glows.Values) glow.Effect?.Dispose();
        foreach (var flash in _flashes.Values) flash.Dispose();
        _flashes.Clear();
    }

    /// <summary>Ends what has had its time. Once a frame.</summary>
    public void Update()
    {
        if (_glows.Count == 0)
            return;
        var now = Global.GetCorrectLocalTime();
        // Whoever hears of an end may begin something else.
        while (FindEnded(now) is { } effect) End(effect);
    }

    private int? FindEnded(long now)
    {
        foreach (var (effect, glow) in _glows)
            if (now >= glow.Until) return effect;
        return null;
    }

    private void Light(int effect, StatusEffect glow)
    {
        if (glow.Effect is { IsOver: false } || being.IsHidden || Global.GetCorrectLocalTime() >= glow.Until || being.WishFor(effect, glow.OnRoot) is not { } wish)
            return;
        // Its time is counted here.
        glow.Effect = new PooledEffect(wish, static player => player.SetDuration(0), glow.IsHit);
    }

    private sealed class StatusEffect
    {
        public long Until;
        public bool OnRoot, IsHit;
        public PooledEffect? Effect;
    }
}
