using System.Globalization;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Somebody's face for the plate in the corner of the screen; content/pictures/README.md tells how it is taken.</summary>
public abstract class FaceScene(string clip) : LandScene
{
    protected override string Land => "town";

    protected abstract string Figure { get; }

    /// <summary>How large the figure is beside a hero.</summary>
    protected virtual float Size => 1;

    /// <summary>Metres from the ground to the face.</summary>
    protected virtual float High => 1.83f * Size;

    protected override void Fill()
    {
        var hero = Place(Figure, clip, 0, 0, 168);
        Eye.FieldOfView = 20;
        Eye.Clear = ClearMode.Color;
        Eye.Background = new Color(0.17f, 0.3f, 0.32f);
        Eye.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Eye.Transform.Position = hero.Transform.Position + new Vector3(0, High, -2 * Size);
        // The land ends behind the head.
        Eye.Far = 4 * Size;
        Atmosphere.Fog = false;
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

/// <summary>A cut of hair in all its dyes. The words after the name say whose and which: <c>"hair woman 2"</c>.</summary>
public sealed class HairScene : LandScene
{
    /// <summary>Metres from one to the next, and how far off the camera is.</summary>
    private const float Gap = 0.7f, Far = 8;

    public override string Name => "hair";

    protected override string Land => "town";

    protected override void Fill()
    {
        var figure = Words.ElementAtOrDefault(0) ?? "man";
        var cut = int.Parse(Words.ElementAtOrDefault(1) ?? "0", CultureInfo.InvariantCulture);
        for (var dye = 0; dye < Hair.Dyes; dye++)
            Hair.Apply(Place("characters/" + figure, figure == "man" ? "M_D_Stand" : "W_D_Stand", (dye - (Hair.Dyes - 1) / 2f) * Gap, 0, 168), cut + dye * Hair.Cuts);
        Eye.Clear = ClearMode.Color;
        Eye.Background = new Color(0.17f, 0.3f, 0.32f);
        Atmosphere.Fog = false;
        Eye.Orthographic = true;
        Eye.OrthographicSize = Hair.Dyes * Gap / 2 * Screen.WindowHeight / Screen.WindowWidth;
        Eye.Near = Far - 2;
        Eye.Far = Far + 2;
        Eye.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Physics.GroundHeight(Middle.X, Middle.Z, out var ground);
        Eye.Transform.Position = new Vector3(Middle.X, ground + (figure == "man" ? 1.73f : 1.62f), Middle.Z) - Eye.Transform.Forward * Far;
    }
}
