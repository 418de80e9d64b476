using System.Numerics;

namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Destination of a task.</summary>
public class TaskTargetInfo
{
    public int TaskID = -1;
    public int TargetType = -1;
    public int NPCType = -1;
    public int NpcID = -1;
    public int MapCode = -1;
    public int ToPosX = -1;
    public int ToPosY = -1;
    public int IsFuBen;
}

/// <summary>Where the arrow at the leader's feet points.</summary>
public class LeadInfo
{
    public int MapCode;
    public Vector3 TaskTargetPos;
}

/// <summary>Progress of a task on the current map.</summary>
public class SceneTaskInfo
{
    public int TargetID;
    public int TargetType;
    public int TargetVal;
    public int TargetNum;
    public string? Desc;
}

/// <summary>A sentence of a dialog. It can contain a question.</summary>
public class TalkTextNode
{
    public int NpcID;
    public string? TalkText;
    public int Type;

    /// <summary>Possible answers.</summary>
    public List<string>? xuanXiang;

    /// <summary>Number of the right answer.</summary>
    public int DaAnPos;

    public string TaskRight = "";
    public string TaskWrong = "";
}
