using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Feet must not slide over the ground: in every animation they must move as fast as the sprite.</summary>
public sealed class FootSlidingTests
{
    private const int SampleCount = 120;

    /// <summary>Speeds at which monsters stroll, chase and return to their spawn point, in cm/s.</summary>
    private static readonly int[] MonsterSpeeds = [150, 330, 660];

    /// <summary>These monsters hop or float, so no foot touches the ground.</summary>
    private static readonly string[] FootlessModels = ["slime", "wisp", "sip"];

    [Fact]
    public void Feet_of_monsters_do_not_slide()
    {
        var errors = new List<string>();
        foreach (var row in ConfigMonsters.MonsterXmlNode.Values
            .Where(static row => row.MonsterType is 101 or 301 or 401 && !Array.Exists(FootlessModels, row.ResName.StartsWith)))
        {
            var footSpeed = MeasureFootSpeed($"Monster/{row.ResName}", "Walk") * (float)(row.Scale > 0 ? row.Scale : 1);
            foreach (var speed in MonsterSpeeds)
                CheckFootSpeed($"{row.ID} {row.ResName}", footSpeed, speed,
                    new GSprite
                    {
                        SpriteType = GSpriteTypes.Monster,
                        ExtensionID = row.ID,
                        MoveSpeed = speed / StoryBoard._MovingSpeedPerSec
                    }, errors);
        }
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    /// <summary>Checks a slowed hero, one at normal speed and an accelerated one.</summary>
    [Theory]
    [InlineData("Equip/man", "M_D_Run")]
    [InlineData("Equip/woman", "W_D_Run")]
    public void Feet_of_heroes_do_not_slide(string body, string clipName)
    {
        var footSpeed = MeasureFootSpeed(body, clipName);
        var errors = new List<string>();
        foreach (var speed in new[] { 300, 600, 780 })
            CheckFootSpeed(body, footSpeed, speed,
                new GSprite { SpriteType = GSpriteTypes.Other, MoveSpeed = speed / StoryBoard._MovingSpeedPerSec }, errors);
        Assert.True(errors.Count == 0, string.Join('\n', errors));
    }

    private static void CheckFootSpeed(string name, float footSpeed, int speed, GSprite sprite, List<string> errors)
    {
        var ratio = footSpeed * sprite.StepSpeed / (speed / 100f);
        if (ratio is < 0.85f or > 1.15f) errors.Add($"{name}: at {speed / 100f} m/s the feet move {ratio:0.00} times as fast");
    }

    /// <summary>Returns the speed of the feet relative to the body while they touch the ground, in m/s.</summary>
    private static float MeasureFootSpeed(string file, string clipName)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{file}.awb")!;
        var model = bundle.Load<Model>("body.glb")!;
        var body = SceneObject.Instantiate(model.Prototype);
        var clip = model.Clips.First(one => one.Name == clipName);
        var skeleton = body.GetComponentInChildren<Skeleton>(includeInactive: true)!;
        var rig = skeleton.Rig!;
        // The lowest vertex of each bone.
        var lowestVertices = Enumerable.Repeat(new Vector3(0, 9, 0), rig.Joints.Length).ToArray();
        var mesh = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true)
            .MaxBy(static one => one.Mesh!.Positions.Count)!.Mesh!;
        for (var i = 0; i < mesh.Positions.Count; i++)
        {
            var joint = Enumerable.Range(0, 4).MaxBy(part => mesh.BoneWeights[i] >> part * 8 & 255) is var strongest
                ? mesh.BoneIndices[i] >> strongest * 8 & 255
                : 0;
            if (mesh.Positions[i].Y < lowestVertices[joint].Y) lowestVertices[joint] = mesh.Positions[i];
        }
        var samples = new Vector3[SampleCount][];
        for (var i = 0; i < SampleCount; i++)
        {
            skeleton.ResetPose();
            clip.Sample(clip.Length * i / SampleCount, rig, skeleton.Pose);
            skeleton.Apply();
            samples[i] = [.. lowestVertices.Select((place, joint) => Vector3.Transform(place, skeleton.Palette[joint]))];
        }
        EngineObject.DestroyNow(body);
        bundle.Unload(withLoadedAssets: true);
        // Feet are the lowest of the swinging bones. A foot touches the ground while it is near its lowest point.
        var lowestHeights = Enumerable.Range(0, lowestVertices.Length).Select(joint => samples.Min(sample => sample[joint].Y)).ToArray();
        int[] swingingBones = [.. Enumerable.Range(0, lowestVertices.Length)
            .Where(joint => samples.Max(sample => sample[joint].Z) - samples.Min(sample => sample[joint].Z) > 0.1f)];
        var ground = swingingBones.Min(joint => lowestHeights[joint]);
        var groundSpeeds = new List<float>();
        foreach (var foot in swingingBones.Where(joint => lowestHeights[joint] < ground + 0.03f))
            for (var i = 1; i < SampleCount; i++)
                if (Math.Max(samples[i][foot].Y, samples[i - 1][foot].Y) < lowestHeights[foot] + 0.01f)
                    groundSpeeds.Add(Math.Abs(samples[i][foot].Z - samples[i - 1][foot].Z) * SampleCount / clip.Length);
        groundSpeeds.Sort();
        return groundSpeeds[groundSpeeds.Count / 2];
    }
}
