using ProtoBuf;

namespace Server.Data;

/// <summary>The quest mark above an NPC.</summary>
[ProtoContract]
public class NPCTaskState
{
    [ProtoMember(1)] public int NPCID;
    [ProtoMember(2)] public int TaskState;
}

/// <summary>The number of additional storage slots.</summary>
[ProtoContract]
public class PortableBagData
{
    [ProtoMember(1)] public int ExtGridNum;
}

/// <summary>The selected mount of one type.</summary>
[ProtoContract]
public class ZuoQiInfo
{
    [ProtoMember(1)] public int Type;
    [ProtoMember(2)] public int ID;
}

/// <summary>The star level of light wings.</summary>
[ProtoContract]
public class LightWingInfo
{
    [ProtoMember(1)] public int WingID;
    [ProtoMember(2)] public int Star;
}

/// <summary>A saved set of secret skills.</summary>
[ProtoContract]
public class MiJiFangAnData
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int FangAnID;
    [ProtoMember(3)] public List<int>? MiJiTypeList;
    [ProtoMember(4)] public int IsUsing;
    [ProtoMember(5)] public int SkillID;
}
