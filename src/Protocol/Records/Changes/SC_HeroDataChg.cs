using ProtoBuf;

namespace Server.Data;

/// <summary>Changed values of a companion, by the keys of <see cref="HeroFieldsConsts"/>.</summary>
[ProtoContract]
public partial class SC_HeroDataChg
{
    [ProtoMember(1)] public int OwneRid;
    [ProtoMember(2)] public Dictionary<int, long> intMemberDict = [];
    [ProtoMember(3)] public Dictionary<int, string> stringMemberDict = [];
}
