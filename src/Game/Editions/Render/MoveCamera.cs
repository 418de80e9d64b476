using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves the position of a <see cref="CameraController"/> to another one and back, optionally with a rotation.</summary>
public sealed class MoveCamera : Behaviour
{
    public Curve animationCurve = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));
    public float duration = 1;

    /// <summary>Height, distance behind and distance to the left, at both ends.</summary>
    public Vector3 from, to;
    public CameraController? cc;
    public TweenRotation? tr;

    /// <summary>Whether the camera is at its normal position.</summary>
    [NotSerialized] public bool NormalState = true;

    /// <summary>Whether the current or last movement leads back to the normal position.</summary>
    [NotSerialized] public bool isReverse;

    private float _timeLeft;

    public void Play(bool isReverse)
    {
        if (!FindController())
            return;
        this.isReverse = isReverse;
        _timeLeft = duration;
        Enabled = true;
        NormalState &= isReverse;
        if (!isReverse)
            tr?.ResetToBeginning(0);
        tr?.Play(!isReverse);
        OnUpdate();
    }

    protected override void OnStarted()
    {
        tr ??= GetComponent<TweenRotation>();
        if (cc.Exists())
            StoreNormalPosition();
        else
            FindController();
        UIEventCenter.Instance.RegisterObserver(EventType.MapChangedSucceed, Reset);
    }

    protected override void OnDestroyed() => UIEventCenter.Instance.UnRegisterObserver(EventType.MapChangedSucceed, Reset);

    protected override void OnUpdate()
    {
        if (_timeLeft <= 0 || !cc.Exists())
        {
            NormalState |= isReverse;
            return;
        }
        _timeLeft = Math.Max(0, _timeLeft - GameTime.Delta);
        var part = Math.Clamp(animationCurve.Evaluate((duration - _timeLeft) / duration), 0, 1);
        var offset = isReverse ? Vector3.Lerp(to, from, part) : Vector3.Lerp(from, to, part);
        cc.CamHeight = offset.X;
        cc.CamHeightPushback = offset.Y;
        cc.CamHeightPushleft = offset.Z;
    }

    /// <summary>Returns the camera to its normal position after the player has entered a map. The leader's new object has its own
    /// controller.</summary>
    private void Reset(EventObject change)
    {
        if (tr.Exists())
            tr.value = tr.from;
        // Without an earlier controller there is no normal position yet.
        if (cc is null || SceneObject.Find("Leader")?.GetComponent<CameraController>() is not { } controller)
            return;
        cc = controller;
        (cc.CamHeight, cc.CamHeightPushback, cc.CamHeightPushleft) = (from.X, from.Y, from.Z);
    }

    private bool FindController()
    {
        if (cc.Exists())
            return true;
        cc = SceneObject.Find("Leader")?.GetComponent<CameraController>();
        if (cc != null)
            StoreNormalPosition();
        return cc != null;
    }

    private void StoreNormalPosition() => from = new Vector3(cc!.CamHeight, cc.CamHeightPushback, cc.CamHeightPushleft);
}
