using ProtoBuf;

namespace Server.Data;

/// <summary>Request for the address of the voice message server.</summary>
[ProtoContract]
public class ClientAudioURLData
{
    [ProtoMember(1)] public string strPlatform = "";
    [ProtoMember(2)] public int iServerID = 1;
    [ProtoMember(3)] public long lTime;
    [ProtoMember(4)] public string strMD5 = "";
}

/// <summary>The address of the voice message server.</summary>
[ProtoContract]
public class ServerAudioURLData
{
    [ProtoMember(1)] public string strAudioURL = "";
}
