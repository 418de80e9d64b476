using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Moves its object around an axis and along it, on a spiral.</summary>
public sealed class PathEffects : Behaviour
{
    /// <summary>Centre of the spiral. Without one the parent, else the object itself.</summary>
    public SceneObject? centerObj;

    /// <summary>Offset from the centre object.</summary>
    public Vector3 center;

    public Vector3 m_axis = Vector3.UnitY;

    /// <summary>Direction from the centre to the starting point.</summary>
    public Vector3 m_StartVector = Vector3.UnitZ;

    public float m_Radius = 2;

    /// <summary>In metres: the height of the spiral if m_MoveSpeed is 1.</summary>
    public float m_Height = 8;

    /// <summary>Duration of a run in seconds. At 0 the run never ends, and the vertical speed is m_MoveSpeed in m/s.</summary>
    public float m_Period = 5;

    /// <summary>Whether to restart after each run. Otherwise the object is hidden.</summary>
    public bool m_AutoRepeat = true;

    /// <summary>Seconds per turn if m_RoundSpeed is 1. At 0, m_RoundSpeed is the speed in m/s.</summary>
    public float m_RoundPeriod = 2;

    public float m_RoundSpeed = 1, m_MoveSpeed = 1;

    private (Vector3 Position, Quaternion Rotation)? _start;
    private float _time;

    /// <summary>Returns the direction from the centre to the starting point. It is never parallel to the axis.</summary>
    public Vector3 VertVector(Vector3 axis)
    {
        var offset = m_StartVector;
        if (Vector3.Cross(offset, axis).LengthSquared() < 1e-10f)
            offset = Vector3.Cross(axis, MathF.Abs(axis.Y) > MathF.Abs(axis.X) ? Vector3.UnitX : Vector3.UnitY);
        return offset == Vector3.Zero ? Vector3.UnitZ : Vector3.Normalize(offset);
    }

    protected override void OnStarted()
    {
        centerObj = centerObj.OrNull() ?? Transform.Parent?.Host ?? Host;
        _start = (center + VertVector(m_axis) * m_Radius, Transform.LocalRotation);
        Begin();
    }

    // Pooled effects start again.
    protected override void OnEnabled() => Begin();

    protected override void OnUpdate()
    {
        _time += GameTime.Delta;
        if (m_Period > 0 && _time > m_Period)
        {
            if (!m_AutoRepeat)
            {
                Host.SetActive(false);
                return;
            }
            Begin();
        }
        var climb = m_Period > 0 ? m_MoveSpeed * m_Height / m_Period : m_MoveSpeed;
        Transform.Position += Transform.TransformDirection(m_axis) * (climb * GameTime.Delta);
        if (!centerObj.Exists() || m_axis == Vector3.Zero)
            return;
        var round = m_RoundPeriod > 0 ? m_RoundPeriod : MathF.Tau * m_Radius;
        var turn = Quaternion.CreateFromAxisAngle(Vector3.Normalize(m_axis), m_RoundSpeed * MathF.Tau / round * GameTime.Delta);
        var middle = centerObj.Transform.Position + center;
        Transform.Position = middle + Vector3.Transform(Transform.Position - middle, turn);
        Transform.Rotation = turn * Transform.Rotation;
    }

    private void Begin()
    {
        _time = 0;
        if (_start is var (position, turn))
            (Transform.LocalPosition, Transform.LocalRotation) = (position, turn);
    }
}
