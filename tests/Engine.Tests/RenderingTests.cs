using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>What is drawn, in which order and with how many calls; no window is needed to know.</summary>
public sealed class RenderingTests : IDisposable
{
    private static readonly List<string> Said = [];
    private static readonly Mesh Box = MakeBox();

    private readonly Camera _camera;

    public RenderingTests()
    {
        Reset();
        _camera = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
    }

    public void Dispose() => Reset();

    private static void Reset()
    {
        World.Clear(survivorsToo: true);
        Said.Clear();
    }

    private static Mesh MakeBox()
    {
        var mesh = new Mesh();
        mesh.Positions.AddRange([new(-0.5f, 0, -0.5f), new(0, 1, 0), new(0.5f, 0, 0.5f)]);
        mesh.Triangles.AddRange([0, 1, 2]);
        mesh.RecalculateBounds();
        return mesh;
    }

    private static MeshRenderer Add(Material material, float x, float z, Mesh? mesh = null, string name = "thing")
    {
        var thing = new SceneObject(name);
        thing.Transform.Position = new Vector3(x, 0, z);
        return thing.AddComponent(new MeshRenderer { Mesh = mesh ?? Box, SharedMaterial = material });
    }

    private static void Step() => GameLoop.Step(0.02);

    [Fact]
    public void Copies_with_equal_values_share_a_call_and_a_changed_one_does_not()
    {
        var material = new Material("Artist/NPCCharacter");
        var things = Enumerable.Range(0, 50).Select(i => Add(material, i % 7 - 3, 5 + i / 7)).ToArray();
        Step();
        Assert.Equal((1, 50), (RenderStats.DrawCalls, RenderStats.Instances));
        foreach (var thing in things)
            _ = thing.Material;
        Step();
        Assert.Equal(1, RenderStats.DrawCalls);
        things[20].Material!.Color = new Color(1, 0, 0);
        things[30].Properties = new PropertyBlock();
        things[30].Properties!.SetVector("_Color", Vector4.UnitX);
        Step();
        Assert.InRange(RenderStats.DrawCalls, 3, 4);
        Assert.Equal(50, RenderStats.Instances);
    }

    [Fact]
    public void Only_what_a_camera_sees_is_drawn_and_told_so()
    {
        var thing = Add(new Material("Unlit/Texture"), 0, 5);
        thing.Host.AddComponent<Watcher>();
        Add(thing.SharedMaterial!, 0, -5);
        Step();
        Assert.Equal((1, 1), (RenderStats.Visible, RenderStats.Culled));
        thing.Transform.Position = new Vector3(50, 0, 5);
        Step();
        Step();
        thing.Transform.Position = new Vector3(0, 0, 5);
        Step();
        thing.Enabled = false;
        Assert.Equal(["seen", "gone", "seen", "gone"], Said);
        thing.Enabled = true;
        thing.Host.Layer = 5;
        _camera.CullingMask = ~(1 << 5);
        Step();
        Assert.Equal(0, RenderStats.Visible);
    }

    private sealed class Watcher : Behaviour
    {
        protected internal override void OnBecameVisible() => Said.Add("seen");

        protected internal override void OnBecameInvisible() => Said.Add("gone");
    }

    /// <summary>The camera stands at the south end, 20 m from its subject.</summary>
    [Theory]
    [InlineData(0, 10, 3, 5, "")]
    [InlineData(5, 10, 3, 5, "tree")]       // beside the way there
    [InlineData(1.3f, 10, 3, 5, "tree")]    // its top is slim, and he is seen beside it
    [InlineData(0, 25, 3, 5, "tree")]       // behind him
    [InlineData(0, 10, 3, 1, "tree")]       // a bench
    [InlineData(0, 10, 30, 5, "tree")]      // a wall is cut open instead
    public void What_stands_before_the_subject_goes_softly_and_comes_back(float x, float z, float wide, float high, string left)
    {
        var shape = new Mesh();
        shape.Positions.AddRange([new(-wide / 2, -high / 2, 0), new(wide / 2, -high / 2, 0), new(0, high / 2, 0), new(0, -high / 2, -wide / 2), new(0, -high / 2, wide / 2)]);
        shape.Triangles.AddRange([0, 2, 1, 0, 3, 4]);
        shape.RecalculateBounds();
        Add(new Material("Artist/Mobile Specular Standard"), x, z, shape, "tree");
        Step();
        // It has been looked at before, so it does not vanish at once.
        _camera.Subject = new Vector3(-9, 0, 20);
        Step();
        _camera.Subject = new Vector3(0, 0, 20);
        Step();
        // For whoever only runs past behind it, it does not go.
        _camera.Subject = new Vector3(-9, 0, 20);
        for (var i = 0; i < 30; i++)
        {
            Step();
            Assert.Equal("tree", Seen());
        }
        _camera.Subject = new Vector3(0, 0, 20);
        for (var i = 0; i < 20; i++) Step();
        Assert.Equal(left, Seen());
        // Ground that glows must be seen as well.
        _camera.Subject = new Vector3(-9, 0, 20);
        _camera.KeptVisible.Add((new Vector3(0, 0, 20), 1));
        Step();
        Assert.Equal(left, Seen());
        _camera.KeptVisible.Clear();
        // Whoever moves behind planks is seen between them now and then: for that they do not come back.
        for (var i = 0; i < 25; i++) Step();
        Assert.Equal(left, Seen());
        for (var i = 0; i < 50; i++) Step();
        Assert.Equal("tree", Seen());

        static string Seen() => string.Concat(Rendering.List.DrawnNames());
    }

