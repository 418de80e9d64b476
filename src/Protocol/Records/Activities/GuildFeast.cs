using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>How the guild's feast is for the player.</summary>
[ProtoContract]
public class Protocol_GetXueMengKaoHuoInfo
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int MyHeJiuNum;
    [ProtoMember(3)] public int ExpMultiple;
}

/// <summary>Whether the player could drink at the feast.</summary>
[ProtoContract]
public class Protocol_XueMengKaoHuoHeJiu
{
    [ProtoMember(1)] public int Result;
    [ProtoMember(2)] public int MyHeJiuNum;
}

/// <summary>How many feast, and what it adds to experience.</summary>
[ProtoContract]
public class Protocol_XueMengKaoHuoNotify
{
    [ProtoMember(1)] public int ClientNum;
    [ProtoMember(2)] public int ExpMultiple;
}
