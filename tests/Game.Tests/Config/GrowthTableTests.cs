/*
 * Checks how experience, levels and stars are turned into steps, costs and attributes. Tests add a
 * short table, query its config class and often join the results into one text, so that a failure
 * shows all the values together. Much of the arithmetic is cumulative: rows hold the cost of one
 * level, while the results hold sums from the first level on. Cases below the first row, past the
 * last row and without a row are included, and the classes answer them differently.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Levels by experience, star upgrades, and the attributes gained by them.</summary>
public sealed class GrowthTableTests : RuleStage
{
    [Theory]
    [InlineData(9, 0, "-1/-1 1/10")]
    [InlineData(10, 1, "1/10 2/30")]
    [InlineData(59, 2, "2/30 3/60")]
    [InlineData(60, 3, "3/60 3/60")]
    public void Level_of_a_crystal_follows_from_its_experience(int experience, int level, string steps)
    {
        // The costs 10, 20 and 30 add up to the thresholds 10, 30 and 60, so 59 is still level 2.
        // Below the first threshold the current step is -1/-1 although the level is 0. At the top
        // the next step repeats the current one.
        AddXmlTable("JingShiLvUp",
            "<JingShiLvUP TypeID='2' Rank='1' Level='1' Exp='10'/><JingShiLvUP TypeID='2' Rank='1' Level='2' Exp='20'/>" +
            "<JingShiLvUP TypeID='2' Rank='1' Level='3' Exp='30'/>");
        ConfigJingShiLvUp.GetJingShiCurLvlAndNextLvl(2, 1, experience, out var found);
        Assert.Equal((level, steps), (ConfigJingShiLvUp.GetJingShiLevelByTypeIDAndExp(2, 1, experience),
            $"{found.curLevel}/{found.curLvExp} {found.nextLevel}/{found.nextLvlExp}"));
        // Rank 2 has no rows, which is reported as -1 and so differs from level 0.
        Assert.Equal(-1, ConfigJingShiLvUp.GetJingShiLevelByTypeIDAndExp(2, 2, experience));
    }

    [Theory]
    [InlineData(1, 0, "0/0 1/100")]
    [InlineData(1, 100, "1/100 2/200")]
    [InlineData(1, 999, "3/300 3/300")]
    [InlineData(2, 999, "0/0 0/0")]
    public void Level_of_a_star_core_follows_from_its_experience(int groupID, long experience, string steps)
    {
        // The thresholds are the sums 100, 200 and 300. Below the first one the current step is
        // 0/0 here, not -1/-1, and a group without rows gives zeros throughout.
        AddXmlTable("StarCore/StarLvUP",
            "<Group GroupID='1' SuitID='5'><Item ID='1' Exp='100'/><Item ID='2' Exp='100'/><Item ID='3' Exp='100'/></Group>");
        ConfigStarLvUp.GetStarLvAndNextExpByGroupIDSuitID(groupID, 5, experience, out var level, out var levelExperience, out var next,
            out var nextExperience);
        Assert.Equal(steps, $"{level}/{levelExperience} {next}/{nextExperience}");
    }

    [Theory]
    [InlineData(35, 0, 2, "1 2 10 30")]
    [InlineData(5, 1, 2, "0 0 20 50")] // Not enough for a level, so the costs are those of the next levels.
    [InlineData(100, 3, 2, "0 0 0 0")]
    public void Experience_buys_levels_of_the_soul_cabinet(int experience, int level, int maxLevels, string expected)
    {
        AddXmlTable("HunQi/ChuGuiLvUP",
            "<ChuGuiLvUP ID='1' Level='1' DaiBi_Exp='10'/><ChuGuiLvUP ID='2' Level='2' DaiBi_Exp='20'/>" +
            "<ChuGuiLvUP ID='3' Level='3' DaiBi_Exp='30'/>");
        // From level 0 with 35 experience the first level costs 10 and two cost 10 + 20 = 30,
        // which gives '1 2 10 30'. From level 1 with 5 nothing can be bought, so the costs are 20
        // for one level and 20 + 30 = 50 for two. At the last level everything is 0.
        ConfigChuGuiLvUp.GetUpLevelNumByExpAndLevel(experience, level, maxLevels, out var minBought, out var maxBought, out var minCost,
            out var totalCost);
        Assert.Equal(expected, $"{minBought} {maxBought} {minCost} {totalCost}");
        // Experience 15 is past the first threshold 10 and below the second one, 30.
        ConfigChuGuiLvUp.GetCurLevelAndNextLevelByExp(out var current, 15);
        Assert.Equal("1/10 2/30", $"{current.curLevel}/{current.curExp} {current.nextLevel}/{current.nextExp}");
    }

    /// <summary>The rows are not in order, and the step of level 2 with one star appears twice.</summary>
    [Theory]
    [InlineData(1, null, 2, 4)]
    [InlineData(2, 1, 3, 4)]
    [InlineData(3, 2, 4, null)]
    [InlineData(4, 3, null, null)]
    public void Steps_of_growth_are_ordered_by_level_and_star(int id, int? previousID, int? nextID, int? nextFullStarID)
    {
        // Sorted by level and star, the order is 1, 2, 3, 4. Row 5 repeats the step of row 3 and
        // is no neighbor of any step: after 3 comes 4.
        const string steps = "ID='4' Level='2' StarLevel='10'/>|ID='3' Level='2' StarLevel='1'/>|ID='5' Level='2' StarLevel='1'/>|ID='1' " +
            "Level='1' StarLevel='9'/>|ID='2' Level='1' StarLevel='10'/>";
        AddBinaryTable(new ListBingFuVO(), "<BingFu " + steps.Replace("|", "<BingFu "));
        AddBinaryTable(new ListFaShenStarInfoVO(), "<FaShenStarInfo " + steps.Replace("|", "<FaShenStarInfo "));
        // GetNextStart gives the next step, but GetNext gives the step with ten stars of the next
        // level. From row 1 that is row 4, not row 2 of the same level.
        Assert.Equal((previousID, nextID, nextFullStarID),
            (ConfigBingFu.Instance.GetPre(id)?.ID, ConfigBingFu.Instance.GetNextStart(id)?.ID, ConfigBingFu.Instance.GetNext(id)?.ID));
        Assert.Equal((previousID, nextID, nextFullStarID),
            (ConfigFaShenStarInfo.Instance.GetPre(id)?.ID, ConfigFaShenStarInfo.Instance.GetNextStart(id)?.ID,
            ConfigFaShenStarInfo.Instance.GetNext(id)?.ID));
    }

    /// <summary>A guard with three levels. Its monster has 100 attack, 50 and 40 defense and 1000 health.</summary>
    [Theory]
    [InlineData(1, 0, "100 50 40 1000", "25 12 10 250")]
    [InlineData(2, 1, "187 93 75 1875", "37 18 15 375")]
    [InlineData(3, 5, "450 225 180 4500", "0 0 0 0")] // highest star
    public void Attributes_of_a_guard_grow_with_level_and_star(int level, int star, string current, string nextStar)
    {
        AddXmlTable("GuardTap", "<GuardTap ID='1' Quality='2' MonsterID='9' NeedGoods='7001,30'/>");
        AddXmlTable("GuardUp",
            "<GuardUp ID='1' GuardQuality='2' Level='1'/><GuardUp ID='2' GuardQuality='2' Level='2'/>" +
            "<GuardUp ID='3' GuardQuality='2' Level='3' NeedExp='0'/>");
        // Both rates grow linearly on the base value. Level 2 with 1 star gives 100 × 1.5 × 1.25 =
        // 187.5, cut to 187, and the next star adds 100 × 1.5 × 0.25 = 37.5, cut to 37. Level 3
        // with 5 stars gives 100 × 2 × 2.25 = 450.
        SetSystemParameters(("GuardLevelUp_Base", "0.5"), ("GuardStarUp_Base", "0.25"));
        // The key must equal the MonsterID of the guard row. The expected attack of 100 comes from
        // the maximum, not from the minimum of 80.
        ConfigMonsters.MonsterXmlNode[9] = new MonsterVO
        {
            ID = 9,
            MinAttackPercent = 80,
            MaxAttackPercent = 100,
            DefensePercent = 50,
            MDefensePercent = 40,
            MaxLife = 1000
        };
        var guard = new NvShenInfo { nNvShenID = 1, nLevel = level, nStar = star };
        ConfigeGuard.GetAttributeByStar(guard, out List<string> names, out var values, out var increases);
        Assert.Equal((4, current, nextStar), (names.Count, string.Join(' ', values), string.Join(' ', increases)));
        // With 0 as the second argument the list stays empty, although guard 1 has rows. Guard 2
        // has none and must not cause an error.
        ConfigeGuard.GetAttributes([guard, new NvShenInfo { nNvShenID = 2 }], 0, out names, out values);
        Assert.Empty(values);
    }

    [Fact]
    public void Levels_and_stars_of_a_spirit_are_found_by_row_order()
    {
        AddXmlTable("ShenLingFD", string.Concat(new[] { 10, 10, 20, 20, 20 }
            .Select(static (limit, i) => $"<ShenLingFD Level='{i}' LevelLimit='{limit}'/>")));
        // Each level has the stars 0 to 10, thus 11 rows, and MaxExp is the row number, so the
        // result tells which row was found.
        AddXmlTable("ShenLingShengXing", string.Concat(Enumerable.Range(0, 22)
            .Select(static i => $"<ShenLingShengXing Level='{i / 11 + 1}' Star='{i % 11}' MaxExp='{i}' Attributes='7,{i}'/>")));
        // Several levels share a limit, and the highest of them is returned: 1 for 10 and 4 for
        // 20. A limit without a row gives -1.
        Assert.Equal([1, 4, -1], new[] { 10, 20, 30 }.Select(ShenLingPercentUpConfig.GetShenLingPercentUpVOMaxLevel));
        // Level 2 with 10 stars is row 11 + 10 = 21. A level of 0 or a star of -1 leads to the
        // first row. Star 11 gives null and does not run on into row 11, which belongs to level 2.
        Assert.Equal([21, 0, 0, null, null], new[] { (2, 10), (0, 5), (3, -1), (3, 0), (1, 11) }.Select(static step =>
            ShenLingStarUpConfig.GetShenLingStarUpVO(step.Item1, step.Item2)?.expMax));
    }

    [Fact]
    public void Attributes_of_a_relic_are_ranges_or_single_values()
    {
        // A range fills two neighboring slots, 7 and 8 for Attack, and a single value fills one.
        // The second entry, in lower case, leaves 100 and 200 unchanged.
        var row = XmlRow.From<ShengWuVO>(XElement.Parse("<A ShuXing='Attack,100-200|attack,1-2|Dodge,5'/>"));
        // Unused slots hold -1. Three slots are filled, and the added 1 makes the expected 4.
        Assert.Equal((100.0, 200.0, 5.0, 4),
            (row.AttribVals[7], row.AttribVals[8], row.AttribVals[19], row.AttribVals.Count(static value => value != -1) + 1));
    }
}
