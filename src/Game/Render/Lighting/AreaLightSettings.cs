using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Light and air of one part of a land.</summary>
[TemplateRecord]
public sealed class AreaLightSettings
{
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

    public bool Contains(Vector3 place)
    {
        var way = Vector3.Transform(place - position, Angles.FromEuler(0, -eularY, 0));
        return MathF.Abs(way.X) <= size.X && MathF.Abs(way.Z) <= size.Z;
    }
}
