using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>State of the guild feast for the player.</summary>
[ProtoContract]
public class Protocol_GetXueMengKaoHuoInfo
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int MyHeJiuNum;
    [ProtoMember(3)] public int ExpMultiple;
}

/// <summary>Result of drinking at the guild feast.</summary>
[ProtoContract]
public class Protocol_XueMengKaoHuoHeJiu
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int MyHeJiuNum;
}

/// <summary>Number of guests at the guild feast, and the experience multiplier.</summary>
[ProtoContract]
public class Protocol_XueMengKaoHuoNotify
{
    [ProtoMember(1)] public int ClientNum;
    [ProtoMember(2)] public int ExpMultiple;
}
