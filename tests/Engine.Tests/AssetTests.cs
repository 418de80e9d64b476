/*
 * Tests how assets are packed, opened, loaded and destroyed, and how damaged or hostile input is
 * refused. Most tests write files into a bundle in memory, load objects from it, and unload it at
 * the end. The behaviours nested here supply fields that templates and clips can set or must
 * refuse. A listener on the static EngineLog collects messages in a list, so a test can require
 * silence or an exact number of errors. The constructor and Dispose add and remove that listener
 * and clear the World, which outlives a single test.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.IO.Hashing;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests bundles, templates and damaged files.</summary>
public sealed class AssetTests : IDisposable
{
    private readonly List<string> _log = [];
    /// <summary>
    /// Kept in a field because Dispose must remove the same delegate that was added; a second
    /// lambda would not match it.
    /// </summary>
    private readonly Action<string, string, LogLevel> _listener;

    public AssetTests()
    {
        World.Clear(survivorsToo: true);
        _listener = (message, _, _) => _log.Add(message);
        EngineLog.Written += _listener;
    }

    public void Dispose()
    {
        EngineLog.Written -= _listener;
        World.Clear(survivorsToo: true);
    }

    /// <summary>
    /// The attribute makes the difference from Plain below: a list of these records can be filled
    /// by a template and is copied to new objects, while a Plain is refused.
    /// </summary>
    [SerializableRecord]
    private sealed class Step
    {
        public float At;
        public string Say = "";
    }

    private sealed class Plain
    {
        public float At;
    }

    /// <summary>
    /// Its reference is not nullable, so a template that leaves it out is reported. The nullable
    /// Partner of a Performer may be missing.
    /// </summary>
    private sealed class Prompter : Behaviour
    {
        public Performer Prompted = null!;
    }

    /// <summary>
    /// Has one field for each kind of value that a template can set, and some that it must refuse.
    /// Names in templates match these members regardless of case, so renaming one breaks the texts
    /// in the tests.
    /// </summary>
    private sealed class Performer : Behaviour
    {
        public int Count;
        /// <summary>
        /// Public, but a template that sets it is reported, because the value would not reach the
        /// copies.
        /// </summary>
        [NotSerialized] public int Lost;
        public Plain? Plain;
        public float[] Times = [];
        public List<string> Words = [];
        public Performer? Partner;
        public SceneObject? Stage;
        public Curve Rise = Curve.Linear;
        public Color Tint;
        public List<Step> Steps = [];
        public TemplateCall? OnEnd;
        [NotSerialized] public string Heard = "";
        public bool Sings;
        /// <summary>
        /// A property instead of a field; a clip animates it under the name "Performer.Loudness".
        /// </summary>
        public float Loudness { get; set; }
        /// <summary>
        /// Private, yet the attribute lets a template set it, under the exact name with the
        /// underscore.
        /// </summary>
        [Serialized] private LogLevel _level = LogLevel.Log;

        public LogLevel Level => _level;

        /// <summary>
        /// Reached by name from a template's onEnd. It appends, so a second call would show as
        /// "donedone".
        /// </summary>
        private void Hear(string text) => Heard += text;
    }

    private static byte[] Bytes(string text) => Encoding.UTF8.GetBytes(text);

    /// <summary>
    /// Packs the texts as UTF-8 and opens them without touching the disk. Bundle.Open returns null
    /// for a damaged bundle, which cannot happen with one just written.
    /// </summary>
    private static Bundle Open(params (string, string)[] files) =>
        Bundle.Open(BundleWriter.Write(files.Select(file => (file.Item1, Bytes(file.Item2)))), "test.awb")!;

    [Theory]
    [InlineData("SystemParams")]
    [InlineData("systemparams.XML")]
    [InlineData("Assets/Config/SystemParams.xml")]
    [InlineData("assets\\config\\systemparams.xml")]
    public void Asset_is_found_by_its_path_file_name_or_bare_name(string name)
    {
        // Both files share the bare name, so the requested type has to decide between them.
        var bundle = Open(("Assets/Config/SystemParams.xml", "<a/>"), ("SystemParams.png", "no picture"));
        Assert.Equal("<a/>", bundle.Load<TextAsset>(name)!.Text);
        bundle.Unload(withLoadedAssets: true);
    }

    [Fact]
    public void Bundle_opened_twice_has_separate_assets()
    {
        var first = Open(("a.txt", "x"));
        var second = Open(("a.txt", "x"));
        var asset = first.Load<TextAsset>("a");
        Assert.Same(asset, first.Load<TextAsset>("a"));
        Assert.NotSame(asset, second.Load<TextAsset>("a"));
        // A file of another type counts as not found and gives null, not a placeholder.
        Assert.Null(first.Load<Texture2D>("a"));
        // Unloading destroys only this bundle's asset; the one with the same name in the second
        // bundle lives on.
        first.Unload(withLoadedAssets: true);
        Assert.False(asset.Exists());
        Assert.True(second.Load<TextAsset>("a").Exists());
        second.Unload(withLoadedAssets: false);
    }

    [Fact]
    public void Template_sets_fields_of_every_type_and_copies_are_independent()
    {
        // A bar separates list items, and "#id" refers to an object of the same template, even to
        // one further down. For a field of a component type, such as partner, the reference leads
        // to that component on the object. The records of Steps are nested elements instead of
        // attributes.
        var bundle = Open(("Show.prefab", """
            <Object name="Show" id="show" layer="UI" position="1,2,3" active="true">
              <Performer count="3" Times="0.5|1.5" words="a|b" partner="#other" stage="#show"
                  rise="0,0,0,1|2,4" tint="FF0000" _level="Error" onEnd="#show.Hear(done)">
                <Steps>
                  <Step at="1" say="one"/>
                  <Step at="2" say="two"/>
                </Steps>
              </Performer>
              <Object name="Other" id="other"><Performer/></Object>
            </Object>
            """));
        var copy = SceneObject.Instantiate(bundle.Load<SceneObject>("Show")!);
        var performer = copy.GetComponent<Performer>()!;
        Assert.Empty(_log);
        Assert.Equal((3, LogLevel.Error, new Color(1, 0, 0)), (performer.Count, performer.Level, performer.Tint));
        Assert.Equal([0.5f, 1.5f], performer.Times);
        Assert.Equal(["a", "b"], performer.Words);
        // References must point into the copy, not back to the template it was made from.
        Assert.Same(copy.Transform.GetChild(0).Host, performer.Partner!.Host);
        Assert.Same(copy, performer.Stage);
        // The last key is 4 at time 2, and the curve keeps this value afterwards.
        Assert.Equal(4, performer.Rise.Evaluate(9));
        Assert.Equal("two", performer.Steps[1].Say);
        performer.OnEnd!.Invoke();
        Assert.Equal("done", performer.Heard);
        // Changes a record of the copy. If copies shared their records with the template, the next
        // copy would say "changed".
        performer.Steps[0].Say = "changed";
        Assert.Equal("one", SceneObject.Instantiate(bundle.Load<SceneObject>("Show")!).GetComponent<Performer>()!.Steps[0].Say);
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>
    /// Each row holds a broken template and a part of the message it must cause. The number in
    /// brackets is the line of the faulty element: with a line break before &lt;Unheard/&gt; it is
    /// 2.
    /// </summary>
    [Theory]
    [InlineData("<Object name='a'>\n<Unheard/></Object>", "x.prefab(2): there is no component \"Unheard\"")]
    [InlineData("<Object name='a'><Performer nose='1'/></Object>", "x.prefab(1): Performer has no \"nose\"")]
    [InlineData("<Object name='a'><Performer count='many'/></Object>", "x.prefab(1): Performer.count")]
    [InlineData("<Object name='a'><Performer partner='#b'/></Object>", "no object has the id \"b\"")]
    [InlineData("<Object name='a'><Performer lost='1'/></Object>", "Performer.lost: not copied to new objects, so it cannot be set here")]
    [InlineData("<Object name='a'><Performer><plain At='1'/></Performer></Object>",
        "Performer.plain: not copied to new objects, so it cannot be set here")]
    [InlineData("<Object name='a'>\n<Prompter/></Object>", "x.prefab(2): Prompter.Prompted is not set")]
    [InlineData("<Object layer='Attic'/>", "there is no layer \"Attic\"")]
    [InlineData("<Object", "x.prefab(1)")]
    public void Invalid_template_is_reported_with_file_and_line(string text, string problem) =>
        Assert.Contains(Template.Check(Bytes(text), "x.prefab", null), line => line.Contains(problem));

    [Fact]
    public void Verified_bundle_with_any_altered_byte_never_returns_wrong_content()
    {
        var whole = BundleWriter.Write([("text.txt", Bytes(new string('a', 40) + "b")), ("sound.ogg", Bytes("stored as it is"))]);
        var path = Path.GetTempFileName();
        var refused = 0;
        for (var place = 0; place < whole.Length; place++)
        {
            var bytes = whole.ToArray();
            // Flips four of the eight bits, so the byte is certain to differ from the original.
            // Each round starts from a new copy, so only one byte is wrong at a time.
            bytes[place] ^= 0x55;
            File.WriteAllBytes(path, bytes);
            if (Bundle.Open(path, verify: true) is not { } bundle)
            {
                refused++;
                continue;
            }
            // Some altered bytes still let the bundle open. Then a missing asset is as good as the
            // right text; only wrong text fails.
            Assert.True(bundle.Load<TextAsset>("text")?.Text is null or "aaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaaab");
            Assert.True(bundle.Load<TextAsset>("sound")?.Text is null or "stored as it is");
            bundle.Unload(withLoadedAssets: true);
        }
        File.Delete(path);
        // Each refusal logs exactly one message, and a bundle that opens logs none.
        Assert.Equal(refused, _log.Count);
        // The lower bound makes sure that the check really refuses files: at least a third of all
        // positions must matter.
        Assert.InRange(refused, whole.Length / 3, whole.Length);
    }

    [Fact]
    public void Damaged_file_is_logged_once_and_replaced_by_a_placeholder()
    {
        Assert.Null(Bundle.Open([1, 2, 3], "broken.awb"));
        Assert.Null(Bundle.Open("/nowhere/at/all.awb"));
        // A valid picture cut after 500 bytes. The random pixels compress badly, so the cut falls
        // inside the image data and the header stays intact.
        var half = ImageCodec.EncodePng(64, 64, Random.Shared.GetItems<byte>([1, 2, 3], 64 * 64 * 4))[..500];
        var bundle = Bundle.Open(BundleWriter.Write([("picture.png", Bytes("no picture")), ("half.png", half),
            ("model.glb", Bytes("no model")),
            ("template.prefab", Bytes("<Object><Object>")), ("look.material", Bytes("<Material")),
                ("sound.ogg", Bytes("OggS but no more"))]), "test.awb")!;
        Assert.Same(Texture2D.Missing, bundle.Load<Texture2D>("picture"));
        Assert.Same(Texture2D.Missing, bundle.Load<Texture2D>("half"));
        // Broken models and templates become an object with a mesh, which can be seen in the
        // scene. A broken sound has no placeholder and gives null.
        Assert.NotNull(bundle.Load<SceneObject>("model")!.GetComponent<MeshRenderer>());
        Assert.NotNull(bundle.Load<SceneObject>("template")!.GetComponent<MeshRenderer>());
        Assert.NotNull(bundle.Load<Material>("look"));
        Assert.Null(bundle.Load<AudioClip>("sound"));
        // Two bundles that do not open and six broken files, with one message each.
        Assert.Equal(8, _log.Count);
        foreach (var name in new[] { "broken.awb", "all.awb", "picture.png", "half.png", "model.glb", "template.prefab", "look.material",
            "sound.ogg" })
            Assert.Single(_log, line => line.Contains(name));
        bundle.Unload(withLoadedAssets: true);
    }

    [Fact]
    public void Small_file_that_claims_a_huge_size_is_rejected()
    {
        var file = new MemoryStream();
        // The archive writes its central directory only when it is disposed, so the bytes are read
        // after this block. Random content does not compress, so the file really holds about 3
        // MiB.
        using (var archive = new ZipArchive(file, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = archive.CreateEntry("a.bin").Open())
            entry.Write(RandomNumberGenerator.GetBytes(3 << 20));
        var bundle = file.ToArray();
        // In a ZIP file, the unpacked size lies 24 bytes after the start of a central directory
        // header. The search runs from the end because the random content could contain the same
        // signature by chance.
        BinaryPrimitives.WriteInt32LittleEndian(bundle.AsSpan(bundle.AsSpan().LastIndexOf("PK\u0001\u0002"u8) + 24), int.MaxValue);
        var path = Path.GetTempFileName();
        File.WriteAllBytes(path, bundle);
        Assert.True(Bundle.IsDamaged(path));
        File.Delete(path);

        var picture = ImageCodec.EncodePng(2, 2, new byte[16]);
        BinaryPrimitives.WriteInt32BigEndian(picture.AsSpan(16), 50_000);
        BinaryPrimitives.WriteInt32BigEndian(picture.AsSpan(20), 50_000);
        // Width and height lie at bytes 16 and 20 of a PNG, and the header's checksum at 29 covers
        // the 17 bytes from 12 on. It is renewed so that the size is the reason for the refusal.
        // At 4 bytes per pixel, 50,000 x 50,000 pixels would need 10 GB.
        BinaryPrimitives.WriteUInt32BigEndian(picture.AsSpan(29), Crc32.HashToUInt32(picture.AsSpan(12, 17)));
        Assert.Null(ImageCodec.Decode(picture, "vast.png"));
    }

    [Fact]
    public void Clip_file_animates_objects_and_component_values()
    {
        // A track names its object by the path below the player; without one it means the player's
        // own object. The value is a part of the transform or a member of a component. "Nobody"
        // does not exist, and this must not stop the other tracks.
        var bundle = Open(("Float.clip", """
            <Clip>
              <Track object="Group" value="y" curve="0,0,100,100|1,100,100,100"/>
              <Track object="Group" value="scale" curve="0,2|0.5,1"/>
              <Track object="Group/Text" value="Performer.Loudness" curve="0,1|1,0"/>
              <Track value="Performer.Sings" curve="0,0|1,1"/>
              <Track object="Nobody" value="y" curve="0,0"/>
            </Clip>
            """),
            ("Entry.prefab",
                "<Object><ClipPlayer Clips='Float.clip'/><Performer/>"
                    + "<Object name='Group'><Object name='Text'><Performer/></Object></Object></Object>"));
        var entry = SceneObject.Instantiate(bundle.Load<SceneObject>("Entry")!);
        var player = entry.GetComponent<ClipPlayer>()!;
        var group = entry.Transform.GetChild(0);
        GameLoop.Step(0.25);
        // The curve rises from 0 to 100 within a second, so a quarter of it gives 25.
        Assert.Equal(25, group.LocalPosition.Y, 0.01f);
        Assert.False(entry.GetComponent<Performer>()!.Sings);
        // Brings the total to 1.5 s, past the end at 1 s. The clip stops there and its last values
        // stay, also for the scale, whose curve ends at 0.5 s.
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.25);
        Assert.Equal((false, 100, 1, 0),
            (player.IsPlaying, group.LocalPosition.Y, group.LocalScale.X, group.GetChild(0).GetComponent<Performer>()!.Loudness));
        Assert.True(entry.GetComponent<Performer>()!.Sings);
        // Six steps have run, but the missing object is reported once, not in each frame.
        Assert.Single(_log, line => line.Contains("Nobody"));
        bundle.Unload(withLoadedAssets: true);
    }

    [Fact]
    public void Loaded_scene_replaces_all_objects_except_survivors()
    {
        var old = new SceneObject("old");
        var keeper = new SceneObject("keeper") { SurvivesSceneChange = true };
        // Created below the survivor and then detached. It is a root object of its own afterwards,
        // but must still survive the change of scene.
        var taken = new SceneObject("taken", keeper);
        taken.Transform.SetParent(null);
        // No open bundle has the scene yet. Both ways of loading must fail without destroying the
        // current objects.
        Assert.Null(Scenes.LoadAsync("land"));
        Assert.False(Scenes.Load("land"));
        Assert.True(old.Exists());
        // The text file shares the scene's bare name and must not be taken for it.
        var bundle = Open(("land.scene", "<Object name='Land'><Object name='Effects'/></Object>"), ("land.txt", ""));
        var loading = Scenes.LoadAsync("land")!;
        GameLoop.Step(0.1);
        // After one step the loading has begun but not ended, since it is spread over several
        // frames.
        Assert.InRange(loading.Progress, 0.1f, 0.9f);
        for (var i = 0; i < 5; i++)
            GameLoop.Step(0.1);
        Assert.Equal((true, "land", false), (loading.IsDone, Scenes.Current, old.Exists()));
        Assert.NotNull(SceneObject.Find("/Land/Effects"));
        Assert.True(Scenes.Load(Scenes.Empty));
        Assert.Equal([keeper, taken], World.RootObjects);
        bundle.Unload(withLoadedAssets: true);
    }

    [Fact]
    public void Bundle_closed_while_its_models_are_read_logs_no_error()
    {
        // Fifty models make it likely that some are still being read when Unload follows.
        var bundle = Bundle.Open(BundleWriter.Write([.. Enumerable.Range(0, 50).Select(static i => ($"{i}.glb", Triangle(corner: 2)))]),
            "test.awb")!;
        var reading = bundle.ReadAsync<Model>();
        bundle.Unload(withLoadedAssets: true);
        // The reading must come to an end even though its bundle is gone; otherwise this loop
        // would not stop.
        while (!reading.IsDone)
            GameLoop.Step(0.01);
        Assert.Empty(_log);
    }

    [Fact]
    public void Model_is_converted_to_left_handed_space_and_destroyed_with_its_bundle()
    {
        var bundle = Bundle.Open(BundleWriter.Write([("thing.glb", Triangle(corner: 2))]), "test.awb")!;
        var renderer = bundle.Load<SceneObject>("thing")!.GetComponentInChildren<MeshRenderer>(includeInactive: true)!;
        var mesh = renderer.Mesh!;
        var texture = renderer.SharedMaterial!.MainTexture!;
        Assert.Empty(_log);
        // glTF is right-handed: x changes its sign, and the winding order is reversed.
        Assert.Equal([new(0, 0, 0), new(-1, 0, 0), new(0, 1, 0)], mesh.Positions);
        Assert.Equal([0, 2, 1], mesh.Triangles);
        // The node is moved by 5 along x in the file, so its position is mirrored like the
        // vertices.
        Assert.Equal((-5, 2), (renderer.Transform.LocalPosition.X, texture.Width));
        bundle.Unload(withLoadedAssets: true);
        Assert.Equal((false, false), (mesh.Exists(), texture.Exists()));

        // An invalid vertex index must not reach the graphics driver.
        Assert.Null(Model.Read(Triangle(corner: 3), "wrong.glb"));
        // The triangle has the vertices 0 to 2, so the index 3 is just past the end. The whole
        // model is refused, with one message.
        Assert.Single(_log, line => line.Contains("wrong.glb"));
    }

    [Fact]
    public void Water_is_drawn_after_opaque_objects_and_before_effects()
    {
        var bundle = Bundle.Open(BundleWriter.Write([("pond.glb", Triangle(corner: 2, "\"name\":\"water\",\"alphaMode\":\"BLEND\","))]),
            "test.awb")!;
        var water = bundle.Load<SceneObject>("pond")!.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.SharedMaterial!;
        // Both ends are included, so the upper one is the last queue before that of a particle
        // material.
        Assert.InRange(water.RenderQueue, DrawList.FirstTransparentQueue, new Material("Artist/Tint Particle").RenderQueue - 1);
        bundle.Unload(withLoadedAssets: true);
    }

    /// <summary>Returns a glTF file with one triangle and a texture of 2 x 1 pixels.</summary>
    private static byte[] Triangle(ushort corner, string materialFields = "")
    {
        // Three vertices take 36 bytes and the indices 8, including a zero as padding, so the
        // picture starts at byte 44. The bufferViews below repeat these offsets and must change
        // with the layout. The third index is the parameter: 2 is valid, 3 is not.
        var picture = ImageCodec.EncodePng(2, 1, [255, 0, 0, 255, 0, 255, 0, 255]);
        byte[] data = [.. MemoryMarshal.AsBytes<float>([0, 0, 0, 1, 0, 0, 0, 1, 0]), .. MemoryMarshal.AsBytes<ushort>([0, 1, corner, 0]),
            .. picture];
        // Rounds up to a multiple of 4, as glTF requires of its chunks: 113 bytes would become
        // 116.
        Array.Resize(ref data, (data.Length + 3) / 4 * 4);
        // Two braces mark an inserted value here, so single ones stay part of the JSON. The spaces
        // between closing braces keep them from being read as a pair.
        var text = $$"""
            {"asset":{"version":"2.0"},"scene":0,"scenes":[{"nodes":[0]}],"nodes":[{"mesh":0,"translation":[5,0,0]}],
            "meshes":[{"primitives":[{"attributes":{"POSITION":0},"indices":1,"material":0}]}],
            "materials":[{{{materialFields}}"pbrMetallicRoughness":{"baseColorTexture":{"index":0} } }],"textures":[{"source":0}],
            "images":[{"bufferView":2,"mimeType":"image/png"}],"buffers":[{"byteLength":{{data.Length}} }],
            "accessors":[{"bufferView":0,"componentType":5126,"count":3,"type":"VEC3","min":[0,0,0],"max":[1,1,0]},
            {"bufferView":1,"componentType":5123,"count":3,"type":"SCALAR"}],
            "bufferViews":[{"buffer":0,"byteLength":36},{"buffer":0,"byteOffset":36,"byteLength":6},
            {"buffer":0,"byteOffset":44,"byteLength":{{picture.Length}} }]}
            """;
        // JSON is padded with spaces, which a parser skips. Counting characters works because the
        // text is pure ASCII.
        var json = Bytes(text.PadRight((text.Length + 3) / 4 * 4));
        // The total length includes 28 bytes besides the contents: 12 for the file header and 8
        // for the header of each of the two chunks.
        return
        [
            .. "glTF"u8, .. MemoryMarshal.AsBytes<int>([2, 28 + json.Length + data.Length]),
            .. MemoryMarshal.AsBytes<int>([json.Length]), .. "JSON"u8, .. json,
            .. MemoryMarshal.AsBytes<int>([data.Length]), .. "BIN\0"u8, .. data,
        ];
    }

    /// <summary>Nested elements could overflow the stack, and templates that include ten others each could fill the memory.</summary>
    [Theory]
    [InlineData("objects")]
    [InlineData("nested objects")]
    [InlineData("components")]
    [InlineData("included templates")]
    public void Template_with_more_than_2000_objects_and_components_is_refused(string content)
    {
        // The first case is over the limit by one, as the root counts too. In the last, five
        // templates include the next one ten times each, so a few short files would grow to 10^5
        // objects of the last kind.
        var bundle = Open(content switch
        {
            "objects" => [("a.prefab", $"<Object>{Repeat("<Object/>", 2000)}</Object>")],
            "nested objects" => [("a.prefab", Repeat("<Object>", 100_000) + Repeat("</Object>", 100_000))],
            "components" => [("a.prefab", $"<Object>{Repeat("<Light/>", 3000)}</Object>")],
            _ => [.. "abcde".Select(static name => ($"{name}.prefab",
                $"<Object>{Repeat($"<Object template='{(char)(name + 1)}.prefab'/>", 10)}</Object>")),
                ("f.prefab", "<Object/>")],
        });
        var template = bundle.Load<SceneObject>("a");
        // A refused template may come back as null or as a small placeholder, so only the upper
        // limit is checked.
        Assert.InRange(template?.GetComponentsInChildren<Transform>(includeInactive: true).Count ?? 0, 0, 2000);
        Assert.Contains(_log, static line => line.Contains("more than 2000 objects"));
        bundle.Unload(withLoadedAssets: true);

        static string Repeat(string text, int count) => string.Concat(Enumerable.Repeat(text, count));
    }

    [Fact]
    public void Template_that_contains_itself_ends_the_recursion()
    {
        var bundle = Open(("a.prefab", "<Object><Object template='b.prefab'/></Object>"),
            ("b.prefab", "<Object><Object template='a.prefab'/></Object>"));
        Assert.True(bundle.Load<SceneObject>("a").Exists());
        // While "a" is being loaded, the reference back to it from "b" counts as missing. It is
        // reported once, at its line in "b", and "a" itself still loads.
        Assert.Single(_log, line => line.Contains("b.prefab(1): \"a.prefab\" does not exist"));
        bundle.Unload(withLoadedAssets: true);
    }
}
