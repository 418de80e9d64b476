using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A type of red notification dot.</summary>
[ProtoContract, Table("ActivityTipTypes", "Tip", MayBeEmpty = true)]
public sealed class ActivityTipTypesVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int ParentID;
    [ProtoMember(3)] public int Type;
    [ProtoMember(4)] public string Name = "";
    [ProtoMember(5)] public string Tag = "";
    [ProtoMember(6)] public string Desc = "";
    [ProtoMember(7)] public int FunID; // the function that must be open; 0: none
    [ProtoMember(8)] public string HotExtended = "";
}

public sealed class ListActivityTipTypesVO : ProtBufList<ActivityTipTypesVO>;

/// <summary>Maps red notification dots to the game functions they belong to.</summary>
public sealed class ConfigActivityTipTypes : ListTable<ConfigActivityTipTypes, ActivityTipTypesVO>
{
    public List<ActivityTipTypesVO>? ListActivityTipTypesVOCfg => Rows;

    public Dictionary<int, ActivityTipTypesVO> DictActivityTipTypesVOCfg => RowsById;

    public ActivityTipTypesVO? GetActivityTipTypesVODataById(int id) => RowsById.GetValueOrDefault(id);

    /// <summary>Whether the dot's function is open. Also true for dots without a function.</summary>
    public static bool IsSystemOpen(int id) =>
        Instance.GetActivityTipTypesVODataById(id) is not { FunID: > 0 } row || GongnengYugaoMgr.IsGongNengOpened(row.FunID);
}
