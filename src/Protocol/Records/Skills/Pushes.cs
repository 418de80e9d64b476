using ProtoBuf;

namespace Server.Data;

/// <summary>Tells that a monster rushes or is knocked back.</summary>
[ProtoContract]
public class MonsterPushed
{
    [ProtoMember(1)] public int RoleID;
    [ProtoMember(2)] public int Dir;
    [ProtoMember(3)] public int X;
    [ProtoMember(4)] public int Y;
    [ProtoMember(5)] public int PerMS;
    [ProtoMember(6)] public int moveMS;
    [ProtoMember(7)] public int skillMS;
}

/// <summary>One target in <see cref="SpcPushResult"/>.</summary>
[ProtoContract]
public class MpcPushed
{
    [ProtoMember(1)] public int roleid;
    [ProtoMember(2)] public int time;
    [ProtoMember(3)] public int toGridX;
    [ProtoMember(4)] public int toGridY;
}

/// <summary>Tells which targets a skill of the player has knocked back, and where to.</summary>
[ProtoContract]
public class SpcPushResult
{
    [ProtoMember(1)] public int roleid;
    [ProtoMember(2)] public int skillId;
    [ProtoMember(3)] public int direction;
    [ProtoMember(4)] public int time;
    [ProtoMember(5)] public int toGridX;
    [ProtoMember(6)] public int toGridY;
    [ProtoMember(7)] public List<MpcPushed>? MpcPushedList;
}
