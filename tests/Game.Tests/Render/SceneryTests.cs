using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Scenery that makes way for the leader, and grass that notices him.</summary>
public sealed class SceneryTests : IDisposable
{
    private readonly SceneObject _leader = new("Leader") { Tag = "Leader" };
    private readonly SceneObject _roof = new("roof"), _room = new("room");
    private readonly Material _tiles = new("Artist/Mobile Specular Standard") { Color = new Color(1, 0.5f, 0.5f) };

    public SceneryTests()
    {
        _leader.AddComponent<BoxCollider>();
        _leader.AddComponent<TriggerActivator>();
        _leader.Transform.Position = new Vector3(9, 0, 0);
        _room.AddComponent(new BoxCollider { Size = new Vector3(4), IsTrigger = true });
        _roof.AddComponent(new MeshRenderer { SharedMaterial = _tiles });
    }

    public void Dispose() => GameHost.End();

    private Material Shown => _roof.GetComponent<MeshRenderer>()!.SharedMaterial!;

    private void Stand(float x, int tenths)
    {
        _leader.Transform.Position = new Vector3(x, 0, 0);
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Fact]
    public void A_house_is_a_glimpse_while_the_leader_is_behind_it()
    {
        _room.AddComponent(new LeaderTrigger { hideObjectNames = ["roof", "nothing"] });
        Stand(9, 2);
        Assert.Same(_tiles, Shown);
        Stand(0, 12);
        Assert.Equal((new Color(1, 0.5f, 0.5f, 0.3f), 3100), (Shown.Color with { A = MathF.Round(Shown.Color.A, 3) }, Shown.RenderQueue));
        Assert.Equal(1, _tiles.Color.A);
        Stand(9, 4);
        Assert.NotSame(_tiles, Shown);
        Stand(9, 8);
        Assert.Same(_tiles, Shown);
    }

    [Fact]
    public void A_roof_goes_and_comes_back()
    {
        _room.AddComponent(new FxLeaderTrigger { hideObjects = [_roof], transparency = 0 });
        Stand(0, 13);
        Assert.False(_roof.ActiveSelf);
        Stand(9, 2);
        Assert.True(_roof.ActiveSelf);
        Stand(9, 12);
        Assert.Same(_tiles, Shown);
    }

    [Fact]
    public void Only_who_hid_a_building_last_can_show_it_again()
    {
        var building = _roof.AddComponent<FxInvisibleBuilding>();
        var triggers = Enumerable.Range(0, 2).Select(static _ => new SceneObject("trigger").AddComponent<FxLeaderTrigger>()).ToArray();
        building.SetVisible(triggers[0], 0.3f);
        Stand(9, 12);
        building.SetVisible(triggers[1], 1);
        Stand(9, 12);
        Assert.Equal(0.3f, Shown.Color.A, 0.001f);
        building.SetVisible(triggers[0], 1);
        Stand(9, 12);
        Assert.Same(_tiles, Shown);
    }

    [Fact]
    public void Grass_swings_when_somebody_walks_through_it_and_comes_to_rest()
    {
        var grass = _room.AddComponent(new MeshRenderer());
        _room.AddComponent<GrassMotor>();
        Stand(0, 5);
        Assert.InRange(grass.Properties!.GetVector("_Offset").Y, 0.9f, 1.1f);
        var lean = Lean();
        Stand(9, 1);
        Assert.Equal(lean, Lean(), 0.2f);
        Stand(9, 35);
        Assert.Null(grass.Properties);

        float Lean() => MathF.Sin(grass.Properties!.GetVector("_Offset").X) * grass.Properties.GetVector("_Offset").Y;
    }

    [Fact]
    public void A_gate_turns_round_with_the_leader_and_does_not_fly_open()
    {
        var gate = _roof.AddComponent(new ClipPlayer { Clips = [new("open", 2, loop: false, []), new("close", 1, loop: false, [])],
            PlayOnAwake = false });
        _room.AddComponent(new FxLeaderAnimationTrigger { triggerAnimation = gate, enterClip = "open", leaveClip = "close" });
        Stand(0, 5);
        Stand(9, 1);
        Assert.Equal("close", gate.Current!.Name);
        Assert.InRange(gate.Current.NormalizedTime, 0.7f, 0.9f);
        Stand(9, 10);
        Stand(0, 1);
        Assert.Equal("open", gate.Current.Name);
        Assert.InRange(gate.Current.NormalizedTime, 0, 0.1f);
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(0)]
    public void A_roof_is_solid_again_when_its_room_is_gone(float transparency)
    {
        _room.AddComponent(new FxLeaderTrigger { hideObjects = [_roof], transparency = transparency });
        Stand(0, 13);
        EngineObject.Destroy(_room);
        Stand(0, 1);
        Assert.Same(_tiles, Shown);
        Assert.True(_roof.GetComponent<MeshRenderer>()!.IsActiveAndEnabled);
    }
}
