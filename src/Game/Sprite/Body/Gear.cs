namespace Dawnmere.Game;

/// <summary>Hats, gloves and boots are meshes of the heroes' models, hidden until somebody wears the goods that name them.</summary>
public static class Gear
{
    private static readonly string[] NamePrefixes = ["helmet_", "gloves_", "boots_"];

    /// <summary>Puts on a body what belongs to it, and takes off what somebody else wore on it before.</summary>
    public static void Apply(SceneObject body, List<GoodsData>? goods)
    {
        foreach (var piece in body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true).Select(static piece => piece.Host))
            if (NamePrefixes.Any(kind => piece.Name.StartsWith(kind, StringComparison.Ordinal)))
                piece.SetActive(goods?.Exists(item => item is { Using: > 0 } && Global.GetGoods3DResNameByID(item.GoodsID) == piece.Name) == true);
    }

    public static bool HasHat(SceneObject body) =>
        body.GetComponentsInChildren<SkinnedMeshRenderer>().Any(static piece => piece.Host.Name.StartsWith(NamePrefixes[0], StringComparison.Ordinal));
}
