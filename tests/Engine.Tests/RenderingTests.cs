using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests what is drawn, in which order, and with how many calls. Needs no window.</summary>
public sealed class RenderingTests : IDisposable
{
    private static readonly List<string> Events = [];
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
        Events.Clear();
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
        var sceneObject = new SceneObject(name);
        sceneObject.Transform.Position = new Vector3(x, 0, z);
        return sceneObject.AddComponent(new MeshRenderer { Mesh = mesh ?? Box, SharedMaterial = material });
    }

    private static void Step() => GameLoop.Step(0.02);

    [Fact]
    public void Renderers_with_equal_material_values_share_a_draw_call()
    {
        var material = new Material("Artist/NPCCharacter");
        var renderers = Enumerable.Range(0, 50).Select(i => Add(material, i % 7 - 3, 5 + i / 7)).ToArray();
        Step();
        Assert.Equal((1, 50), (RenderStats.DrawCalls, RenderStats.Instances));
        foreach (var renderer in renderers)
            _ = renderer.Material;
        Step();
        Assert.Equal(1, RenderStats.DrawCalls);
        renderers[20].Material!.Color = new Color(1, 0, 0);
        renderers[30].Properties = new PropertyBlock();
        renderers[30].Properties!.SetVector("_Color", Vector4.UnitX);
        Step();
        Assert.InRange(RenderStats.DrawCalls, 3, 4);
        Assert.Equal(50, RenderStats.Instances);
    }

    [Fact]
    public void Object_outside_the_view_is_culled_and_gets_visibility_events()
    {
        var renderer = Add(new Material("Unlit/Texture"), 0, 5);
        renderer.Host.AddComponent<Watcher>();
        Add(renderer.SharedMaterial!, 0, -5);
        Step();
        Assert.Equal((1, 1), (RenderStats.Visible, RenderStats.Culled));
        renderer.Transform.Position = new Vector3(50, 0, 5);
        Step();
        Step();
        renderer.Transform.Position = new Vector3(0, 0, 5);
        Step();
        renderer.Enabled = false;
        Assert.Equal(["seen", "gone", "seen", "gone"], Events);
        renderer.Enabled = true;
        renderer.Host.Layer = 5;
        _camera.CullingMask = ~(1 << 5);
        Step();
        Assert.Equal(0, RenderStats.Visible);
    }

    private sealed class Watcher : Behaviour
    {
        protected internal override void OnBecameVisible() => Events.Add("seen");

        protected internal override void OnBecameInvisible() => Events.Add("gone");
    }

    /// <summary>The camera is at z = 0, and its subject 20 m away.</summary>
    [Theory]
    [InlineData(0, 10, 3, 5, "")]
    [InlineData(5, 10, 3, 5, "tree")]       // beside the line of sight
    [InlineData(1.3f, 10, 3, 5, "tree")]    // the subject is visible beside its narrow top
    [InlineData(0, 25, 3, 5, "tree")]       // behind the subject
    [InlineData(0, 10, 3, 1, "tree")]       // as low as a bench
    [InlineData(0, 10, 30, 5, "tree")]      // a wall gets a hole instead
    public void Scenery_in_front_of_the_subject_fades_out_and_back_in(float x, float z, float wide, float high, string left)
    {
        var shape = new Mesh();
        shape.Positions.AddRange([new(-wide / 2, -high / 2, 0), new(wide / 2, -high / 2, 0), new(0, high / 2, 0),
            new(0, -high / 2, -wide / 2), new(0, -high / 2, wide / 2)]);
        shape.Triangles.AddRange([0, 2, 1, 0, 3, 4]);
        shape.RecalculateBounds();
        Add(new Material("Artist/Mobile Specular Standard"), x, z, shape, "tree");
        Step();
        // The tree was drawn in earlier frames, so it fades instead of disappearing at once.
        _camera.Subject = new Vector3(-9, 0, 20);
        Step();
        _camera.Subject = new Vector3(0, 0, 20);
        Step();
        // The tree does not stay hidden if the subject only runs past behind it.
        _camera.Subject = new Vector3(-9, 0, 20);
        for (var i = 0; i < 30; i++)
        {
            Step();
            Assert.Equal("tree", Seen());
        }
        _camera.Subject = new Vector3(0, 0, 20);
        for (var i = 0; i < 20; i++) Step();
        Assert.Equal(left, Seen());
        // The tree also fades for areas that must stay visible.
        _camera.Subject = new Vector3(-9, 0, 20);
        _camera.KeptVisible.Add((new Vector3(0, 0, 20), 1));
        Step();
        Assert.Equal(left, Seen());
        _camera.KeptVisible.Clear();
        // The tree stays hidden for a while, because gaps between planks would otherwise make scenery flicker.
        for (var i = 0; i < 25; i++) Step();
        Assert.Equal(left, Seen());
        for (var i = 0; i < 50; i++) Step();
        Assert.Equal("tree", Seen());

        static string Seen() => string.Concat(Rendering.List.DrawnNames());
    }

    /// <summary>The door is too low to fade alone, and stands beside the line of sight. It fades with the gate. A sail passes only for a
    /// moment, so nothing fades for it.</summary>
    [Fact]
    public void Building_fades_with_all_its_parts()
    {
        var gate = new Mesh();
        var door = new Mesh();
        foreach (var (mesh, high) in new[] { (gate, 5f), (door, 2f) })
        {
            mesh.Positions.AddRange([new(-1.5f, -high / 2, 0), new(1.5f, -high / 2, 0), new(0, high / 2, 0), new(0, -high / 2, -1),
                new(0, -high / 2, 1)]);
            mesh.Triangles.AddRange([0, 2, 1, 0, 3, 4]);
            mesh.RecalculateBounds();
        }
        var material = new Material("Artist/Mobile Specular Standard");
        var first = Add(material, 0, 10, gate, "gate");
        Add(material, 3, 10, door, "door").JoinBuilding(first);
        Add(material, -4.5f, 10, gate, "sail").JoinBuilding(first, isRotating: true);
        Add(material, -3, 10, door, "bench");
        _camera.Subject = new Vector3(0, 0, 20);
        Step();
        Assert.Equal(["bench"], Rendering.List.DrawnNames());
        _camera.Subject = new Vector3(-9, 0, 20);
        for (var i = 0; i < 70; i++) Step();
        Assert.Equal(["bench", "door", "gate", "sail"], Rendering.List.DrawnNames().Order());
    }

    /// <summary>The body is four metres tall and stands behind the subject. It covers him after falling on him. While it bends over him in
    /// an attack there is no hole, because that would flicker.</summary>
    [Fact]
    public void Large_body_that_fell_on_the_subject_gets_a_hole()
    {
        var shape = new Mesh();
        shape.Positions.AddRange([new(-1, 0, -0.5f), new(0, 4, 0), new(1, 0, 0.5f)]);
        shape.Triangles.AddRange([0, 1, 2]);
        shape.RecalculateBounds();
        var rest = new BonePose(Vector3.Zero, Quaternion.Identity, 1);
        var sceneObject = new SceneObject("giant");
        sceneObject.Transform.Position = new Vector3(0, -1, 21.7f);
        var skeleton = sceneObject.AddComponent<Skeleton>();
        skeleton.Rig = new SkeletonRig("giant", ["Root", "Hips"], [-1, 0], [rest, rest], [0, 1], [Matrix4x4.Identity, Matrix4x4.Identity]);
        var body = sceneObject.AddComponent(new SkinnedMeshRenderer { Mesh = shape, Skeleton = skeleton });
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

    /// <summary>Each row lists objects as name, queue, distance, sorting order and optionally the layer, in the expected drawing
    /// order.</summary>
    [Theory]
    [InlineData("a 3000 9 0|b 3000 5 0|c 3001 20 0|d 5000 30 0")]       // transparent: by queue, then from far to near
    [InlineData("a 2000 50 0|b 2450 1 0|c 2999 1 0|d 3000 50 0")]       // opaque, then alpha-tested, then transparent
    [InlineData("a 3000 1 -1|b 3000 9 0|c 3000 20 2")]                  // by sorting order within a queue
    [InlineData("a 2000 9 0|b 2000 9 1|c 2000 9 2|d 2000 5 0 20")]      // terrain layers, then the character on them
    [InlineData("a 3000 5 0|b 3000 5 0|c 3000 5 0|d 3000 5 0")]         // equal objects in the order of their creation
    public void Draw_list_is_sorted_by_queue_order_and_distance(string rows)
    {
        var objects = rows.Split('|').Select(static row => row.Split(' ')).ToArray();
        var parts = objects.Select(static part =>
        {
            var material = new Material("Artist/Tint Particle") { RenderQueue = int.Parse(part[1]) };
            // A different colour for each, so that none share a draw call.
            material.SetColor("_TintColor", new Color(part[0][0] / 200f, 0, 0));
            return (Part: part, Material: material);
        }).ToArray();
        // Created in reverse order, except for the row that tests the order of creation.
        foreach (var (part, material) in rows.Contains("b 3000 5 0|c 3000 5 0") ? parts : parts.Reverse())
        {
            var thing = Add(material, 0, float.Parse(part[2]), name: part[0]);
            thing.SortingOrder = int.Parse(part[3]);
            thing.Host.Layer = part.Length > 4 ? int.Parse(part[4]) : Layers.Default;
        }
        Step();
        Assert.Equal(string.Concat(objects.Select(static part => part[0])), string.Concat(Rendering.List.DrawnNames()));
    }

    [Fact]
    public void Three_hundred_characters_need_six_draw_calls_and_allocate_nothing()
    {
        var light = new SceneObject("sun") { Tag = "MainLight" }.AddComponent<Light>();
        light.Transform.LocalEulerAngles = new Vector3(50, 0, 0);
        var rig = new SkeletonRig("body", ["hips"], [-1], [new BonePose(Vector3.Zero, Quaternion.Identity, 1)], [0], [Matrix4x4.Identity]);
        var controller = new AnimatorController("body",
            [new AnimationClip("Walk", 1, loop: true, [new AnimationClip.Track("hips", null, [Vector3.Zero, Vector3.UnitY], null)])]);
        var materials = Enumerable.Range(0, 5)
            .Select(static i => new Material("Artist/PlayerCharacter") { Color = new Color(i / 5f, 1, 1) }).ToArray();
        for (var i = 0; i < 300; i++)
        {
            var sceneObject = new SceneObject("body");
            sceneObject.Transform.Position = new Vector3(i % 20 - 10, -3, 20 + i / 20);
            var skeleton = sceneObject.AddComponent<Skeleton>();
            skeleton.Rig = rig;
            sceneObject.AddComponent(new SkinnedMeshRenderer { Mesh = Box, Skeleton = skeleton, SharedMaterial = materials[i % 5] });
            if (i % 2 == 0)
                sceneObject.AddComponent<Animator>().Controller = controller;
            else
                sceneObject.AddComponent(new ClipPlayer { Clips = [controller.Clips[0]] });
        }
        Step();
        // Five draw calls for the image, and one for the shadow map.
        Assert.Equal((6, 600), (RenderStats.DrawCalls, RenderStats.Instances));
        for (var i = 0; i < 50; i++)
            Step();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 20; i++)
            Step();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Theory]
    // distance to the camera in m, number of bodies, expected triangles for each
    [InlineData(3, 1, 3000)]
    [InlineData(14, 1, 900)]
    [InlineData(40, 1, 450)]
    [InlineData(3, 80, 900)]
    public void Distant_or_crowded_characters_use_a_lower_level_of_detail(float distance, int bodies, int triangles)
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
    public void Thousand_frames_of_an_animated_scene_take_less_than_a_second()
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
        var particles = sparks.AddComponent(new ParticleSystem { Rate = 50 });
        particles.GetComponent<ParticleRenderer>()!.SharedMaterial = new Material("Artist/Tint Particle");
        // The best of three, because the first run includes JIT compilation, and other programs may disturb one.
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

    /// <summary>Walks back and forth, turning round once a second in a coroutine.</summary>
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
    public void Image_effects_run_in_order_on_the_previous_result()
    {
        var first = _camera.Host.AddComponent(new Effect { Word = "a" });
        _camera.Host.AddComponent(new Effect { Word = "b" });
        var late = new SceneObject("interface").AddComponent(new Camera { Depth = 5, IsInterface = true, Clear = ClearMode.Depth });
        late.Host.AddComponent(new Effect { Word = "c" });
        Step();
        Assert.Equal("abc", string.Concat(Events));
        Assert.Equal(Effect.LastSource!.Width, Screen.WindowWidth);
        Events.Clear();
        first.Enabled = false;
        Step();
        Assert.Equal("bc", string.Concat(Events));
    }

    private sealed class Effect : ImageEffect
    {
        public static RenderTexture? LastSource;
        public string Word = "";

        public override void Apply(RenderTexture source, RenderTexture destination)
        {
            Events.Add(Word);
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
    public void Shader_variant_is_found_by_its_suffix(string name, bool exists, bool clips)
    {
        var shader = Shader.Find(name);
        Assert.Equal(exists, shader != null);
        Assert.Equal(clips, shader?.HasProperty("_ClipRange0") == true);
        Assert.Equal(exists ? name : null, shader?.Name);
    }

    /// <summary>The driver gets all included files as one text.</summary>
    [Theory]
    [InlineData("surface_full", "vec3 dissolve(vec2 uv)", "0:{0}(12): error: oh", "looks.glsl line {0}: error: oh")]
    [InlineData("surface_full", "vec3 worldNormal;", "0({0}) : error C1: oh", "common.glsl line {0}: error C1: oh")]
    [InlineData("surface_full", "void main()", "ERROR: 0:{0}: oh\nand more", "surface.glsl line {0}: oh")]
    [InlineData("bloom", "vec3 around(vec2 reach)", "0:{0}: oh", "bloom.glsl line {0}: oh")]
    [InlineData("bloom", "vec3 around(vec2 reach)", "out of memory", "out of memory")]
    public void Shader_error_is_reported_with_file_and_line(string shader, string faulty, string complaint, string expected)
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
            Assert.Equal(expected, place);
            return;
        }
        using var original = new StreamReader(typeof(ShaderSource).Assembly.GetManifestResourceStream("shaders/" + file)!);
        Assert.StartsWith(faulty, original.ReadToEnd().Split('\n')[int.Parse(number.TrimEnd(':')) - 1]);
        Assert.Equal(expected, place.Replace(number, "{0}:"));
    }

    [Fact]
    public void Particle_bursts_are_emitted_and_end()
    {
        var sceneObject = new SceneObject("sparks");
        sceneObject.Transform.Position = new Vector3(0, 0, 10);
        var system = sceneObject.AddComponent(new ParticleSystem
        {
            Rate = 0,
            Loop = false,
            Duration = 0.5f,
            Bursts = [new ParticleBurst { Count = 20 }, new ParticleBurst { Count = 5, Time = 0.2f }],
            StartLife = new Vector2(1),
            StartSpeed = new Vector2(2),
            GravityModifier = 0,
        });
        sceneObject.GetComponent<ParticleRenderer>()!.SharedMaterial = new Material("Artist/Tint Particle");
        // The particles start where the object is in the next frame.
        Step();
        Step();
        Assert.Equal((20, 1, 20), (system.Count, RenderStats.DrawCalls, RenderStats.Instances));
        for (var i = 0; i < 15; i++)
            Step();
        Assert.Equal(25, system.Count);
        Assert.InRange(sceneObject.GetComponent<ParticleRenderer>()!.WorldBounds.Max.Y, 0.5f, 1.2f);
        for (var i = 0; i < 60; i++)
            Step();
        Assert.False(system.IsPlaying);
        system.Play();
        Step();
        Assert.Equal((20, 1), (system.Count, RenderStats.DrawCalls));
    }

    [Fact]
    public void Thin_parts_of_a_mesh_hardly_change_its_thick_bounds()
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
