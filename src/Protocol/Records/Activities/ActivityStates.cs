using ProtoBuf;

namespace Server.Data;

/// <summary>The activities as XML text.</summary>
[ProtoContract]
public class ActivitiesData
{
    [ProtoMember(1)] public string ActivitiesXmlString = "";
}

/// <summary>Which activity icons carry a mark.</summary>
[ProtoContract]
public class ActivityIconStateData
{
    [ProtoMember(1)] public ushort[]? arrIconState;
}

/// <summary>One icon at the top has changed.</summary>
[ProtoContract]
public class TopIconNotifyData
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type;
    [ProtoMember(3)] public int Status;
}

/// <summary>When an activity starts and how long it lasts.</summary>
[ProtoContract]
public class CYActTime
{
    [ProtoMember(1)] public string? StartDay;
    [ProtoMember(2)] public int dayNum;
}
