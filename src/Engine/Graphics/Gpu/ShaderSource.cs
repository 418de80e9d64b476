using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Dawnmere.Engine;

internal enum UniformKind { Number, Vector, Switch, Matrix, Picture }

/// <summary>A value that a shader declares, with what counts while nobody sets it.</summary>
internal readonly record struct Uniform(string Name, UniformKind Kind, Vector4 Default);

/// <summary>Reads the GLSL files packed into this assembly: follows their includes and lists the values they ask for.
/// Names beginning with an underscore or "g_" are materials' and globals' to set, all others the renderer's.</summary>
internal static partial class ShaderSource
{
    public static string Read(string file) => Read(file, []);

    /// <summary>A file that was read before adds nothing.</summary>
    private static string Read(string file, HashSet<string> known)
    {
        if (!known.Add(file))
            return "";
        using var stream = typeof(ShaderSource).Assembly.GetManifestResourceStream($"shaders/{file}.glsl") ??
            throw new FileNotFoundException($"there is no shader file {file}.glsl");
        using var reader = new StreamReader(stream);
        return Include().Replace(reader.ReadToEnd(), match => Read(match.Groups[1].Value, known));
    }

    public static List<Uniform> Uniforms(string source)
    {
        var uniforms = new List<Uniform>();
        foreach (Match match in Declaration().Matches(source))
        {
            var (type, name, value) = (match.Groups[1].Value, match.Groups[2].Value, match.Groups[3].Value);
            var kind = type switch
            {
                "float" => UniformKind.Number,
                "bool" => UniformKind.Switch,
                "mat4" => UniformKind.Matrix,
                "sampler2D" => UniformKind.Picture,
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
        var numbers = Number().Matches(text.Replace("vec4", ""));
        if (numbers.Count == 0)
            return Vector4.Zero;
        var values = new float[4];
        for (var i = 0; i < 4; i++)
            values[i] = float.Parse(numbers[Math.Min(i, numbers.Count - 1)].Value, CultureInfo.InvariantCulture);
        return new Vector4(values);
    }

    [GeneratedRegex(@"^#include ""(\w+)""", RegexOptions.Multiline)]
    private static partial Regex Include();

    [GeneratedRegex(@"^uniform (float|bool|vec4|mat4|sampler2D) ((?:_|g_)\w+)(?: = ([^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"-?\d+(\.\d+)?")]
    private static partial Regex Number();
}
