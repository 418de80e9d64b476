using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public static partial class Global
{
    public static GSprite? FindSpriteByID(int roleID) => FindSprite(FormatRoleID(roleID));

    /// <summary>Moves a character to a render layer, and returns its size and its model.</summary>
    public static Transform? GetTargetTrans(GSprite? sprite, string layerName, out Vector3 meshSize, string[]? ignoreList = null)
    {
        sprite?.ModifyLayers(layerName, ignoreList);
        meshSize = sprite?.GetOrigMeshSize() ?? Vector3.Zero;
        return sprite?.CurrTrans;
    }
}
