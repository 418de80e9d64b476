using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>All shaders by name. Each GLSL file lists the shaders it implements, with their presets: <c>//# "Artist/Scene/Tree" queue=2000
/// blend=alpha _Sways _ZWrite=0</c>.</summary>
internal static class ShaderLibrary
{
    public const string SoftClip = "_SoftClip";

    /// <summary>A renderer with this shader draws nothing. Instead, the image so far is copied to "_GrabTexture".</summary>
    public const string GrabPass = "Hidden/GrabPass";

    private const string SoftClipSuffix = " (SoftClip)", InterfaceSuffix = " (UI)", FullSuffix = "_full";
    private const int Opaque = 2000;

    private static readonly Dictionary<string, ShaderProgram> Programs = [];

    /// <summary>Thread-safe, because models are read on other threads.</summary>
    private static readonly ConcurrentDictionary<string, Shader?> ByName = [];

    static ShaderLibrary()
    {
        foreach (var file in ShaderSource.Files)
            foreach (var (name, settings) in ShaderSource.ShaderNames(file))
                ByName[name] = Make(name, file, settings);
    }

    internal static IEnumerable<ShaderProgram> AllPrograms => Programs.Values;

    /// <summary>Drawn in magenta in place of shaders that are missing or do not compile.</summary>
    public static Shader Missing { get; } = new("missing", Program("missing"), Opaque, []);

    public static Shader? Find(string name)
    {
        if (ByName.TryGetValue(name, out var shader))
            return shader;
        return Variant(name, SoftClipSuffix, SoftClip) ?? Variant(name, InterfaceSuffix, "_Interface");
    }

    public static bool IsClipValue(string property) => property is "_ClipRange0" or "_ClipArgs0";

    /// <summary>Returns the program of a file. A file "surface_full" has more features than "surface", which is used for materials that do
    /// not need them.</summary>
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
