using System.Globalization;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Makes the portrait of a character for its unit frame. See content/pictures/README.md.</summary>
public abstract class PortraitScene(string clip) : TerrainScene
{
    protected override string Terrain => "town";

    protected abstract string ModelName { get; }

    /// <summary>Size of the model in relation to a hero.</summary>
    protected virtual float Size => 1;

    /// <summary>In metres above the ground.</summary>
    protected virtual float FaceHeight => 1.83f * Size;

    protected override void BuildContent()
    {
        var hero = PlaceModel(ModelName, clip, 0, 0, 168);
        Camera.FieldOfView = 20;
        Camera.Clear = ClearMode.Color;
        Camera.Background = new Color(0.17f, 0.3f, 0.32f);
        Camera.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Camera.Transform.Position = hero.Transform.Position + new Vector3(0, FaceHeight, -2 * Size);
        // Hide the map behind the head.
        Camera.Far = 4 * Size;
        Atmosphere.Fog = false;
    }
}

public sealed class ManPortrait() : PortraitScene("M_D_Stand")
{
    public override string Name => "man portrait";

    protected override string ModelName => "characters/man";
}

public sealed class WomanPortrait() : PortraitScene("W_D_Stand")
{
    public override string Name => "woman portrait";

    protected override string ModelName => "characters/woman";
}

/// <summary>Arguments: the NPC's model, its size in relation to a hero, and the height of its face in metres if its proportions
/// differ.</summary>
public sealed class NpcPortrait() : PortraitScene("Stand")
{
    public override string Name => "npc portrait";

    protected override string ModelName => "villagers/" + (Arguments.ElementAtOrDefault(0) ?? "elder");

    protected override float Size => Arguments is [_, var size, ..] ? float.Parse(size, CultureInfo.InvariantCulture) : base.Size;

    protected override float FaceHeight =>
        Arguments is [_, _, var height, ..] ? float.Parse(height, CultureInfo.InvariantCulture) : base.FaceHeight;
}

/// <summary>A hairstyle in all its colours. <c>"hair woman 2"</c> chooses the character and the style.</summary>
public sealed class HairScene : TerrainScene
{
    /// <summary>Metres between two heads.</summary>
    private const float Gap = 0.7f;
    private const float CameraDistance = 8;

    public override string Name => "hair";

    protected override string Terrain => "town";

    protected override void BuildContent()
    {
        var figure = Arguments.ElementAtOrDefault(0) ?? "man";
        var cut = int.Parse(Arguments.ElementAtOrDefault(1) ?? "0", CultureInfo.InvariantCulture);
        for (var dye = 0; dye < Hair.Dyes; dye++)
        {
            var clip = figure == "man" ? "M_D_Stand" : "W_D_Stand";
            var head = PlaceModel("characters/" + figure, clip, (dye - (Hair.Dyes - 1) / 2f) * Gap, 0, 168);
            Hair.Apply(head, cut + dye * Hair.Cuts);
        }
        Camera.Clear = ClearMode.Color;
        Camera.Background = new Color(0.17f, 0.3f, 0.32f);
        Atmosphere.Fog = false;
        Camera.Orthographic = true;
        Camera.OrthographicSize = Hair.Dyes * Gap / 2 * Screen.WindowHeight / Screen.WindowWidth;
        Camera.Near = CameraDistance - 2;
        Camera.Far = CameraDistance + 2;
        Camera.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Physics.GroundHeight(Center.X, Center.Z, out var ground);
        var hairHeight = figure == "man" ? 1.73f : 1.62f;
        Camera.Transform.Position = new Vector3(Center.X, ground + hairHeight, Center.Z) - Camera.Transform.Forward * CameraDistance;
    }
}
