using ProtoBuf;

namespace Server.Data;

/// <summary>What counts several times during the festival.</summary>
[ProtoContract]
public class JieRiDuoBeiData
{
    [ProtoMember(1)] public string XmlStrt = "";
    [ProtoMember(2)] public int Version;
    [ProtoMember(3)] public Dictionary<int, int>? ShengYuNumDic;
}

/// <summary>The festival as XML texts.</summary>
[ProtoContract]
public class JieriXmlData
{
    [ProtoMember(1)] public List<string>? XmlList;
    [ProtoMember(2)] public int Version;
}

/// <summary>When the festival is.</summary>
[ProtoContract]
public class JiRiTime
{
    [ProtoMember(1)] public string StartTime = "";
    [ProtoMember(2)] public int ContinueDay;
}
