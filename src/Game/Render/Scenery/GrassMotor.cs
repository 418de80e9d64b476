using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Grass that sways for a while when a character walks into or out of it.</summary>
public sealed class GrassMotor : Behaviour
{
    private const float MinSway = 0.1f;

    public float amplitude = 1;
    public float frequency = 1;

    /// <summary>In seconds.</summary>
    public float length = 3;

    private Renderer? _grass;
    private float? _time;

    /// <summary>Current lean, as a part of the maximum.</summary>
    private float _lean;
    /// <summary>Phase of the sway at the last touch.</summary>
    private float _startPhase;

    protected override void OnCreated() => _grass = GetComponent<MeshRenderer>();

    protected override void OnTriggerEnter(Collider other) => RestartSway();

    protected override void OnTriggerExit(Collider other) => RestartSway();

    protected override void OnUpdate()
    {
        if (_time is not { } time || _grass == null)
            return;
        _time = time + GameTime.Delta;
        if (time >= length)
        {
            _time = null;
            _lean = 0;
            _grass.Properties = null;
            return;
        }
        var fraction = time / length;
        var swing = amplitude * (2 * fraction * fraction * fraction - 3 * fraction * fraction + 1) + MinSway;
        var sway = _startPhase * (1 - fraction) + time * frequency * MathF.PI;
        _lean = MathF.Sin(sway) * swing / (amplitude + MinSway);
        _grass.Properties ??= new PropertyBlock();
        // Only swaying grass is drawn with the sway shader.
        _grass.Properties.SetFloat("_Sways", 1);
        _grass.Properties.SetVector("_Offset", new Vector4(sway, swing, 0, 0));
    }

    /// <summary>Restarts the sway with full strength, from the current lean.</summary>
    private void RestartSway() => (_startPhase, _time) = (MathF.Asin(_lean), 0);
}
