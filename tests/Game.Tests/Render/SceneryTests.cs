/*
 * Moves a tagged leader in and out of a trigger box and checks what happens to a roof, a gate and
 * grass. The constructor builds the shared scene, each test adds the component under test to the
 * room or the roof, and MoveLeader then sets a position and lets time pass. The box reaches from
 * -2 to 2, so x = 0 is inside and x = 9 is outside. Dispose ends the host and with it the scene
 * for the next test.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Scenery that becomes transparent for the leader, and grass that moves.</summary>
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

    private Material RoofMaterial => _roof.GetComponent<MeshRenderer>()!.SharedMaterial!;

    /// <summary>
    /// The jump happens at once, and the steps of 0.1 s afterwards give triggers and fades time to
    /// react, so 12 means 1.2 s.
    /// </summary>
    private void MoveLeader(float x, int tenths)
    {
        _leader.Transform.Position = new Vector3(x, 0, 0);
        for (var i = 0; i < tenths; i++)
            GameLoop.Step(0.1);
    }

    [Fact]
    public void House_is_transparent_while_the_leader_is_behind_it()
    {
        // The name "nothing" belongs to no object and must not stop the roof from being found.
        _room.AddComponent(new LeaderTrigger { hideObjectNames = ["roof", "nothing"] });
        MoveLeader(9, 2);
        Assert.Same(_tiles, RoofMaterial);
        MoveLeader(0, 12);
        var color = RoofMaterial.Color;
        Assert.Equal((new Color(1, 0.5f, 0.5f, 0.3f), 3100), (color with { A = MathF.Round(color.A, 3) }, RoofMaterial.RenderQueue));
        // The fade has to work on a copy, since the shared material would make everything else
        // that uses it transparent too.
        Assert.Equal(1, _tiles.Color.A);
        MoveLeader(9, 4);
        // After 0.4 s outside the roof is still fading back and keeps the copy. The original
        // returns once the fade is complete, here within another 0.8 s.
        Assert.NotSame(_tiles, RoofMaterial);
        MoveLeader(9, 8);
        Assert.Same(_tiles, RoofMaterial);
    }

    [Fact]
    public void Roof_is_hidden_while_the_leader_is_inside()
    {
        // With transparency 0 the roof is switched off entirely after the fade, and must be active
        // again before it can fade back in.
        _room.AddComponent(new FxLeaderTrigger { hideObjects = [_roof], transparency = 0 });
        MoveLeader(0, 13);
        Assert.False(_roof.ActiveSelf);
        MoveLeader(9, 2);
        Assert.True(_roof.ActiveSelf);
        MoveLeader(9, 12);
        Assert.Same(_tiles, RoofMaterial);
    }

    [Fact]
    public void Building_is_shown_only_by_the_trigger_that_hid_it()
    {
        var building = _roof.AddComponent<FxInvisibleBuilding>();
        var triggers = Enumerable.Range(0, 2).Select(static _ => new SceneObject("trigger").AddComponent<FxLeaderTrigger>()).ToArray();
        // The two triggers serve just as keys here, and the leader stays outside while time
        // passes. The second one asks for full visibility without having hidden the building, so
        // alpha remains 0.3 until the first one asks.
        building.SetVisible(triggers[0], 0.3f);
        MoveLeader(9, 12);
        building.SetVisible(triggers[1], 1);
        MoveLeader(9, 12);
        Assert.Equal(0.3f, RoofMaterial.Color.A, 0.001f);
        building.SetVisible(triggers[0], 1);
        MoveLeader(9, 12);
        Assert.Same(_tiles, RoofMaterial);
    }

    [Fact]
    public void Grass_swings_when_the_leader_walks_through_it()
    {
        var grass = _room.AddComponent(new MeshRenderer());
        _room.AddComponent<GrassMotor>();
        MoveLeader(0, 5);
        Assert.InRange(grass.Properties!.GetVector("_Offset").Y, 0.9f, 1.1f);
        var lean = GetLean();
        // Leaving must not make the grass jump: one step later the lean may differ by no more than
        // 0.2. After another 3.5 s the swing has died out and the renderer's own properties are
        // removed.
        MoveLeader(9, 1);
        Assert.Equal(lean, GetLean(), 0.2f);
        MoveLeader(9, 35);
        Assert.Null(grass.Properties);

        float GetLean() => MathF.Sin(grass.Properties!.GetVector("_Offset").X) * grass.Properties.GetVector("_Offset").Y;
    }

    [Fact]
    public void Gate_animation_reverses_from_its_current_position()
    {
        var gate = _roof.AddComponent(new ClipPlayer
        {
            Clips = [new("open", 2, loop: false, []), new("close", 1, loop: false, [])],
            PlayOnAwake = false
        });
        // Half a second of the 2 s clip is a quarter of the way open, so closing starts at about
        // 0.75 and one step of the 1 s clip brings it to about 0.85. The later opening starts from
        // a fully closed gate, near 0.
        _room.AddComponent(new FxLeaderAnimationTrigger { triggerAnimation = gate, enterClip = "open", leaveClip = "close" });
        MoveLeader(0, 5);
        MoveLeader(9, 1);
        Assert.Equal("close", gate.Current!.Name);
        Assert.InRange(gate.Current.NormalizedTime, 0.7f, 0.9f);
        MoveLeader(9, 10);
        MoveLeader(0, 1);
        Assert.Equal("open", gate.Current.Name);
        Assert.InRange(gate.Current.NormalizedTime, 0, 0.1f);
    }

    [Theory]
    [InlineData(0.3f)]
    [InlineData(0)]
    public void Roof_is_restored_when_its_trigger_is_destroyed(float transparency)
    {
        _room.AddComponent(new FxLeaderTrigger { hideObjects = [_roof], transparency = transparency });
        MoveLeader(0, 13);
        // The leader is still inside, so no leave event comes before the trigger goes. The roof
        // must get its material back within one step, without a fade, also when transparency 0 had
        // hidden it.
        EngineObject.Destroy(_room);
        MoveLeader(0, 1);
        Assert.Same(_tiles, RoofMaterial);
        Assert.True(_roof.GetComponent<MeshRenderer>()!.IsActiveAndEnabled);
    }
}
