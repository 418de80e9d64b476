namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A request to enter a dungeon through an NPC.</summary>
public class FubenEventArgs : EventArgs
{
    public int NpcID { get; set; }
    public int ScriptID { get; set; }
    public int NoHint { get; set; }
}

/// <summary>A request to play an effect of the furnace.</summary>
public class NotifyLianluEffectEventArgs : EventArgs
{
    public int EffectID { get; set; }
    public int PlayID { get; set; }
}

/// <summary>A request to scroll a text across the screen.</summary>
public class SystemBulletinEventArgs : EventArgs
{
    public string? MsgID { get; set; }
    public string? text { get; set; }
    public int maxScrolNum { get; set; }
}

/// <summary>An event that is only known by its name.</summary>
public class HSEvent
{
    public const string ADDED_TO_STAGE = "ADDED_TO_STAGE";

    public string type = "";
}

/// <summary>Returns whether to hide the window.</summary>
public delegate bool ChildWindowCloseEventHandler(object? sender, EventArgs e);

public delegate void EventCallBack(SceneObject? sender);

/// <summary>Returns whether the selection is accepted.</summary>
public delegate bool DPSelectedItemBoolEventHandler(object? sender, DPSelectedItemEventArgs e);
