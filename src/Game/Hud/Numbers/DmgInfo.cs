namespace Dawnmere.Game;

/// <summary>The parts of one number over somebody who was hit.</summary>
public sealed class DmgInfo : Behaviour
{
    public UILabel? lab_Value, lab_Type;
    public UISprite? spr_WX;
    public ClipPlayer? mAnimation;
}
