using System.Numerics;
using System.Runtime.CompilerServices;

namespace Dawnmere.Game;

/// <summary>Nobody in a crowd should look like his neighbour: heroes' models bring several cuts, and a picture with eight dyes.</summary>
public static class Hair
{
    private const int Dyes = 8;

    private const string Place = "_MainTex_ST";

    /// <summary>The copies of a material, by their dyes. They go with it.</summary>
    private static readonly ConditionalWeakTable<Material, Material?[]> Dyed = [];

    /// <summary>Gives a role's body the cut and the dye that belong to its number, the same on every screen; 0 is the model's own.</summary>
    public static void Choose(SceneObject body, int role)
    {
        var cuts = body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true).Where(static cut => cut.Host.Name.StartsWith("cut_", StringComparison.Ordinal)).ToArray();
        if (cuts.Length == 0)
            return;
        // Numbers that follow each other are no likeness.
        var look = role == 0 ? 0 : (int)((uint)role * 2654435761u >> 8);
        for (var i = 0; i < cuts.Length; i++)
        {
            cuts[i].Host.SetActive(i == look % cuts.Length);
            if (cuts[i].Host.ActiveSelf && cuts[i].SharedMaterial is { } own)
                cuts[i].SharedMaterial = Dye(own, look / cuts.Length % Dyes);
        }
    }

    /// <summary>Dyes stand side by side in the picture. Who comes again is dyed already.</summary>
    private static Material Dye(Material own, int dye)
    {
        var place = new Vector4(1, 1, -dye / 16f, 0);
        if (own.GetVector(Place) == place)
            return own;
        var copies = Dyed.GetValue(own, static _ => new Material?[Dyes]);
        if (copies[dye] is not { } dyed || !dyed.Exists())
            (copies[dye] = dyed = new Material(own)).SetVector(Place, place);
        return dyed;
    }
}
