namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>What has happened to a part of the interface that the guide watches.</summary>
public class ObjectItem
{
    public int ID;
    public Type? Type;
    public ISystemHelpPart? Target;
    public int Value;
    public bool Enabled, Actived, Clicked, Destoryed, ShowHelp;
    public long LastTicks;

    /// <summary>Something has happened since it was last asked about.</summary>
    public bool Changed;
}

/// <summary>A part of the interface that the guide can point at and work with.</summary>
public interface ISystemHelpPart
{
    Bounds GetBounds(int id);

    void PreWizardExec();

    object? DoAction(int id, object? param);

    int GetPartID();
}

public enum UIObjIDs { MainGameTaskBox = 1, MainGameTaskBoxTaskDesc = 2 }

public enum SystemHelpPartStates { Target, Show, Hide }

/// <summary>The moments at which the guide has something to say.</summary>
public enum SystemHelpModes
{
    None, ToLevel, ToMap, FirstLogin, FirstGoods, Login, NewTask, CompTask, TaskOk, BeforeCompTask, LeaveSafeArea, ShowText, LeaveMap,
    WinUpGrade = 14, ChengJiuLv, ShengWangLevel, OpenServer, TotalDays, CreateRoleData, ToVIP, HangHuiLevel, SuperVip, Activity, XinFa,
    ExpeditionOpen = 50, ZhanWangDays,
}

/// <summary>What can happen to a part of the interface.</summary>
public enum HelpStateEvents
{
    None = 1000, Awake, Enable, Disable, Actived, Inactived, Destory, Clicked, Pressed, RefreshTaskBox, AnimationFinished, Max,
}

/// <summary>One hint of the guide: when it comes and what it shows.</summary>
public class SystemHelpKeysData
{
    public int ID, GropID;
    public int[]? PrevIDs, NextIDs;
    public int OccupCondition, TriggerCondition;
    public string TimeParameters = ""; // for whom or what, as the moment has it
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
