using System.Collections.Concurrent;
using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>All shaders by the names that content and code give them.</summary>
internal static class ShaderLibrary
{
    public const string SoftClip = "_SoftClip";

    /// <summary>A renderer with this shader draws nothing: when its turn comes, the picture so far becomes "_GrabTexture".</summary>
    public const string GrabPass = "Hidden/GrabPass";

    private const string SoftClipSuffix = " (SoftClip)", InterfaceSuffix = " (UI)";
    private const int Opaque = 2000, Transparent = 3000;

    private static readonly Dictionary<string, ShaderProgram> Programs = [];

    /// <summary>Models are read on other threads, and ask here too.</summary>
    private static readonly ConcurrentDictionary<string, Shader?> Known = [];

    static ShaderLibrary()
    {
        var surface = Program("surface_full", Program("surface"));
        var unlit = Program("unlit_full", Program("unlit"));
        (string, float)[] blended = [("_SrcBlend", 5), ("_DstBlend", 10)];
        (string, float)[] glass = [.. blended, ("_ZWrite", 0), ("_TwoSided", 1)];
        (string, float)[] widget = [.. glass, ("_ZTest", 0)];

        Add(surface, Opaque, [], "Artist/PlayerCharacter", "Artist/NPCCharacter", "Artist/MatCap",
            "Artist/Mobile Specular Standard", "Artist/Scene/Terrain Bump Mobile");
        Add(surface, Opaque, [("_REF_SPEC", 1)], "Artist/GoldCharacter", "Artist/GoldCharacter_2D");
        Add(surface, Transparent, blended, "Artist/NPCCharacter_SV", "Artist/Wine");
        Add(surface, Opaque, [("_GrayScale", 1)], "Artist/GrayDissolve");
        Add(surface, Opaque, [("_FAKE_LIGHT", 1)], "Hidden/Portrait Diffuse");
        Add(surface, Opaque, [("_Sways", 1), ("_TwoSided", 1)], "Artist/Scene/Tree");
        Add(Program("water"), 2900, [.. blended, ("_ZWrite", 0)], "Artist/Scene/Water");
        Add(Program("water"), 2900, [.. blended, ("_ZWrite", 0), ("_Mirrors", 1)], "Artist/Scene/ReflectWater", "Artist/Scene/MobileMirrorStandard");

        Add(unlit, Opaque, [], "Unlit/Texture");
        Add(unlit, Transparent, widget, "Unlit/Transparent Colored", "Unlit/Transparent Gray");
        Add(unlit, Transparent, [.. widget, ("_GRAY", 1)], "Unlit/Gray");
        Add(unlit, Transparent, [.. widget, ("_Text", 1)], "Unlit/Text");
        Add(unlit, Transparent, [.. widget, ("_Bars", 1)], "HUD/Sprites");
        Add(unlit, Transparent, [.. glass, ("_InWorld", 1), ("_QueueOffset", 0)], "Artist/Tint Particle");
        Add(unlit, Transparent, [.. glass, ("_InWorld", 1), ("_Layered", 1)], "Artist/Effect/FlowTexture");

        Add(unlit, Transparent, [.. glass, ("_InWorld", 1)], "Hidden/SilhouetteQuad");

        Add(Program("depth"), Opaque, [], "Hidden/DepthOnly");
        Add(Program("silhouette"), Opaque, [], "Hidden/RimSilhouette", "Hidden/OrthoSilhouette", "Unlit/Outline");
        Add(Program("silhouette"), Opaque, [("_Distance", 1)], "Hidden/EyeDepth");
        Add(Program("distort"), Transparent, glass, "Artist/Effect/Distort-Noise");
        Add(Program("copy"), Transparent - 1, [], GrabPass);
        Add(Program("sky"), Opaque, [], "Hidden/Sky");
        Add(Program("copy"), Opaque, [], "Hidden/Copy");
        Add(Program("ui_blur"), Opaque, [], "Hidden/UI/GaussianBlur");
        Add(Program("outline"), Opaque, [], "Hidden/BlurOutline");
        Add(Program("bloom"), Opaque, [], "Hidden/KyBloom");
        Add(Program("fast_bloom"), Opaque, [], "Hidden/FastBloom");
        Add(Program("focus"), Opaque, [], "Hidden/DepthOfField");
        Add(Program("glow"), Opaque, [], "Hidden/BackLightGlow");
    }

    internal static IEnumerable<ShaderProgram> AllPrograms => Programs.Values;

    /// <summary>Drawn in place of a shader that is missing or broken: plain magenta.</summary>
    public static Shader Missing { get; } = new("missing", Program("missing"), Opaque, []);

    public static Shader? Find(string name)
    {
        if (Known.TryGetValue(name, out var shader))
            return shader;
        return Variant(name, SoftClipSuffix, SoftClip) ?? Variant(name, InterfaceSuffix, "_Interface");
    }

    public static bool IsClipValue(string property) => property is "_ClipRange0" or "_ClipArgs0";

    /// <summary>Programs by the name of their file.</summary>
    private static ShaderProgram Program(string file, ShaderProgram? plain = null) =>
        Programs.TryGetValue(file, out var program) ? program : Programs[file] = new ShaderProgram(file, plain);

    private static void Add(ShaderProgram program, int queue, (string Name, float Value)[] presets, params string[] names)
    {
        var values = presets.ToDictionary(static preset => preset.Name, static preset => new Vector4(preset.Value, 0, 0, 0));
        foreach (var name in names)
            Known[name] = new Shader(name, program, queue, values);
    }

    private static Shader? Variant(string name, string suffix, string preset)
    {
        if (!name.EndsWith(suffix, StringComparison.Ordinal) || Find(name[..^suffix.Length]) is not { } plain)
            return null;
        var presets = new Dictionary<string, Vector4>(plain.Presets) { [preset] = Vector4.One };
        return Known[name] = new Shader(name, plain.Program, plain.RenderQueue, presets);
    }
}
