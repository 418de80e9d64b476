using System.Globalization;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Somebody's face for the plate in the corner of the screen; content/pictures/README.md tells how it is taken.</summary>
public abstract class PortraitScene(string clip) : TerrainScene
{
    protected override string Terrain => "town";

    protected abstract string ModelName { get; }

    /// <summary>How large the figure is beside a hero.</summary>
    protected virtual float Size => 1;

    /// <summary>Metres from the ground to the face.</summary>
    protected virtual float FaceHeight => 1.83f * Size;

    protected override void BuildContent()
    {
        var hero = PlaceModel(ModelName, clip, 0, 0, 168);
        Camera.FieldOfView = 20;
        Camera.Clear = ClearMode.Color;
        Camera.Background = new Color(0.17f, 0.3f, 0.32f);
        Camera.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Camera.Transform.Position = hero.Transform.Position + new Vector3(0, FaceHeight, -2 * Size);
        // The land ends behind the head.
        Camera.Far = 4 * Size;
        Atmosphere.Fog = false;
    }
}

public sealed class ManPortrait() : PortraitScene("M_D_Stand")
{
    public override string Name => "face of a man";

    protected override string ModelName => "characters/man";
}

public sealed class WomanPortrait() : PortraitScene("W_D_Stand")
{
    public override string Name => "face of a woman";

    protected override string ModelName => "characters/woman";
}

/// <summary>The words after the name say whose face it is, how large the figure is beside a hero, and how high its face if it is built otherwise.</summary>
public sealed class NpcPortrait() : PortraitScene("Stand")
{
    public override string Name => "face of a villager";

    protected override string ModelName => "villagers/" + (Arguments.ElementAtOrDefault(0) ?? "elder");

    protected override float Size => Arguments is [_, var size, ..] ? float.Parse(size, CultureInfo.InvariantCulture) : base.Size;

    protected override float FaceHeight => Arguments is [_, _, var high, ..] ? float.Parse(high, CultureInfo.InvariantCulture) : base.FaceHeight;
}

/// <summary>A cut of hair in all its dyes. The words after the name say whose and which: <c>"hair woman 2"</c>.</summary>
public sealed class HairScene : TerrainScene
{
    /// <summary>Metres from one to the next, and how far off the camera is.</summary>
    private const float Gap = 0.7f, Far = 8;

    public override string Name => "hair";

    protected override string Terrain => "town";

    protected override void BuildContent()
    {
        var figure = Arguments.ElementAtOrDefault(0) ?? "man";
        var cut = int.Parse(Arguments.ElementAtOrDefault(1) ?? "0", CultureInfo.InvariantCulture);
        for (var dye = 0; dye < Hair.Dyes; dye++)
            Hair.Apply(PlaceModel("characters/" + figure, figure == "man" ? "M_D_Stand" : "W_D_Stand", (dye - (Hair.Dyes - 1) / 2f) * Gap, 0, 168), cut + dye * Hair.Cuts);
        Camera.Clear = ClearMode.Color;
        Camera.Background = new Color(0.17f, 0.3f, 0.32f);
        Atmosphere.Fog = false;
        Camera.Orthographic = true;
        Camera.OrthographicSize = Hair.Dyes * Gap / 2 * Screen.WindowHeight / Screen.WindowWidth;
        Camera.Near = Far - 2;
        Camera.Far = Far + 2;
        Camera.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Physics.GroundHeight(Center.X, Center.Z, out var ground);
        Camera.Transform.Position = new Vector3(Center.X, ground + (figure == "man" ? 1.73f : 1.62f), Center.Z) - Camera.Transform.Forward * Far;
    }
}
