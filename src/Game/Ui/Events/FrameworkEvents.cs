namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>An NPC leads to a dungeon.</summary>
public class FubenEventArgs : EventArgs
{
    public int NpcID { get; set; }
    public int ScriptID { get; set; }
    public int NoHint { get; set; }
}

/// <summary>A flow such as the update goes on to its next step.</summary>
public class NextStepEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
    public object? Tag { get; set; }
}

/// <summary>An effect of the furnace is to play.</summary>
public class NotifyLianluEffectEventArgs : EventArgs
{
    public int EffectID { get; set; }
    public int PlayID { get; set; }
}

/// <summary>A pet has done something.</summary>
public class PetEventArgs : EventArgs
{
    public int StepType { get; set; }
    public int ID { get; set; }
}

/// <summary>A text is to run across the screen.</summary>
public class SystemBulletinEventArgs : EventArgs
{
    public string? MsgID { get; set; }
    public string? text { get; set; }
    public int maxScrolNum { get; set; }
}

/// <summary>An event by its name only.</summary>
public class HSEvent
{
    public const string ADDED_TO_STAGE = "ADDED_TO_STAGE";

    public string? type;
}

/// <summary>Answers whether the window may close.</summary>
public delegate bool ChildWindowCloseEventHandler(object? sender, EventArgs e);

public delegate void NextStepEventHandler(object? sender, NextStepEventArgs e);

/// <summary>A mark of the red-dot tree has changed.</summary>
public delegate void ActivityTipEventHandler(int type, ActivityTipItem item);

public delegate void EventCallBack(SceneObject? sender);

public delegate void EventHandlerCallBack(object? sender);

/// <summary>A cell of a list is to show other data.</summary>
public delegate void OnRefreshData(SceneObject cell, object? data);