    /// <summary>The door is too low to go alone, and stands beside the way to him. A sail only passes him: for that nothing goes.</summary>
    [Fact]
    public void What_is_one_building_makes_way_together()
    {
        var gate = new Mesh();
        var door = new Mesh();
        foreach (var (mesh, high) in new[] { (gate, 5f), (door, 2f) })
        {
            mesh.Positions.AddRange([new(-1.5f, -high / 2, 0), new(1.5f, -high / 2, 0), new(0, high / 2, 0), new(0, -high / 2, -1), new(0, -high / 2, 1)]);
            mesh.Triangles.AddRange([0, 2, 1, 0, 3, 4]);
            mesh.RecalculateBounds();
        }
        var material = new Material("Artist/Mobile Specular Standard");
        var first = Add(material, 0, 10, gate, "gate");
        Add(material, 3, 10, door, "door").JoinBuilding(first);
        Add(material, -4.5f, 10, gate, "sail").JoinBuilding(first, turns: true);
        Add(material, -3, 10, door, "bench");
        _camera.Subject = new Vector3(0, 0, 20);
        Step();
        Assert.Equal(["bench"], Rendering.List.DrawnNames());
        _camera.Subject = new Vector3(-9, 0, 20);
        for (var i = 0; i < 70; i++) Step();
        Assert.Equal(["bench", "door", "gate", "sail"], Rendering.List.DrawnNames().Order());
    }

    /// <summary>It is four metres tall and stands behind the subject: as it falls on him, it hides him. With each blow it only bends over him: a hole that
    /// came and went would flicker.</summary>
    [Fact]
    public void A_great_body_is_cut_open_around_whom_it_has_fallen_on()
    {
        var shape = new Mesh();
        shape.Positions.AddRange([new(-1, 0, -0.5f), new(0, 4, 0), new(1, 0, 0.5f)]);
        shape.Triangles.AddRange([0, 1, 2]);
        shape.RecalculateBounds();
        var rest = new BonePose(Vector3.Zero, Quaternion.Identity, 1);
        var thing = new SceneObject("giant");
        thing.Transform.Position = new Vector3(0, -1, 21.7f);
        var skeleton = thing.AddComponent<Skeleton>();
        skeleton.Rig = new SkeletonRig("giant", ["Root", "Hips"], [-1, 0], [rest, rest], [0, 1], [Matrix4x4.Identity, Matrix4x4.Identity]);
        var body = thing.AddComponent(new SkinnedMeshRenderer { Mesh = shape, Skeleton = skeleton });
        _camera.Transform.Position = new Vector3(0, 8, 18);
        _camera.Subject = new Vector3(0, 0.1f, 20);
        Assert.Equal([ShaderFeatures.Nothing, ShaderFeatures.Nothing, ShaderFeatures.Opening], [Opening(0), Opening(38), Opening(90)]);

        ShaderFeatures Opening(float bent)
        {
            skeleton.Pose[1] = rest with { Rotation = Angles.FromEuler(-bent, 0, 0) };
            skeleton.Apply();
            Assert.True(OcclusionFader.UpdateFade(_camera, body, body.ViewBounds, out var opening));
            return opening;
        }
    }

