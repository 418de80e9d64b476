using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Light and fog settings for an area of a map.</summary>
[SerializableRecord]
public sealed class AreaLightSettings
{
    private const float RayStartHeight = 200;
    private const float RayLength = 300;
    private const float HalfHeight = 2;

    /// <summary>In metres: maximum height difference to the centre of the area, because bridges and floors may be above each
    /// other.</summary>
    private const float MaxHeightDifference = 15;

    public Color lightColor = Color.White;
    public float lightIntensity = 1;

    /// <summary>Range of the point light in metres. Must be more than 2.</summary>
    public float lightRange = 8;
    public Color fogColor = Color.Black;

    /// <summary>Distances at which the fog starts and at which it is opaque.</summary>
    public Vector2 fogRange = new(0, 150);

    /// <summary>Ambient light. It is weaker from below.</summary>
    public Color ambientColor = new(0.5f, 0.5f, 0.5f);
    public float ambientIntensity = 1;

    /// <summary>Seconds for the transition to these settings.</summary>
    public float fadeTime = 1;

    /// <summary>Centre of the area, half its size, and its rotation in degrees.</summary>
    public Vector3 position, size;
    public float eularY;

    /// <summary>Whether a point light follows the player instead of sunlight.</summary>
    public bool usePointLight = true;

    /// <summary>Bounding box of the area. Empty until it is computed.</summary>
    public Bounds bound = Bounds.Empty;

    /// <summary>Selection state for map editors.</summary>
    public bool selected;

    /// <summary>The centre. Setting it places it one metre above the ground.</summary>
    public Vector3 Position
    {
        get => position;
        set
        {
            if (position == value)
                return;
            position = Physics.Raycast(new Ray(value with { Y = RayStartHeight }, -Vector3.UnitY), RayLength, Layers.Mask("Non-Barrier"),
                out var hit)
                ? value with { Y = hit.Point.Y + 1 } : value;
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

    /// <summary>Whether a ray hits the area, for selection in editors.</summary>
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

    public bool Contains(Vector3 point)
    {
        var delta = Vector3.Transform(point - position, Angles.FromEuler(0, -eularY, 0));
        return MathF.Abs(delta.X) <= size.X && MathF.Abs(delta.Y) <= MaxHeightDifference && MathF.Abs(delta.Z) <= size.Z;
    }
}
