using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A message text with its number.</summary>
[ProtoContract, Table("MessageText", "MessageText")]
public sealed class MessageTextVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Icon = "";
    [ProtoMember(3)] public int X;
    [ProtoMember(4)] public int Y;
    [ProtoMember(5)] public string back = "";
    [ProtoMember(6)] public string Text = "";
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListMessageTextVO : ProtBufList<MessageTextVO>;
