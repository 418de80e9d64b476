using ProtoBuf;

namespace Server.Data;

/// <summary>A message for the player, by its number.</summary>
[ProtoContract]
public class ServerData
{
    [ProtoMember(1)] public int showGameInfoType;
    [ProtoMember(2)] public int typeIndex;
    [ProtoMember(3)] public int errCode;
    [ProtoMember(4)] public int notityEnum;
    [ProtoMember(5)] public List<string>? notityParm;
    [ProtoMember(6)] public int LangIDNoPrex;
}

/// <summary>How often the player can still catch up on a missed activity.</summary>
[ProtoContract]
public class OldResourceInfo
{
    [ProtoMember(1)] public int roleId;
    [ProtoMember(2)] public int type = 1;
    [ProtoMember(3)] public int leftCount;
}

/// <summary>A generic request.</summary>
[ProtoContract]
public class CommRequest
{
    [ProtoMember(1)] public int param1;
    [ProtoMember(2)] public long param2;
    [ProtoMember(3)] public string? param3;
}

/// <summary>A generic answer.</summary>
[ProtoContract]
public class CommRsp
{
    [ProtoMember(1)] public int param1;
    [ProtoMember(2)] public long param2;
    [ProtoMember(3)] public string? param3;
}
