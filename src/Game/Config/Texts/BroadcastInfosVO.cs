using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An announcement that the server sends by number.</summary>
[ProtoContract, Table("BroadcastInfos", "BroadcastInfos")]
public sealed class BroadcastInfosVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int InfoClass;
    [ProtoMember(3)] public string HintErrID = "";
    [ProtoMember(4), TimeFormat(TimeFormat.WeekDays)] public string WeekDays = "";
    [ProtoMember(5)] public int TimeType;
    [ProtoMember(6)] public int JianChaType;
    [ProtoMember(7)] public int ZhuanFa;
    [ProtoMember(8)] public int StartDay;
    [ProtoMember(9)] public string OpenID = "";
    [ProtoMember(10)] public int ShowType;
    [ProtoMember(11)] public int MinZhuanSheng;
    [ProtoMember(12)] public int MinLevel;
    [ProtoMember(13), TimeFormat(TimeFormat.TimeOfDay)] public string Times = "";
    [ProtoMember(14)] public string OnlineNotice = "";
    [ProtoMember(15)] public string Text = "";
    [ProtoMember(16)] public int Sort;
    [ProtoMember(17)] public int ButtonType; // 0: none, 1: opens a window, 2: starts auto-travel
    [ProtoMember(18)] public string ButtonText = "";
    [ProtoMember(19)] public string LinkID = ""; // the panel
    [ProtoMember(20)] public string MapCode = ""; // "map,x,y"
    [ProtoMember(21)] public string HotExtended = "";
}

public sealed class ListBroadcastInfosVO : ProtBufList<BroadcastInfosVO>;
