using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Attaching, finding and placing objects.</summary>
public sealed class EngineUtilsTests : IDisposable
{
    private readonly SceneObject _root = new("Root") { Layer = 9 };

    public void Dispose() => World.Clear(survivorsToo: true);

    [Theory]
    [InlineData(false, false, false, 0, 1)]
    [InlineData(false, true, false, 0, 1)]
    [InlineData(true, false, false, 3, 2)]
    [InlineData(true, true, false, 6, 2)]
    [InlineData(true, true, true, 1, 0.5f)] // a pooled object gets its original transform
    public void Added_child_gets_the_expected_transform(bool takeOld, bool scale, bool pooled, float expectedY, float expectedScale)
    {
        var child = new SceneObject("Child");
        child.Transform.SetLocal(new Vector3(0, 2, 0), Quaternion.Identity, new Vector3(0.5f));
        if (pooled)
            ManagedObject.Prepare(child);
        child.Transform.SetLocal(new Vector3(0, 3, 0), Quaternion.Identity, new Vector3(2));
        EngineUtils.AddChild(_root, child, takeOld, scale);
        Assert.Equal((_root, 9), (child.Transform.Parent!.Host, child.Layer));
        Assert.Equal((expectedY, expectedScale), (child.Transform.LocalPosition.Y, child.Transform.LocalScale.X));
    }

    [Fact]
    public void Layer_is_set_for_all_children_except_fixed_ones()
    {
        var plain = new SceneObject("Plain", _root);
        var kept = new SceneObject("Kept", _root) { Layer = Layers.Fixed };
        var below = new SceneObject("Below", kept) { Layer = 5 };
        EngineUtils.ReplaceLayerInChildren(_root, 6);
        Assert.Equal((6, 6, Layers.Fixed, 5), (_root.Layer, plain.Layer, kept.Layer, below.Layer));
    }

    [Fact]
    public void Direct_child_is_found_before_a_deeper_one()
    {
        var deep = new SceneObject("Hand", new SceneObject("Arm", _root));
        var near = new SceneObject("Hand", _root);
        Assert.Same(near, EngineUtils.FindGameObjectByName(_root, "Hand"));
        Assert.Same(deep, EngineUtils.FindGameObjectByName(_root, "Arm/Hand"));
        EngineUtils.DestoryAllChildIM(_root);
        Assert.Null(EngineUtils.FindGameObjectByName(_root, "Hand"));
    }

    [Fact]
    public void Ground_position_is_on_top_of_the_ground()
    {
        Assert.Equal(new Vector3(5, 7, 5), EngineUtils.GetGroundPosition2(5, 5, 7));
        EngineUtils.AddBoxCollider(_root, new Vector3(5, 1, 5), new Vector3(4, 2, 4), isTrigger: false);
        Assert.Equal(2, EngineUtils.GetGroundPosition2(5, 5, 7).Y, 0.001);
        Assert.Equal(2, EngineUtils.GetGroundPosition3(5, 5, 7, 1 << 9).Y, 0.001);
        Assert.Equal(7, EngineUtils.GetGroundPosition3(5, 5, 7, 1 << 10).Y);
    }

    [Theory]
    [InlineData(0xff00ff80, "00ff80")]
    [InlineData(0x00000001, "000001")]
    public void Colour_is_converted_to_a_tag(uint color, string tag) => Assert.Equal(tag, EngineUtils.ConvertToWidgetColor(color));
}
