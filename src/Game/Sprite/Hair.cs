using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Nobody in a crowd should look like his neighbour: heroes' models bring several cuts, and a picture with eight dyes.</summary>
public static class Hair
{
    private const int Dyes = 8;

    private static readonly Dictionary<(Material, int), Material> Dyed = [];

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

    /// <summary>Dyes stand side by side in the picture.</summary>
    private static Material Dye(Material own, int dye)
    {
        if (Dyed.TryGetValue((own, dye), out var dyed) && dyed.Exists())
            return dyed;
        dyed = new Material(own);
        dyed.SetVector("_MainTex_ST", new Vector4(1, 1, -dye / 16f, 0));
        return Dyed[(own, dye)] = dyed;
    }
}
