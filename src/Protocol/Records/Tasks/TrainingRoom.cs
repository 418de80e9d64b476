using ProtoBuf;

namespace Server.Data;

/// <summary>State of the training room.</summary>
[ProtoContract]
public class Protocol_TrainRoom_GetInfo
{
    [ProtoMember(1)] public long NeiGongs;
    [ProtoMember(2)] public bool IsAlreadyAward;
    [ProtoMember(3)] public int Multiple;
}

/// <summary>Result of claiming the reward of the training room.</summary>
[ProtoContract]
public class Protocol_TrainRoom_Award
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public long NeiGongs;
    [ProtoMember(3)] public bool IsAlreadyAward;
}

/// <summary>Result of speeding up the training room.</summary>
[ProtoContract]
public class Protocol_TrainRoom_SpeedUp
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int Multiple;
}
