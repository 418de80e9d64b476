using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>An equipment slot of a mount.</summary>
[ProtoContract, Table("ZuoQiBuWei", "ZuoQi")]
public sealed class ZuoQiBuWeiVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int BuWeiCategoriy; // category of items that fit
    [ProtoMember(3)] public string BuWeiName = "";
    [ProtoMember(4)] public string StrBg = "";
    [ProtoMember(5)] public int OpenID; // game function that unlocks the slot
    [ProtoMember(6)] public string HotExtended = "";
}

public sealed class ListZuoQiBuWeiVO : ProtBufList<ZuoQiBuWeiVO>;

/// <summary>Equipment slots of mounts, by item category.</summary>
public sealed class ConfigZuoQiBuWei : ListTable<ConfigZuoQiBuWei, ZuoQiBuWeiVO>
{
    public List<ZuoQiBuWeiVO>? ListZuoQiBuWeiVOCfg => Rows;

    public Dictionary<int, ZuoQiBuWeiVO> DictZuoQiBuWeiVOCfg => RowsById;

    public ZuoQiBuWeiVO? GetZuoQiBuWeiVODataById(int id) => Find(id);

    public string GetNameByCategery(int category) => OfCategory(category)?.BuWeiName ?? "";

    public bool GetIsOpenByCategery(int category) => OfCategory(category) is { } part && GongnengYugaoMgr.IsGongNengOpened(part.OpenID);

    /// <summary>Returns the slot's index, starting at 0, or -2 if the category has no slot.</summary>
    public int GetIndexByCategery(int category) => (OfCategory(category)?.ID ?? -1) - 1;

    public List<string> GetNameList() => Rows?.ConvertAll(static part => part.BuWeiName) ?? [];

    private ZuoQiBuWeiVO? OfCategory(int category) => Rows?.Find(part => part.BuWeiCategoriy == category);
}
