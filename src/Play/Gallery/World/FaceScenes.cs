using System.Globalization;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Somebody's face for the plate in the corner of the screen; content/pictures/README.md tells how it is taken.</summary>
public abstract class FaceScene(string clip = "") : LandScene
{
    protected override string Land => "town";

    protected abstract string Figure { get; }

    protected virtual string Clip => clip;

    protected virtual Color Ground => new(0.17f, 0.3f, 0.32f);

    /// <summary>How large the figure is beside a hero.</summary>
    protected virtual float Size => 1;

    /// <summary>Metres from the ground to the face.</summary>
    protected virtual float High => 1.83f * Size;

    protected override void Fill()
    {
        var hero = Place(Figure, Clip, 0, 0, 168);
        Eye.FieldOfView = 20;
        (Eye.Clear, Eye.Background) = (ClearMode.Color, Ground);
        Eye.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Eye.Transform.Position = hero.Transform.Position + new Vector3(0, High, -2 * Size);
        // The land ends behind the head.
        (Eye.Far, Atmosphere.Fog) = (4 * Size, false);
    }
}

public sealed class ManFace() : FaceScene("M_D_Stand")
{
    public override string Name => "face of a man";

    protected override string Figure => "characters/man";
}

public sealed class WomanFace() : FaceScene("W_D_Stand")
{
    public override string Name => "face of a woman";

    protected override string Figure => "characters/woman";
}

/// <summary>The words after the name say whose face it is, how large the figure is beside a hero, and how high its face if it is built otherwise.</summary>
public sealed class VillagerFace() : FaceScene("Stand")
{
    public override string Name => "face of a villager";

    protected override string Figure => "villagers/" + (Words.ElementAtOrDefault(0) ?? "elder");

    protected override float Size => Words is [_, var size, ..] ? float.Parse(size, CultureInfo.InvariantCulture) : base.Size;

    protected override float High => Words is [_, _, var high, ..] ? float.Parse(high, CultureInfo.InvariantCulture) : base.High;
}

/// <summary>A hero as the list of roles shows him. The words after the name say in what he is dressed, and the colour of his calling.</summary>
public sealed class HeroFace : FaceScene
{
    public override string Name => "face of a hero";

    protected override string Figure => "characters/" + (Words.ElementAtOrDefault(0) ?? "man");

    protected override string Clip => Figure.Contains("woman", StringComparison.Ordinal) ? "W_D_Stand" : "M_D_Stand";

    protected override Color Ground => Color.FromArgb(0xFF000000 | uint.Parse(Words.ElementAtOrDefault(1) ?? "2B4D52", NumberStyles.HexNumber, CultureInfo.InvariantCulture));
}
