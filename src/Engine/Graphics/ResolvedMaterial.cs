using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>The final values of a material for its shader program: from the material, or else from the global values, the shader's presets
/// or the program's defaults. Cached until one of them changes.</summary>
internal sealed class ResolvedMaterial
{
    private int _materialVersion = -1, _globalVersion = -1;

    public ShaderProgram Program { get; private set; } = ShaderLibrary.Missing.Program;

    /// <summary>In the order of the program's uniforms.</summary>
    public Vector4[] Numbers { get; private set; } = [];

    public Texture?[] Textures { get; private set; } = [];

    /// <summary>Null while the material sets none of its own.</summary>
    public Matrix4x4?[]? Matrices { get; private set; }

    public RenderState State { get; private set; }

    /// <summary>Whether the material draws nothing and copies the image so far instead, for shaders that distort it.</summary>
    public bool IsGrab { get; private set; }

    /// <summary>Hash of all values. Materials with the same hash can be drawn in one batch.</summary>
    public ulong ContentHash { get; private set; }

    /// <summary>Recomputes the values if the material or a global value has changed.</summary>
    public void Refresh(Material material)
    {
        if (_materialVersion == material.Version && _globalVersion == Rendering.GlobalVersion)
            return;
        _materialVersion = material.Version;
        _globalVersion = Rendering.GlobalVersion;
        var shader = material.Shader ?? ShaderLibrary.Missing;
        Program = shader.Program.Plain is { } plain && !NeedsFullProgram(material, shader, plain) ? plain : shader.Program;
        if (Program.IsBroken)
            (shader, Program) = (ShaderLibrary.Missing, ShaderLibrary.Missing.Program);
        var uniforms = Program.Uniforms;
        // The arrays only grow, because some objects switch between two programs, for example when they light up.
        if (Numbers.Length < uniforms.Length)
            (Numbers, Textures) = (new Vector4[uniforms.Length], new Texture?[uniforms.Length]);
        if (Matrices?.Length < uniforms.Length)
            Matrices = null;
        Matrices?.AsSpan().Clear();
        for (var i = 0; i < uniforms.Length; i++)
        {
            var name = uniforms[i].Name;
            (Numbers[i], Textures[i]) = (default, null);
            if (uniforms[i].Kind == UniformKind.Texture)
                Textures[i] = material.GetTexture(name) ?? Rendering.GlobalTexture(name);
            else if (uniforms[i].Kind != UniformKind.Matrix)
                Numbers[i] = FindValue(material, shader, uniforms[i]);
            else if (material.TryGetMatrix(name, out var matrix))
                (Matrices ??= new Matrix4x4?[uniforms.Length])[i] = matrix;
        }
        State = new RenderState(
            (BlendFactor)Setting(Material.SourceFactor, 1), (BlendFactor)Setting(Material.DestinationFactor, 0),
            Setting("_ZWrite", 1) != 0, Setting("_ZTest", 1) != 0, Setting("_TwoSided", 0) != 0);
        IsGrab = shader.Name == ShaderLibrary.GrabPass;
        ContentHash = ComputeHash(shader);

        int Setting(string name, int defaultValue) =>
            material.Values.TryGetValue(name, out var value) || shader.Presets.TryGetValue(name, out value) ? (int)value.X : defaultValue;
    }

    /// <summary>Whether the material sets a value that the simplified program does not have.</summary>
    private static bool NeedsFullProgram(Material material, Shader shader, ShaderProgram plain)
    {
        foreach (ref readonly var uniform in shader.Program.Uniforms)
            if (uniform.Kind is not (UniformKind.Texture or UniformKind.Matrix) && !plain.HasProperty(uniform.Name) &&
                FindValue(material, shader, uniform) != uniform.Default)
                return true;
        return false;
    }

    private static Vector4 FindValue(Material material, Shader shader, in Uniform uniform)
    {
        if (material.TryGetValue(uniform.Name, out var value) || Rendering.TryGetGlobal(uniform.Name, out value) ||
            shader.Presets.TryGetValue(uniform.Name, out value))
            return value;
        if (uniform.Kind == UniformKind.Boolean && (material.IsKeywordEnabled(uniform.Name) || Rendering.IsGlobalKeyword(uniform.Name)))
            return Vector4.One;
        return uniform.Default;
    }

    private ulong ComputeHash(Shader shader)
    {
        var sum = 14695981039346656037;
        Add((uint)shader.Program.GetHashCode());
        Add((uint)State.GetHashCode());
        var count = Program.Uniforms.Length;
        foreach (var number in Numbers.AsSpan(0, count))
        {
            Add(BitConverter.SingleToUInt32Bits(number.X));
            Add(BitConverter.SingleToUInt32Bits(number.Y));
            Add(BitConverter.SingleToUInt32Bits(number.Z));
            Add(BitConverter.SingleToUInt32Bits(number.W));
        }
        foreach (var texture in Textures.AsSpan(0, count))
            Add((uint)(texture?.Id ?? 0));
        foreach (var matrix in Matrices ?? [])
            if (matrix is { } own) Add((uint)own.GetHashCode());
        return sum;

        void Add(uint value) => sum = (sum ^ value) * 1099511628211;
    }
}
