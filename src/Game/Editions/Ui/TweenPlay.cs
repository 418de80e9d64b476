namespace Dawnmere.Game;

public delegate void TweenPlayFinishEventHandler(object sender, MouseEvent? e);

/// <summary>Plays up to four tweens of its object together, and notifies when the last one has finished.</summary>
public sealed class TweenPlay : Behaviour
{
    public bool UsePosition, UseRotation, UseScale, UseAlpha;

    /// <summary>Settings that are applied to the tweens before each play.</summary>
    public TweenData TPData = new(), TRData = new(), TSData = new(), TAData = new();

    public bool PlayOnAwake;

    /// <summary>Restarts each time the object is shown.</summary>
    public bool PlayOnEnable;

    /// <summary>Whether the last play of each tween has finished. True for tweens that never started.</summary>
    [NotSerialized] public bool TPFinish = true, TRFinish = true, TSFinish = true, TAFinish = true;

    private TweenPosition? _position;
    private TweenRotation? _rotation;
    private TweenScale? _scale;
    private TweenAlpha? _alpha;

    public event TweenPlayFinishEventHandler? OnTweenFinish;

    public TweenPosition PositionTween { get => GetOrAddTween(ref _position, FinishPosition); set => _position = value; }

    public TweenRotation RotationTween { get => GetOrAddTween(ref _rotation, FinishRotation); set => _rotation = value; }

    public TweenScale ScaleTween { get => GetOrAddTween(ref _scale, FinishScale); set => _scale = value; }

    public TweenAlpha AlphaTween { get => GetOrAddTween(ref _alpha, FinishAlpha); set => _alpha = value; }

    /// <summary>Returns the TweenPlay of the object, adding one if necessary.</summary>
    public static TweenPlay Get(SceneObject sceneObject) => sceneObject.GetOrAddComponent<TweenPlay>();

    /// <summary>Creates the enabled tweens.</summary>
    public void InitComponent() => _ = Used.Count();

    public void PlayForward() => Play(forward: true);

    /// <summary>Plays the tweens backwards from their current values.</summary>
    public void PlayReverse() => Play(forward: false);

    public void ResetToBeginning()
    {
        ApplySettings();
        foreach (var tween in Used)
            tween.ResetToBeginning();
    }

    /// <summary>Pauses all tweens.</summary>
    public void Stop() => SetTweensEnabled(false);

    /// <summary>Resumes paused tweens.</summary>
    public void Open()
    {
        InitComponent();
        SetTweensEnabled(true);
    }

    public void SetTweenPositionData(TweenData data)
    {
        ApplySettings(data, PositionTween);
        (PositionTween.from, PositionTween.to) = (data.from, data.to);
    }

    public void SetTweenRotationData(TweenData data)
    {
        ApplySettings(data, RotationTween);
        (RotationTween.from, RotationTween.to) = (data.from, data.to);
    }

    public void SetTweenScaleData(TweenData data)
    {
        ApplySettings(data, ScaleTween);
        (ScaleTween.from, ScaleTween.to) = (data.from, data.to);
    }

    public void SetTweenAlphaData(TweenData data)
    {
        ApplySettings(data, AlphaTween);
        (AlphaTween.from, AlphaTween.to) = (data.from.X, data.to.X);
    }

    protected override void OnCreated()
    {
        if (PlayOnAwake)
            PlayForward();
    }

    protected override void OnEnabled()
    {
        if (!PlayOnEnable)
            return;
        PlayForward();
        ResetToBeginning();
    }

    protected override void OnDestroyed()
    {
        Destroy(_position);
        Destroy(_rotation);
        Destroy(_scale);
        Destroy(_alpha);
    }

    /// <summary>Returns the enabled tweens, creating them if necessary.</summary>
    private IEnumerable<UITween> Used
    {
        get
        {
            if (UsePosition)
                yield return PositionTween;
            if (UseRotation)
                yield return RotationTween;
            if (UseScale)
                yield return ScaleTween;
            if (UseAlpha)
                yield return AlphaTween;
        }
    }

    private T GetOrAddTween<T>(ref T? tween, Action finish) where T : UITween, new()
    {
        if (tween.Exists())
            return tween;
        tween = Host.GetOrAddComponent<T>();
        tween.AddOnFinished(finish);
        return tween;
    }

    private void Play(bool forward)
    {
        ApplySettings();
        TPFinish = TPFinish && !UsePosition;
        TRFinish = TRFinish && !UseRotation;
        TSFinish = TSFinish && !UseScale;
        TAFinish = TAFinish && !UseAlpha;
        foreach (var tween in Used)
            tween.Play(forward);
    }

    /// <summary>Applies the settings to the enabled tweens.</summary>
    private void ApplySettings()
    {
        if (UsePosition)
            SetTweenPositionData(TPData);
        if (UseRotation)
            SetTweenRotationData(TRData);
        if (UseScale)
            SetTweenScaleData(TSData);
        if (UseAlpha)
            SetTweenAlphaData(TAData);
    }

    private static void ApplySettings(TweenData data, UITween tween) =>
        (tween.animationCurve, tween.duration, tween.style) = (data.aniCurve, data.duration, data.style);

    private void SetTweensEnabled(bool on)
    {
        foreach (var tween in new UITween?[] { _position, _rotation, _scale, _alpha })
            if (tween.Exists())
                tween.Enabled = on;
    }

    private void FinishPosition() => Finish(ref TPFinish);

    private void FinishRotation() => Finish(ref TRFinish);

    private void FinishScale() => Finish(ref TSFinish);

    private void FinishAlpha() => Finish(ref TAFinish);

    private void Finish(ref bool finished)
    {
        finished = true;
        if (TPFinish && TRFinish && TSFinish && TAFinish)
            OnTweenFinish?.Invoke(this, null);
    }
}
