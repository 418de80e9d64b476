using ProtoBuf;

namespace Server.Data;

/// <summary>Asks where voice messages are kept.</summary>
[ProtoContract]
public class ClientAudioURLData
{
    [ProtoMember(1)] public string strPlatform = "";
    [ProtoMember(2)] public int iServerID = 1;
    [ProtoMember(3)] public long lTime;
    [ProtoMember(4)] public string strMD5 = "";
}

/// <summary>Where voice messages are kept.</summary>
[ProtoContract]
public class ServerAudioURLData
{
    [ProtoMember(1)] public string strAudioURL = "";
}
