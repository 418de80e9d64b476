using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Light and air of one part of a land.</summary>
[SerializableRecord]
public sealed class AreaLightSettings
{
    private const float RayStartHeight = 200;
    private const float RayLength = 300;
    private const float HalfHeight = 2;

    /// <summary>So far above and below its middle it counts: land may lie over land.</summary>
    private const float MaxHeightDifference = 15;

    public Color lightColor = Color.White;
    public float lightIntensity = 1;

    /// <summary>How far the leader's lamp reaches; more than 2.</summary>
    public float lightRange = 8;
    public Color fogColor = Color.Black;

    /// <summary>Where the fog begins, and where it hides everything.</summary>
    public Vector2 fogRange = new(0, 150);

    /// <summary>What comes from all sides; from below comes less.</summary>
    public Color ambientColor = new(0.5f, 0.5f, 0.5f);
    public float ambientIntensity = 1;

    /// <summary>Seconds until it counts alone.</summary>
    public float fadeTime = 1;

    /// <summary>The middle of the part, half its size on the ground, and how it is turned.</summary>
    public Vector3 position, size;
    public float eularY;

    /// <summary>A lamp that goes with the leader in place of the sun.</summary>
    public bool usePointLight = true;

    /// <summary>An upright box around it; empty until it is asked for.</summary>
    public Bounds bound = Bounds.Empty;

    /// <summary>A mark for whoever arranges the parts of a land.</summary>
    public bool selected;

    /// <summary>The middle, a metre above the ground there.</summary>
    public Vector3 Position
    {
        get => position;
        set
        {
            if (position == value)
                return;
            position = Physics.Raycast(new Ray(value with { Y = RayStartHeight }, -Vector3.UnitY), RayLength, Layers.Mask("Non-Barrier"),
                out var ground)
                ? value with { Y = ground.Point.Y + 1 } : value;
            RecalculateBounds();
        }
    }

    public Vector3 Size
    {
        get => size;
        set
        {
            size = value with { Y = HalfHeight };
            RecalculateBounds();
        }
    }

    public float EulerY
    {
        get => eularY;
        set
        {
            eularY = value;
            RecalculateBounds();
        }
    }

    public void RecalculateBounds() =>
        bound = new Bounds(-size, size).Transform(Matrix4x4.CreateFromQuaternion(Angles.FromEuler(0, eularY,
            0)) * Matrix4x4.CreateTranslation(position));

    /// <summary>Whether somebody points at it.</summary>
    public bool IntersectRay(Ray ray)
    {
        if (bound.IsEmpty)
            RecalculateBounds();
        return bound.IntersectsRay(ray.Origin, Vector3.One / ray.Direction, float.PositiveInfinity);
    }

    public AreaLightSettings Copy()
    {
        var copy = (AreaLightSettings)MemberwiseClone();
        copy.selected = false;
        return copy;
    }

    public bool Contains(Vector3 place)
    {
        var way = Vector3.Transform(place - position, Angles.FromEuler(0, -eularY, 0));
        return MathF.Abs(way.X) <= size.X && MathF.Abs(way.Y) <= MaxHeightDifference && MathF.Abs(way.Z) <= size.Z;
    }
}
