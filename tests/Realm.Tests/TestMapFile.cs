using System.IO.Compression;

namespace Dawnmere.Realms.Tests;

/// <summary>The map file that most tests use: small maps, a few monsters, items and quests. The folder MapFile contains its
/// tables.</summary>
internal static class TestMapFile
{
    private static readonly string Folder = Path.Combine(AppContext.BaseDirectory, "MapFile");

    /// <summary>Creates a map file in the temporary folder. The caller deletes it.</summary>
    /// <param name="featureLevel">The level from which the wheel, medals and envelopes can be used.</param>
    /// <param name="hasQuestPlants">Adds two plants that are visible only during quest 1104.</param>
    public static string Create(int featureLevel = 0, bool hasQuestPlants = false)
    {
        var file = Path.GetTempFileName();
        using (var archive = new ZipArchive(File.Create(file), ZipArchiveMode.Create))
        {
            foreach (var source in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
                archive.CreateEntryFromFile(source, Path.GetRelativePath(Folder, source).Replace('\\', '/'));
        }
        if (featureLevel > 0) Change(file, "tables/SystemOpen.xml", "\"0,0\"", $"\"0,{featureLevel}\"");
        if (hasQuestPlants)
            Change(file, "maps/1.xml", "</Monsters>",
                $"""<Monster Code="{QuestPlant}" X="3350" Y="1350" Num="2" Radius="100" ForQuest="1"/></Monsters>""");
        return file;
    }

    /// <summary>Replaces a text in one of the tables or maps.</summary>
    public static void Change(string file, string entryName, string oldText, string newText)
    {
        using var archive = ZipFile.Open(file, ZipArchiveMode.Update);
        var entry = archive.GetEntry(entryName)!;
        string text;
        using (var reader = new StreamReader(entry.Open())) text = reader.ReadToEnd();
        entry.Delete();
        using var writer = new StreamWriter(archive.CreateEntry(entryName).Open());
        writer.Write(text.Replace(oldText, newText, StringComparison.Ordinal));
    }
}
