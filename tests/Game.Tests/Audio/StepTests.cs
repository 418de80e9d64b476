/*
 * Plays footsteps through a FootStepAudioPlayer and checks which clips its sources hold. One test
 * lays a ground mesh into the scene and gathers the names of the clips heard on it; the other
 * plays the clip of a mount and checks that it is not cut off. GameLoop.Step lets time pass, and
 * the Update after it makes the player react to that time.
 */
using System.Numerics;
using Dawnmere.Engine;
using KyAudio;
using Xunit;

namespace Dawnmere.Game.Tests.Audio;

/// <summary>What the leader's steps sound like on a land that is drawn of squares.</summary>
public sealed class StepTests : MapTestBase
{
    [Theory]
    [InlineData("ground_1_0", "grass")]
    [InlineData("ground_earth_1_0", "sand")]
    [InlineData("ground_paving", "stone")]
    [InlineData("ground_jetty_03", "wood")]
    // It has no sounds of its own.
    [InlineData("ground_earth", "", "snow")]
    public void Steps_sound_like_the_ground(string part, string heard, string earth = "sand")
    {
        LoadMap(2, 2, []);
        var land = new SceneObject("land");
        var ground = new SceneObject(part,
            land).AddComponent(new MeshRenderer { Mesh = new Mesh().SetQuad(Vector3.UnitY, 9 * Vector3.UnitX, 9 * Vector3.UnitZ) });
        land.AddComponent(new TerrainSetup { EarthSound = earth });
        Assert.True(Physics.GroundHeight(2.5f, 2.5f, out _), $"{ground.Name} is no ground");
        var steps = new FootStepAudioPlayer(new AudioPlayerVO { SourceCount = 2, PlayerVolume = 1, VolRange = (1, 1),
            PitchRange = (1, 1) }, new SceneObject("steps"));
        foreach (var name in new[] { "grass", "sand", "stone", "wood" })
            foreach (var number in "12")
            {
                // 100 samples at 44100 Hz last about 2 ms, so a clip has ended long before the
                // next step of 0.4 seconds.
                steps.AddLeftClip(new AudioClip($"{name}_run_L{number}", new float[100], 1, 44100));
                steps.AddRightClip(new AudioClip($"{name}_run_R{number}", new float[100], 1, 44100));
            }
        steps.PlayClip(0);
        HashSet<string> clips = [];
        // The player has only two sources, so the names are gathered over many passes until the
        // left and right clips have all come up.
        for (var i = 0; i < 60; i++)
        {
            GameLoop.Step(0.4);
            steps.Update();
            clips.UnionWith(steps.PlayStateList.Select(static state => state.source.Clip?.Name).OfType<string>());
        }
        EngineObject.DestroyNow(land);
        // A ground has four clips, so more than four names prove that the sounds of at least two
        // grounds were heard.
        if (heard.Length > 0) Assert.Equal([$"{heard}_run_L1", $"{heard}_run_L2", $"{heard}_run_R1", $"{heard}_run_R2"], clips.Order());
        else Assert.True(clips.Count > 4);
    }

    [Fact]
    public void A_step_of_a_mount_is_heard_to_its_end()
    {
        var steps =
            new FootStepAudioPlayer(new AudioPlayerVO
            {
                SourceCount = 2,
                PlayerVolume = 1,
                VolRange = (1, 1),
                PitchRange = (1, 1),
                ZuoQi_FootSoundTime = 0.35f
            }, new SceneObject("steps"));
        // 22050 samples last 0.5 seconds. The two steps below add up to 0.4, which is past
        // ZuoQi_FootSoundTime but before the end of the clip.
        steps.AddZuoQiClip(1, new AudioClip("hoof", new float[22050], 1, 44100));
        steps.PlayClip(1);
        steps.Update();
        GameLoop.Step(0.2);
        GameLoop.Step(0.2);
        steps.Update();
        Assert.All(steps.PlayStateList, static state => Assert.True(state.source.IsPlaying));
    }
}
