using ProtoBuf;

namespace Server.Data;

/// <summary>Asks whether a ticket of the platform is real.</summary>
[ProtoContract]
public class ClientVerifySIDData
{
    [ProtoMember(1)] public string strSID = "";
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string strMD5 = "";
}

/// <summary>The account behind the ticket.</summary>
[ProtoContract]
public class ServerVerifySIDData
{
    [ProtoMember(1)] public string strPlatformUserID = "";
    [ProtoMember(2)] public string strAccountName = "";
    [ProtoMember(3)] public long lTime;
    [ProtoMember(4)] public string strCM = "1";
    [ProtoMember(5)] public string strToken = "";
    [ProtoMember(6)] public string QQ = "";
}

/// <summary>The account behind the ticket, with the platform's own token.</summary>
[ProtoContract]
public class ServerVerifySIDDataToken
{
    [ProtoMember(1)] public string strPlatformUserID = "";
    [ProtoMember(2)] public string strAccountName = "";
    [ProtoMember(3)] public long lTime;
    [ProtoMember(4)] public string strCM = "1";
    [ProtoMember(5)] public string strToken = "";
    [ProtoMember(6)] public string strPlatformToken = "";
    [ProtoMember(7)] public string QQ = "";
}

/// <summary>Tells where push messages reach the device.</summary>
[ProtoContract]
public class ClientPostPushIDData
{
    [ProtoMember(1)] public string? strPushID;
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string strMD5 = "";
}

/// <summary>The number those messages start from.</summary>
[ProtoContract]
public class ServerPostPushIDData
{
    [ProtoMember(1)] public long iPushIDChatOrder;
}
