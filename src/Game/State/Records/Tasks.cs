using System.Numerics;

namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Where a task sends the player.</summary>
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

/// <summary>Where the arrow beside the player points.</summary>
public class LeadInfo
{
    public int MapCode;
    public Vector3 TaskTargetPos;
}

/// <summary>What is to be done on the map the player is on.</summary>
public class SceneTaskInfo
{
    public int TargetID;
    public int TargetType;
    public int TargetVal;
    public int TargetNum;
    public string? Desc;
}

/// <summary>One sentence of a talk; it may ask the player something.</summary>
public class TalkTextNode
{
    public int NpcID;
    public string? TalkText;
    public int Type;

    /// <summary>The answers to choose from.</summary>
    public List<string>? xuanXiang;

    /// <summary>Which of them is right.</summary>
    public int DaAnPos;

    public string TaskRight = "";
    public string TaskWrong = "";
}
