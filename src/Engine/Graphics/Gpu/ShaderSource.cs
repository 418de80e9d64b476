using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Dawnmere.Engine;

internal enum UniformKind { Number, Vector, Boolean, Matrix, Texture }

/// <summary>A uniform declared by a shader, with its default value.</summary>
internal readonly record struct Uniform(string Name, UniformKind Kind, Vector4 Default);

/// <summary>Reads the GLSL files embedded in this assembly: names of the shaders, includes and uniforms. Uniforms that begin with "_" or
/// "g_" are set by materials and globals, the others by the renderer.</summary>
internal static partial class ShaderSource
{
    private const string Folder = "shaders/", Extension = ".glsl";
    private const int LineOffsetPerFile = 10000;

    /// <summary>All files, without extension.</summary>
    public static IEnumerable<string> Files => typeof(ShaderSource).Assembly.GetManifestResourceNames()
        .Where(static name => name.StartsWith(Folder, StringComparison.Ordinal))
            .Select(static name => name[Folder.Length..^Extension.Length]);

    /// <summary>The shaders declared in the head of a file, each with its settings.</summary>
    public static IEnumerable<(string Name, string[] Settings)> ShaderNames(string file) => HeaderPattern().Matches(ReadText(file))
        .Select(static match => (match.Groups[1].Value, match.Groups[2].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries)));

    /// <summary>Returns a file with its includes inserted, and the list of files. Lines of the second file are numbered from 10,001, those
    /// of the third from 20,001, because drivers report the line of an error but not always the file.</summary>
    public static (string Source, List<string> Files) Read(string file)
    {
        var files = new List<string>();
        return (Read(file, files), files);
    }

    /// <summary>A file that was already included gives an empty text.</summary>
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
            throw new FileNotFoundException($"the shader file {file}.glsl does not exist");
        using var reader = new StreamReader(stream);
        return reader.ReadToEnd();
    }

    /// <summary>Replaces the line number in a compiler message ("0:10005(12): error: ...", "0(10005) : error ...") by file and line.
    /// Returns only the first error, because the others usually follow from it.</summary>
    public static string LocateError(string complaint, IReadOnlyList<string> files)
    {
        var first = complaint.Trim().Split('\n')[0];
        if (LineNumberPattern().Match(first) is not { Success: true } match)
            return first;
        var (file, line) = Math.DivRem(int.Parse(match.Groups[1].Value), LineOffsetPerFile);
        if (file >= files.Count)
            return first;
        var message = first[(match.Index + match.Length)..].TrimStart(' ', ':', ')');
        return $"{files[file]}.glsl line {line}: {message}";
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

    /// <summary>Parses "0.5", "true" or "vec4(1, 1, 0, 0)". A single number fills all four components.</summary>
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
