using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Those values of a dragon guardian that have changed.</summary>
[ProtoContract]
public partial class SC_DGDataChg
{
    [ProtoMember(1)] public Dictionary<int, long> intMemberDict = [];
    [ProtoMember(2)] public Dictionary<int, string> stringMemberDict = [];
}

/// <summary>Those values of a marriage that have changed.</summary>
[ProtoContract]
public partial class SC_MarryDataChg
{
    [ProtoMember(1)] public int OwneRid;
    [ProtoMember(2)] public Dictionary<int, long> intMemberDict = [];
    [ProtoMember(3)] public Dictionary<int, string> strMemberDict = [];
}

/// <summary>Those daily counters of a role that have changed.</summary>
[ProtoContract]
public partial class SC_RCDataChg
{
    [ProtoMember(1)] public int OwneRid;
    [ProtoMember(2)] public Dictionary<int, int> intMemberDict = [];
}
