namespace Dawnmere.Game;

/// <summary>A clickable phrase in chat messages.</summary>
[Table("FunctionWord", "Item")]
public sealed class FunctionWordVO : XmlRow
{
    [Column] public int ID;
    [Column] public int Type;
    [Column] public string Note = "";
    [Column] public string Text = "";
    [Column] public string Word = "";
    [Column] public int LinkID;
    [Column] public string CMD = "";
    [Column] public int ShowType;
    [Column] public string HotExtended = "";
}
