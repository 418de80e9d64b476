/*
 * Checks that QuantityPrompt.Parse limits a typed amount to 0 up to the 20 available, and gives 0
 * for unusable text.
 */
using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

public sealed class AmountTests
{
    [Theory]
    [InlineData("7", 7)]
    [InlineData("70", 20)]
    [InlineData("-3", 0)]
    [InlineData("", 0)]
    [InlineData("99999999999", 0)]
    public void An_amount_is_a_number_and_never_more_than_there_is(string text, int count) => Assert.Equal(count, QuantityPrompt.Parse(text, 20));
}
