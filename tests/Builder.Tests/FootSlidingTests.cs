using System.Numerics;
using Dawnmere.Engine;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Nobody slides over the ground: the way of his feet is measured against the way of his body.</summary>
public sealed class FootSlidingTests
{
    private const int Pictures = 120;

    /// <summary>Centimetres a second at which a monster strolls, hunts and runs home.</summary>
    private static readonly int[] Paces = [150, 330, 660];

    /// <summary>What hops or floats touches the ground with no foot.</summary>
    private static readonly string[] Footless = ["slime", "wisp", "sip"];

    [Fact]
    public void Monsters_keep_to_the_ground_at_every_pace()
    {
        var faults = new List<string>();
        foreach (var row in ConfigMonsters.MonsterXmlNode.Values.Where(static row => row.MonsterType is 101 or 301 or 401 && !Array.Exists(Footless, row.ResName.StartsWith)))
        {
            var steps = StepsOf($"Monster/{row.ResName}", "Walk") * (float)(row.Scale > 0 ? row.Scale : 1);
            foreach (var pace in Paces)
                Judge($"{row.ID} {row.ResName}", steps, pace,
                    new GSprite { SpriteType = GSpriteTypes.Monster, ExtensionID = row.ID, MoveSpeed = pace / StoryBoard._MovingSpeedPerSec }, faults);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Slowed, as usual, and faster.</summary>
    [Theory]
    [InlineData("Equip/man", "M_D_Run")]
    [InlineData("Equip/woman", "W_D_Run")]
    public void Heroes_keep_to_the_ground(string body, string clip)
    {
        var steps = StepsOf(body, clip);
        var faults = new List<string>();
        foreach (var pace in new[] { 300, 600, 780 })
            Judge(body, steps, pace, new GSprite { SpriteType = GSpriteTypes.Other, MoveSpeed = pace / StoryBoard._MovingSpeedPerSec }, faults);
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    private static void Judge(string who, float steps, int pace, GSprite sprite, List<string> faults)
    {
        var share = steps * sprite.StepSpeed / (pace / 100f);
        if (share is < 0.85f or > 1.15f) faults.Add($"{who}: at {pace / 100f} m/s his feet make {share:0.00} of his way");
    }

    /// <summary>Metres a second that the ground goes by below a model's feet.</summary>
    private static float StepsOf(string file, string clip)
    {
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{file}.awb")!;
        var model = bundle.Load<Model>("body.glb")!;
        var body = SceneObject.Instantiate(model.Prototype);
        var moves = model.Clips.First(one => one.Name == clip);
        var skeleton = body.GetComponentInChildren<Skeleton>(includeInactive: true)!;
        var rig = skeleton.Rig!;
        // The lowest point of each part.
        var rest = Enumerable.Repeat(new Vector3(0, 9, 0), rig.Joints.Length)
            .ToArray();
        var mesh = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true).MaxBy(static one => one.Mesh!.Positions.Count)!.Mesh!;
        for (var i = 0; i < mesh.Positions.Count; i++)
        {
            var joint = Enumerable.Range(0, 4).MaxBy(part => mesh.BoneWeights[i] >> part * 8 & 255) is var most ? mesh.BoneIndices[i] >> most * 8 & 255 : 0;
            if (mesh.Positions[i].Y < rest[joint].Y) rest[joint] = mesh.Positions[i];
        }
        var way = new Vector3[Pictures][];
        for (var i = 0; i < Pictures; i++)
        {
            skeleton.ResetPose();
            moves.Sample(moves.Length * i / Pictures, rig, skeleton.Pose);
            skeleton.Apply();
            way[i] = [.. rest.Select((place, joint) => Vector3.Transform(place, skeleton.Palette[joint]))];
        }
        EngineObject.DestroyNow(body);
        bundle.Unload(withLoadedAssets: true);
        // Feet are the lowest parts of those that swing; one stands while it is at its lowest.
        var lowest = Enumerable.Range(0, rest.Length).Select(joint => way.Min(places => places[joint].Y)).ToArray();
        int[] swinging = [.. Enumerable.Range(0, rest.Length).Where(joint => way.Max(places => places[joint].Z) - way.Min(places => places[joint].Z) > 0.1f)];
        var ground = swinging.Min(joint => lowest[joint]);
        var speeds = new List<float>();
        foreach (var foot in swinging.Where(joint => lowest[joint] < ground + 0.03f))
            for (var i = 1; i < Pictures; i++)
                if (Math.Max(way[i][foot].Y, way[i - 1][foot].Y) < lowest[foot] + 0.01f) speeds.Add(Math.Abs(way[i][foot].Z - way[i - 1][foot].Z) * Pictures / moves.Length);
        speeds.Sort();
        return speeds[speeds.Count / 2];
    }
}
