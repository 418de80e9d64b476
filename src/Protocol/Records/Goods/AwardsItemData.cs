using ProtoBuf;

namespace Server.Data;

/// <summary>An item of a reward, with the occupation and sex for which it is meant.</summary>
[ProtoContract]
public class AwardsItemData
{
    [ProtoMember(1)] public int Occupation;
    [ProtoMember(2)] public int GoodsID;
    [ProtoMember(3)] public int GoodsNum;
    [ProtoMember(4)] public int Binding;
    [ProtoMember(5)] public int Level;
    [ProtoMember(6)] public int Quality;
    [ProtoMember(7)] public int EndTime;
    [ProtoMember(8)] public int BornIndex;
    [ProtoMember(9)] public int RoleSex;
    [ProtoMember(10)] public int AppendLev;
    [ProtoMember(11)] public int IsHaveLuckyProp;
    [ProtoMember(12)] public int ExcellencePorpValue;
    [ProtoMember(13)] public List<ExAttrData>? ExcellenceList;
}
