namespace Dawnmere.Game;

/// <summary>One line of text, as wide as it is.</summary>
public sealed class NHUDLabel : UILabel
{
    public NHUDLabel() => (fontSize, overflowMethod, supportEncoding, maxLineCount) = (16, UIOverflow.ResizeFreely, false, 1);

    public static NHUDLabel AddChild(Transform? parent) => NHUD.Add<NHUDLabel>(parent, "HUDLabel");
}

public sealed class NHUDSprite : UISprite
{
    public static NHUDSprite AddChild(Transform? parent) => NHUD.Add<NHUDSprite>(parent, "NHUDSprite");

    public void SetDimensions(int x, int y) => Resize(x, y);
}

/// <summary>A picture that is cut off where the life ends, before another one.</summary>
public sealed class NHUDBloodBar : UILifeBar
{
    public static NHUDBloodBar AddChild(Transform? parent) => NHUD.Add<NHUDBloodBar>(parent, "NHUDBloodBar");
}

internal static class NHUD
{
    public static T Add<T>(Transform? parent, string name) where T : UIWidget, new()
    {
        var thing = new SceneObject(name, parent?.Host);
        if (parent != null) thing.Layer = parent.Host.Layer;
        return thing.AddComponent<T>();
    }
}
