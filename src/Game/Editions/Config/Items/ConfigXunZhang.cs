/*
 * Holds the achievement medals, keyed and sorted by level, so the id in the lookups is a level.
 * GetMaxVo depends on that sorting.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A medal for achievements.</summary>
[ProtoContract, Table("XunZhang/XunZhang", "XunZhang", Key = "Level", SortedColumns = "Level")]
public sealed class XunZhangVO : XmlRow
{
    [ProtoMember(1)] public int Level;
    [ProtoMember(2), ForeignKey("Goods")] public int GoodsID;
    [ProtoMember(3)] public int Achievement; // required achievement points
    [ProtoMember(4)] public string Attribute = "";
    [ProtoMember(5)] public string ModelRes = "";
    [ProtoMember(6)] public string NameRes = "";
    [ProtoMember(7)] public string DecZiYuan = "";
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListXunZhangVO : ProtBufList<XunZhangVO>;

/// <summary>Medals by level.</summary>
public sealed class ConfigXunZhang : ListTable<ConfigXunZhang, XunZhangVO>
{
    public List<XunZhangVO>? ListXunZhangVOCfg => Rows;

    public Dictionary<int, XunZhangVO> DictXunZhangVOCfg => RowsById;

    public XunZhangVO? GetXunZhangVODataById(int id) => Find(id);

    /// <summary>Returns the highest medal, or an empty row if there is none.</summary>
    public XunZhangVO GetMaxVo()
    {
        // The last row is the highest because of the sorting by Level. Null or empty Rows fail the
        // pattern and go on to the log.
        if (Rows is [.., var last])
            return last;
        OBDebug.Log("勋章表有错误");
        // Callers need no null check, but this row has Level 0 and is a new object that is not in
        // the table.
        return new XunZhangVO();
    }
}
