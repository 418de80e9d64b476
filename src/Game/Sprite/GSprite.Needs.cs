namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>What the map knows of it.</remarks>
public partial class GSprite
{
    /// <summary>Another player who is shown.</summary>
    public bool OtherRoleVisiable { get; set; }
}
