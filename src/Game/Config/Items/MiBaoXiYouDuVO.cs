using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>How rare a treasure turns out.</summary>
[ProtoContract, Table("BaoKu/MiBaoXiYouDu", "MiBaoXiYouDu")]
public sealed class MiBaoXiYouDuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), Tuple("chance,rarity", Many = true)] public string SuiJiGaiLv = "";
    [ProtoMember(3)] public string HotExtended = "";

    /// <summary>Chance to rarity; of equal chances the first counts.</summary>
    public Dictionary<int, int> SuiJiGaiLvDic => field ??= CellParser.Pairs(SuiJiGaiLv);
}

/// <summary>The list file of <see cref="MiBaoXiYouDuVO"/>.</summary>
public sealed class ListMiBaoXiYouDuVO : ProtBufList<MiBaoXiYouDuVO>;
