using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draws the frame: every enabled camera in order, each from one list sorted by render queue.</summary>
public static partial class Rendering
{
    private static readonly Dictionary<string, Vector4> GlobalValues = [];
    private static readonly Dictionary<string, Matrix4x4> GlobalMatrices = [];
    private static readonly Dictionary<string, Texture?> GlobalTextures = [];
    private static readonly HashSet<string> GlobalKeywords = [];

    public static void SetGlobal(string name, float value) => GlobalValues[name] = new Vector4(value, 0, 0, 0);

    public static void SetGlobal(string name, Vector4 value) => GlobalValues[name] = value;

    public static void SetGlobal(string name, Matrix4x4 value) => GlobalMatrices[name] = value;

    public static void SetGlobal(string name, Texture? value) => GlobalTextures[name] = value;

    public static void SetGlobalKeyword(string name, bool on)
    {
        if (on)
            GlobalKeywords.Add(name);
        else
            GlobalKeywords.Remove(name);
    }

    /// <summary>Draws one picture over the whole of another with a pass of a material; no source and no material are allowed.</summary>
    [Pending]
    public static void Blit(Texture? source, RenderTexture? destination, Material? material = null, int pass = 0)
    {
    }

    [Pending]
    internal static void DrawFrame()
    {
    }
}