    /// <summary>Each row: queue, distance, sorting order and perhaps the layer of things, named in the order in which they must be drawn.</summary>
    [Theory]
    [InlineData("a 3000 9 0|b 3000 5 0|c 3001 20 0|d 5000 30 0")]       // transparent: by queue, then far to near
    [InlineData("a 2000 50 0|b 2450 1 0|c 2999 1 0|d 3000 50 0")]       // opaque before cut out before transparent
    [InlineData("a 3000 1 -1|b 3000 9 0|c 3000 20 2")]                  // the sorting order counts within one queue
    [InlineData("a 2000 9 0|b 2000 9 1|c 2000 9 2|d 2000 5 0 20")]      // land, its ground, what is painted there, who stands on it
    [InlineData("a 3000 5 0|b 3000 5 0|c 3000 5 0|d 3000 5 0")]         // equal ones keep the order in which they were made
    public void The_list_is_sorted(string rows)
    {
        var things = rows.Split('|').Select(static row => row.Split(' ')).ToArray();
        var parts = things.Select(static part =>
        {
            var material = new Material("Artist/Tint Particle") { RenderQueue = int.Parse(part[1]) };
            // Each its own colour, so that none share a call.
            material.SetColor("_TintColor", new Color(part[0][0] / 200f, 0, 0));
            return (Part: part, Material: material);
        }).ToArray();
        // Equal ones in their order, all others turned round.
        foreach (var (part, material) in rows.Contains("b 3000 5 0|c 3000 5 0") ? parts : parts.Reverse())
        {
            var thing = Add(material, 0, float.Parse(part[2]), name: part[0]);
            thing.SortingOrder = int.Parse(part[3]);
            thing.Host.Layer = part.Length > 4 ? int.Parse(part[4]) : Layers.Default;
        }
        Step();
        Assert.Equal(string.Concat(things.Select(static part => part[0])), string.Concat(Rendering.List.DrawnNames()));
    }

    [Fact]
    public void Three_hundred_animated_characters_are_a_handful_of_calls_and_no_garbage()
    {
        var light = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        light.Transform.LocalEulerAngles = new Vector3(50, 0, 0);
        var rig = new SkeletonRig("body", ["hips"], [-1], [new BonePose(Vector3.Zero, Quaternion.Identity, 1)], [0], [Matrix4x4.Identity]);
        var controller = new AnimatorController("body", [new AnimationClip("Walk", 1, loop: true, [new AnimationClip.Track("hips", null, [Vector3.Zero, Vector3.UnitY], null)])]);
        var materials = Enumerable.Range(0, 5).Select(static i => new Material("Artist/PlayerCharacter") { Color = new Color(i / 5f, 1, 1) }).ToArray();
        for (var i = 0; i < 300; i++)
        {
            var thing = new SceneObject("body");
            thing.Transform.Position = new Vector3(i % 20 - 10, -3, 20 + i / 20);
            var skeleton = thing.AddComponent<Skeleton>();
            skeleton.Rig = rig;
            thing.AddComponent(new SkinnedMeshRenderer { Mesh = Box, Skeleton = skeleton, SharedMaterial = materials[i % 5] });
            if (i % 2 == 0)
                thing.AddComponent<Animator>().Controller = controller;
            else
                thing.AddComponent(new ClipPlayer { Clips = [controller.Clips[0]] });
        }
        Step();
        // Five for the picture, one for the shadows.
        Assert.Equal((6, 600), (RenderStats.DrawCalls, RenderStats.Instances));
        for (var i = 0; i < 50; i++)
            Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++)
            Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    // metres from the eye, bodies there, triangles drawn for each
    [InlineData(3, 1, 3000)]
    [InlineData(14, 1, 900)]
    [InlineData(40, 1, 450)]
    [InlineData(3, 80, 900)]
    public void What_looks_small_or_stands_in_a_crowd_is_drawn_with_fewer_triangles(float distance, int bodies, int triangles)
    {
        var mesh = MakeBox();
        mesh.SubMeshes[0] = Many(3000);
        mesh.LodTriangles.AddRange([Many(900), Many(450)]);
        for (var i = 0; i < bodies; i++)
        {
            var body = new SceneObject("body");
            body.Transform.Position = new Vector3(0, -0.5f, distance);
            body.AddComponent(new SkinnedMeshRenderer { Mesh = mesh, SharedMaterial = new Material("Artist/PlayerCharacter") });
        }
        Step();
        Step();
        Assert.Equal(triangles * bodies, RenderStats.Triangles);

        static List<int> Many(int triangles) => [.. Enumerable.Range(0, triangles * 3).Select(static corner => corner % 3)];
    }

