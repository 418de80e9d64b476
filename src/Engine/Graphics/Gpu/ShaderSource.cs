using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Dawnmere.Engine;

internal enum UniformKind { Number, Vector, Boolean, Matrix, Texture }

/// <summary>A value that a shader declares, with what counts while nobody sets it.</summary>
internal readonly record struct Uniform(string Name, UniformKind Kind, Vector4 Default);

/// <summary>Reads the GLSL files packed into this assembly: the shaders they draw, their includes, and the values they ask for.
/// Names beginning with an underscore or "g_" are materials' and globals' to set, all others the renderer's.</summary>
internal static partial class ShaderSource
{
    private const string Folder = "shaders/", Extension = ".glsl";
    private const int LineOffsetPerFile = 10000;

    /// <summary>All files, without their ending.</summary>
    public static IEnumerable<string> Files => typeof(ShaderSource).Assembly.GetManifestResourceNames()
        .Where(static name => name.StartsWith(Folder, StringComparison.Ordinal)).Select(static name => name[Folder.Length..^Extension.Length]);

    /// <summary>The names in the head of a file, each with its settings.</summary>
    public static IEnumerable<(string Name, string[] Settings)> ShaderNames(string file) => HeaderPattern().Matches(ReadText(file))
        .Select(static match => (match.Groups[1].Value, match.Groups[2].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    /// <summary>A file with its includes in their places, and the files in it. The second one's lines count from 10,001, the third one's
    /// from 20,001: drivers name the line of a mistake, but not always the file.</summary>
    public static (string Source, List<string> Files) Read(string file)
    {
        var files = new List<string>();
        return (Read(file, files), files);
    }

    /// <summary>A file that was read before adds nothing.</summary>
    private static string Read(string file, List<string> known)
    {
        if (known.Contains(file))
            return "";
        var text = ReadText(file);
        var first = known.Count * LineOffsetPerFile + 1;
        known.Add(file);
        return $"#line {first}\n" + IncludePattern().Replace(text, match =>
            $"{Read(match.Groups[1].Value, known)}\n#line {first + text.AsSpan(0, match.Index).Count('\n') + 1}");
    }

    private static string ReadText(string file)
    {
        using var stream = typeof(ShaderSource).Assembly.GetManifestResourceStream(Folder + file + Extension) ??
            throw new FileNotFoundException($"there is no shader file {file}.glsl");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    /// <summary>A complaint of the driver ("0:10005(12): error: ...", "0(10005) : error ...") with the place that it means; drivers go
    /// on with what follows from the first one.</summary>
    public static string LocateError(string complaint, IReadOnlyList<string> files)
    {
        var first = complaint.Trim().Split('\n')[0];
        return LineNumberPattern().Match(first) is { Success: true } place && int.Parse(place.Groups[1].Value) is var line && line / LineOffsetPerFile < files.Count
            ? $"{files[line / LineOffsetPerFile]}.glsl line {line % LineOffsetPerFile}: {first[(place.Index + place.Length)..].TrimStart(' ', ':', ')')}"
            : first;
    }

    public static List<Uniform> Uniforms(string source)
    {
        var uniforms = new List<Uniform>();
        foreach (Match match in UniformPattern().Matches(source))
        {
            var type = match.Groups[1].Value;
            var name = match.Groups[2].Value;
            var value = match.Groups[3].Value;
            var kind = type switch
            {
                "float" => UniformKind.Number,
                "bool" => UniformKind.Boolean,
                "mat4" => UniformKind.Matrix,
                "sampler2D" => UniformKind.Texture,
                _ => UniformKind.Vector,
            };
            if (!uniforms.Exists(known => known.Name == name))
                uniforms.Add(new Uniform(name, kind, ReadDefault(value)));
        }
        return uniforms;
    }

    /// <summary>"0.5", "true" or "vec4(1, 1, 0, 0)"; one number fills all four.</summary>
    private static Vector4 ReadDefault(string text)
    {
        if (text.Trim() is "true")
            return Vector4.One;
        var numbers = NumberPattern().Matches(text.Replace("vec4", ""));
        if (numbers.Count == 0)
            return Vector4.Zero;
        var values = new float[4];
        for (var i = 0; i < 4; i++)
            values[i] = float.Parse(numbers[Math.Min(i, numbers.Count - 1)].Value, CultureInfo.InvariantCulture);
        return new Vector4(values);
    }

    [GeneratedRegex(@"^//# ""([^""]+)""(.*)$", RegexOptions.Multiline)]
    private static partial Regex HeaderPattern();

    [GeneratedRegex(@"\b\d+[:(](\d+)(?:\(\d+\))?")]
    private static partial Regex LineNumberPattern();

    [GeneratedRegex(@"^#include ""(\w+)""", RegexOptions.Multiline)]
    private static partial Regex IncludePattern();

    [GeneratedRegex(@"^uniform (float|bool|vec4|mat4|sampler2D) ((?:_|g_)\w+)(?: = ([^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex UniformPattern();

    [GeneratedRegex(@"-?\d+(\.\d+)?")]
    private static partial Regex NumberPattern();
}
