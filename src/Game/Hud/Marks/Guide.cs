using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Tutorial mask: darkens the screen except for a round hole that closes in on a widget.</summary>
public class Guide : Behaviour
{
    private const string Shader = "UI/Guide Mask";

    /// <summary>In seconds: in this time the hole closes by about 60 %, in three times this by 98 %.</summary>
    private const float SmoothTime = 0.3f;

    /// <summary>The widget to highlight. Set by the caller.</summary>
    [NotSerialized] public UIWidget target = null!;

    private UITexture _mask = null!;
    private float _targetRadius;
    private float _currentRadius;
    private float _velocity;

    protected override void OnStarted()
    {
        _mask = GetComponent<UITexture>()!;
        var size = new Vector2(_mask.width, _mask.height);
        var x0 = target.drawingDimensions.X;
        var y0 = target.drawingDimensions.Y;
        var x1 = target.drawingDimensions.Z;
        var y1 = target.drawingDimensions.W;
        var low = ToLocalPosition(x0, y0);
        var high = ToLocalPosition(x1, y1);
        var centre = (low + high) / 2;
        _targetRadius = Vector2.Distance(low, high) / 2;
        _currentRadius = Vector2.Distance(Vector2.Abs(centre), -size / 2);
        _mask.material = new Material(Engine.Shader.Find(Shader)!);
        _mask.material.SetVector("_Size", new Vector4(size, 0, 0));
        _mask.material.SetVector("_Center", new Vector4(centre, 0, 0));
        _mask.material.SetFloat("_Silder", _currentRadius);
    }

    protected override void OnUpdate()
    {
        // Critically damped spring.
        var pull = 2 / SmoothTime;
        var elapsed = GameTime.Delta;
        var away = _currentRadius - _targetRadius;
        var ease = MathF.Exp(-pull * elapsed);
        var swing = (_velocity + pull * away) * elapsed;
        _velocity = (_velocity - pull * swing) * ease;
        var next = _targetRadius + (away + swing) * ease;
        if (MathF.Abs(next - _currentRadius) < 0.001f)
            return;
        _currentRadius = next;
        _mask.material!.SetFloat("_Silder", _currentRadius);
    }

    private Vector2 ToLocalPosition(float x, float y)
    {
        var position = Transform.InverseTransformPoint(target.Transform.TransformPoint(new Vector3(x, y, 0)));
        return new Vector2(position.X, position.Y);
    }
}
