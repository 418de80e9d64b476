using Dawnmere.Protocol;
using Dawnmere.Realms.Trial;

namespace Dawnmere.Realms.Tests;

/// <summary>What skills do beyond a blow, and what stays with the role.</summary>
public sealed class SkillTests() : RealmFixture(world: WorldTests.MakeWorld())
{
    [Fact]
    public void AChargeEndsBeforeItsFoeAndAtWalls()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out _);
        Learn(anna, id, 102);
        // The land's wall stands thirty cells from the south.
        WorldTests.Walk(anna, id, 32, 14, 32, 28);
        anna.Ask(CMD_SYNC_TIME, $"{id}:1");
        Pass(3);
        Assert.Equal((3250, 2950), Charge(32, 28, 32, 33));
        Pass(5);
        Assert.Equal((3650, 2950), Charge(32, 29, 36, 29));

        (int, int) Charge(int fromX, int fromY, int x, int y)
        {
            anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, fromX, fromY, x, y, 0, 0, 102, -1, 1, 0, 0).toBytes());
            var seen = bert.Client.Wait((int)CMD_SPR_BUMP).SVFields!;
            Assert.Equal([$"{id}", "102", "0.3"], [seen[0], seen[5], seen[6]]);
            return (int.Parse(seen[1]), int.Parse(seen[2]));
        }
    }

    /// <summary>A cry that makes stronger, and the wait for the next one, last over a new login and another land.</summary>
    [Fact]
    public void StatesCoolDownsAndTheBarOutliveALogin()
    {
        var anna = Playing("anna", out var id);
        Learn(anna, id, 104);
        anna.Client.Send((int)CMD_SPR_MODKEYS, $"{id}:1,104|2:5");
        anna.Client.Send((int)CMD_SPR_SAVE_AUTO_SKILL, $"{id}:104:0");
        anna.Client.Send((int)CMD_SPR_MODDEFSKILLID, $"{id}:999");
        Cry();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        Time.Advance(TimeSpan.FromSeconds(1));
        Assert.Equal(20, anna.Client.Wait((int)CMD_SPR_BUFFERDATA).GetObject<BufferData>()!.BufferVal);

        anna.LogOn();
        var role = anna.Enter(id);
        Assert.Equal(("1,104|2:5", 100), (role.mMainQuickBarKeys, role.DefaultSkillID));
        Assert.Equal(0, role.SkillDataListNew!.Single(static skill => skill._SkillID == 104).AutoUse);
        Assert.Equal(1, role.BufferDataList!.Single().BufferID);
        anna.Play(id);
        Cry();
        anna.Client.Wait((int)CMD_SPR_RELIFE); // too early
        Pass(30);
        Cry();
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);

        // At nobody, nine cells askew.
        void Cry() => anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 1, 0, 6, 32, 14, 41, 23, 0, 0, 104, -1, 1, 0, 0).toBytes());
    }

    /// <summary>Every fifth time the master strikes all around it, and not only whom it hunts.</summary>
    [Fact]
    public void MastersStrikeAllAroundThemAndOthersCallHelp()
    {
        var anna = Playing("anna", out var id);
        var bert = Playing("bert", out var bertID);
        foreach (var (player, role) in new[] { (anna, id), (bert, bertID) })
        {
            player.Ask<SCMapChange, SCMapChange>(CMD_SPR_MAPCHANGE, new SCMapChange(role, 14, 0, 0, 0, 0, 0));
            player.Play(role);
        }
        var pack = new List<int>();
        while (pack.Count < 3)
            if (bert.Client.Wait((int)CMD_SYSTEM_MONSTER).GetObject<MonsterData>() is { ExtensionID: 10 } beast) pack.Add(beast.RoleID);
        anna.Client.Send((int)CMD_SPR_ACTTION, new SpriteActionData(id, 4, 0, 6, 5, 5, 5, 6, 0, 0, 100, pack[0], 1, 0, 0).toBytes());
        anna.Client.Wait((int)CMD_SPR_MAGICCODE);
        var clock = Choosing("carl");
        for (var i = 0; i < 90; i++)
        {
            Time.Advance(TimeSpan.FromSeconds(0.1));
            clock.ListRoles();
        }
        // The one that was struck, and one that came to help; the third minds its own business. All began in one cell, and none strikes from there.
        var strikers = new Dictionary<int, (int, int)>();
        for (var i = 0; i < 10; i++)
            if (anna.Client.Wait((int)CMD_SPR_ACTTION).objectData is SpriteActionData blow) strikers[blow.roleID] = (blow.toX, blow.toY);
        Assert.Equal(2, strikers.Values.Distinct().Count());
        SpriteHitedData slam;
        do slam = (SpriteHitedData)bert.Client.Wait((int)CMD_SPR_HITED).objectData!;
        while (slam.magicCode != 901 || slam.enemy != bertID);
    }

    private static void Learn(TrialPlayer player, int id, int skill) => Assert.Equal(0, player.Ask(CMD_SPR_UPSKILLLEVEL, $"{id}:{skill}").GetObject<SCSkillLevelUp>()!.State);
}
