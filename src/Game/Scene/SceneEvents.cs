namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>Something happened to a being on the map, or the player has clicked on it.</summary>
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

    /// <summary>The talk with the villager is to open.</summary>
    public bool ShowDlg { get; set; }

    /// <summary>The row of the monster or villager.</summary>
    public int ExtensionID { get; set; }

    public int ZoneID { get; set; }

    /// <summary>The task that waits for the talk.</summary>
    public int TaskID;
}

public class SpriteChangeActionEventArgs : EventArgs
{
    public int OldAction { get; set; }
    public int Action { get; set; }
}

/// <summary>Goods on the ground are to be taken.</summary>
public class GoodsPackNotifyEventArgs : EventArgs
{
    public int OwnerRoleID { get; set; }
    public int AutoID { get; set; }
    public int GoodsPackID { get; set; }
    public long ProduceTicks { get; set; }
}

/// <summary>An automatic activity was switched.</summary>
public class StateNotifyEventArgs : EventArgs
{
    public int state { get; set; }
}

/// <summary>For the scripts: something on the map is about to be taken. They pass it from hand to hand until one has done it.</summary>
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

/// <summary>The player steps through a gate.</summary>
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

/// <summary>A being has moved.</summary>
public delegate void CoordinateEventHandler(GSprite sprite);
