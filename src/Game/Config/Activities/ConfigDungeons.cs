namespace Dawnmere.Game;

/// <summary>Further maps that auto-fight treats as dungeons, besides those in the dungeon table.</summary>
public static class ConfigDungeons
{
    private static readonly Table<Data> Maps = new();

    public static Data? GetData(int id) => Maps.Find(id);

    [Table("Dungeons", "Data")]
    public sealed class Data : XmlRow
    {
        [Column, ForeignKey("Settings")] public int ID; // map code
    }
}
