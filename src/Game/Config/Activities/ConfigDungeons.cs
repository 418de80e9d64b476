namespace Dawnmere.Game;

/// <summary>Maps that automatic play treats as dungeons besides those of the dungeon table.</summary>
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
