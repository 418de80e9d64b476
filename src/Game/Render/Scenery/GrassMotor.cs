using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Grass that swings for a while when somebody walks into it or out of it.</summary>
public sealed class GrassMotor : Behaviour
{
    // It never stands quite still.
    private const float Rest = 0.1f;

    public float amplitude = 1;
    public float frequency = 1;

    /// <summary>Seconds.</summary>
    public float length = 3;

    private Renderer? _grass;
    private float? _time;

    protected override void OnCreated() => _grass = GetComponent<MeshRenderer>();

    protected override void OnTriggerEnter(Collider other) => _time = 0;

    protected override void OnTriggerExit(Collider other) => _time = 0;

    protected override void OnUpdate()
    {
        if (_time is not { } time || _grass == null)
            return;
        _time = time + GameTime.Delta;
        if (time >= length)
        {
            (_time, _grass.Properties) = (null, null);
            return;
        }
        var part = time / length;
        var swing = amplitude * (2 * part * part * part - 3 * part * part + 1) + Rest;
        _grass.Properties ??= new PropertyBlock();
        // Only what moves is drawn as something that can.
        _grass.Properties.SetFloat("_Sways", 1);
        _grass.Properties.SetVector("_Offset", new Vector4(time * frequency * MathF.PI, swing, 0, 0));
    }
}
