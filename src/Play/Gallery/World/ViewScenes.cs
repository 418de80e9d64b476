using System.Numerics;

namespace Dawnmere.Play.Gallery;

// The lands as a traveller sees them on arrival. Their pictures are shown while a map is loaded: content/pictures/README.md.

public sealed class TownView : TownScene
{
    public override string Name => "view of the town";

    protected override Vector3 Middle => new(32, 11, 32);

    protected override void Fill()
    {
        Stand(31, 3.6f, 14, 4, 2);
        Place("characters/man", "M_D_Run", -1.6f, -9, 10);
        Place("characters/woman", "W_D_Run", 0.4f, -10, 5);
        Place("villagers/grocer", "Stand", -8, -4, 110);
        Place("villagers/elder", "Stand", 4.5f, -3, 250);
        Place("characters/woman_robe", "W_D_Stand", 5.6f, -3.6f, 300);
    }
}

public sealed class MeadowView : MeadowScene
{
    public override string Name => "view of the meadow";

    protected override void Fill()
    {
        Stand(36, 3.4f, 36, 3, 38);
        Place("villagers/elder", "Stand", 13, 13, 215);
        Place("characters/man_leather", "M_D_Run", 8.5f, 9.5f, 40);
        Place("creatures/boar", "Walk", 16, 6.5f, 280);
        Place("creatures/boar", "Stand", 17.5f, 7.5f, 240);
        Place("creatures/slime", "Stand", 7.5f, 14, 170);
    }
}

public sealed class ForestView : ForestScene
{
    public override string Name => "view of the forest";

    protected override Vector3 Middle => new(32, 11, 32);

    protected override void Fill()
    {
        Stand(29, 3.8f, 42, 5, 150);
        Place("characters/man_plate", "M_D_Run", -0.6f, 1.6f, 210);
        Place("creatures/wolf", "Stand", -1, -6.5f, 330);
        Place("creatures/wolf", "Walk", 1.2f, -8, 320);
    }
}

public sealed class CaveView : CaveScene
{
    public override string Name => "view of the cave";

    protected override void Fill()
    {
        Stand(31.5f, 4, 25, 11, 4);
        Place("characters/woman_leather", "W_D_Run", -0.2f, -1.2f, 10);
        Place("creatures/golem", "Stand", 1.5f, 7, 190);
        Place("creatures/skeleton", "Stand", -2, 5.2f, 150);
        Place("creatures/skeleton", "Stand", 4.2f, 3, 215);
    }
}
