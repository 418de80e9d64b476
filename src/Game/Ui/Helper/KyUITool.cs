namespace Dawnmere.Game;

/// <summary>Converts colours from and to numbers, and adds objects to parents.</summary>
public static class KyUITool
{
    /// <summary>Returns 0xRRGGBB, without the alpha.</summary>
    public static uint ColorToIntEx(Color color)
    {
        return Byte(color.R) << 16 | Byte(color.G) << 8 | Byte(color.B);

        static uint Byte(float value) => (uint)MathF.Round(Math.Clamp(value, 0, 1) * 255);
    }

    /// <summary>Converts 0xAARRGGBB to a colour. Without an alpha it is opaque.</summary>
    public static Color HexToColorEx(uint value) => SLColor.Uint2Color(value);

    /// <summary>Returns a colour as six hexadecimal digits.</summary>
    public static string DecimalToHex(int n) => (n & 0xffffff).ToString("X6");

    /// <summary>Makes an object a child of the parent: at its origin, without rotation or scale, and on its layer.</summary>
    public static SceneObject? AddChild2(SceneObject? parent, SceneObject? child)
    {
        EngineUtils.AddChild(parent, child, takeOldTransform: false);
        return child;
    }

    public static SceneObject? AddChild2(SceneObject? parent, Component? component) => AddChild2(parent, component.OrNull()?.Host);

    /// <summary>Adds a copy of a template to the parent. Returns null if there is no template.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template) =>
        template.Exists() ? AddChild2(parent, SceneObject.Instantiate(template)) : null;

    /// <summary>Gives a list item a box collider that covers its widgets. Colliders of other shapes are replaced.</summary>
    public static BoxCollider? AddListIetmCollider(SceneObject? child)
    {
        if (!child.Exists())
            return null;
        if (child.GetComponent<Collider>() is { } other and not BoxCollider)
            EngineObject.DestroyNow(other);
        return UITools.FitCollider(child);
    }
}
