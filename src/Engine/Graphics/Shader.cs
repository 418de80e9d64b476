namespace Dawnmere.Engine;

/// <summary>A shader as materials name it. Several names share one program and differ in switches.</summary>
public sealed class Shader : EngineObject
{
    internal Shader(string name) => Name = name;

    /// <summary>The queue of materials that set none: 2000 opaque, 2450 cut out, 3000 transparent.</summary>
    public int RenderQueue { get; internal set; } = 2000;

    /// <summary>By full name, or null for an unknown one.</summary>
    [Pending]
    public static Shader? Find(string name) => null;

    [Pending]
    public bool HasProperty(string property) => false;
}
