using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Who stands on the map, by name and number.
public static partial class Global
{
    public static GSprite? FindSprite(string name) => Data.GameScene?.FindSprite(name);

    /// <summary>Nobody is as good as frozen; a player of whom nothing is known is not.</summary>
    public static bool IsDongJieSprite(GSprite? sprite, bool isForce = false)
    {
        if (sprite == null)
            return true;
        if (sprite.RoleID == Data.RoleID)
            return Data.roleData is { DongJieStart: > 0, DongJieMills: > 0 };
        return Data.OtherRoles.GetValueOrDefault(sprite.RoleID) is { DongJieStart: > 0, DongJieMills: > 0 };
    }

    /// <summary>Takes a thing off the map. With the flag it also leaves whom it hangs on, or else the list of things.</summary>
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
