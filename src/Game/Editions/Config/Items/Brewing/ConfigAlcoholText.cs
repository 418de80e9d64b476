/*
 * Picks a description for a wine's strength by testing the value against the range text of each
 * row. The range text is also the string key of the table.
 */
using ProtoBuf;

namespace Dawnmere.Game;

/// <summary>A text that describes wines within a range of strengths.</summary>
[ProtoContract, Table("NiangJiu/AlcoholText", "AlcoholText", Key = "Alcoholratio")]
public sealed class AlcoholTextVO : XmlRow
{
    [ProtoMember(1)] public string Alcoholratio = ""; // range "from,to"; any other text fits all strengths
    [ProtoMember(2)] public string Text = "";
    [ProtoMember(3), ForeignKey("Decorations")] public int Decoration;
    [ProtoMember(4)] public string HotExtended = "";
}

public sealed class ListAlcoholTextVO : ProtBufList<AlcoholTextVO>;

/// <summary>Descriptions of wines.</summary>
public sealed class ConfigAlcoholText : ListTable<ConfigAlcoholText, AlcoholTextVO, string>
{
    public List<AlcoholTextVO>? ListAlcoholTextVOCfg => Rows;

    public Dictionary<string, AlcoholTextVO> DictAlcoholTextVOCfg => RowsById;

    public AlcoholTextVO? GetAlcoholTextVODataById(string id) => Find(id);

    public string? GetTextByRatio(float value)
    {
        // The first match wins and both ends are inclusive: with "0,10" before "10,20", 10 gets
        // the first text. A row that fits everything hides the rows after it. The casts round the
        // bounds like the value; otherwise 0.1f would exceed an upper bound of 0.1.
        var row = Rows?.Find(row => row.Alcoholratio.Split(',') is not [var from, var to] || value >= (float)CellParser.ParseDouble(from)
            && value <= (float)CellParser.ParseDouble(to));
        if (row == null)
            OBDebug.Log(FormattableString.Invariant($"配置错误， + {value}"));
        return row?.Text;
    }
}