    [Fact]
    public void A_thousand_frames_of_a_living_scene_take_less_than_a_second()
    {
        new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        var names = Enumerable.Range(0, 25).Select(static i => $"bone {i}").ToArray();
        var rest = names.Select(static (_, i) => new BonePose(new Vector3(0, i * 0.05f, 0), Quaternion.Identity, 1)).ToArray();
        var rig = new SkeletonRig("body", names, [.. names.Select(static (_, i) => i - 1)], rest,
            [.. names.Select(static (_, i) => i)], [.. names.Select(static _ => Matrix4x4.Identity)]);
        var sway = Enumerable.Range(0, 31).Select(static i => Quaternion.CreateFromYawPitchRoll(i / 30f, 0, 0)).ToArray();
        var controller = new AnimatorController("body",
            [new AnimationClip("Walk", 1, loop: true, [.. names.Select(name => new AnimationClip.Track(name, sway, null, null))])]);
        var material = new Material("Artist/PlayerCharacter");
        for (var i = 0; i < 40; i++)
        {
            var body = new SceneObject("body");
            body.Transform.Position = new Vector3(i % 8 - 4, -1, 8 + i / 8);
            var skeleton = body.AddComponent<Skeleton>();
            skeleton.Rig = rig;
            body.AddComponent(new SkinnedMeshRenderer { Mesh = Box, Skeleton = skeleton, SharedMaterial = material });
            body.AddComponent<Animator>().Controller = controller;
            body.AddComponent<BoxCollider>().IsTrigger = true;
            body.AddComponent<Walker>();
        }
        var sparks = new SceneObject("sparks");
        sparks.Transform.Position = new Vector3(0, 0, 10);
        sparks.AddComponent(new ParticleSystem { Rate = 50 }).GetComponent<ParticleRenderer>()!.SharedMaterial = new Material("Artist/Tint Particle");
        // The first round compiles much of the engine, and other programs may disturb one.
        Assert.InRange(Enumerable.Range(0, 3).Min(_ => SecondsFor(frames: 1000)), 0, 1);
        Assert.Equal((3, 41), (RenderStats.DrawCalls, RenderStats.Visible));
        Assert.InRange(SceneObject.Find("body")!.GetComponent<Walker>()!.Turns, 57, 61);
    }

    private static double SecondsFor(int frames)
    {
        var before = Environment.CpuUsage.TotalTime;
        for (var i = 0; i < frames; i++)
            Step();
        return (Environment.CpuUsage.TotalTime - before).TotalSeconds;
    }

    /// <summary>Goes back and forth, and turns round by a task once a second.</summary>
    private sealed class Walker : Behaviour
    {
        public int Turns;

        protected internal override void OnStarted() => StartTask(TurnRound());

        protected internal override void OnUpdate() => Transform.LocalPosition += Transform.Forward * GameTime.Delta;

        private System.Collections.IEnumerator TurnRound()
        {
            for (; ; Turns++)
            {
                yield return new WaitForSeconds(1);
                Transform.Rotate(new Vector3(0, 180, 0));
            }
        }
    }

    [Fact]
    public void Image_effects_run_in_order_each_on_the_last_ones_picture()
    {
        var first = _camera.Host.AddComponent(new Effect { Word = "a" });
        _camera.Host.AddComponent(new Effect { Word = "b" });
        var late = new SceneObject("interface").AddComponent(new Camera { Depth = 5, IsInterface = true, Clear = ClearMode.Depth });
        late.Host.AddComponent(new Effect { Word = "c" });
        Step();
        Assert.Equal("abc", string.Concat(Said));
        Assert.Equal(Effect.LastSource!.Width, Screen.WindowWidth);
        Said.Clear();
        first.Enabled = false;
        Step();
        Assert.Equal("bc", string.Concat(Said));
    }

    private sealed class Effect : ImageEffect
    {
        public static RenderTexture? LastSource;
        public string Word = "";

        public override void Apply(RenderTexture source, RenderTexture destination)
        {
            Said.Add(Word);
            Assert.NotSame(source, destination);
            LastSource = source;
            Rendering.Blit(source, destination);
        }
    }

