/*
 * Checks how the texts of system parameters become numbers, arrays, dictionaries and ranges.
 * SetSystemParameters, inherited from the base class, stores pairs of name and text, and the
 * getters of ConfigSystemParam parse them on request. Parsed results are cached by name, so a test
 * uses a separate name for each format it reads.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Game parameters in all supported formats.</summary>
public sealed class ParameterTests : RuleStage
{
    [Theory]
    [InlineData(" 7 ", 7, 7, "7")]
    [InlineData("7a", 0, 0, "0")]
    [InlineData("1, 2,,3", 0, 0, "1 2 0 3")]
    [InlineData("", -1, 0, "")]
    [InlineData(null, -1, 0, "")]
    public void Invalid_values_are_read_as_zero(string? text, long integer, double number, string values)
    {
        // Null leaves the parameters undefined, whereas an empty text defines them without a
        // value. Both must give the same results.
        if (text != null)
            SetSystemParameters(("A", text), ("B", text), ("C", text));
        // The defaults differ: without a value the integer is -1, but the fraction is 0.
        Assert.Equal((integer, number),
            (ConfigSystemParam.GetSystemParamIntByName("A"), ConfigSystemParam.GetSystemParamDoubleByName("B")));
        Assert.Equal(values, string.Join(' ', ConfigSystemParam.GetSystemParamIntArrayByName("C")!));
        // The first result is cached and returned for other separators, too.
        Assert.Equal(values, string.Join(' ', ConfigSystemParam.GetSystemParamIntArrayByName("C", ' ')!));
    }

    [Fact]
    public void Groups_are_indexed_by_position_or_by_their_first_number()
    {
        SetSystemParameters(("Places", "5,6|7"), ("Firsts", "5,6|5,8|9"), ("Fractions", "2.7,1|2.2,5"), ("Selves", "3,3,4"),
            ("Set", "3,x,3"));
        Assert.Equal("0:5 6,1:7", Text(ConfigSystemParam.GetSystemParamIntDictByName("Places", '|', ',')));
        // The second group that starts with 5 is ignored, so "5,8" does not replace "5,6".
        Assert.Equal("5:5 6,9:9", Text(ConfigSystemParam.GetSystemParamIntDict1ByName("Firsts", '|', ',')));
        // The key is the first number without its fraction. Both 2.7 and 2.2 become 2, and the
        // first group stays.
        Assert.Equal("2:2.7 1", Text(ConfigSystemParam.GetSystemParamIntDoubleDictByName("Fractions", '|', ',')));
        Assert.Equal([3, 4], ConfigSystemParam.GetSystemParamIntDict2ByName("Selves", ',').Values);
        Assert.Equal([3, 0], ConfigSystemParam.GetSystemParamIntSetByName("Set", ','));
        Assert.Empty(ConfigSystemParam.GetSystemParamIntDictByName("None", '|', ','));

        static string Text<T>(Dictionary<int, T[]> groups) =>
            string.Join(',', groups.Select(static group => FormattableString.Invariant($"{group.Key}:{string.Join(' ', group.Value)}")));
    }

    [Fact]
    public void Parameters_of_trade_and_power_saving_are_parsed()
    {
        SetSystemParameters(("SaleStar", "1,1.2,1.5"), ("KeJiShouXingJi", "3,5|4,6|3,9"), ("ZBShiQuCategoriy", "0,29|40|45,45"),
            ("EquipStarMax", "12"));
        // An index beyond the list gives its last value.
        Assert.Equal((1f, 1.5f, 12), (ConfigSystemParam.GetSaleStar(0), ConfigSystemParam.GetSaleStar(9), ConfigSystemParam.EquipStarMax));
        // Category 3 occurs twice, and its first star level, 5, counts.
        Assert.Equal((true, 5, false), (ConfigSystemParam.IsKeJiShou(3, out var star), star, ConfigSystemParam.IsKeJiShou(5, out _)));
        // Each group is a range with both ends included. "45,45" contains just 45, and "40" has no
        // end and therefore contains nothing.
        Assert.Equal([true, true, false, true], new[] { 0, 29, 40, 45 }.Select(static category =>
            ConfigSystemParam.IsConfigByPZTypeCategoriys(ConfigSystemParam.ZBShiQuCategoriy, category)));
        Assert.Throws<FormatException>(static () => ConfigSystemParam.IsConfigByPZTypeCategoriys("Nothing", 1));
        Assert.Throws<FormatException>(static () => ConfigSystemParam.DianPuFaBuTime);
        Assert.Equal(-10_000_000, ConfigSystemParam.LowPowerTime);
        // The ID is searched in the groups, and the first argument selects the entry of the group
        // found: 22 at position 0 becomes 21. If the position is outside the group or the ID is in
        // none, the ID comes back unchanged.
        Assert.Equal([21, 22, 22, 7], new[] { (0, 22), (1, 22), (2, 22), (0, 7) }
            .Select(static query => ConfigSystemParam.GetShenShouID("11,12|21,22", query.Item1, query.Item2)));
    }
}
