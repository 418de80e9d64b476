using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A chest that players carry in the treasure raid.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public abstract class DBQiBinBaoXiangRow : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Type; // 1 to 3
    [ProtoMember(3), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(4)] public string BaoXiangPoy = "";
    [ProtoMember(5)] public string BaoXiangAward = "";
    [ProtoMember(6)] public int GuaiWuID;
    [ProtoMember(7)] public string HotExtended = "";
}

/// <summary>A chest of the raid on the player's own server.</summary>
[ProtoContract, Table("DuoBaoQiBing/DB_QiBinBaoXiang", "DB_QiBinBaoXiang")]
public sealed class DBQiBinBaoXiangVO : DBQiBinBaoXiangRow;

/// <summary>A chest of the raid between servers.</summary>
[ProtoContract, Table("DuoBaoQiBing/Kf_DB_QiBinBaoXiang", "Kf_DB_QiBinBaoXiang")]
public sealed class KfDBQiBinBaoXiangVO : DBQiBinBaoXiangRow
{
    public DBQiBinBaoXiangVO ConvertToDBQiBinBaoXiangVO() => ConvertTo<DBQiBinBaoXiangVO>();
}

/// <summary>A chest of the raid in the war zone.</summary>
[ProtoContract, Table("DuoBaoQiBing/ZW_DB_QiBinBaoXiang", "Kf_DB_QiBinBaoXiang")]
public sealed class ZWDBQiBinBaoXiangVO : DBQiBinBaoXiangRow
{
    public DBQiBinBaoXiangVO ConvertToDBQiBinBaoXiangVO() => ConvertTo<DBQiBinBaoXiangVO>();
}

public sealed class ListDBQiBinBaoXiangVO : ProtBufList<DBQiBinBaoXiangVO>;

public sealed class ListKfDBQiBinBaoXiangVO : ProtBufList<KfDBQiBinBaoXiangVO>;

public sealed class ListZWDBQiBinBaoXiangVO : ProtBufList<ZWDBQiBinBaoXiangVO>;

/// <summary>Number of chests of one type that a player carries, shown above his head.</summary>
public sealed class HeadBoxData
{
    public int id; // item ID of the first chest of the type
    public int type;
    public int count;
}

/// <summary>Chests of the active treasure raid. The first row is the large chest.</summary>
public sealed class ConfigDBQiBinBaoXiang : ListTable<ConfigDBQiBinBaoXiang, DBQiBinBaoXiangVO>
{
    public List<DBQiBinBaoXiangVO>? ListDBQiBinBaoXiangVOCfg => Rows;

    public Dictionary<int, DBQiBinBaoXiangVO> DictDBQiBinBaoXiangVOCfg => RowsById;

    public DBQiBinBaoXiangVO? GetDBQiBinBaoXiangVODataById(int id) => Find(id);

    public List<DBQiBinBaoXiangVO>? GetListDBQiBinBaoXiangVOCfg() => ConfigDuoBaoQiBin.Choose<Func<List<DBQiBinBaoXiangVO>?>>(
        static () => ConfigZWDBQiBinBaoXiang.Instance.ConvertedRows, static () => ConfigKfDBQiBinBaoXiang.Instance.ConvertedRows, () =>
            Rows)();

    public DBQiBinBaoXiangVO? GetDBQiBinBaoXiangVOById(int id) => ConfigDuoBaoQiBin.Choose<Func<int, DBQiBinBaoXiangVO?>>(
        static id => ConfigZWDBQiBinBaoXiang.Instance.GetZWDBQiBinBaoXiangVODataById(id)?.ConvertToDBQiBinBaoXiangVO(), static id =>
            ConfigKfDBQiBinBaoXiang.Instance.GetKfDBQiBinBaoXiangVODataById(id)?.ConvertToDBQiBinBaoXiangVO(),
                GetDBQiBinBaoXiangVODataById)(id);

    /// <summary>Counts the chests by type, the highest type first.</summary>
    public List<HeadBoxData> GetHeadBoxData(List<int>? ids) =>
    [
        .. (ids ?? []).Select(GetDBQiBinBaoXiangVOById).OfType<DBQiBinBaoXiangVO>().GroupBy(static chest => chest.Type)
            .OrderByDescending(static type => type.Key)
            .Select(static type => new HeadBoxData { id = type.First().GoodsID, type = type.Key, count = type.Count() }),
    ];

    /// <summary>Returns the first chest of each type.</summary>
    public List<DBQiBinBaoXiangVO> GetDBQiBinBaoXiangForType() =>
        [.. (GetListDBQiBinBaoXiangVOCfg() ?? []).DistinctBy(static chest => chest.Type)];
}

/// <summary>Chests of the raid between servers.</summary>
public sealed class ConfigKfDBQiBinBaoXiang : RaidVariant<ConfigKfDBQiBinBaoXiang, KfDBQiBinBaoXiangVO, DBQiBinBaoXiangVO>
{
    public List<KfDBQiBinBaoXiangVO>? ListKfDBQiBinBaoXiangVOCfg => Rows;

    public Dictionary<int, KfDBQiBinBaoXiangVO> DictKfDBQiBinBaoXiangVOCfg => RowsById;

    public KfDBQiBinBaoXiangVO? GetKfDBQiBinBaoXiangVODataById(int id) => Find(id);
}

/// <summary>Chests of the raid in the war zone.</summary>
public sealed class ConfigZWDBQiBinBaoXiang : RaidVariant<ConfigZWDBQiBinBaoXiang, ZWDBQiBinBaoXiangVO, DBQiBinBaoXiangVO>
{
    public List<ZWDBQiBinBaoXiangVO>? ListZWDBQiBinBaoXiangVOCfg => Rows;

    public Dictionary<int, ZWDBQiBinBaoXiangVO> DictZWDBQiBinBaoXiangVOCfg => RowsById;

    public ZWDBQiBinBaoXiangVO? GetZWDBQiBinBaoXiangVODataById(int id) => Find(id);
}
