using System.Numerics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Hair of the characters, so that they differ in a crowd. The models contain several cuts, and their texture has eight
/// colours.</summary>
public static class Hair
{
    public const int Cuts = 3, Dyes = 8;

    private const string TextureOffset = "_MainTex_ST", HatCut = "cut_hat";

    /// <summary>Copies of each material in the other colours. They are released together with it.</summary>
    private static readonly ConditionalWeakTable<Material, Material?[]> Dyed = [];

    /// <summary>Returns the cut and colour for a character's name, which are the same on every screen. Without a name it is the hair of the
    /// model.</summary>
    public static int LookOf(string role)
    {
        var hash = 0u;
        foreach (var letter in role) hash = (hash ^ letter) * 2654435761u;
        return (int)((hash >> 8) % (Cuts * Dyes));
    }

    /// <summary>Returns the portrait of a character. There is an icon for each cut and colour.</summary>
    public static string PortraitOf(string role, int sex) => $"face_{sex}_{LookOf(role)}";

    public static void Apply(SceneObject body, string role) => Apply(body, LookOf(role));

    public static void Apply(SceneObject body, int look)
    {
        var all = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true)
            .Where(static cut => cut.Host.Name.StartsWith("cut_", StringComparison.Ordinal)).ToArray();
        if (all.Length == 0)
            return;
        var wanted = Gear.HasHat(body) ? HatCut : "cut_" + look % Cuts;
        var worn = Array.Find(all, cut => cut.Host.Name == wanted) ?? all[0];
        foreach (var cut in all) cut.Host.SetActive(cut == worn);
        if (worn.SharedMaterial is { } own) worn.SharedMaterial = Dye(own, look / Cuts);
    }

    /// <summary>Returns the material in another colour. The colours lie side by side in the texture.</summary>
    private static Material Dye(Material own, int dye)
    {
        var place = new Vector4(1, 1, -dye / 16f, 0);
        if (own.GetVector(TextureOffset) == place)
            return own;
        var copies = Dyed.GetValue(own, static _ => new Material?[Dyes]);
        if (copies[dye] is not { } dyed || !dyed.Exists())
            (copies[dye] = dyed = new Material(own)).SetVector(TextureOffset, place);
        return dyed;
    }
}
