using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>What a thing asks of a program beyond standing still and whole. Each mix is compiled for itself: drivers that draw with the
/// processor work through whatever a program could do.</summary>
[Flags]
internal enum ShaderFeatures
{
    Nothing = 0,

    /// <summary>Bones bend it.</summary>
    Bones = 1,

    /// <summary>It stands before the hero.</summary>
    Opening = 2,

    /// <summary>It stands before his opponent.</summary>
    OpponentOpening = 4,

    /// <summary>It is on its way out of the picture, or back.</summary>
    Fading = 8,
}

/// <summary>One GLSL file, compiled when first drawn with, and the values set in it now.</summary>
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

    /// <summary>A program may have a plain twin, which lacks some of its switches and is faster.</summary>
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

    /// <summary>The needs that make a difference to it.</summary>
    public ShaderFeatures SupportedFeatures { get; }

    /// <summary>It looks at the depth that the camera drew.</summary>
    public bool ReadsDepth { get; }

    /// <summary>The driver refused it: the reason is in the log, and things are drawn magenta.</summary>
    public bool IsBroken { get; private set; }

    public bool HasProperty(string name) => _indices.ContainsKey(name);

    public Vector4 DefaultOf(string name) => _indices.TryGetValue(name, out var place) ? _uniforms[place].Default : default;

    /// <summary>Says whether values that were set before count no more.</summary>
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

    /// <summary>Sets a material's values, and those that one renderer has in their place.</summary>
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
                EngineLog.Error($"shader {File}.glsl cannot be linked: {ShaderSource.LocateError(gl.GetProgramInfoLog(_variant.Program), _files)}");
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
            + $"{Define(ShaderFeatures.Bones)}{Define(ShaderFeatures.Opening)}{Define(ShaderFeatures.OpponentOpening)}{Define(ShaderFeatures.Fading)}{_source}");
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
        {
            if (!IsBroken)
                EngineLog.Error($"shader {File}.glsl is broken, {stage.ToLowerInvariant()} stage: {ShaderSource.LocateError(gl.GetShaderInfoLog(shader), _files)}");
            IsBroken = true;
        }
        return shader;
    }

    private string Define(ShaderFeatures need) => (_variant.Features & need) != 0 ? $"#define {need.ToString().ToUpperInvariant()}\n" : "";

    /// <summary>The file as it was compiled for some needs.</summary>
    private sealed class ShaderVariant(ShaderFeatures needs, int values)
    {
        public readonly ShaderFeatures Features = needs;
        public readonly int[] Locations = new int[values];
        public readonly Vector4[] SentValues = new Vector4[values];
        public int Session = -1, Detail, FirstInstance, Pass, SentFirstInstance, SentPass;
        public uint Program;
    }
}
