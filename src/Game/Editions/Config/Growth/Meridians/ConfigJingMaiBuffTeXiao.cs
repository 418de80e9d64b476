/*
 * Links a skill and a buff to visual effects, one row per link. The config class adds no logic of
 * its own: its list, dictionary and lookup all pass straight through to the ListTable base.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>Visual effect of a skill buff from the meridians.</summary>
[ProtoContract, Table("JingMaiBuffTeXiao", "SkillID")]
public sealed class JingMaiBuffTeXiaoVO : XmlRow
{
    /// <summary>
    /// These numbers identify the fields in serialized data, so keep them when you rename or
    /// reorder fields.
    /// </summary>
    [ProtoMember(1)] public int ID;
    [ProtoMember(2), ForeignKey("Magics")] public int SkillID;
    [ProtoMember(3), ForeignKey("Buffer")] public int BuffID;
    [ProtoMember(4), ForeignKey("Decorations")] public int TeXiaoID;
    [ProtoMember(5)] public int UITeXiaoID;
    [ProtoMember(6)] public string HotExtended = "";
}

public sealed class ListJingMaiBuffTeXiaoVO : ProtBufList<JingMaiBuffTeXiaoVO>;

/// <summary>Visual effects of buffs from the meridians.</summary>
public sealed class ConfigJingMaiBuffTeXiao : ListTable<ConfigJingMaiBuffTeXiao, JingMaiBuffTeXiaoVO>
{
    /// <summary>
    /// May be null, so check it before enumerating.
    /// </summary>
    public List<JingMaiBuffTeXiaoVO>? ListJingMaiBuffTeXiaoVOCfg => Rows;

    public Dictionary<int, JingMaiBuffTeXiaoVO> DictJingMaiBuffTeXiaoVOCfg => RowsById;

    public JingMaiBuffTeXiaoVO? GetJingMaiBuffTeXiaoVODataById(int id) => Find(id);
}
