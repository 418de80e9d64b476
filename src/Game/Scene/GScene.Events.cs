namespace ZaVidaRideva.GameEngine.Scene;

// Events of the scene. The panels of the scripts listen to them.
public partial class GScene
{
    /// <summary>Raised when the leader enters a gate.</summary>
    public event MapConversionEventHandler? MapConversion;

    /// <summary>Raised when a sprite was clicked or is treated as clicked. The role id is -1 when the attack on a target ends.</summary>
    public event SpriteNotifyEventHandler? LeftButtonClickOnSprite;

    /// <summary>Raised when a sprite has left the map, and shortly after a sprite has died.</summary>
    public event SpriteNotifyEventHandler? SpriteDeadNotify;

    /// <summary>Raised when a sprite has died.</summary>
    public event SpriteNotifyEventHandler? KillSpriteNotify;

    /// <summary>For scripts: tells the server that the player wants some loot. Without a handler a click on loot does nothing.</summary>
    public GoodsPackNotifyEventHandler? GoodsPackNotify;

    /// <summary>Raised every few seconds, to update the leader's position on small maps.</summary>
    public event EventHandler? BackgroundHeartNotfiy;

    /// <summary>Raised when a route begins (0), ends (1) or follows another player (2).</summary>
    public StateNotifyEventHandler? AutoFindRoadDecoNotify;

    /// <summary>Raised when a route of a treasure hunt begins (0) or ends (1).</summary>
    public StateNotifyEventHandler? AutoXunBaoNotify;

    /// <summary>Raised when the indicator of the auto-fight has to be shown (0) or hidden (1).</summary>
    public StateNotifyEventHandler? AutoFightDecoNotify;

    public EventHandler? EndAutoFightNotifiy, AutoFightingNoDrugNotfiy, m_DisableInputEvent;

    /// <summary>Raised when the leader has entered or left a safe zone, and once on each map.</summary>
    public SafeRegionNotfiyEventHandler? SafeRegionNotfiy;

    public SafeRegionWithoutNPCNotfiyEventHandler? SafeRegionWithoutNPCNotify;

    private static SpriteNotifyEventArgs ToNotifyArgs(GSprite sprite) =>
        new() { RoleID = sprite.RoleID, SpriteType = sprite.SpriteType, ExtensionID = sprite.ExtensionID };
}
