using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>All shaders by the names that content and code give them.</summary>
internal static class ShaderLibrary
{
    public const string SoftClip = "_SoftClip";
    private const string SoftClipSuffix = " (SoftClip)", InterfaceSuffix = " (UI)";
    private const int Opaque = 2000, Transparent = 3000;

    private static readonly Dictionary<string, ShaderProgram> Programs = [];
    private static readonly Dictionary<string, Shader?> Known = [];

    private static readonly Dictionary<string, Vector4> Blended = new()
    {
        ["_SrcBlend"] = new(5, 0, 0, 0),
        ["_DstBlend"] = new(10, 0, 0, 0),
        ["_ZWrite"] = Vector4.Zero,
        ["_TwoSided"] = Vector4.One,
    };

    static ShaderLibrary()
    {
        Add("surface", Opaque, [], "Artist/PlayerCharacter", "Artist/NPCCharacter", "Artist/MatCap");
        Add("surface", Opaque, [], "Artist/Mobile Specular Standard", "Artist/Scene/Terrain Bump Mobile");
        Add("unlit", Opaque, [], "Unlit/Texture");
        Add("unlit", Transparent, Blended, "Unlit/Transparent Colored", "Unlit/Transparent Gray");
        Add("unlit", Transparent, new(Blended) { ["_Text"] = Vector4.One }, "Unlit/Text");
        Add("copy", Opaque, [], "Hidden/Copy");
    }

    /// <summary>Drawn in place of a shader that is missing or broken: plain magenta.</summary>
    public static Shader Missing { get; } = new("missing", Program("missing"), Opaque, []);

    public static Shader? Find(string name)
    {
        if (Known.TryGetValue(name, out var shader))
            return shader;
        if (Variant(name, SoftClipSuffix, SoftClip) is { } clipped)
            return clipped;
        return Variant(name, InterfaceSuffix, "_Interface");
    }

    /// <summary>Programs by the name of their file, for full-screen passes too.</summary>
    public static ShaderProgram Program(string file) =>
        Programs.TryGetValue(file, out var program) ? program : Programs[file] = new ShaderProgram(file);

    public static bool IsClipValue(string property) => property is "_ClipRange0" or "_ClipArgs0" or "_Panel" or "_Softness";

    private static void Add(string program, int queue, Dictionary<string, Vector4> presets, params string[] names)
    {
        foreach (var name in names)
            Known[name] = new Shader(name, Program(program), queue, presets);
    }

    private static Shader? Variant(string name, string suffix, string preset)
    {
        if (!name.EndsWith(suffix, StringComparison.Ordinal) || Find(name[..^suffix.Length]) is not { } plain)
            return null;
        var presets = new Dictionary<string, Vector4>(plain.Presets) { [preset] = Vector4.One };
        return Known[name] = new Shader(name, plain.Program, plain.RenderQueue, presets);
    }
}
