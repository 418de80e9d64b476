using ProtoBuf;

namespace Server.Data;

/// <summary>What the training room has gathered.</summary>
[ProtoContract]
public class Protocol_TrainRoom_GetInfo
{
    [ProtoMember(1)] public long NeiGongs;
    [ProtoMember(2)] public bool IsAlreadyAward;
    [ProtoMember(3)] public int Multiple;
}

/// <summary>Whether the gain of the training room was drawn.</summary>
[ProtoContract]
public class Protocol_TrainRoom_Award
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public long NeiGongs;
    [ProtoMember(3)] public bool IsAlreadyAward;
}

/// <summary>How fast the training room works now.</summary>
[ProtoContract]
public class Protocol_TrainRoom_SpeedUp
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int Multiple;
}
