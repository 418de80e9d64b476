using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>All shaders by the names that content and code give them. A name stands in the head of the file that draws it:
/// <c>//# "Artist/Scene/Tree" queue=2000 blend=alpha _Sways _ZWrite=0</c>, with what it sets where materials say nothing.</summary>
internal static class ShaderLibrary
{
    public const string SoftClip = "_SoftClip";

    /// <summary>A renderer with this shader draws nothing: when its turn comes, the picture so far becomes "_GrabTexture".</summary>
    public const string GrabPass = "Hidden/GrabPass";

    private const string SoftClipSuffix = " (SoftClip)", InterfaceSuffix = " (UI)", FullSuffix = "_full";
    private const int Opaque = 2000;

    private static readonly Dictionary<string, ShaderProgram> Programs = [];

    /// <summary>Models are read on other threads, and ask here too.</summary>
    private static readonly ConcurrentDictionary<string, Shader?> ByName = [];

    static ShaderLibrary()
    {
        foreach (var file in ShaderSource.Files)
            foreach (var (name, settings) in ShaderSource.ShaderNames(file))
                ByName[name] = Make(name, file, settings);
    }

    internal static IEnumerable<ShaderProgram> AllPrograms => Programs.Values;

    /// <summary>Drawn in place of a shader that is missing or broken: plain magenta.</summary>
    public static Shader Missing { get; } = new("missing", Program("missing"), Opaque, []);

    public static Shader? Find(string name)
    {
        if (ByName.TryGetValue(name, out var shader))
            return shader;
        return Variant(name, SoftClipSuffix, SoftClip) ?? Variant(name, InterfaceSuffix, "_Interface");
    }

    public static bool IsClipValue(string property) => property is "_ClipRange0" or "_ClipArgs0";

    /// <summary>Programs by the name of their file. "surface_full" can do more than "surface" and leaves to it whatever needs no more.</summary>
    private static ShaderProgram Program(string file)
    {
        if (Programs.TryGetValue(file, out var program))
            return program;
        var plain = file.EndsWith(FullSuffix, StringComparison.Ordinal) ? Program(file[..^FullSuffix.Length]) : null;
        return Programs[file] = new ShaderProgram(file, plain);
    }

    private static Shader Make(string name, string file, string[] settings)
    {
        var queue = Opaque;
        var presets = new Dictionary<string, Vector4>();
        foreach (var setting in settings)
        {
            var (what, value) = setting.Split('=') is [var left, var right] ? (left, right) : (setting, "1");
            if (what == "blend" && Enum.TryParse<Blend>(value, ignoreCase: true, out var blend))
                (presets[Material.SourceFactor], presets[Material.DestinationFactor]) = RenderState.FactorsOf(blend);
            else if (!float.TryParse(value, CultureInfo.InvariantCulture, out var number) || what != "queue" && what[0] != '_')
                EngineLog.Error($"{file}.glsl: \"{name}\" has the unknown setting {setting}");
            else if (what == "queue")
                queue = (int)number;
            else
                presets[what] = new Vector4(number, 0, 0, 0);
        }
        return new Shader(name, Program(file), queue, presets);
    }

    private static Shader? Variant(string name, string suffix, string preset)
    {
        if (!name.EndsWith(suffix, StringComparison.Ordinal) || Find(name[..^suffix.Length]) is not { } plain)
            return null;
        var presets = new Dictionary<string, Vector4>(plain.Presets) { [preset] = Vector4.One };
        return ByName[name] = new Shader(name, plain.Program, plain.RenderQueue, presets);
    }
}
