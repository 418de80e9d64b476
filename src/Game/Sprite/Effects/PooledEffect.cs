namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>An effect from a pool, from the wish to its end. It goes back once: when it has played to its end, when what it hangs on
/// goes, or when its holder lets go of it, whichever comes first.</summary>
internal sealed class PooledEffect : IDisposable
{
    private readonly FxResLoader _loader;
    private readonly Action<FxPlayController>? _there;
    private readonly bool _isHit;
    private ManagedObject? _effect;

    /// <param name="there">Gets the effect when it begins to play.</param>
    /// <param name="isHit">It shows what a blow does to somebody, and counts: too many at once would only hide him.</param>
    public PooledEffect(FxResLoaderData wish, Action<FxPlayController>? there = null, bool isHit = false)
    {
        _there = there;
        _isHit = isHit;
        _loader = new FxResLoader(wish, OnLoaded);
        // Refused: too many play already.
        IsOver |= _loader.bundleID.Length == 0;
    }

    /// <summary>How many show now what blows do.</summary>
    public static int Playing { get; private set; }

    /// <summary>It is still being loaded.</summary>
    public bool IsComing => !IsOver && _effect == null;

    /// <summary>It has ended, or will never come.</summary>
    public bool IsOver { get; private set; }

    public void Dispose()
    {
        if (IsOver)
            return;
        if (_effect == null) _loader.Stop();
        End();
    }

    private void OnLoaded(FxResLoaderData wish, SceneObject? effect)
    {
        if (effect?.GetComponent<ManagedObject>() is not { fxCtl: { } player } managed || wish.parent is { } parent && !parent.Exists())
        {
            ManagedObject.RemoveObject(effect);
            IsOver = true;
            return;
        }
        _effect = managed;
        if (_isHit) Playing++;
        player.onEnd += (_, _) => End();
        _there?.Invoke(player);
    }

    private void End()
    {
        IsOver = true;
        var effect = _effect;
        _effect = null;
        if (effect == null)
            return;
        if (_isHit) Playing--;
        effect.OrNull()?.Release();
    }
}