    [Theory]
    [InlineData("Artist/Tint Particle", true, false)]
    [InlineData("Artist/Tint Particle (SoftClip)", true, true)]
    [InlineData("Artist/PlayerCharacter (UI)", true, false)]
    [InlineData("Artist/PlayerCharacter (UI) (SoftClip)", true, true)]
    [InlineData("Artist/Nothing", false, false)]
    [InlineData("Artist/Nothing (SoftClip)", false, false)]
    [InlineData(" (UI)", false, false)]
    public void Shaders_are_found_by_name_and_only_clipped_ones_ask_for_a_region(string name, bool exists, bool clips)
    {
        var shader = Shader.Find(name);
        Assert.Equal(exists, shader != null);
        Assert.Equal(clips, shader?.HasProperty("_ClipRange0") == true);
        Assert.Equal(exists ? name : null, shader?.Name);
    }

    /// <summary>Whoever edits a shader is told the file and the line of a mistake, though the driver gets all includes in one piece.</summary>
    [Theory]
    [InlineData("surface_full", "vec3 dissolve(vec2 uv)", "0:{0}(12): error: oh", "looks.glsl line {0}: error: oh")]
    [InlineData("surface_full", "vec3 worldNormal;", "0({0}) : error C1: oh", "common.glsl line {0}: error C1: oh")]
    [InlineData("surface_full", "void main()", "ERROR: 0:{0}: oh\nand more", "surface.glsl line {0}: oh")]
    [InlineData("bloom", "vec3 around(vec2 reach)", "0:{0}: oh", "bloom.glsl line {0}: oh")]
    [InlineData("bloom", "vec3 around(vec2 reach)", "out of memory", "out of memory")]
    public void A_mistake_in_a_shader_is_told_with_its_place(string shader, string faulty, string complaint, string told)
    {
        var (source, files) = ShaderSource.Read(shader);
        var line = 0;
        foreach (var text in source.Split('\n'))
            if (text.StartsWith("#line "))
                line = int.Parse(text[6..]);
            else if (text.StartsWith(faulty))
                break;
            else
                line++;
        var place = ShaderSource.LocateError(string.Format(complaint, line), files);
        if (place.Split(' ') is not [var file, "line", var number, ..])
        {
            Assert.Equal(told, place);
            return;
        }
        using var original = new StreamReader(typeof(ShaderSource).Assembly.GetManifestResourceStream("shaders/" + file)!);
        Assert.StartsWith(faulty, original.ReadToEnd().Split('\n')[int.Parse(number.TrimEnd(':')) - 1]);
        Assert.Equal(told, place.Replace(number, "{0}:"));
    }

    [Fact]
    public void Particles_fly_fade_and_end()
    {
        var thing = new SceneObject("sparks");
        thing.Transform.Position = new Vector3(0, 0, 10);
        var system = thing.AddComponent(new ParticleSystem
        {
            Rate = 0,
            Loop = false,
            Duration = 0.5f,
            Bursts = [new ParticleBurst { Count = 20 }, new ParticleBurst { Count = 5, Time = 0.2f }],
            StartLife = new Vector2(1),
            StartSpeed = new Vector2(2),
            GravityModifier = 0,
        });
        thing.GetComponent<ParticleRenderer>()!.SharedMaterial = new Material("Artist/Tint Particle");
        // They begin where the object is by then.
        Step();
        Step();
        Assert.Equal((20, 1, 20), (system.Count, RenderStats.DrawCalls, RenderStats.Instances));
        for (var i = 0; i < 15; i++)
            Step();
        Assert.Equal(25, system.Count);
        Assert.InRange(thing.GetComponent<ParticleRenderer>()!.WorldBounds.Max.Y, 0.5f, 1.2f);
        for (var i = 0; i < 60; i++)
            Step();
        Assert.False(system.IsPlaying);
        system.Play();
        Step();
        Assert.Equal((20, 1), (system.Count, RenderStats.DrawCalls));
    }

    [Fact]
    public void Antlers_make_no_body_thicker()
    {
        var stag = new Mesh();
        stag.SetQuad(new(-0.3f, 1, -1), new(0.6f, 0, 0), new(0, 0, 2));
        var bare = stag.ThickBounds;
        stag.Positions.AddRange([new(-2, 3, 0), new(2, 3, 0), new(0, 2.995f, 0)]);
        stag.Triangles.AddRange([4, 5, 6]);
        stag.RecalculateBounds();
        stag.MarkChanged();
        Assert.Equal(4, stag.Bounds.Size.X);
        Assert.InRange(stag.ThickBounds.Size.X, bare.Size.X, bare.Size.X * 1.5f);
        Assert.InRange(stag.ThickBounds.Size.Y, 0, 1);
    }
}
