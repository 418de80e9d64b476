using System.Globalization;
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Where an item can be used. A forbidden map outweighs an allowed one. If no map is listed as allowed, all others are.</summary>
[ProtoContract, Table("GoodsUseLimit", "GoodsUseLimit", Key = "GoodsID")]
public sealed class GoodsUseLimitVO : XmlRow
{
    [ProtoMember(1), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(2), Range(0)] public string AllowMapTypes = "";
    [ProtoMember(3), Range(1), ForeignKey("Settings")] public string AllowMapIDs = "";
    [ProtoMember(4), Range(0)] public string DenialMapTypes = "";
    [ProtoMember(5), Range(1), ForeignKey("Settings")] public string DenialMapIDs = "";
    [ProtoMember(6), ForeignKey("MessageText")] public int DenialTextID; // message text if the item cannot be used
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListGoodsUseLimitVO : ProtBufList<GoodsUseLimitVO>;

/// <summary>Where items can be used.</summary>
public sealed class ConfigGoodsUseLimit : ListTable<ConfigGoodsUseLimit, GoodsUseLimitVO>
{
    public List<GoodsUseLimitVO>? ListGoodsUseLimitVOCfg => Rows;

    public Dictionary<int, GoodsUseLimitVO> DictGoodsUseLimitVOCfg => RowsById;

    public GoodsUseLimitVO? GetGoodsUseLimitVODataById(int id) => RowsById.GetValueOrDefault(id);

    /// <summary>Whether the item can be used on the map. If not, shows a message to the player.</summary>
    public static bool IsValid(int goodsID, int mapID, int mapType)
    {
        if (Allows(goodsID, mapID, mapType))
            return true;
        Super.HintMainText(Instance.GetGoodsUseLimitVODataById(goodsID)!.DenialTextID);
        return false;
    }

    internal static bool Allows(int goodsID, int mapID, int mapType) => Instance.GetGoodsUseLimitVODataById(goodsID) is not { } row
        || !ContainsNumber(row.DenialMapTypes, mapType) && !ContainsNumber(row.DenialMapIDs, mapID)
        && (row.AllowMapTypes.Length + row.AllowMapIDs.Length == 0 || ContainsNumber(row.AllowMapTypes, mapType)
        || ContainsNumber(row.AllowMapIDs, mapID));

    /// <summary>Searches the text without allocating, because auto-travel calls it in each frame.</summary>
    private static bool ContainsNumber(string cell, int number)
    {
        foreach (var part in cell.AsSpan().Split(','))
            if (int.TryParse(cell.AsSpan(part), CultureInfo.InvariantCulture, out var one) && one == number) return true;
        return false;
    }
}
