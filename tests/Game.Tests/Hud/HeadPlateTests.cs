using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Names and lives over heads.</summary>
public sealed class HeadPlateTests : PanelStage
{
    public HeadPlateTests() =>
        Pack("UI/uiresources/prefabs/ui/heads.awb", Content("ui/Heads").Select(static file => ("Assets/UIResources/Prefabs/UI/Heads/" + file.Path, file.Text)));

    public override void Dispose()
    {
        EngineObject.DestroyNow(HUDRootPanelMgr.Instance!.Host);
        base.Dispose();
    }

    /// <summary>Where somebody stands or what became of him, and whether his plate is seen.</summary>
    [Theory]
    [InlineData("before", true)]
    [InlineData("behind", false)]
    [InlineData("hidden", false)]
    [InlineData("gone", false)]
    [InlineData("released", false)]
    public void A_plate_is_seen_while_its_owner_is(string fate, bool isSeen)
    {
        var wolf = new SceneObject("wolf");
        wolf.Transform.Position = new Vector3(0, 0, fate == "behind" ? -10 : 10);
        var plate = HeadPlates.Instance!.Get(wolf, wolf.Transform, 1.7f)!;
        Assert.Same(plate, HeadPlates.Instance.Get(wolf, wolf.Transform, 1.7f));
        Step();
        if (fate == "hidden") wolf.SetActive(false);
        else if (fate == "gone") EngineObject.Destroy(wolf);
        else if (fate == "released") HeadPlates.Instance.Release(wolf);
        Step();
        Assert.Equal(isSeen, plate.Host.ActiveSelf);
        // Those that are free serve the next one.
        var boar = new SceneObject("boar");
        Assert.Equal(fate is "gone" or "released", HeadPlates.Instance.Get(boar, boar.Transform, 1) == plate);
    }
}
