using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Rarity of a treasure.</summary>
[ProtoContract, Table("BaoKu/MiBaoXiYouDu", "MiBaoXiYouDu")]
public sealed class MiBaoXiYouDuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), Tuple("chance,rarity", IsList = true)] public string SuiJiGaiLv = "";
    [ProtoMember(3)] public string HotExtended = "";

    /// <summary>Rarity by chance. Of equal chances the first counts.</summary>
    public Dictionary<int, int> SuiJiGaiLvDic => field ??= CellParser.ParsePairs(SuiJiGaiLv);
}

public sealed class ListMiBaoXiYouDuVO : ProtBufList<MiBaoXiYouDuVO>;
