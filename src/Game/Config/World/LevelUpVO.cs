/*
 * Pairs a level with its experience value; both are declared non-negative, and the rows sorted by
 * level.
 */
namespace Dawnmere.Game;

/// <summary>Experience required for one level.</summary>
[Table("LevelUp", "Experience", Key = "Level", SortedColumns = "Level")]
public sealed class LevelUpVO : XmlRow
{
    [Column, Range(0)] public int Level;
    [Column, Range(0)] public long Value;
    [Column] public string HotExtended = "";
}
