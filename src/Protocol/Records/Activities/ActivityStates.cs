using ProtoBuf;

namespace Server.Data;

/// <summary>The table of activities as XML.</summary>
[ProtoContract]
public class ActivitiesData
{
    [ProtoMember(1)] public string ActivitiesXmlString = "";
}

/// <summary>The notification dots on activity icons.</summary>
[ProtoContract]
public class ActivityIconStateData
{
    [ProtoMember(1)] public ushort[]? arrIconState;
}

/// <summary>A change of one icon at the top of the screen.</summary>
[ProtoContract]
public class TopIconNotifyData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public int Status;
}

/// <summary>Start date and length of an activity.</summary>
[ProtoContract]
public class CYActTime
{
    [ProtoMember(1)] public string? StartDay;
    [ProtoMember(2)] public int dayNum;
}
