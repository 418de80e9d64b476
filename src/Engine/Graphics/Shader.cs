using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A shader as materials name it. Several names share one program and differ in the values they set for it.</summary>
public sealed class Shader : EngineObject
{
    internal Shader(string name, ShaderProgram program, int renderQueue, Dictionary<string, Vector4> presets)
    {
        Name = name;
        Program = program;
        RenderQueue = renderQueue;
        Presets = presets;
    }

    /// <summary>The queue of materials that set none: 2000 opaque, 2450 cut out, 3000 transparent.</summary>
    public int RenderQueue { get; }

    internal ShaderProgram Program { get; }

    /// <summary>What this name sets in the program where the material says nothing.</summary>
    internal Dictionary<string, Vector4> Presets { get; }

    /// <summary>By full name, or null for an unknown one. Names ending in " (UI)", " (SoftClip)" or both are variants of
    /// the shader before them.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Whether materials of this shader can set the value or picture.</summary>
    public bool HasProperty(string property) =>
        Presets.ContainsKey(property) ||
        Program.HasProperty(property) && (!ShaderLibrary.IsClipValue(property) || Presets.ContainsKey(ShaderLibrary.SoftClip));

    /// <summary>What counts while a material sets nothing.</summary>
    internal Vector4 DefaultOf(string property) =>
        Presets.TryGetValue(property, out var preset) ? preset : Program.DefaultOf(property);
}
