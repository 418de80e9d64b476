using ProtoBuf;

namespace Vrel.Contract;

/// <summary>State and end time of a cross-server scene.</summary>
[ProtoContract]
public class GameSceneStateTimeData
{
    [ProtoMember(1)] public int GameType;
    [ProtoMember(2)] public int State;
    [ProtoMember(3)] public long EndTicks;
    [ProtoMember(4)] public int Flags;
    [ProtoMember(5)] public byte[]? ExtraData;
}

/// <summary>What the client needs to log in to another server.</summary>
[ProtoContract]
public class KuaFuServerLoginData
{
    [ProtoMember(1)] public WebLoginToken? WebLoginToken;
    [ProtoMember(2)] public int RoleId;
    [ProtoMember(3)] public long GameId;
    [ProtoMember(4)] public int GameType = 1;
    [ProtoMember(5)] public int FuBenSeqId;
    [ProtoMember(6)] public long EndTicks;
    [ProtoMember(7)] public int ServerId;
    [ProtoMember(8)] public string? ServerIp;
    [ProtoMember(9)] public int ServerPort;
}

/// <summary>Proof of identity for the login to another server.</summary>
[ProtoContract]
public class WebLoginToken
{
    [ProtoMember(1)] public int VerSign;
    [ProtoMember(2)] public string? UserID;
    [ProtoMember(3)] public string? UserName;
    [ProtoMember(4)] public string? LastTime;
    [ProtoMember(5)] public string? Isadult;
    [ProtoMember(6)] public string? SignCode;
}
