/*
 * Sets up one posed view for each of four lands. Each class inherits its land, points the camera
 * with PointCameraFrom and then places its figures, and two of them also override Center.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

// These scenes create the images for the loading screens of the maps. See content/pictures/README.md.

public sealed class TownLoadingImageScene : TownScene
{
    public override string Name => "loading view of the town";

    /// <summary>
    /// The figures are placed relative to this point, but the camera is not: the runner at -1.6, -9
    /// stands at x 30.4 and z 23, in front of the camera at z 14. Moving Center alone would shift
    /// the figures out of the picture.
    /// </summary>
    protected override Vector3 Center => new(32, 11, 32);

    protected override void BuildContent()
    {
        PointCameraFrom(31, 3.6f, 14, 4, 2);
        PlaceModel("characters/man", "M_D_Run", -1.6f, -9, 10);
        PlaceModel("characters/woman", "W_D_Run", 0.4f, -10, 5);
        PlaceModel("villagers/grocer", "Stand", -8, -4, 110);
        PlaceModel("villagers/elder", "Stand", 4.5f, -3, 250);
        PlaceModel("characters/woman_robe", "W_D_Stand", 5.6f, -3.6f, 300);
    }
}

public sealed class MeadowLoadingImageScene : MeadowScene
{
    public override string Name => "loading view of the meadow";

    protected override void BuildContent()
    {
        // The camera looks at 38 degrees, between +Z and +X, so the figures have positive offsets
        // on both axes.
        PointCameraFrom(36, 3.4f, 36, 3, 38);
        PlaceModel("villagers/elder", "Stand", 13, 13, 215);
        PlaceModel("characters/man_leather", "M_D_Run", 8.5f, 9.5f, 40);
        PlaceModel("creatures/boar", "Walk", 16, 6.5f, 280);
        PlaceModel("creatures/boar", "Stand", 17.5f, 7.5f, 240);
        PlaceModel("creatures/slime", "Stand", 7.5f, 14, 170);
    }
}

public sealed class ForestLoadingImageScene : ForestScene
{
    public override string Name => "loading view of the forest";

    protected override Vector3 Center => new(32, 11, 32);

    protected override void BuildContent()
    {
        // At 150 degrees the view runs towards smaller z, so the wolves at -6.5 and -8 stand
        // farther off than the runner at 1.6.
        PointCameraFrom(29, 3.8f, 42, 5, 150);
        PlaceModel("characters/man_plate", "M_D_Run", -0.6f, 1.6f, 210);
        PlaceModel("creatures/wolf", "Stand", -1, -6.5f, 330);
        PlaceModel("creatures/wolf", "Walk", 1.2f, -8, 320);
    }
}

public sealed class CaveLoadingImageScene : CaveScene
{
    public override string Name => "loading view of the cave";

    protected override void BuildContent()
    {
        // Here the view runs towards larger z: the runner at -1.2 is nearest and, heading 10
        // against the camera's 4, seen from behind, while the golem at 7 faces her from the back.
        PointCameraFrom(31.5f, 4, 25, 11, 4);
        PlaceModel("characters/woman_leather", "W_D_Run", -0.2f, -1.2f, 10);
        PlaceModel("creatures/golem", "Stand", 1.5f, 7, 190);
        PlaceModel("creatures/skeleton", "Stand", -2, 5.2f, 150);
        PlaceModel("creatures/skeleton", "Stand", 4.2f, 3, 215);
    }
}
