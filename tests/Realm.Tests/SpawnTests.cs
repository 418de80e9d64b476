using System.IO.Compression;
using Dawnmere.Protocol;

namespace Dawnmere.Realms.Tests;

/// <summary>How those come into the world who live together.</summary>
public sealed class SpawnTests() : RealmFixture(world: MakeCamp())
{
    private const int Large = 12, Length = 120, Count = 6;

    /// <summary>Nobody strolls while no player looks: whoever came by saw them as they were born.</summary>
    [Fact]
    public void NobodyIsBornInAnother()
    {
        var anna = Playing("anna", out _);
        var places = new List<(double X, double Y)>();
        while (places.Count < Count)
            if (anna.Client.Wait((int)TCPGameServerCmds.CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { ExtensionID: Large } monster)
            {
                Assert.DoesNotContain(places, other => Math.Sqrt(Math.Pow(other.X - monster.PosX, 2) + Math.Pow(other.Y - monster.PosY, 2)) <= Length);
                places.Add((monster.PosX, monster.PosY));
            }
    }

    /// <summary>The usual world, where six live in one place.</summary>
    private static string MakeCamp()
    {
        var file = WorldTests.MakeWorld();
        using var archive = ZipFile.Open(file, ZipArchiveMode.Update);
        var entry = archive.GetEntry("maps/1.xml")!;
        string text;
        using (var reader = new StreamReader(entry.Open())) text = reader.ReadToEnd();
        entry.Delete();
        using var writer = new StreamWriter(archive.CreateEntry("maps/1.xml").Open());
        writer.Write(text.Replace($"""Code="{Large}" X="4350" Y="2150" Num="1" """, $"""Code="{Large}" X="3750" Y="1850" Num="{Count}" """, StringComparison.Ordinal));
        return file;
    }
}
