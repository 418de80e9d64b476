using System.Numerics;

namespace Dawnmere.Play.Gallery;

// The lands from straight above, north up and without people: the player's maps. content/pictures/README.md tells how they are taken.

public sealed class TownAbove : TownScene
{
    public override string Name => "town from above";

    protected override void Fill() => LookDown(64);
}

public sealed class MeadowAbove : MeadowScene
{
    public override string Name => "meadow from above";

    protected override void Fill() => LookDown(64);
}

public sealed class ForestAbove : ForestScene
{
    public override string Name => "forest from above";

    protected override void Fill() => LookDown(64);
}

public sealed class CaveAbove : CaveScene
{
    public override string Name => "cave from above";

    protected override void Fill() => LookDown(64);
}
