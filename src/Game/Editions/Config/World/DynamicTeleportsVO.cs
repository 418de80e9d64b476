using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A gate that can open and close during play.</summary>
[ProtoContract, Table("DynamicTeleports", "DynamicTeleports")]
public sealed class DynamicTeleportsVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int MapID;
    [ProtoMember(3)] public int Key;
    [ProtoMember(4), Column("IsNotShow")] public int NotShow;
    [ProtoMember(5)] public string HotExtended = "";

    /// <summary>Whether the gate is open.</summary>
    public bool TeleportActive;

    protected internal override void Complete() => TeleportActive = NotShow == 0;
}

public sealed class ListDynamicTeleportsVO : ProtBufList<DynamicTeleportsVO>;
