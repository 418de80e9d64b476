using ProtoBuf;

namespace Server.Data;

/// <summary>Reward multipliers during a festival.</summary>
[ProtoContract]
public class JieRiDuoBeiData
{
    [ProtoMember(1)] public string XmlStrt = "";
    [ProtoMember(2)] public int Version;
    [ProtoMember(3)] public Dictionary<int, int>? ShengYuNumDic;
}

/// <summary>The tables of a festival as XML.</summary>
[ProtoContract]
public class JieriXmlData
{
    [ProtoMember(1)] public List<string>? XmlList;
    [ProtoMember(2)] public int Version;
}

/// <summary>Start and length of a festival.</summary>
[ProtoContract]
public class JiRiTime
{
    [ProtoMember(1)] public string StartTime = "";
    [ProtoMember(2)] public int ContinueDay;
}
