namespace ZaVidaRideva.GameEngine.Scene;

// Who hears of what happens on the map. The zone connects the panels of the scripts to it.
public partial class GScene
{
    /// <summary>The leader steps through a gate.</summary>
    public event MapConversionEventHandler? MapConversion;

    /// <summary>The player has chosen somebody, or with the role -1 nobody.</summary>
    public event SpriteNotifyEventHandler? LeftButtonClickOnSprite;

    /// <summary>Somebody has left the map, or the leader has died a moment ago.</summary>
    public event SpriteNotifyEventHandler? SpriteDeadNotify;

    /// <summary>Somebody has died.</summary>
    public event SpriteNotifyEventHandler? KillSpriteNotify;

    /// <summary>Asks the server for a pack, wherever it lies. Only where somebody listens does a click on a pack take it.</summary>
    public GoodsPackNotifyEventHandler? GoodsPackNotify;

    /// <summary>Every few seconds, for what follows the leader on small maps.</summary>
    public event EventHandler? BackgroundHeartNotfiy;

    /// <summary>A route has begun (0), was cancelled (1) or follows somebody (2).</summary>
    public StateNotifyEventHandler? AutoFindRoadDecoNotify, AutoXunBaoNotify;

    /// <summary>The automatic fight shows that it runs (0) or not (1).</summary>
    public StateNotifyEventHandler? AutoFightDecoNotify;

    public EventHandler? EndAutoFightNotifiy, AutoFightingNoDrugNotfiy, m_DisableInputEvent;

    /// <summary>The leader has come into a safe region or left it.</summary>
    public SafeRegionNotfiyEventHandler? SafeRegionNotfiy;

    public SafeRegionWithoutNPCNotfiyEventHandler? SafeRegionWithoutNPCNotify;

    private static SpriteNotifyEventArgs ToNotifyArgs(GSprite sprite) => new() { RoleID = sprite.RoleID, SpriteType = sprite.SpriteType, ExtensionID = sprite.ExtensionID };
}
