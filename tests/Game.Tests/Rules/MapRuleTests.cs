/*
 * Checks what maps ask for and permit: entry levels, confirmation on leaving, dungeon grades,
 * hidden features, PK and revival modes, and compass directions. The tests register small XML
 * tables or documents, adjust the leader, and query Global or DungeonGrades. Where the rules look
 * at the current map they take it from the leader, so his MapCode and role parameters matter as
 * much as the tables.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Kinds of maps, and what they allow.</summary>
public sealed class MapRuleTests : RuleStage
{
    /// <summary>
    /// A least level other than -1 decides alone: 2 rebirths do not make up for level 50 of 80, and
    /// level 80 passes without a rebirth. Only with -1 are the rebirths compared.
    /// </summary>
    [Theory]
    [InlineData(2, 50, 1, 80, false)]
    [InlineData(2, 50, 1, -1, true)]
    [InlineData(0, 80, 1, 80, true)]
    public void Rebirths_count_only_where_no_level_is_asked_for(int rebirths, int level, int least, int leastLevel, bool passes) =>
        Assert.Equal(passes, Global.CompareRoleLevel(rebirths, level, least, leastLevel));

    [Fact]
    public void Leaving_some_maps_needs_a_confirmation()
    {
        AddXmlTable("Settings",
            "<Map Code='1' Name='a' MapType='5' GroupID='3'/><Map Code='2' Name='b' GroupID='3'/><Map Code='3' Name='c'/>");
        SetSystemParameters(("MapLiKaiQueRen", "15,5"));
        // Staying within GroupID 3 (maps 1 and 2) needs no confirmation, but going to map 3 or to
        // -1 does.
        Assert.Equal([true, false, false, true], new[] { -1, 1, 2, 3 }.Select(Global.IsShowTipByExitMapEx));
        // Map 2 has no MapType from the configured list, so leaving it for map 3 needs no
        // confirmation.
        Leader.MapCode = 2;
        Assert.False(Global.IsShowTipByExitMapEx(3));
        SetSystemParameters();
        Assert.False(Global.IsShowTipByExitMap());
    }

    /// <summary>A victory gives a grade even with the lowest score.</summary>
    [Theory]
    [InlineData(0, 0, null)]
    [InlineData(1, 0, "B")]
    [InlineData(2, 60, "A")]
    public void Cleared_dungeon_has_a_grade_for_its_score(int victories, int score, string? grade)
    {
        // One dungeon ID has a row for each grade. The limit is inclusive, so a score of 60 earns
        // A, and B with its minimum of 0 catches the rest once there is a victory.
        AddXmlTable("FuBenPingFen", "<Copy ID='7' PingFenName='A' MinFen='60'/><Copy ID='7' PingFenName='B' MinFen='0'/>");
        Leader.FuBenDataDict = new() { [7] = new FuBenData { FuBenID = 7, HisFinishNum = victories, ExtNumber = score } };
        Assert.Equal(grade, DungeonGrades.FindBestGrade(7)?.PingFenName);
    }

    [Fact]
    public void Features_are_hidden_by_kind_of_server()
    {
        Assert.True(Global.IsKuafuMap());
        // The mask names the kinds of server on which a feature is hidden. Mask 4 hides it here,
        // while 3 consists of the bits 1 and 2 and leaves it visible.
        Assert.Equal([false, true], new[] { Global.IsShowByMapAndMask(4, true), Global.IsShowByMapAndMask(3, true) });
        // Setting entry 72 changes the kind of server that is recognised, and now mask 1 hides the
        // feature.
        Leader.RoleCommonUseIntPamams = new() { [72] = 1 << 2 };
        Assert.Equal([true, false, false], new[] { Global.IsZhanQuMap(), Global.IsZhanWangMap(), Global.IsShowByMapAndMask(1, false) });
    }

    [Fact]
    public void Map_settings_disable_some_hints()
    {
        AddDocument("Map1MapConfig", "<A><Settings PKMode='2'/><Limits HelpHint='3,7'/></A>");
        // Hint 7 is in the HelpHint list and is disabled, while 5 stays allowed. A map whose
        // settings omit the revival mode gives -1.
        Assert.Equal((false, true, 2, -1),
            (Global.CanMapHelpHint(1, 7), Global.CanMapHelpHint(1, 5), Global.GetMapPKMode(1), Global.GetMapRealiveMode(1)));
        // A map without any document gives 0, unlike the -1 for an omitted attribute.
        Assert.Equal(0, Global.GetMapRealiveMode(2));
    }

    /// <summary>
    /// Degrees are divided by 45 and halves go to the even number: 0.5 gives 0, while 1.5 and 2.5
    /// both give 2. 337.5 gives 7.5, then 8, which wraps to 0. The opposite is four steps on,
    /// modulo 8: 7 becomes 3.
    /// </summary>
    [Theory]
    [InlineData(22.5f, 0, 4)]
    [InlineData(67.5f, 2, 6)]
    [InlineData(112.5f, 2, 6)]
    [InlineData(300, 7, 3)]
    [InlineData(337.5f, 0, 4)]
    public void Rotation_has_a_direction_and_an_opposite_one(float degrees, int direction, int opposite) =>
        Assert.Equal((direction, opposite),
            (Global.GetDirectionByRotation(degrees), Global.OppositeDirection(Global.GetDirectionByRotation(degrees))));
}
