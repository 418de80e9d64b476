/*
 * Serves the monster waves of a dungeon as a list or by ID, and holds the progress of the activity
 * next to them. The progress is independent of the rows: no lookup here reads it.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A wave of monsters in a dungeon.</summary>
[ProtoContract, Table("CYHuangQuanWave", "Wave")]
public sealed class CYHuangQuanWaveVO : XmlRow
{
    [ProtoMember(1)] public int ID;
    [ProtoMember(2)] public int Wave;
    [ProtoMember(3)] public string Monsters = "";
    [ProtoMember(4)] public int GongGao;
    [ProtoMember(5)] public string GongGaoText = "";
    [ProtoMember(6)] public string WaveNeed = "";
    [ProtoMember(7)] public string HotExtended = "";
}

public sealed class ListCYHuangQuanWaveVO : ProtBufList<CYHuangQuanWaveVO>;

/// <summary>The waves of monsters, and the current one.</summary>
public sealed class ConfigCYHuangQuanWave : ListTable<ConfigCYHuangQuanWave, CYHuangQuanWaveVO>
{
    /// <summary>
    /// Both are 0 until a script assigns them, and nothing here checks them against the rows.
    /// </summary>
    public int ActivityState, CurrentWave; // set by scripts

    public List<CYHuangQuanWaveVO>? ListCYHuangQuanWaveVOCfg => Rows;

    public Dictionary<int, CYHuangQuanWaveVO> DictCYHuangQuanWaveVOCfg => RowsById;

    /// <summary>
    /// Expects the ID of a row. To find a wave by its number, search the list for Wave.
    /// </summary>
    public CYHuangQuanWaveVO? GetCYHuangQuanWaveVODataById(int id) => Find(id);
}
