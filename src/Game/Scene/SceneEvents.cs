namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Something has happened to a sprite, or the player has clicked on it.</summary>
public class SpriteNotifyEventArgs : EventArgs
{
    public enum EventType
    {
        None,
        Die,
        Leave,
    }

    public EventType GetEventType { get; set; }
    public int RoleID { get; set; }
    public GSpriteTypes SpriteType { get; set; }

    /// <summary>Whether to open the dialog with the NPC.</summary>
    public bool ShowDlg { get; set; }

    /// <summary>Id of the monster or NPC in its table.</summary>
    public int ExtensionID { get; set; }

    public int ZoneID { get; set; }

    /// <summary>The quest that the dialog is about.</summary>
    public int TaskID;
}

public class SpriteChangeActionEventArgs : EventArgs
{
    public int OldAction { get; set; }
    public int Action { get; set; }
}

/// <summary>Loot is to be picked up.</summary>
public class GoodsPackNotifyEventArgs : EventArgs
{
    public int OwnerRoleID { get; set; }
    public int AutoID { get; set; }
    public int GoodsPackID { get; set; }
    public long ProduceTicks { get; set; }
}

/// <summary>An automatic activity was switched on or off.</summary>
public class StateNotifyEventArgs : EventArgs
{
    public int state { get; set; }
}

/// <summary>For scripts: something on the map is about to be picked up. The handlers pass it on until one of them has handled it.</summary>
public class ClickGetThingEventArgs : EventArgs
{
    public int ClickGetThingType { get; set; }
    public long ClickGetThingDbID { get; set; }
    public object? e { get; set; }
    public object? sender { get; set; }
    public bool Handled { get; set; }
    public bool NextClick { get; set; }
    public bool Cancel { get; set; }
}

/// <summary>The leader goes through a gate.</summary>
public class MapConversionByTeleportCodeEventArgs : EventArgs
{
    public GTeleport? Teleport { get; set; }
}

public delegate void MapConversionEventHandler(object? sender, MapConversionByTeleportCodeEventArgs e);

public delegate void SpriteNotifyEventHandler(object? sender, SpriteNotifyEventArgs e);

public delegate void SpriteChangeActionEventHandler(object? sender, SpriteChangeActionEventArgs e);

public delegate void GoodsPackNotifyEventHandler(object? sender, GoodsPackNotifyEventArgs e);

public delegate void StateNotifyEventHandler(object? sender, StateNotifyEventArgs e);

public delegate void SafeRegionNotfiyEventHandler(bool isInSafeRegion);

public delegate void SafeRegionWithoutNPCNotfiyEventHandler(bool isInSafeRegion);

/// <summary>Called when a sprite has moved.</summary>
public delegate void CoordinateEventHandler(GSprite sprite);
