using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A treasure raid on one map. The table has three variants: for the own server, between servers, and for the war zone.</summary>
[ProtoContract(IgnoreUnknownSubTypes = true)]
public abstract class DuoBaoQiBinRow : XmlRow
{
    [ProtoMember(1), ForeignKey("Settings")] public int MapCode;
    [ProtoMember(2), TimeFormat(TimeFormat.WeekDays)] public string ApplyWeek = "";
    [ProtoMember(3), TimeFormat(TimeFormat.TimeOfDay)] public string TimePoints = "";
    [ProtoMember(4)] public int PrepareSecs; // from the start of the raid
    [ProtoMember(5)] public int FightingSecs; // after the preparation
    [ProtoMember(6)] public int ClearRolesSecs;
    [ProtoMember(7)] public int PointsMaxNum;
    [ProtoMember(8)] public int BossID;
    [ProtoMember(9)] public string BossPox = "";
    [ProtoMember(10)] public string TuPian = "";
    [ProtoMember(11)] public string ShuoMing1 = "";
    [ProtoMember(12)] public string ShuoMing2 = "";
    [ProtoMember(13)] public string ShuoMing3 = "";
    [ProtoMember(14)] public int KaiQiDay;
    [ProtoMember(15)] public int AwardTime;
    [ProtoMember(16)] public int JingYanAward;
    [ProtoMember(17)] public string GoodsOne = "";
    [ProtoMember(18)] public int BUFFicon;
    [ProtoMember(19)] public int ChengHao;
    [ProtoMember(20)] public string XianShiWeek = "";
    [ProtoMember(21)] public string HotExtended = "";
}

/// <summary>A treasure raid on the player's own server.</summary>
[ProtoContract, Table("DuoBaoQiBing/DuoBaoQiBin", "DuoBaoQiBin", Key = "MapCode")]
public sealed class DuoBaoQiBinVO : DuoBaoQiBinRow;

/// <summary>A treasure raid between servers.</summary>
[ProtoContract, Table("DuoBaoQiBing/Kf_DuoBaoQiBin", "Kf_DuoBaoQiBin", Key = "MapCode")]
public sealed class KfDuoBaoQiBinVO : DuoBaoQiBinRow
{
    public DuoBaoQiBinVO ConvertToDuoBaoQiBinVO() => ConvertTo<DuoBaoQiBinVO>();
}

/// <summary>A treasure raid in the war zone.</summary>
[ProtoContract, Table("DuoBaoQiBing/ZW_DuoBaoQiBin", "Kf_DuoBaoQiBin", Key = "MapCode")]
public sealed class ZWDuoBaoQiBinVO : DuoBaoQiBinRow
{
    public DuoBaoQiBinVO ConvertToDuoBaoQiBinVO() => ConvertTo<DuoBaoQiBinVO>();
}

public sealed class ListDuoBaoQiBinVO : ProtBufList<DuoBaoQiBinVO>;

public sealed class ListKfDuoBaoQiBinVO : ProtBufList<KfDuoBaoQiBinVO>;

public sealed class ListZWDuoBaoQiBinVO : ProtBufList<ZWDuoBaoQiBinVO>;

/// <summary>The treasure raids of the active variant.</summary>
public sealed class ConfigDuoBaoQiBin : ListTable<ConfigDuoBaoQiBin, DuoBaoQiBinVO>
{
    public List<DuoBaoQiBinVO>? ListDuoBaoQiBinVOCfg => Rows;

    public Dictionary<int, DuoBaoQiBinVO> DictDuoBaoQiBinVOCfg => RowsById;

    public DuoBaoQiBinVO? GetDuoBaoQiBinVODataById(int id) => Find(id);

    public List<DuoBaoQiBinVO>? GetListDuoBaoQiBinVOCfg() => Choose<Func<List<DuoBaoQiBinVO>?>>(
        static () => ConfigZWDuoBaoQiBin.Instance.ConvertedRows, static () => ConfigKfDuoBaoQiBin.Instance.ConvertedRows, () => Rows)();

    public DuoBaoQiBinVO? GetDuoBaoQiBinVOById(int mapCode) => Choose<Func<int, DuoBaoQiBinVO?>>(
        static id => ConfigZWDuoBaoQiBin.Instance.GetZWDuoBaoQiBinVODataById(id)?.ConvertToDuoBaoQiBinVO(), static id =>
            ConfigKfDuoBaoQiBin.Instance.GetKfDuoBaoQiBinVODataById(id)?.ConvertToDuoBaoQiBinVO(), GetDuoBaoQiBinVODataById)(mapCode);

    /// <summary>Selects the active variant. All tables of the raid use the same one.</summary>
    internal static T Choose<T>(T warZone, T betweenServers, T own) =>
        CrossServerTables.Choose(GongNengIDs.ZWDuoBaoQiBing, warZone, GongNengIDs.KFDuoBaoQiBing, betweenServers, own);
}

/// <summary>Base class for the variants that are not for the player's own server.</summary>
public abstract class RaidVariant<T, TRow, TOwn> : ListTable<T, TRow>
    where T : RaidVariant<T, TRow, TOwn>, new()
    where TRow : XmlRow, new()
    where TOwn : XmlRow, new()
{
    /// <summary>The rows, converted to the row class of the own server.</summary>
    internal List<TOwn> ConvertedRows => Table.GetDerived(static rows => rows.ConvertAll(static row => row.ConvertTo<TOwn>()));
}

/// <summary>Treasure raids between servers.</summary>
public sealed class ConfigKfDuoBaoQiBin : RaidVariant<ConfigKfDuoBaoQiBin, KfDuoBaoQiBinVO, DuoBaoQiBinVO>
{
    public List<KfDuoBaoQiBinVO>? ListKfDuoBaoQiBinVOCfg => Rows;

    public Dictionary<int, KfDuoBaoQiBinVO> DictKfDuoBaoQiBinVOCfg => RowsById;

    public KfDuoBaoQiBinVO? GetKfDuoBaoQiBinVODataById(int id) => Find(id);
}

/// <summary>Treasure raids in the war zone.</summary>
public sealed class ConfigZWDuoBaoQiBin : RaidVariant<ConfigZWDuoBaoQiBin, ZWDuoBaoQiBinVO, DuoBaoQiBinVO>
{
    public List<ZWDuoBaoQiBinVO>? ListZWDuoBaoQiBinVOCfg => Rows;

    public Dictionary<int, ZWDuoBaoQiBinVO> DictZWDuoBaoQiBinVOCfg => RowsById;

    public ZWDuoBaoQiBinVO? GetZWDuoBaoQiBinVODataById(int id) => Find(id);
}
