using ProtoBuf;

namespace Server.Data;

/// <summary>The task mark over the head of an NPC.</summary>
[ProtoContract]
public class NPCTaskState
{
    [ProtoMember(1)] public int NPCID;
    [ProtoMember(2)] public int TaskState;
}

/// <summary>How many cells were added to the portable bag.</summary>
[ProtoContract]
public class PortableBagData
{
    [ProtoMember(1)] public int ExtGridNum;
}

/// <summary>Which mount is chosen for one kind of mount.</summary>
[ProtoContract]
public class ZuoQiInfo
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int ID;
}

/// <summary>The star of one light wing.</summary>
[ProtoContract]
public class LightWingInfo
{
    [ProtoMember(1)] public int WingID;
    [ProtoMember(2)] public int Star;
}

/// <summary>A named set of secret skills that can be switched to at once.</summary>
[ProtoContract]
public class MiJiFangAnData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int FangAnID;
    [ProtoMember(3)] public List<int>? MiJiTypeList;
    [ProtoMember(4)] public int IsUsing;
    [ProtoMember(5)] public int SkillID;
}
