using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Grass that swings for a while when somebody walks into it or out of it.</summary>
public sealed class GrassMotor : Behaviour
{
    // It never stands quite still.
    private const float MinSway = 0.1f;

    public float amplitude = 1;
    public float frequency = 1;

    /// <summary>Seconds.</summary>
    public float length = 3;

    private Renderer? _grass;
    private float? _time;

    /// <summary>How far it leans, as a share of the most; and where in its sway it was touched last.</summary>
    private float _lean;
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
        var part = time / length;
        var swing = amplitude * (2 * part * part * part - 3 * part * part + 1) + MinSway;
        var sway = _startPhase * (1 - part) + time * frequency * MathF.PI;
        _lean = MathF.Sin(sway) * swing / (amplitude + MinSway);
        _grass.Properties ??= new PropertyBlock();
        // Only what moves is drawn as something that can.
        _grass.Properties.SetFloat("_Sways", 1);
        _grass.Properties.SetVector("_Offset", new Vector4(sway, swing, 0, 0));
    }

    /// <summary>Swings with full strength again, from where it leans.</summary>
    private void RestartSway() => (_startPhase, _time) = (MathF.Asin(_lean), 0);
}
