/*
 * Draws small scenes in a real window and compares single pixels of the captured frame. Each test
 * gets a new instance, hence an emptied world and its own window of 320 by 200. Most tests build a
 * camera with Flat or by hand, add quads with Square, run a frame with Step and read the result
 * through ColourAt. Atmosphere, Rendering, Screen and SettingsStore are static, so a test sets
 * what it relies on before stepping.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests the pixels that are drawn in a real window. Skipped if no window can be opened, except on Linux.</summary>
public sealed class WindowTests : IDisposable
{
    /// <summary>
    /// Static because Open runs from a field initializer, which cannot use the instance; the tests
    /// hand the text to SkipWhen.
    /// </summary>
    private static string _reason = "";

    private readonly Window? _window = Open();

    public void Dispose()
    {
        World.Clear(survivorsToo: true);
        _window?.Dispose();
        // Puts back the size that tests without a window count on: the camera test in WorldTests
        // expects the centre at 640, half of 1280.
        Screen.SetWindowSize(1280, 720);
    }

    private static Window? Open()
    {
        World.Clear(survivorsToo: true);
        try
        {
            return new Window("test", 320, 200);
        }
        // Tests on Linux always have a virtual screen, so a window that does not open is a failure.
        catch (InvalidOperationException error) when (!OperatingSystem.IsLinux())
        {
            _reason = error.Message;
            return null;
        }
    }

    /// <summary>
    /// Shows 100 units above and below the centre, so in a window 200 pixels high one unit is one
    /// pixel: the origin is at (160, 100), and y = 80 lies in row 20. The negative near distance
    /// takes in quads at z = 0, where the camera itself stands.
    /// </summary>
    private static Camera Flat()
    {
        var camera = new SceneObject("eye").AddComponent(new Camera
        { IsInterface = true, Orthographic = true, OrthographicSize = 100, Near = -100, Far = 100, Background = new Color(0, 0, 1) });
        return camera;
    }

    /// <summary>
    /// Makes a quad whose lower left corner, not its centre, is at x and y in the object's own
    /// space. The default vertex colour is opaque white, so what is seen then comes from material
    /// and light.
    /// </summary>
    private static MeshRenderer Square(float x, float y, float size, Material material, uint color = uint.MaxValue)
    {
        var mesh = new Mesh().SetQuad(new Vector3(x, y, 0), Vector3.UnitX * size, Vector3.UnitY * size);
        mesh.Colors.AddRange([color, color, color, color]);
        return new SceneObject("square").AddComponent(new MeshRenderer { Mesh = mesh, SharedMaterial = material });
    }

    /// <summary>Returns the colour at a pixel, counted from the top left, as "RRGGBB".</summary>
    private string ColourAt(int x, int y)
    {
        // Four bytes per pixel, rows from the top; only three are taken, which drops alpha. In a
        // picture 320 wide, (5, 5) starts at byte (5 * 320 + 5) * 4 = 6420.
        var texture = _window!.Capture();
        return Convert.ToHexString(texture.Pixels.AsSpan((y * texture.Width + x) * 4, 3));
    }

    [Fact]
    public void Window_restores_its_placement_within_the_screen()
    {
        Assert.SkipWhen(_window == null, _reason);
        var folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
        var settings = SettingsStore.FilePath;
        SettingsStore.FilePath = Path.Combine(folder, "settings.json");
        // Left and height are far beyond a screen and must be brought back, while the width of 500
        // fits and must survive.
        SettingsStore.SetInt("WindowLeft", 90000);
        SettingsStore.SetInt("WindowWidth", 500);
        SettingsStore.SetInt("WindowHeight", 90000);
        SettingsStore.SetInt("WindowTitle", 30);
        _window!.RestorePlacement();
        Assert.Equal((500, true), (Screen.WindowWidth, Screen.WindowHeight < 90000));
        _window.SetSize(400, 300);
        // Real time passes as well as frames, 0.8 seconds in all, so the window system can carry
        // out the new size before it is read.
        for (var i = 0; i < 8; i++)
        {
            Thread.Sleep(100);
            _window.Step(0.1);
        }
        // The saved placement is checked only after closing. The test's own Dispose closes the
        // window once more, so Window must bear a second call.
        _window.Dispose();
        Assert.Equal((400, 300), (SettingsStore.GetInt("WindowWidth"), SettingsStore.GetInt("WindowHeight")));
        Assert.InRange(SettingsStore.GetInt("WindowLeft"), 0, 9000);
        Assert.InRange(SettingsStore.GetInt("WindowTop"), 30, 9000);
        SettingsStore.FilePath = settings;
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>Portraits are rendered in small square windows.</summary>
    [Fact]
    public void Window_opens_smaller_than_the_players_minimum_size()
    {
        Assert.SkipWhen(_window == null, _reason);
        _window!.Dispose();
        using var small = new Window("test", 256, 100);
        small.Step(0.1);
        Assert.Equal((256, 100), (Screen.WindowWidth, Screen.WindowHeight));
    }

    [Fact]
    public void Every_shader_variant_compiles()
    {
        Assert.SkipWhen(_window == null, _reason);
        Assert.Empty(ShaderLibrary.AllPrograms.Where(static program =>
        {
            // Counting up to the union of the four flags passes every combination of them, because
            // none is larger than the union. Broken programs are listed by file when the assertion
            // fails.
            const ShaderFeatures all =
                ShaderFeatures.Bones | ShaderFeatures.Opening | ShaderFeatures.OpponentOpening | ShaderFeatures.Fading;
            for (var features = ShaderFeatures.Nothing; features <= all; features++)
                program.Use(features);
            return program.IsBroken;
        }).Select(static program => program.File));
    }

    [Fact]
    public void Texture_is_drawn_upright_and_updated_in_part()
    {
        Assert.SkipWhen(_window == null, _reason);
        Flat();
        // The first row of the array is the top one: two red texels, then two green. Point
        // filtering keeps their borders hard, so the probes see pure colours.
        var texture = new Texture2D(2, 2,
            [255, 0, 0, 255, 255, 0, 0, 255, 0, 255, 0, 255, 0, 255, 0, 255])
        { Filter = TextureFilter.Point };
        Square(-100, -100, 200, new Material("Unlit/Transparent Colored") { MainTexture = texture });
        _window!.Step(0.1);
        Assert.Equal(("FF0000", "00FF00", "0000FF"), (ColourAt(160, 20), ColourAt(160, 180), ColourAt(5, 5)));
        texture.Pixels.AsSpan(0, 4).Fill(255);
        // Only this texel is reported as changed. It covers columns 60 to 160 of the upper half,
        // so (100, 20) turns white and (220, 20) stays red.
        texture.MarkChanged(0, 0, 1, 1);
        _window.Step(0.1);
        Assert.Equal(("FFFFFF", "FF0000"), (ColourAt(100, 20), ColourAt(220, 20)));
    }

    [Fact]
    public void Widget_shader_blends_clips_and_turns_grey()
    {
        Assert.SkipWhen(_window == null, _reason);
        Flat();
        var clipped = new Material("Unlit/Transparent Colored (SoftClip)");
        clipped.SetVector("_ClipRange0", new Vector4(0, 0, 4, 4));
        clipped.SetVector("_ClipArgs0", new Vector4(float.PositiveInfinity, float.PositiveInfinity, 0, 0));
        // Half transparent red over blue gives 0x80 red and 0x7F blue. The pixel at (70, 100) lies
        // within the quad, which starts at column 60, so its blue shows that the clip range cut it
        // off.
        Square(-100, -100, 200, clipped, new Color(1, 0, 0, 0.5f).ToRgba32());
        var grey = new Material("Unlit/Transparent Colored");
        // Pure green becomes grey 0x96 = 150, which is 255 times 0.587, the usual weight of green
        // in brightness.
        grey.SetKeyword("_GRAY", true);
        Square(-150, -90, 20, grey, new Color(0, 1, 0).ToRgba32());
        // An unknown shader name does not throw; the quad is drawn in magenta.
        Square(130, -90, 20, new Material("No/Such"));
        _window!.Step(0.1);
        Assert.Equal(("80007F", "0000FF"), (ColourAt(160, 100), ColourAt(70, 100)));
        Assert.Equal(("969696", "FF00FF"), (ColourAt(20, 180), ColourAt(300, 180)));
    }

    [Theory]
    [InlineData(false, false, Layers.Default, "FFFFFF")]
    [InlineData(true, false, Layers.Default, "0000FF")]
    [InlineData(false, true, Layers.Default, "0000FF")]
    [InlineData(false, true, Layers.Leader, "FFFFFF")]      // equipment of the subject
    [InlineData(true, true, Layers.Sprites, "FFFFFF")]      // equipment of another player
    public void Scenery_in_front_of_subject_or_opponent_gets_a_hole(bool hidesSubject, bool hidesOpponent, int layer, string seen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        // Ambient light of 9 drives a lit surface past full brightness to plain white, so white
        // means that the wall was drawn and blue that a hole was cut. Without fog no other colour
        // mixes in.
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        var eye = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { Background = new Color(0, 0, 1) });
        // A wall 5 m in front of the camera, and a character 10 m behind it.
        var wall = Square(-3, -3, 6, new Material("Artist/Mobile Specular Standard"));
        (wall.Transform.Position, wall.Host.Layer) = (new Vector3(0, 0, 5), layer);
        if (hidesSubject) eye.Subject = new Vector3(0, 0, 15);
        if (hidesOpponent) eye.OpponentSphere = (new Vector3(0, 0, 15), 2);
        _window!.Step(0.1);
        Assert.Equal(seen, ColourAt(161, 100));
    }

    /// <summary>
    /// The cases enclose the limit: 1 by 2.7 gets a hole, 0.9 by 2.6 does not. Area alone does not
    /// decide, since 1.8 by 1.8 = 3.24 stays whole and 1 by 2.7 does not.
    /// </summary>
    [Theory]
    [InlineData(3, 3, 0, 6, Layers.Sprites, "0000FF")]
    [InlineData(3, 3, 0, 10.5f, Layers.Sprites, "0000FF")]      // the subject is inside the body
    [InlineData(1, 2.7f, 0, 10, Layers.Sprites, "0000FF")]      // tall and thin
    [InlineData(1, 2.7f, 0.9f, 10, Layers.Sprites, "FFFFFF")]   // beside the subject
    [InlineData(0.9f, 2.6f, 0, 10, Layers.Sprites, "FFFFFF")]   // as small as a lamp
    [InlineData(1, 2.7f, 0, 10.5f, Layers.Leader, "FFFFFF")]    // the subject's own mount
    [InlineData(1.8f, 1.8f, 0, 6, Layers.Sprites, "FFFFFF")]
    public void Only_large_bodies_that_hide_the_subject_get_a_hole(float wide, float high, float aside, float away, int layer, string seen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera
        {
            Background = new Color(0, 0, 1),
            Subject = new Vector3(0, 0, 11)
        });
        var skin = Square(-wide / 2, -wide / 2, wide, new Material("Artist/NPCCharacter"));
        var half = new Vector3(wide, high, wide) / 2;
        // The mesh is a flat square; bounds set by hand give it the height and depth of a body. At
        // 10.5 m with a width of 3 they reach past the subject at 11 m.
        skin.Mesh!.Bounds = new Bounds(-half, half);
        skin.Host.AddComponent(new SkinnedMeshRenderer { Mesh = skin.Mesh, SharedMaterial = skin.SharedMaterial });
        (skin.Enabled, skin.Transform.Position, skin.Transform.LocalEulerAngles, skin.Host.Layer) = (false, new Vector3(aside, 0, away),
            new Vector3(0, 45, 0), layer);
        _window!.Step(0.1);
        // One metre at a distance of 10 m is about 17 pixels. With 0.9 aside the probe moves
        // (int)15.3 = 15 pixels to the right and so still looks at the body.
        Assert.Equal(seen, ColourAt(161 + (int)(aside * 17), 100));
    }

    [Theory]
    [InlineData(6, 8, Layers.Default, "0000FF")]    // a wall gets a hole
    [InlineData(2, 8, Layers.Default, "0000FF")]    // a small object is hidden as a whole
    [InlineData(2, 3, Layers.Default, "FFFFFF")]    // the target itself stays
    [InlineData(2, 3, Layers.Leader, "0000FF")]
    public void Object_in_front_of_a_close_up_is_hidden(float size, float clearance, int layer, string seen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { Background = new Color(0, 0, 1), Clearance = clearance });
        var renderer = Square(-size / 2, -size / 2, size, new Material("Artist/Mobile Specular Standard"));
        (renderer.Transform.Position, renderer.Host.Layer) = (new Vector3(0, 0, 5), layer);
        _window!.Step(0.1);
        Assert.Equal(seen, ColourAt(161, 100));
    }

    [Theory]
    [InlineData(0, "0000FF")]
    [InlineData(1, "FFFFFF")]
    public void Character_overlapping_the_close_up_target_is_hidden(float aside, string seen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        var face = new SceneObject("villager").Transform;
        // The target is 5 m away, beyond the clearance of 3, so clearance alone would leave the
        // other body visible. What differs between the cases is its distance from the target, 0 or
        // 1 m.
        face.Position = new Vector3(aside, 0, 5);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera
        {
            Background = new Color(0, 0, 1),
            Clearance = 3,
            CloseUpTarget = face
        });
        var other = Square(-1, -1, 2, new Material("Artist/Mobile Specular Standard"));
        (other.Transform.Position, other.Host.Layer) = (new Vector3(0, 0, 5), Layers.Sprites);
        _window!.Step(0.1);
        Assert.Equal(seen, ColourAt(161, 100));
        // As a child of the target the same body belongs to it and must show, even in the case
        // where it was hidden before.
        other.Transform.SetParent(face);
        _window.Step(0.1);
        Assert.Equal("FFFFFF", ColourAt(161, 100));
    }

    [Fact]
    public void Ground_in_front_of_a_close_up_stays_visible()
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { Background = new Color(0, 0, 1), Clearance = 8 });
        // Turned by 90 degrees the quad lies flat, 1 m below the camera. The probe is 80 rows
        // below the centre and meets it about 2 m ahead, well inside the clearance of 8.
        var ground = Square(-10, -10, 20, new Material("Artist/Mobile Specular Standard"));
        (ground.Transform.Position, ground.Transform.LocalEulerAngles, ground.CastsShadows) = (new Vector3(0, -1, 0),
            new Vector3(90, 0, 0), false);
        _window!.Step(0.1);
        Assert.Equal("FFFFFF", ColourAt(161, 180));
    }

    [Theory]
    [InlineData(1, 3, "0000FF")]    // the part left over would float in the air
    [InlineData(1, 1.5f, "FFFFFF")]
    [InlineData(1, 2.1f, "FFFFFF")] // only its bounding box reaches in front of the close-up
    [InlineData(0, 3, "FFFFFF")]    // the target is inside the wall's bounds
    public void Wall_reaching_into_a_close_up_is_hidden_as_a_whole(float aside, float clearance, string seen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.Ambient = new Color(9, 9, 9);
        Atmosphere.GroundAmbient = new Color(9, 9, 9);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { Background = new Color(0, 0, 1), Clearance = clearance });
        // At 80 degrees the wall runs almost along the view, from about 2 m to 8 m ahead. With
        // aside 1 it spans 0.98 to 2.02 across and misses the view axis; with aside 0 it spans
        // -0.02 to 1.02 and encloses it.
        var wall = Square(-3, -3, 6, new Material("Artist/Mobile Specular Standard"));
        (wall.Transform.Position, wall.Transform.LocalEulerAngles) = (new Vector3(aside + 0.5f, 0, 5), new Vector3(0, 80, 0));
        _window!.Step(0.1);
        // Looks at the middle of the wall, 5 m away: 1.5 m to the right is 52 pixels from the
        // centre at 160, and 0.5 m is 17.
        Assert.Equal(seen, ColourAt(aside > 0 ? 212 : 177, 100));
    }

    [Fact]
    public void Shadows_remain_after_a_change_of_quality()
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.ShadowStrength = 1;
        Atmosphere.Ambient = new Color(0, 0, 0);
        Atmosphere.GroundAmbient = new Color(0, 0, 0);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera());
        var sun = new SceneObject("sun") { Tag = "MainLight" };
        sun.AddComponent(new Light());
        // The light goes equally far in x and z: the square at x = -4, z = 5 throws its shadow to
        // x = 1 on the wall at z = 10, which is column 177. Column 250, about 5 m to the right,
        // stays lit.
        sun.Transform.LocalEulerAngles = new Vector3(0, 45, 0);
        Square(-10, -10, 20, new Material("Artist/Mobile Specular Standard")).Transform.Position = new Vector3(0, 0, 10);
        Square(-1, -1, 2, new Material("Artist/Mobile Specular Standard")).Transform.Position = new Vector3(-4, 0, 5);
        foreach (var detail in (ReadOnlySpan<int>)[300, 150, 300])
        {
            Rendering.ShaderDetail = detail;
            _window!.Step(0.1);
            Assert.Equal(("000000", false), (ColourAt(177, 100), ColourAt(250, 100) == "000000"));
        }
    }

    /// <summary>On weak machines the shadow is that of an ellipsoid. Regression: it stayed at the feet while the body sank into the ground
    /// beside it.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Simple_shadow_of_a_fallen_body_is_where_it_lies(bool hasFallen)
    {
        Assert.SkipWhen(_window == null, _reason);
        Atmosphere.Fog = false;
        Atmosphere.ShadowStrength = 1;
        Rendering.BodyShadows = false;
        Atmosphere.Ambient = new Color(0, 0, 0);
        Atmosphere.GroundAmbient = new Color(0, 0, 0);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera());
        var sun = new SceneObject("sun") { Tag = "MainLight" };
        sun.AddComponent(new Light());
        sun.Transform.LocalEulerAngles = new Vector3(0, 45, 0);
        var wall = Square(-10, -10, 20, new Material("Artist/Mobile Specular Standard"));
        wall.Transform.Position = new Vector3(0, 0, 10);
        var shape = Square(-1, -1, 2, wall.SharedMaterial!);
        shape.Enabled = false;
        var body = new SceneObject("body").AddComponent<Skeleton>();
        // Fallen means hips raised by 4 m and turned on their side while the object stays put, so
        // the shadow has to follow the bones. It moves from row 100 to row 31: 4 m at about 17.3
        // pixels each are 69.
        var pose = hasFallen ? new BonePose(new Vector3(0, 4, 0), Quaternion.CreateFromAxisAngle(Vector3.UnitZ, MathF.PI / 2), 1)
            : new BonePose(Vector3.Zero, Quaternion.Identity, 1);
        body.Rig = new SkeletonRig("body", ["hips", "chest"], [-1, 0], [pose, new BonePose(Vector3.Zero, Quaternion.Identity, 1)],
            [0, 1], [Matrix4x4.Identity, Matrix4x4.Identity]);
        body.Apply();
        body.Transform.Position = new Vector3(-4, 0, 5);
        body.Host.AddComponent(new SkinnedMeshRenderer { Mesh = shape.Mesh, Skeleton = body, SharedMaterial = shape.SharedMaterial });
        _window!.Step(0.1);
        // Put back before the assertion, so a failure does not leave it off for later tests.
        Rendering.BodyShadows = true;
        Assert.Equal((!hasFallen, hasFallen), (ColourAt(177, 100) == "000000", ColourAt(177, 31) == "000000"));
    }

    [Fact]
    public void Skinned_mesh_is_drawn_after_frames_without_one()
    {
        Assert.SkipWhen(_window == null, _reason);
        Flat();
        var still = Square(-20, -20, 40, new Material("Unlit/Texture"));
        _window!.Step(0.1);
        Assert.Equal("FFFFFF", ColourAt(160, 100));
        // The only bone of the body moves it to the right.
        var skeleton = new SceneObject("body").AddComponent<Skeleton>();
        // The quad covers columns 140 to 180; moved by the bone's 80 units it covers 220 to 260,
        // hence the probes at 160 and 240.
        skeleton.Rig = new SkeletonRig("body", ["hips"], [-1], [new BonePose(new Vector3(80, 0, 0), Quaternion.Identity, 1)], [0],
            [Matrix4x4.Identity]);
        skeleton.Apply();
        skeleton.Host.AddComponent(new SkinnedMeshRenderer
        {
            Mesh = still.Mesh,
            Skeleton = skeleton,
            SharedMaterial = still.SharedMaterial
        });
        still.Enabled = false;
        _window.Step(0.1);
        Assert.Equal(("0000FF", "FFFFFF"), (ColourAt(160, 100), ColourAt(240, 100)));
    }

    [Fact]
    public void Scene_resolution_is_independent_of_the_window_size()
    {
        Assert.SkipWhen(_window == null, _reason);
        new SceneObject("eye") { Tag = "MainCamera" }.AddComponent(new Camera { Background = new Color(0, 1, 0) });
        var late = Flat();
        late.Depth = 5;
        late.Clear = ClearMode.Depth;
        late.CullingMask = 0;
        // The scene gets a quarter of the window's pixels, yet must be stretched to fill it: (310,
        // 190) lies outside 160 by 100.
        Screen.SetResolution(160, 100);
        _window!.Step(0.1);
        Assert.Equal("00FF00", ColourAt(310, 190));
        _window.SetSize(400, 300);
        _window.Step(0.1);
        Assert.Equal((400, 300), (_window.Capture().Width, Screen.WindowHeight));
        Assert.Equal("00FF00", ColourAt(390, 290));
        Screen.SetResolution(0, 0);
        // The same image without multisampling, and with it again.
        foreach (var smooth in new[] { false, true })
        {
            Rendering.SmoothEdges = smooth;
            Rendering.SoftenEdges = !smooth;
            Camera.Main!.Background = new Color(smooth ? 1 : 0, 0, 1);
            _window.Step(0.1);
            Assert.Equal(smooth ? "FF00FF" : "0000FF", ColourAt(390, 290));
        }
    }
}
