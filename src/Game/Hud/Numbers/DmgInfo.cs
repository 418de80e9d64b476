namespace Dawnmere.Game;

/// <summary>The widgets of a damage number.</summary>
public sealed class DmgInfo : Behaviour
{
    public UILabel? lab_Value, lab_Type;
    public UISprite? spr_WX;
    public ClipPlayer? mAnimation;
}
