using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Shader values that apply to every material that does not set them itself.</summary>
public static partial class Rendering
{
    private static readonly Dictionary<string, Vector4> GlobalValues = [];
    private static readonly Dictionary<string, Matrix4x4> GlobalMatrices = [];
    private static readonly Dictionary<string, Texture?> GlobalTextures = [];
    private static readonly HashSet<string> GlobalKeywords = [];

    /// <summary>Increases with every change that affects materials.</summary>
    internal static int GlobalVersion { get; private set; }

    public static void SetGlobal(string name, float value) => SetGlobal(name, new Vector4(value, 0, 0, 0));

    public static void SetGlobal(string name, Vector4 value)
    {
        if (GlobalValues.TryGetValue(name, out var old) && old == value)
            return;
        GlobalValues[name] = value;
        GlobalVersion++;
    }

    public static void SetGlobal(string name, Matrix4x4 value) => GlobalMatrices[name] = value;

    public static void SetGlobal(string name, Texture? value)
    {
        if (GlobalTextures.TryGetValue(name, out var old) && old == value)
            return;
        GlobalTextures[name] = value;
        GlobalVersion++;
    }

    public static void SetGlobalKeyword(string name, bool on)
    {
        if (on ? GlobalKeywords.Add(name) : GlobalKeywords.Remove(name))
            GlobalVersion++;
    }

    /// <summary>Removes all global values.</summary>
    internal static void ClearGlobals()
    {
        GlobalValues.Clear();
        GlobalMatrices.Clear();
        GlobalTextures.Clear();
        GlobalKeywords.Clear();
        GlobalVersion++;
    }

    /// <summary>Makes every material resolve its shader again, because a shader has failed to compile.</summary>
    internal static void InvalidateMaterials() => GlobalVersion++;

    internal static bool TryGetGlobal(string name, out Vector4 value) => GlobalValues.TryGetValue(name, out value);

    internal static bool IsGlobalKeyword(string name) => GlobalKeywords.Contains(name);

    internal static Texture? GlobalTexture(string name) => GlobalTextures.GetValueOrDefault(name).OrNull();

    internal static Matrix4x4 GlobalMatrix(string name) => GlobalMatrices.GetValueOrDefault(name, Matrix4x4.Identity);
}
