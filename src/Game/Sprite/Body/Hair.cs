using System.Numerics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Nobody in a crowd should look like his neighbour: heroes' models bring several cuts, and a picture with eight dyes.</summary>
public static class Hair
{
    public const int Cuts = 3, Dyes = 8;

    private const string TextureOffset = "_MainTex_ST", HatCut = "cut_hat";

    /// <summary>The copies of a material, by their dyes. They go with it.</summary>
    private static readonly ConditionalWeakTable<Material, Material?[]> Dyed = [];

    /// <summary>Which of all cuts and dyes belongs to a role's name, the same on every screen and before the role is made. Without a name it is the
    /// model's own.</summary>
    public static int LookOf(string role)
    {
        var look = 0u;
        foreach (var letter in role) look = (look ^ letter) * 2654435761u;
        return (int)((look >> 8) % (Cuts * Dyes));
    }

    /// <summary>The portrait of a hero: one stands among the icons for each cut and dye.</summary>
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

    /// <summary>Dyes stand side by side in the picture. Who comes again is dyed already.</summary>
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
