using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A shader as named by materials. Several shaders may share a program and differ in their presets.</summary>
public sealed class Shader : EngineObject
{
    internal Shader(string name, ShaderProgram program, int renderQueue, Dictionary<string, Vector4> presets)
    {
        Name = name;
        Program = program;
        RenderQueue = renderQueue;
        Presets = presets;
    }

    /// <summary>Render queue for materials that set none: 2000 for most opaque shaders, 3000 for most transparent ones.</summary>
    public int RenderQueue { get; }

    internal ShaderProgram Program { get; }

    /// <summary>Values that this shader sets unless the material does.</summary>
    internal Dictionary<string, Vector4> Presets { get; }

    /// <summary>Finds a shader by its full name. Returns null if there is none. The suffixes " (UI)" and " (SoftClip)" give variants of it,
    /// also both together.</summary>
    public static Shader? Find(string name) => ShaderLibrary.Find(name);

    /// <summary>Whether materials of this shader have the value or texture.</summary>
    public bool HasProperty(string property) =>
        Presets.ContainsKey(property) ||
        Program.HasProperty(property) && (!ShaderLibrary.IsClipValue(property) || Presets.ContainsKey(ShaderLibrary.SoftClip));

    /// <summary>Returns the value for materials that do not set it.</summary>
    internal Vector4 DefaultOf(string property) =>
        Presets.TryGetValue(property, out var preset) ? preset : Program.DefaultOf(property);
}
