/*
 * Describes random encounters and finds them by their own ID or by the quest that belongs to them.
 * ListTable supplies the rows and the index by ID; the index by quest comes from the same rows
 * through QiYuTasksID. ProtoBuf identifies the fields by their member numbers, so a number must
 * stay with its field.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A random encounter: its trigger, quest and rewards.</summary>
[ProtoContract, Table("QiYuInFo/QiYuInfo", "QiYuInfo")]
public sealed class QiYuInfoVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public string Name = "";
    [ProtoMember(3)] public string QiYuLevel = "";
    [ProtoMember(4)] public int ZhanLi;
    [ProtoMember(5)] public string ChengJiu = "";
    [ProtoMember(6)] public int RenWuID;
    [ProtoMember(7)] public int KaiFuDay;
    [ProtoMember(8)] public int ChuangJiaoDay;
    [ProtoMember(9)] public int QiYuType;
    [ProtoMember(10)] public string QiYuCanShu1 = "";
    [ProtoMember(11)] public string QiYuCanShu2 = "";
    [ProtoMember(12)] public int ChuFaGaiLv;
    [ProtoMember(13)] public int ChuFaCD;
    /// <summary>
    /// Key of QiYuInfoVODicByTaskKey. It should be unique: an earlier row with the same quest
    /// cannot be found by quest.
    /// </summary>
    [ProtoMember(14)] public int QiYuTasksID; // quest of the encounter
    [ProtoMember(15)] public string QiYuMiaoShu = "";
    [ProtoMember(16)] public string QiYuMuBiao = "";
    [ProtoMember(17)] public string QiYuAwrad = "";
    [ProtoMember(18)] public string MiJuanAwrad = "";
    [ProtoMember(19)] public string HotExtended = "";
}

public sealed class ListQiYuInfoVO : ProtBufList<QiYuInfoVO>;

/// <summary>Random encounters, also by quest.</summary>
public sealed class ConfigQiYuInfo : ListTable<ConfigQiYuInfo, QiYuInfoVO>
{
    public List<QiYuInfoVO>? ListQiYuInfoVOCfg => Rows;

    public Dictionary<int, QiYuInfoVO> DictQiYuInfoVOCfg => RowsById;

    public QiYuInfoVO? GetQiYuInfoVODataById(int id) => Find(id);

    /// <summary>Random encounters by quest ID. Of several with the same quest the last counts.</summary>
    public Dictionary<int, QiYuInfoVO> QiYuInfoVODicByTaskKey => Table.IndexByLast(static row => row.QiYuTasksID);

    /// <summary>
    /// Logs an error if no encounter has the quest, so use QiYuInfoVODicByTaskKey to merely test
    /// whether a quest belongs to one. If encounters 1 and 2 both have quest 50 and 2 comes later,
    /// 50 returns encounter 2.
    /// </summary>
    public QiYuInfoVO? GetQiYuInfoVODataByTaskId(int taskId)
    {
        if (QiYuInfoVODicByTaskKey.TryGetValue(taskId, out var row))
            return row;
        OBDebug.LogError("GetQiYuInfoVODataByTaskId() 有误! id " + taskId);
        return null;
    }
}
