namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>An effect from a pool, from the request to its end. It is returned exactly once: when it has ended, when its parent is gone, or
/// when its owner disposes of it.</summary>
internal sealed class PooledEffect : IDisposable
{
    private readonly FxResLoader _loader;
    private readonly Action<FxPlayController>? _onStarted;
    private readonly bool _isHit;
    private ManagedObject? _effect;

    /// <param name="onLoaded">Receives the effect when it begins to play.</param>
    /// <param name="isHit">Whether it shows a hit. The number of such effects is limited, because they would hide the sprite.</param>
    public PooledEffect(FxResLoaderData request, Action<FxPlayController>? onLoaded = null, bool isHit = false)
    {
        _onStarted = onLoaded;
        _isHit = isHit;
        _loader = new FxResLoader(request, OnLoaded);
        // The request was refused, because too many effects are playing.
        IsOver |= _loader.bundleID.Length == 0;
    }

    /// <summary>Number of visible effects that show hits.</summary>
    public static int Playing { get; private set; }

    /// <summary>Whether the effect is still being loaded.</summary>
    public bool IsLoading => !IsOver && _effect == null;

    /// <summary>Whether the effect has ended or could not be loaded.</summary>
    public bool IsOver { get; private set; }

    public void Dispose()
    {
        if (IsOver)
            return;
        if (_effect == null) _loader.Stop();
        End();
    }

    private void OnLoaded(FxResLoaderData request, SceneObject? effect)
    {
        if (effect?.GetComponent<ManagedObject>() is not { fxCtl: { } player } managed || request.parent is { } parent && !parent.Exists())
        {
            ManagedObject.RemoveObject(effect);
            IsOver = true;
            return;
        }
        _effect = managed;
        if (_isHit) Playing++;
        player.onEnd += (_, _) => End();
        _onStarted?.Invoke(player);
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
