using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A shader with its property values. Renderers share materials until one of them asks for its own copy.</summary>
public class Material : EngineObject
{
    internal const string SourceFactor = "_SrcBlend", DestinationFactor = "_DstBlend";

    private readonly Dictionary<string, Vector4> _values = [];
    private readonly Dictionary<string, Texture?> _textures = [];
    private readonly Dictionary<string, Matrix4x4> _matrices = [];
    private readonly HashSet<string> _keywords = [];
    private int _renderQueue = -1;
    private ResolvedMaterial? _resolved;

    public Material(Shader? shader) => Shader = shader;

    /// <summary>Creates a material by the name of its shader. An unknown name is logged, and the material is drawn in magenta.</summary>
    public Material(string shader) : this(Shader.Find(shader))
    {
        if (Shader == null)
            EngineLog.Error($"the shader \"{shader}\" does not exist");
    }

    /// <summary>Copies a material with its values, textures and keywords.</summary>
    public Material(Material other) : this(other.Shader)
    {
        Name = other.Name;
        _renderQueue = other._renderQueue;
        foreach (var (name, value) in other._values)
            _values[name] = value;
        foreach (var (name, texture) in other._textures)
            _textures[name] = texture;
        foreach (var (name, matrix) in other._matrices)
            _matrices[name] = matrix;
        _keywords.UnionWith(other._keywords);
    }

    public Shader? Shader { get; set { field = value; Version++; } }

    /// <summary>The queue in effect. Set it to -1 to use the shader's own.</summary>
    public int RenderQueue
    {
        get => _renderQueue >= 0 ? _renderQueue : Shader?.RenderQueue ?? 2000;
        set { _renderQueue = value; Version++; }
    }

    public Texture? MainTexture { get => GetTexture("_MainTex"); set => SetTexture("_MainTex", value); }

    public Color Color { get => GetColor("_Color"); set => SetColor("_Color", value); }

    /// <summary>Increases with every change, so that the renderer knows when to resolve the material again.</summary>
    public int Version { get; private set; }

    public IReadOnlyDictionary<string, Vector4> Values => _values;

    public IReadOnlyDictionary<string, Texture?> Textures => _textures;

    public bool HasProperty(string name) => _values.ContainsKey(name) || _textures.ContainsKey(name) || Shader?.HasProperty(name) == true;

    public float GetFloat(string name) => GetVector(name).X;

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public Vector4 GetVector(string name) =>
        _values.TryGetValue(name, out var value) ? value : Shader?.DefaultOf(name) ?? default;

    public void SetVector(string name, Vector4 value)
    {
        if (_values.TryGetValue(name, out var old) && old == value)
            return;
        _values[name] = value;
        Version++;
    }

    public Color GetColor(string name)
    {
        var value = HasProperty(name) ? GetVector(name) : Vector4.One;
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void SetColor(string name, Color value) => SetVector(name, value.ToVector4());

    public Texture? GetTexture(string name) => _textures.GetValueOrDefault(name).OrNull();

    public void SetTexture(string name, Texture? texture)
    {
        if (_textures.TryGetValue(name, out var old) && old == texture)
            return;
        _textures[name] = texture;
        Version++;
    }

    public Matrix4x4 GetMatrix(string name) => _matrices.GetValueOrDefault(name, Matrix4x4.Identity);

    public void SetMatrix(string name, Matrix4x4 value)
    {
        if (_matrices.TryGetValue(name, out var old) && old == value)
            return;
        _matrices[name] = value;
        Version++;
    }

    /// <summary>Sets the blend mode, which is stored in "_SrcBlend" and "_DstBlend".</summary>
    public void SetBlend(Blend blend)
    {
        var (source, destination) = RenderState.FactorsOf(blend);
        SetVector(SourceFactor, source);
        SetVector(DestinationFactor, destination);
    }

    public bool IsKeywordEnabled(string keyword) => _keywords.Contains(keyword);

    public void SetKeyword(string keyword, bool on)
    {
        if (on ? _keywords.Add(keyword) : _keywords.Remove(keyword))
            Version++;
    }

    internal bool TryGetValue(string name, out Vector4 value) => _values.TryGetValue(name, out value);

    internal bool TryGetMatrix(string name, out Matrix4x4 value) => _matrices.TryGetValue(name, out value);

    /// <summary>The material's values in the form that the renderer uses. Updated first if the material has changed.</summary>
    internal ResolvedMaterial Resolved
    {
        get
        {
            var resolved = _resolved ??= new ResolvedMaterial();
            resolved.Refresh(this);
            return resolved;
        }
    }
}
