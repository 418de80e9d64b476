namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Turns an id of the table of materials into a copy of a model's material with those looks.</summary>
[Pending]
public static partial class MaterialManager
{
    /// <summary>Null when the table has no such id.</summary>
    public static void GetReplacedMaterial(Material material, int id, out Material? replacement) => replacement = null;
}
