using System.Numerics;
using Dawnmere.Engine;
using KyAudio;
using Xunit;

namespace Dawnmere.Game.Tests.Audio;

/// <summary>Footstep sounds by type of ground, and of mounts.</summary>
public sealed class FootstepTests : MapTestBase
{
    [Theory]
    [InlineData("ground_1_0", "grass")]
    [InlineData("ground_earth_1_0", "sand")]
    [InlineData("ground_paving", "stone")]
    [InlineData("ground_jetty_03", "wood")]
    // There are no snow sounds, so those of all other types are played.
    [InlineData("ground_earth", "", "snow")]
    public void Footstep_sound_matches_the_ground(string partName, string expected, string earthSound = "sand")
    {
        LoadMap(2, 2, []);
        var map = new SceneObject("map");
        var ground = new SceneObject(partName,
            map).AddComponent(new MeshRenderer { Mesh = new Mesh().SetQuad(Vector3.UnitY, 9 * Vector3.UnitX, 9 * Vector3.UnitZ) });
        map.AddComponent(new TerrainSetup { EarthSound = earthSound });
        Assert.True(Physics.GroundHeight(2.5f, 2.5f, out _), $"{ground.Name} is not recognized as ground");
        var player = new FootStepAudioPlayer(new AudioPlayerVO
        {
            SourceCount = 2,
            PlayerVolume = 1,
            VolRange = (1, 1),
            PitchRange = (1, 1)
        }, new SceneObject("steps"));
        foreach (var name in new[] { "grass", "sand", "stone", "wood" })
            foreach (var number in "12")
            {
                player.AddLeftClip(new AudioClip($"{name}_run_L{number}", new float[100], 1, 44100));
                player.AddRightClip(new AudioClip($"{name}_run_R{number}", new float[100], 1, 44100));
            }
        player.PlayClip(0);
        HashSet<string> clips = [];
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step(0.4);
            player.Update();
            clips.UnionWith(player.PlayStateList.Select(static state => state.source.Clip?.Name).OfType<string>());
        }
        EngineObject.DestroyNow(map);
        if (expected.Length > 0)
            Assert.Equal(["L1", "L2", "R1", "R2"], clips.Select(clip => clip.Replace(expected + "_run_", "")).Order());
        else
            Assert.True(clips.Count > 4);
    }

    [Fact]
    public void Mount_footstep_is_played_to_its_end()
    {
        var player =
            new FootStepAudioPlayer(new AudioPlayerVO
            {
                SourceCount = 2,
                PlayerVolume = 1,
                VolRange = (1, 1),
                PitchRange = (1, 1),
                ZuoQi_FootSoundTime = 0.35f
            }, new SceneObject("steps"));
        player.AddZuoQiClip(1, new AudioClip("hoof", new float[22050], 1, 44100));
        player.PlayClip(1);
        player.Update();
        GameLoop.Step(0.2);
        GameLoop.Step(0.2);
        player.Update();
        Assert.All(player.PlayStateList, static state => Assert.True(state.source.IsPlaying));
    }
}
