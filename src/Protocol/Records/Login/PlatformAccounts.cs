using ProtoBuf;

namespace Server.Data;

/// <summary>Request to check a platform session.</summary>
[ProtoContract]
public class ClientVerifySIDData
{
    [ProtoMember(1)] public string strSID = "";
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string strMD5 = "";
}

/// <summary>The account of a platform session.</summary>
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

/// <summary>The account of a platform session, with the platform's own token.</summary>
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

/// <summary>Registers a device for push notifications.</summary>
[ProtoContract]
public class ClientPostPushIDData
{
    [ProtoMember(1)] public string? strPushID;
    [ProtoMember(2)] public long lTime;
    [ProtoMember(3)] public string strMD5 = "";
}

/// <summary>Answer to the registration of a device for push notifications.</summary>
[ProtoContract]
public class ServerPostPushIDData
{
    [ProtoMember(1)] public long iPushIDChatOrder;
}
