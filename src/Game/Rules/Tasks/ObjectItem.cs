namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>State of a part of the interface that the new-player guide watches.</summary>
public class ObjectItem
{
    public int ID;
    public Type? Type;
    public ISystemHelpPart? Target;
    public int Value;
    public bool Enabled, Actived, Clicked, Destoryed, ShowHelp;
    public long LastTicks;

    /// <summary>Whether the state has changed since it was last checked.</summary>
    public bool Changed;
}

/// <summary>A part of the interface that the new-player guide can point at and use.</summary>
public interface ISystemHelpPart
{
    Bounds GetBounds(int id);

    void PreWizardExec();

    object? DoAction(int id, object? param);

    int GetPartID();
}

public enum UIObjIDs { MainGameTaskBox = 1, MainGameTaskBoxTaskDesc = 2 }

public enum SystemHelpPartStates { Target, Show, Hide }

/// <summary>Events at which the new-player guide can show a hint.</summary>
public enum SystemHelpModes
{
    None, ToLevel, ToMap, FirstLogin, FirstGoods, Login, NewTask, CompTask, TaskOk, BeforeCompTask, LeaveSafeArea, ShowText, LeaveMap,
    WinUpGrade = 14, ChengJiuLv, ShengWangLevel, OpenServer, TotalDays, CreateRoleData, ToVIP, HangHuiLevel, SuperVip, Activity, XinFa,
    ExpeditionOpen = 50, ZhanWangDays,
}

/// <summary>Events of a part of the interface.</summary>
public enum HelpStateEvents
{
    None = 1000, Awake, Enable, Disable, Actived, Inactived, Destory, Clicked, Pressed, RefreshTaskBox, AnimationFinished, Max,
}

/// <summary>A hint of the new-player guide: when it appears, and what it shows.</summary>
public class SystemHelpKeysData
{
    public int ID, GropID;
    public int[]? PrevIDs, NextIDs;
    public int OccupCondition, TriggerCondition;
    public string TimeParameters = ""; // its meaning depends on the event
    public int Dark;
    public uint EventMask;
    public SystemHelpPartStates State;
    public int[]? ItemIDs, ItemValues;
    public string Deco1 = "", Deco2 = "";
    public System.Numerics.Vector2 Pos1, Pos2;
    public string HintText = "";
    public int HintType, HintID, PostTaskPlotID, PostOpenID;
    public bool Active;
}
