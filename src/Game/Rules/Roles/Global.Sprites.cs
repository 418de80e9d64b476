using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Finds and removes objects on the map.
public static partial class Global
{
    public static GSprite? FindSprite(string name) => Data.GameScene?.FindSprite(name);

    /// <summary>Whether a character is frozen. True for null, false for a player without data.</summary>
    public static bool IsDongJieSprite(GSprite? sprite, bool isForce = false)
    {
        if (sprite == null)
            return true;
        if (sprite.RoleID == Data.RoleID)
            return Data.roleData is { DongJieStart: > 0, DongJieMills: > 0 };
        return Data.OtherRoles.GetValueOrDefault(sprite.RoleID) is { DongJieStart: > 0, DongJieMills: > 0 };
    }

    /// <summary>Removes an object from the map.</summary>
    /// <param name="clearFromParent">Also removes it from the character that it is attached to, or from the list of objects.</param>
    public static void RemoveObject(IObject? obj, bool clearFromParent)
    {
        if (obj == null)
            return;
        if (obj is GSprite being)
            StoryBoard.RemoveStoryBoard(being.RoleID);
        if (clearFromParent)
        {
            if (obj is GDecoration { Tag: { } carrier, Parent: not null })
                (carrier as GSprite)?.Remove(obj);
            else
                ObjectsManager.Remove(obj);
        }
        obj.Destroy();
    }
}
