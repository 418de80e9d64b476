using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>How rare a treasure turns out.</summary>
[ProtoContract, Table("BaoKu/MiBaoXiYouDu", "MiBaoXiYouDu")]
public sealed class MiBaoXiYouDuVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string SuiJiGaiLv = ""; // "chance,rarity" joined by |
    [ProtoMember(3)] public string HotExtended = "";

    private Dictionary<int, int>? _chances;

    /// <summary>Chance to rarity; of equal chances the first counts.</summary>
    public Dictionary<int, int> SuiJiGaiLvDic
    {
        get
        {
            if (_chances != null)
                return _chances;
            _chances = [];
            foreach (var pair in SuiJiGaiLv.Split('|'))
                if (pair.Split(',') is [var chance, var rarity, ..])
                    _chances.TryAdd(ConvertExt.SafeConvertToInt32(chance), ConvertExt.SafeConvertToInt32(rarity));
            return _chances;
        }
    }
}

/// <summary>The list file of <see cref="MiBaoXiYouDuVO"/>.</summary>
public sealed class ListMiBaoXiYouDuVO : ProtBufList<MiBaoXiYouDuVO>;
