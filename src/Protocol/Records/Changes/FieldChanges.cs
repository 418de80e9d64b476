using ProtoBuf;

namespace Dawnmere.Protocol;

/// <summary>Changed values of a dragon guardian, by the keys of <see cref="DGFieldsConsts"/>.</summary>
[ProtoContract]
public partial class SC_DGDataChg
{
    [ProtoMember(1)] public Dictionary<int, long> intMemberDict = [];
    [ProtoMember(2)] public Dictionary<int, string> stringMemberDict = [];
}

/// <summary>Changed values of a marriage, by the keys of <see cref="MarryFieldsConsts"/>.</summary>
[ProtoContract]
public partial class SC_MarryDataChg
{
    [ProtoMember(1)] public int OwneRid;
    [ProtoMember(2)] public Dictionary<int, long> intMemberDict = [];
    [ProtoMember(3)] public Dictionary<int, string> strMemberDict = [];
}

/// <summary>Changed daily counters of a role, by the keys of <see cref="RCDataConsts"/>.</summary>
[ProtoContract]
public partial class SC_RCDataChg
{
    [ProtoMember(1)] public int OwneRid;
    [ProtoMember(2)] public Dictionary<int, int> intMemberDict = [];
}
