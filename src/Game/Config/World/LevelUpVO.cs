namespace Dawnmere.Game;

/// <summary>The experience of one level.</summary>
public sealed class LevelUpVO : XmlRow
{
    [Column] public int Level;
    [Column] public long Value;
    [Column] public string HotExtended = "";
}
