namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>A request to enter a dungeon through an NPC.</summary>
public class FubenEventArgs : EventArgs
{
    public int NpcID { get; set; }
    public int ScriptID { get; set; }
    public int NoHint { get; set; }
}

/// <summary>The next step of a process, such as the game update.</summary>
public class NextStepEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
    public object? Tag { get; set; }
}

/// <summary>A request to play an effect of the furnace.</summary>
public class NotifyLianluEffectEventArgs : EventArgs
{
    public int EffectID { get; set; }
    public int PlayID { get; set; }
}

/// <summary>An action of a pet.</summary>
public class PetEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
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

    public string? type;
}

/// <summary>Returns whether to hide the window.</summary>
public delegate bool ChildWindowCloseEventHandler(object? sender, EventArgs e);

public delegate void NextStepEventHandler(object? sender, NextStepEventArgs e);

/// <summary>Called when a notification behind a red dot changes.</summary>
public delegate void ActivityTipEventHandler(int type, ActivityTipItem item);

public delegate void EventCallBack(SceneObject? sender);

public delegate void EventHandlerCallBack(object? sender);

/// <summary>Called to fill a list cell with other data.</summary>
public delegate void OnRefreshData(SceneObject cell, object? data);
