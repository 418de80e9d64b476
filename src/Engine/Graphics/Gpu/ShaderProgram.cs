using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>One GLSL file, compiled when first drawn with, and the values set in it now.</summary>
internal sealed unsafe class ShaderProgram
{
    public const int InstanceUnit = 13, BoneUnit = 14, ShadowUnit = 12, DepthUnit = 11;

    private readonly string _source;
    private readonly List<string> _files;
    private readonly Uniform[] _uniforms;
    private readonly Dictionary<string, int> _places = [];
    private readonly int[] _locations;
    private readonly Vector4[] _now;
    private readonly bool _hasDetail;
    private int _session = -1, _detail, _firstInstance, _pass;
    private int _firstInstanceNow, _passNow;
    private uint _program;

    /// <summary>A program may have a plain twin, which lacks some of its switches and is faster.</summary>
    public ShaderProgram(string file, ShaderProgram? plain = null)
    {
        (File, Plain) = (file, plain);
        (_source, _files) = ShaderSource.Read(file);
        _hasDetail = _source.Contains("DETAIL");
        ReadsDepth = _source.Contains("sampler2D sceneDepth;");
        _uniforms = [.. ShaderSource.Uniforms(_source)];
        for (var i = 0; i < _uniforms.Length; i++)
            _places[_uniforms[i].Name] = i;
        _locations = new int[_uniforms.Length];
        _now = new Vector4[_uniforms.Length];
    }

    public string File { get; }

    public ReadOnlySpan<Uniform> Uniforms => _uniforms;

    public ShaderProgram? Plain { get; }

    /// <summary>It looks at the depth that the camera drew.</summary>
    public bool ReadsDepth { get; }

    /// <summary>The driver refused it: the reason is in the log, and things are drawn magenta.</summary>
    public bool IsBroken { get; private set; }

    public bool HasProperty(string name) => _places.ContainsKey(name);

    public Vector4 DefaultOf(string name) => _places.TryGetValue(name, out var place) ? _uniforms[place].Default : default;

    public void Use()
    {
        if (_session != Gpu.Session || _hasDetail && _detail != Rendering.ShaderDetail)
        {
            if (_session == Gpu.Session)
                Gpu.Gl?.DeleteProgram(_program);
            (_session, _detail) = (Gpu.Session, Rendering.ShaderDetail);
            if (Gpu.Gl is { } gl)
                Compile(gl);
        }
        Gpu.UseProgram(_program);
    }

    public void SetFirstInstance(int first)
    {
        if (_firstInstanceNow != first)
            Gpu.Gl?.Uniform1(_firstInstance, _firstInstanceNow = first);
    }

    public void SetPass(int pass)
    {
        if (_passNow != pass)
            Gpu.Gl?.Uniform1(_pass, _passNow = pass);
    }

    /// <summary>Sets a material's values, and those that one renderer has in their place.</summary>
    public void Apply(MaterialValues values, PropertyBlock? own, Texture? mainTexture = null)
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
                    Gpu.Gl?.UniformMatrix4(_locations[i], 1, false, (float*)&matrix);
                    break;
                default:
                    var value = own != null && own.Values.TryGetValue(uniform.Name, out var owned) ? owned : values.Numbers[i];
                    if (_now[i] == value)
                        break;
                    _now[i] = value;
                    Send(i, value);
                    break;
            }
        }
    }

    private void Send(int i, Vector4 value)
    {
        if (Gpu.Gl is not { } gl || _locations[i] < 0)
            return;
        if (_uniforms[i].Kind == UniformKind.Vector)
            gl.Uniform4(_locations[i], value.X, value.Y, value.Z, value.W);
        else if (_uniforms[i].Kind == UniformKind.Switch)
            gl.Uniform1(_locations[i], value.X != 0 ? 1 : 0);
        else
            gl.Uniform1(_locations[i], value.X);
    }

    private void Compile(GL gl)
    {
        _program = gl.CreateProgram();
        var vertex = Compile(gl, ShaderType.VertexShader, "VERTEX");
        var fragment = Compile(gl, ShaderType.FragmentShader, "FRAGMENT");
        gl.AttachShader(_program, vertex);
        gl.AttachShader(_program, fragment);
        gl.LinkProgram(_program);
        if (gl.GetProgram(_program, ProgramPropertyARB.LinkStatus) == 0)
        {
            if (!IsBroken)
                EngineLog.Error($"shader {File}.glsl cannot be linked: {ShaderSource.Explain(gl.GetProgramInfoLog(_program), _files)}");
            IsBroken = true;
        }
        gl.DeleteShader(vertex);
        gl.DeleteShader(fragment);
        Gpu.UseProgram(_program);
        if (IsBroken)
        {
            Rendering.LookAgain();
            return;
        }
        var unit = 0;
        for (var i = 0; i < _uniforms.Length; i++)
        {
            _locations[i] = gl.GetUniformLocation(_program, _uniforms[i].Name);
            if (_uniforms[i].Kind == UniformKind.Picture)
                gl.Uniform1(_locations[i], unit++);
            _now[i] = new Vector4(float.NaN);
        }
        gl.Uniform1(gl.GetUniformLocation(_program, "instances"), InstanceUnit);
        gl.Uniform1(gl.GetUniformLocation(_program, "bones"), BoneUnit);
        gl.Uniform1(gl.GetUniformLocation(_program, "shadowMap"), ShadowUnit);
        gl.Uniform1(gl.GetUniformLocation(_program, "sceneDepth"), DepthUnit);
        (_firstInstance, _pass) = (gl.GetUniformLocation(_program, "firstInstance"), gl.GetUniformLocation(_program, "pass"));
        (_firstInstanceNow, _passNow) = (0, 0);
        var block = gl.GetUniformBlockIndex(_program, "Frame");
        if (block != uint.MaxValue)
            gl.UniformBlockBinding(_program, block, FrameValues.Binding);
    }

    private uint Compile(GL gl, ShaderType type, string stage)
    {
        var shader = gl.CreateShader(type);
        gl.ShaderSource(shader, $"#version 330 core\n#define {stage}\n#define DETAIL {_detail}\n{_source}");
        gl.CompileShader(shader);
        if (gl.GetShader(shader, ShaderParameterName.CompileStatus) == 0)
        {
            if (!IsBroken)
                EngineLog.Error($"shader {File}.glsl is broken, {stage.ToLowerInvariant()} stage: {ShaderSource.Explain(gl.GetShaderInfoLog(shader), _files)}");
            IsBroken = true;
        }
        return shader;
    }
}
