namespace Dawnmere.Game;

/// <summary>A fashion item in the form that scripts list it.</summary>
public sealed class FashionVo : XmlRow
{
    [Column] public int ID;
    [Column] public int Tab;
    [Column] public int Item;
    [Column] public int Title;
    [Column] public string Text = "";
    [Column] public int Type;
    [Column] public string Time = "";
    [Column] public int Notice;
    [Column] public int Sort;
    [Column] public int Multiple;
    [Column] public int Show;
}
