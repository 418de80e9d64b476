using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Optional features of a shader. Each combination is compiled as a variant of its own, because software renderers execute every
/// branch.</summary>
[Flags]
internal enum ShaderFeatures
{
    Nothing = 0,

    /// <summary>Deformed by bones.</summary>
    Bones = 1,

    /// <summary>Has a hole through which the camera's subject is seen.</summary>
    Opening = 2,

    /// <summary>Has a hole through which the subject's opponent is seen.</summary>
    OpponentOpening = 4,

    /// <summary>Fades in or out as a whole.</summary>
    Fading = 8,
}

/// <summary>A GLSL file, compiled when it is first used, and the uniform values that are set in it.</summary>
internal sealed unsafe class ShaderProgram
{
    public const int InstanceUnit = 13, BoneUnit = 14, ShadowUnit = 12, DepthUnit = 11;

    private readonly string _source;
    private readonly List<string> _files;
    private readonly Uniform[] _uniforms;
    private readonly Dictionary<string, int> _indices = [];
    private readonly bool _hasDetail;
    private readonly ShaderVariant?[] _variants = new ShaderVariant?[16];
    private ShaderVariant _variant;

    /// <param name="plain">A faster program without some of the features, used for materials that do not need them.</param>
    public ShaderProgram(string file, ShaderProgram? plain = null)
    {
        File = file;
        Plain = plain;
        (_source, _files) = ShaderSource.Read(file);
        _hasDetail = _source.Contains("DETAIL");
        ReadsDepth = _source.Contains("sampler2D sceneDepth;");
        _uniforms = [.. ShaderSource.Uniforms(_source)];
        for (var i = 0; i < _uniforms.Length; i++)
            _indices[_uniforms[i].Name] = i;
        SupportedFeatures = (_source.Contains("#ifdef BONES") ? ShaderFeatures.Bones : 0) | (_source.Contains("isOpen())")
            ? ShaderFeatures.Opening | ShaderFeatures.OpponentOpening | ShaderFeatures.Fading : 0);
        _variant = _variants[0] = new ShaderVariant(0, _uniforms.Length);
    }

    public string File { get; }

    public ReadOnlySpan<Uniform> Uniforms => _uniforms;

    public ShaderProgram? Plain { get; }

    /// <summary>Features that make a difference to this program.</summary>
    public ShaderFeatures SupportedFeatures { get; }

    /// <summary>Whether it reads the depth drawn by the camera.</summary>
    public bool ReadsDepth { get; }

    /// <summary>The driver could not compile it. The reason is in the log, and objects are drawn in magenta.</summary>
    public bool IsBroken { get; private set; }

    public bool HasProperty(string name) => _indices.ContainsKey(name);

    public Vector4 DefaultOf(string name) => _indices.TryGetValue(name, out var place) ? _uniforms[place].Default : default;

    /// <summary>Selects the variant with these features and compiles it if necessary. Returns true if it differs from the last one, so that
    /// all values must be set again.</summary>
    public bool Use(ShaderFeatures needs = ShaderFeatures.Nothing)
    {
        needs &= SupportedFeatures;
        var before = _variant;
        _variant = _variants[(int)needs] ??= new ShaderVariant(needs, _uniforms.Length);
        if (_variant.Session != Gpu.Session || _hasDetail && _variant.Detail != Rendering.ShaderDetail)
        {
            if (_variant.Session == Gpu.Session)
                Gpu.Gl?.DeleteProgram(_variant.Program);
            _variant.Session = Gpu.Session;
            _variant.Detail = Rendering.ShaderDetail;
            if (Gpu.Gl is { } gl)
                Compile(gl);
        }
        Gpu.UseProgram(_variant.Program);
        return _variant != before;
    }

    public void SetFirstInstance(int first)
    {
        if (_variant.SentFirstInstance != first)
            Gpu.Gl?.Uniform1(_variant.FirstInstance, _variant.SentFirstInstance = first);
    }

    public void SetPass(int pass)
    {
        if (_variant.SentPass != pass)
            Gpu.Gl?.Uniform1(_variant.Pass, _variant.SentPass = pass);
    }

