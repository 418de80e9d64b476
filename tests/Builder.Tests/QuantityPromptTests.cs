using Dawnmere.Scripts.Windows;
using Xunit;

namespace Dawnmere.Builder.Tests;

public sealed class QuantityPromptTests
{
    [Theory]
    [InlineData("7", 7)]
    [InlineData("70", 20)]
    [InlineData("-3", 0)]
    [InlineData("", 0)]
    [InlineData("99999999999", 0)]
    public void Parse_returns_a_number_up_to_the_maximum(string text, int count) => Assert.Equal(count, QuantityPrompt.Parse(text, 20));
}
