using Dawnmere.Protocol;

namespace Dawnmere.Realms.Tests;

/// <summary>Positions of monsters that spawn at one spawn point.</summary>
public sealed class SpawnTests() : RealmFixture(mapFile: CreateMapFile())
{
    private const int MonsterLength = 120, MonsterCount = 6;

    /// <summary>Monsters do not move until a player sees them, so that he would see the overlap.</summary>
    [Fact]
    public void Spawned_monsters_do_not_overlap()
    {
        var anna = EnterWorld("anna", out _);
        var places = new List<(double X, double Y)>();
        while (places.Count < MonsterCount)
            if (anna.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { ExtensionID: LargeMonster } monster)
            {
                Assert.DoesNotContain(places,
                    other => Math.Sqrt(Math.Pow(other.X - monster.PosX, 2) + Math.Pow(other.Y - monster.PosY, 2)) <= MonsterLength);
                places.Add((monster.PosX, monster.PosY));
            }
    }

    /// <summary>Creates the usual map file, with six monsters at one spawn point.</summary>
    private static string CreateMapFile()
    {
        var file = TestMapFile.Create();
        TestMapFile.Change(file, "maps/1.xml", $"""Code="{LargeMonster}" X="4350" Y="2150" Num="1" """,
            $"""Code="{LargeMonster}" X="3750" Y="1850" Num="{MonsterCount}" """);
        return file;
    }
}
