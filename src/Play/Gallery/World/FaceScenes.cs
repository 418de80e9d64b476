using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Somebody's face for the plate in the corner of the screen; content/pictures/README.md tells how it is taken.</summary>
public abstract class FaceScene(string figure, string clip) : LandScene
{
    protected override string Land => "town";

    protected override void Fill()
    {
        var hero = Place(figure, clip, 0, 0, 168);
        Eye.FieldOfView = 20;
        (Eye.Clear, Eye.Background) = (ClearMode.Color, new Color(0.17f, 0.3f, 0.32f));
        Eye.Transform.LocalEulerAngles = new Vector3(4, 0, 0);
        Eye.Transform.Position = hero.Transform.Position + new Vector3(0, 1.83f, -2);
        Atmosphere.Fog = false;
    }
}

public sealed class ManFace() : FaceScene("characters/man", "M_D_Stand")
{
    public override string Name => "face of a man";
}

public sealed class WomanFace() : FaceScene("characters/woman", "W_D_Stand")
{
    public override string Name => "face of a woman";
}
