namespace Dawnmere.Game;

/// <summary>Hats, gloves and boots. They are meshes of the character models, and are hidden until the character wears an item with their
/// name.</summary>
public static class Gear
{
    private static readonly string[] NamePrefixes = ["helmet_", "gloves_", "boots_"];

    /// <summary>Shows the pieces that a character wears, and hides all others.</summary>
    public static void Apply(SceneObject body, List<GoodsData>? goods)
    {
        foreach (var piece in body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true).Select(static piece => piece.Host))
            if (NamePrefixes.Any(kind => piece.Name.StartsWith(kind, StringComparison.Ordinal)))
                piece.SetActive(goods?.Exists(item => item is { Using: > 0 }
                    && Global.GetGoods3DResNameByID(item.GoodsID) == piece.Name) == true);
    }

    public static bool HasHat(SceneObject body) =>
        body.GetComponentsInChildren<SkinnedMeshRenderer>()
            .Any(static piece => piece.Host.Name.StartsWith(NamePrefixes[0], StringComparison.Ordinal));
}
