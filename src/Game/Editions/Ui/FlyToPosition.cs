using System.Numerics;

namespace Dawnmere.Game;

public delegate void FlyOverNotifyHandler(object sender, EventArgs e);

/// <summary>Flies to a world position as soon as it is created, then asks its owner to remove it.</summary>
public class FlyToPosition : Behaviour
{
    public FlyOverNotifyHandler? FlyOverNotify;
    public Vector3 ToPosition;

    /// <summary>In seconds.</summary>
    public float FlyTime;

    private Vector3 _from;
    private float _passed;

    public void OnTweenToTartetComplete()
    {
        FlyOverNotify?.Invoke(this, EventArgs.Empty);
        Host.SendMessageUpwards("OnEffectDestroy");
    }

    protected override void OnStarted() => _from = Transform.Position;

    protected override void OnUpdate()
    {
        _passed += GameTime.Delta;
        var left = FlyTime > 0 ? 1 - Math.Clamp(_passed / FlyTime, 0, 1) : 0;
        Transform.Position = Vector3.Lerp(ToPosition, _from, left * left);
        if (left > 0)
            return;
        Enabled = false;
        OnTweenToTartetComplete();
    }
}