    /// <summary>Sets the values of a material. Those in `own`, if given, override them.</summary>
    public void Apply(ResolvedMaterial values, PropertyBlock? own, Texture? mainTexture = null)
    {
        var unit = 0;
        for (var i = 0; i < _uniforms.Length; i++)
        {
            ref readonly var uniform = ref _uniforms[i];
            switch (uniform.Kind)
            {
                case UniformKind.Texture:
                    Gpu.UseTexture(unit++, TextureTarget.Texture2D, TextureUploads.Prepare(
                        (uniform.Name == "_MainTex" ? mainTexture : null) ?? values.Textures[i] ?? Texture2D.White));
                    break;
                case UniformKind.Matrix:
                    var matrix = values.Matrices?[i] ?? Rendering.GlobalMatrix(uniform.Name);
                    Gpu.Gl?.UniformMatrix4(_variant.Locations[i], 1, false, (float*)&matrix);
                    break;
                default:
                    var value = own != null && own.Values.TryGetValue(uniform.Name, out var owned) ? owned : values.Numbers[i];
                    if (_variant.SentValues[i] == value)
                        break;
                    _variant.SentValues[i] = value;
                    Send(i, value);
                    break;
            }
        }
    }

    private void Send(int i, Vector4 value)
    {
        if (Gpu.Gl is not { } gl || _variant.Locations[i] < 0)
            return;
        if (_uniforms[i].Kind == UniformKind.Vector)
            gl.Uniform4(_variant.Locations[i], value.X, value.Y, value.Z, value.W);
        else if (_uniforms[i].Kind == UniformKind.Boolean)
            gl.Uniform1(_variant.Locations[i], value.X != 0 ? 1 : 0);
        else
            gl.Uniform1(_variant.Locations[i], value.X);
    }

    private void Compile(GL gl)
    {
        _variant.Program = gl.CreateProgram();
        var vertex = Compile(gl, ShaderType.VertexShader, "VERTEX");
        var fragment = Compile(gl, ShaderType.FragmentShader, "FRAGMENT");
        gl.AttachShader(_variant.Program, vertex);
        gl.AttachShader(_variant.Program, fragment);
        gl.LinkProgram(_variant.Program);
        if (gl.GetProgram(_variant.Program, ProgramPropertyARB.LinkStatus) == 0)
        {
            if (!IsBroken)
                ReportError("link", gl.GetProgramInfoLog(_variant.Program));
            IsBroken = true;
        }
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        Gpu.UseProgram(_variant.Program);
        if (IsBroken)
        {
            Rendering.InvalidateMaterials();
            return;
        }
        var unit = 0;
        for (var i = 0; i < _uniforms.Length; i++)
        {
            _variant.Locations[i] = gl.GetUniformLocation(_variant.Program, _uniforms[i].Name);
            if (_uniforms[i].Kind == UniformKind.Texture)
                gl.Uniform1(_variant.Locations[i], unit++);
            _variant.SentValues[i] = new Vector4(float.NaN);
        }
        gl.Uniform1(gl.GetUniformLocation(_variant.Program, "instances"), InstanceUnit);
        gl.Uniform1(gl.GetUniformLocation(_variant.Program, "bones"), BoneUnit);
        gl.Uniform1(gl.GetUniformLocation(_variant.Program, "shadowMap"), ShadowUnit);
        gl.Uniform1(gl.GetUniformLocation(_variant.Program, "sceneDepth"), DepthUnit);
        _variant.FirstInstance = gl.GetUniformLocation(_variant.Program, "firstInstance");
        _variant.Pass = gl.GetUniformLocation(_variant.Program, "pass");
        _variant.SentFirstInstance = 0;
        _variant.SentPass = 0;
        var block = gl.GetUniformBlockIndex(_variant.Program, "Frame");
        if (block != uint.MaxValue)
            gl.UniformBlockBinding(_variant.Program, block, FrameUniforms.Binding);
    }

    private uint Compile(GL gl, ShaderType type, string stage)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, $"#version 330 core\n#define {stage}\n#define DETAIL {_variant.Detail}\n"
            + Define(ShaderFeatures.Bones) + Define(ShaderFeatures.Opening)
            + Define(ShaderFeatures.OpponentOpening) + Define(ShaderFeatures.Fading) + _source);
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
        {
            if (!IsBroken)
                ReportError($"compile the {stage.ToLowerInvariant()} stage", gl.GetShaderInfoLog(shader));
            IsBroken = true;
        }
        return shader;
    }

    private void ReportError(string operation, string message) =>
        EngineLog.Error($"shader {File}.glsl, {operation}: {ShaderSource.LocateError(message, _files)}");

    private string Define(ShaderFeatures need) => (_variant.Features & need) != 0 ? $"#define {need.ToString().ToUpperInvariant()}\n" : "";

    /// <summary>The program compiled with certain features.</summary>
    private sealed class ShaderVariant(ShaderFeatures needs, int values)
    {
        public readonly ShaderFeatures Features = needs;
        public readonly int[] Locations = new int[values];
        public readonly Vector4[] SentValues = new Vector4[values];
        public int Session = -1, Detail, FirstInstance, Pass, SentFirstInstance, SentPass;
        public uint Program;
    }
}
