using System.Text;
using Server.Tools;
using Xunit;

namespace Dawnmere.Base.Tests;

public class TextTests
{
    [Fact]
    public void Format_replaces_placeholders_by_values()
    {
        Assert.Equal("12:-7", StrExt.Format("{0}:{1}", 12, -7));
        Assert.Equal("005 -05 00FF -1", StrExt.Format("{0:000} {1:00} {2:X4} {3:X}", 5, -5, 255, -1));
        Assert.Equal("-9223372036854775808 18446744073709551615", StrExt.Format("{0} {1}", long.MinValue, ulong.MaxValue));
        Assert.Equal("0.1 0.3 200 x", StrExt.Format("{0:.00} {1} {2} {3}", 0.1, 0.1 + 0.2, (byte)200, 'x'));
        Assert.Equal("True  5-0", StrExt.Format("{0} {1} {2}-{3}", true, (string?)null, 5));
        Assert.Equal("a{b} }", StrExt.Format("a{{b} }{4}", 1));
        Assert.Throws<FormatException>(() => StrExt.Format("{0} {", 1));
        Assert.Throws<ArgumentOutOfRangeException>(() => StrExt.Format("{0}", new string('x', 1025)));
        Assert.Equal(1024, StrExt.Format("{0}", new string('x', 1024)).Length);
    }

    [Theory]
    [InlineData("{0}", 1.5f, "1.50000")]
    [InlineData("{0:.00}", 3.14159f, "3.14")]
    [InlineData("{0:.00}", 1.05f, "1.05")]
    [InlineData("{0:.00}", 2.999f, "3.00")]
    [InlineData("{0:.00}", -0.25f, "-0.25")]
    [InlineData("{0:000.0}", 7.25f, "007.3")]
    [InlineData("{0:.}", 2.5f, "3")]
    [InlineData("{0:.}", -2.5f, "-3")]
    [InlineData("{0}", 5369f, "5369.00000")]
    [InlineData("{0:.00}", 1234567f, "1234567.00")]
    [InlineData("{0:.00}", 123456789f, "123456792.00")]
    public void Float_is_formatted_with_the_given_decimals(string format, float value, string text) =>
        Assert.Equal(text, StrExt.Format(format, value));

    [Fact]
    public void Number_formatting_allocates_only_the_result()
    {
        StrExt.Format("{0}:{1}", 12, 0.5f);
        var before = GC.GetAllocatedBytesForCurrentThread();
        var text = StrExt.Format("{0}:{1}", 12345678, 0.5f);
        var cost = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.InRange(cost, 1, 2 * text.Length + 32);
    }

    [Fact]
    public void Malformed_format_is_returned_unchanged()
    {
        Assert.Equal("5 left", StringUtil.substitute("{0} left", 5));
        Assert.Equal("{1} left", StringUtil.substitute("{1} left", 5));
        Assert.Equal("{ left", StringUtil.substitute("{ left", 5));
        Assert.Equal("{0} left", StringUtil.substitute("{0} left", null!));
        Assert.Equal(("ab", "", ""), (StringUtil.trim("\t ab \f"), StringUtil.trim("   "), StringUtil.trim(null)));
    }

    [Fact]
    public void Splice_appends_new_items_at_the_end()
    {
        var list = new List<string> { "a", "b", "c", "d" };
        Assert.Equal(["b", "c"], list.splice(1, 2, "x")!);
        Assert.Equal(["a", "d", "x"], list);
        Assert.Equal(["d", "x"], list.splice(1, 0)!);
        Assert.Null(list.splice(1, 1));
        Assert.Equal(("a", null), (list.shift(), list.shift()));
        Assert.Equal('\0', "ab".charAt(2));
    }

    [Theory]
    [InlineData("[1 2,, 3,]", "[1, 2, 3]")]
    [InlineData("{,\"a\":1 \"b\":[true,null],}", "{\"a\":1, \"b\":[true, null]}")]
    [InlineData("{\"a\":1} tail", "{\"a\":1}")]
    [InlineData("{\"a\":}", "null")]
    [InlineData("[{\"a\":}, 2]", "null")]
    [InlineData("[{\"a\" x]", "null")]
    [InlineData("[{\"a\" true]", "[null]")]
    [InlineData("\"\\u00e9\\q\\n\"", "\"&#x00e9;\\n\"")]
    [InlineData("1.5e3", "1500")]
    [InlineData("0.00001", "1E-05")]
    [InlineData("1000000000000000", "1E+15")]
    public void Malformed_json_is_parsed_leniently(string text, string again)
    {
        Assert.Equal(again, OBJson.jsonEncode(KyJsonTool.jsonDecode(text)));
        Assert.True(KyJsonTool.lastDecodeSuccessful());
    }

    [Fact]
    public void Invalid_json_gives_null_and_an_invalid_number_an_exception()
    {
        Assert.Null(KyJsonTool.jsonDecode("  ] and so on, and on"));
        Assert.Equal((false, 0, "  ] and so on, a"),
            (KyJsonTool.lastDecodeSuccessful(), KyJsonTool.getLastErrorIndex(), KyJsonTool.getLastErrorSnippet()));
        Assert.Throws<FormatException>(() => OBJson.jsonDecode("[1-2]"));
        Assert.Null(OBJson.jsonDecode("[{\"a\"-"));
        Assert.Null(OBJson.jsonDecode(new string('[', 1_000_000)));
        Assert.Null(OBJson.jsonDecode(string.Concat(Enumerable.Repeat("{\"a\":", 100_000))));
    }

    [Fact]
    public void Json_is_written_in_ASCII()
    {
        var values = new Dictionary<string, object?> { ["k"] = "é/\"\v", ["n"] = new[] { 1, 2 }, ["c"] = 'c' };
        Assert.Equal("{\"k\":\"\\u00e9/\\\"\\u000b\", \"n\":[1, 2], \"c\":\"c\"}", OBJson.jsonEncode(values));
        values["k"] = new List<object> { new StringBuilder() };
        Assert.Null(OBJson.jsonEncode(values));
    }
}
