namespace Dawnmere.Game;

/// <summary>Colours as the controls' numbers (0xAARRGGBB, where no alpha means opaque), and hanging objects below others.</summary>
public static class KyUITool
{
    private const float ByteToFloat = 1 / 255f;

    /// <summary>0xRRGGBB; the alpha is left out.</summary>
    public static uint ColorToIntEx(Color color)
    {
        return Byte(color.R) << 16 | Byte(color.G) << 8 | Byte(color.B);

        static uint Byte(float value) => (uint)MathF.Round(Math.Clamp(value, 0, 1) * 255);
    }

    public static Color HexToColorEx(uint value) => new(
        (value >> 16 & 255) * ByteToFloat, (value >> 8 & 255) * ByteToFloat, (value & 255) * ByteToFloat, value >> 24 == 0 ? 1 : (value >> 24) * ByteToFloat);

    /// <summary>The six digits of a colour.</summary>
    public static string DecimalToHex(int n) => (n & 0xffffff).ToString("X6");

    /// <summary>Hangs the object below the parent: at its place, unturned, unscaled, on its layer.</summary>
    public static SceneObject? AddChild2(SceneObject? parent, SceneObject? thing)
    {
        EngineUtils.AddChild(parent, thing, takeOldTransform: false);
        return thing;
    }

    public static SceneObject? AddChild2(SceneObject? parent, Component? component) => AddChild2(parent, component.OrNull()?.Host);

    /// <summary>The same with a copy of a template.</summary>
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? template) =>
        template.Exists() ? AddChild2(parent, SceneObject.Instantiate(template)) : null;

    /// <summary>Gives an entry of a list a box that covers its widgets; a collider of another kind makes way for it.</summary>
    public static BoxCollider? AddListIetmCollider(SceneObject? thing)
    {
        if (!thing.Exists())
            return null;
        if (thing.GetComponent<Collider>() is { } other and not BoxCollider)
            EngineObject.DestroyNow(other);
        return UITools.FitCollider(thing);
    }
}
