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
    private readonly Dictionary<string, int> _places = [];
    private readonly bool _hasDetail;
    private readonly ShaderVariant?[] _forms = new ShaderVariant?[16];
    private ShaderVariant _form;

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
            _places[_uniforms[i].Name] = i;
        Known = (_source.Contains("#ifdef BONES") ? ShaderFeatures.Bones : 0) | (_source.Contains("isOpen())")
            ? ShaderFeatures.Opening | ShaderFeatures.OpponentOpening | ShaderFeatures.Fading : 0);
        _form = _forms[0] = new ShaderVariant(0, _uniforms.Length);
    }

    public string File { get; }

    public ReadOnlySpan<Uniform> Uniforms => _uniforms;

    public ShaderProgram? Plain { get; }

    /// <summary>The needs that make a difference to it.</summary>
    public ShaderFeatures Known { get; }

    /// <summary>It looks at the depth that the camera drew.</summary>
    public bool ReadsDepth { get; }

    /// <summary>The driver refused it: the reason is in the log, and things are drawn magenta.</summary>
    public bool IsBroken { get; private set; }

    public bool HasProperty(string name) => _places.ContainsKey(name);

    public Vector4 DefaultOf(string name) => _places.TryGetValue(name, out var place) ? _uniforms[place].Default : default;

    /// <summary>Says whether values that were set before count no more.</summary>
    public bool Use(ShaderFeatures needs = ShaderFeatures.Nothing)
    {
        needs &= Known;
        var before = _form;
        _form = _forms[(int)needs] ??= new ShaderVariant(needs, _uniforms.Length);
        if (_form.Session != Gpu.Session || _hasDetail && _form.Detail != Rendering.ShaderDetail)
        {
            if (_form.Session == Gpu.Session)
                Gpu.Gl?.DeleteProgram(_form.Program);
            _form.Session = Gpu.Session;
            _form.Detail = Rendering.ShaderDetail;
            if (Gpu.Gl is { } gl)
                Compile(gl);
        }
        Gpu.UseProgram(_form.Program);
        return _form != before;
    }

    public void SetFirstInstance(int first)
    {
        if (_form.FirstInstanceNow != first)
            Gpu.Gl?.Uniform1(_form.FirstInstance, _form.FirstInstanceNow = first);
    }

    public void SetPass(int pass)
    {
        if (_form.PassNow != pass)
            Gpu.Gl?.Uniform1(_form.Pass, _form.PassNow = pass);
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
                case UniformKind.Picture:
                    Gpu.UseTexture(unit++, TextureTarget.Texture2D, TextureUploads.Prepare(
                        (uniform.Name == "_MainTex" ? mainTexture : null) ?? values.Textures[i] ?? Texture2D.White));
                    break;
                case UniformKind.Matrix:
                    var matrix = values.Matrices?[i] ?? Rendering.GlobalMatrix(uniform.Name);
                    Gpu.Gl?.UniformMatrix4(_form.Locations[i], 1, false, (float*)&matrix);
                    break;
                default:
                    var value = own != null && own.Values.TryGetValue(uniform.Name, out var owned) ? owned : values.Numbers[i];
                    if (_form.Now[i] == value)
                        break;
                    _form.Now[i] = value;
                    Send(i, value);
                    break;
            }
        }
    }

    private void Send(int i, Vector4 value)
    {
        if (Gpu.Gl is not { } gl || _form.Locations[i] < 0)
            return;
        if (_uniforms[i].Kind == UniformKind.Vector)
            gl.Uniform4(_form.Locations[i], value.X, value.Y, value.Z, value.W);
        else if (_uniforms[i].Kind == UniformKind.Switch)
            gl.Uniform1(_form.Locations[i], value.X != 0 ? 1 : 0);
        else
            gl.Uniform1(_form.Locations[i], value.X);
    }

    private void Compile(GL gl)
    {
        _form.Program = gl.CreateProgram();
        var vertex = Compile(gl, ShaderType.VertexShader, "VERTEX");
        var fragment = Compile(gl, ShaderType.FragmentShader, "FRAGMENT");
        gl.AttachShader(_form.Program, vertex);
        gl.AttachShader(_form.Program, fragment);
        gl.LinkProgram(_form.Program);
        if (gl.GetProgram(_form.Program, ProgramPropertyARB.LinkStatus) == 0)
        {
            if (!IsBroken)
                EngineLog.Error($"shader {File}.glsl cannot be linked: {ShaderSource.Explain(gl.GetProgramInfoLog(_form.Program), _files)}");
            IsBroken = true;
        }
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        Gpu.UseProgram(_form.Program);
        if (IsBroken)
        {
            Rendering.LookAgain();
            return;
        }
        var unit = 0;
        for (var i = 0; i < _uniforms.Length; i++)
        {
            _form.Locations[i] = gl.GetUniformLocation(_form.Program, _uniforms[i].Name);
            if (_uniforms[i].Kind == UniformKind.Picture)
                gl.Uniform1(_form.Locations[i], unit++);
            _form.Now[i] = new Vector4(float.NaN);
        }
        gl.Uniform1(gl.GetUniformLocation(_form.Program, "instances"), InstanceUnit);
        gl.Uniform1(gl.GetUniformLocation(_form.Program, "bones"), BoneUnit);
        gl.Uniform1(gl.GetUniformLocation(_form.Program, "shadowMap"), ShadowUnit);
        gl.Uniform1(gl.GetUniformLocation(_form.Program, "sceneDepth"), DepthUnit);
        _form.FirstInstance = gl.GetUniformLocation(_form.Program, "firstInstance");
        _form.Pass = gl.GetUniformLocation(_form.Program, "pass");
        _form.FirstInstanceNow = 0;
        _form.PassNow = 0;
        var block = gl.GetUniformBlockIndex(_form.Program, "Frame");
        if (block != uint.MaxValue)
            gl.UniformBlockBinding(_form.Program, block, FrameUniforms.Binding);
    }

    private uint Compile(GL gl, ShaderType type, string stage)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, $"#version 330 core\n#define {stage}\n#define DETAIL {_form.Detail}\n"
            + $"{Define(ShaderFeatures.Bones)}{Define(ShaderFeatures.Opening)}{Define(ShaderFeatures.OpponentOpening)}{Define(ShaderFeatures.Fading)}{_source}");
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
        {
            if (!IsBroken)
                EngineLog.Error($"shader {File}.glsl is broken, {stage.ToLowerInvariant()} stage: {ShaderSource.Explain(gl.GetShaderInfoLog(shader), _files)}");
            IsBroken = true;
        }
        return shader;
    }

    private string Define(ShaderFeatures need) => (_form.Needs & need) != 0 ? $"#define {need.ToString().ToUpperInvariant()}\n" : "";

    /// <summary>The file as it was compiled for some needs.</summary>
    private sealed class ShaderVariant(ShaderFeatures needs, int values)
    {
        public readonly ShaderFeatures Needs = needs;
        public readonly int[] Locations = new int[values];
        public readonly Vector4[] Now = new Vector4[values];
        public int Session = -1, Detail, FirstInstance, Pass, FirstInstanceNow, PassNow;
        public uint Program;
    }
}
