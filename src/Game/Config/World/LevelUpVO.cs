namespace Dawnmere.Game;

/// <summary>The experience of one level.</summary>
[Table("LevelUp", "Experience", Key = "Level", Ascends = "Level")]
public sealed class LevelUpVO : XmlRow
{
    [Column] public int Level;
    [Column] public long Value;
    [Column] public string HotExtended = "";
}
