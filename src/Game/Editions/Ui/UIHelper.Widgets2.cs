using System.Numerics;

namespace Dawnmere.Game;

// Grid entries and portraits.
public static partial class UIHelper
{
    /// <summary>Always adds a new entry.</summary>
    public static SceneObject GridAddOrGet(SceneObject parent, SceneObject itemPre)
    {
        var entry = SceneObject.Instantiate(itemPre, parent);
        entry.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
        return entry;
    }

    /// <summary>Returns the entry at this index and shows it. Adds one if there are fewer entries.</summary>
    public static T? GridAddOrGet<T>(SceneObject parent, SceneObject itemPre, int index) where T : class
    {
        if (index >= parent.Transform.ChildCount)
            return GridAddOrGet(parent, itemPre).GetComponent<T>();
        var entry = parent.Transform.GetChild(index).Host;
        entry.SetActive(true);
        return entry.GetComponent<T>();
    }

    public static string GetRolePhoto(int occ, int sex) => GetRolePhoto(occ.ToString(), sex.ToString());

    public static string GetRolePhoto(string occ, string sex) => "NetImages/Face/main" + occ + sex + "_0.png";
}
