using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>One step in the growth of a hero.</summary>
[ProtoContract, Table("FaShen/FaShenStarInfo", "FaShenStarInfo")]
public sealed class FaShenStarInfoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int FaShenType;
    [ProtoMember(3)] public string FaShenName = "";
    [ProtoMember(4)] public int Level;
    [ProtoMember(5)] public int StarLevel; // 1 to 10 within the level
    [ProtoMember(6)] public int StarNeedJinBi;
    [ProtoMember(7)] public string Property = "";
    [ProtoMember(8)] public string HeTiJi = ""; // skills cast together with the owner, by occupation
    [ProtoMember(9)] public string FaShenSkill = "";
    [ProtoMember(10)] public string FaShenTou = ""; // "occupation,sex" of the look
    [ProtoMember(11)] public string FaShenMoXing = "";
    [ProtoMember(12)] public string FaShenBeiShi = "";
    [ProtoMember(13)] public string HotExtended = "";
}

/// <summary>The list file of <see cref="FaShenStarInfoVO"/>.</summary>
public sealed class ListFaShenStarInfoVO : ProtBufList<FaShenStarInfoVO>;
