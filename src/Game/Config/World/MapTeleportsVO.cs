using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A gate from one map to another, for route planning.</summary>
[ProtoContract, Table("MapTeleports", "Teleport")]
public sealed class MapTeleportsVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(3), ForeignKey("Settings")] public int To;
    [ProtoMember(4)] public int ToX;
    [ProtoMember(5)] public int ToY;
    [ProtoMember(6)] public int X;
    [ProtoMember(7)] public int Y;
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListMapTeleportsVO : ProtBufList<MapTeleportsVO>;
