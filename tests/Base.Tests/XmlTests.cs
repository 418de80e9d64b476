using Vrel.Xml;
using Xunit;

namespace Dawnmere.Base.Tests;

public class XmlTests
{
    [Theory]
    [InlineData("<a/>", "a")]
    [InlineData("<a/><b/>", "root(a b)")]
    [InlineData("", "root")]
    [InlineData("<?xml version='1.0'?><!DOCTYPE a>\n<a>text<!-- <b/> --><![CDATA[<c/>]]></a>", "a")]
    [InlineData("<a><b></a>", "a(b)")]
    [InlineData("<a><b></b ><c/></a>", "a(b c)")]
    [InlineData("<a\nx='1'/>", "a\nx='1'")]
    [InlineData("<a\tx='1' y=\"2\"/>", "a[x=1][y=2]")]
    [InlineData("<a x = '1'\r\n x='2' />", "a[x=1][x=2]")]
    [InlineData("<a x=''/>", "a[x=]")]
    [InlineData("<r a='1' b='2' c='3'/><r c='4' a='5'/><r a='6' bb='7' b ='8'/>", "root(r[a=1][b=2][c=3] r[c=4][a=5] r[a=6][bb=7][b=8])")]
    [InlineData("<a x='<b/>\n&'/>", "a[x=<b/>\n&]")]
    [InlineData("<a p='b/c' q='/'/>", "a[p=b/c][q=/]")]
    [InlineData("<a><b x='1' y='2", "a")]
    [InlineData("<a><b/><!-- never closed", "a(b)")]
    [InlineData("<a><b/></", "a(b)")]
    [InlineData("<a><b/><", "a(b)")]
    public void Malformed_XML_is_parsed_as_far_as_possible(string text, string tree) => Assert.Equal(tree, Describe(XElement.Parse(text)));

    [Theory]
    [InlineData("<a b=1>", "parse error [>,/>], pos=>6")]
    [InlineData("<a b>", "need =, but is >, pos=>4")]
    [InlineData("<a b=\"it's\">", "need =, but is >, pos=>11")]
    [InlineData("<a></a></a>", "a closing tag ends before index 11, but no element is open")]
    public void Parse_error_names_the_position(string text, string message)
    {
        Assert.Equal(message, Assert.Throws<FormatException>(() => XElement.Parse(text)).Message);
        Assert.Null(XElement.Parse(System.Text.Encoding.UTF8.GetBytes(text)));
    }

    [Theory]
    [InlineData("a &amp; b", "a & b")]
    [InlineData("&lt;&gt;&quot;&#xD;&#xA;&#x9;tail", "<>\"\r\n\ttail")]
    [InlineData("&#x41;&#66;", "AB")]
    [InlineData("&#x1F600;", "\U0001F600")]
    [InlineData("&apos; &#xZZ;", "&apos; &#xZZ;")]
    [InlineData("a & b and more; c", "a & b and more; c")]
    public void Entity_references_are_replaced_by_characters(string written, string value) =>
        Assert.Equal(value, XElement.Parse($"<a x=\"{written}\"/>").GetAttributeStr("x"));

    [Fact]
    public void Typed_getter_returns_its_default()
    {
        var row = XElement.Parse(@"<Row ID=' 42 ' Part='4.5' Big='99999999999' Exp='1e3' Name='a\nb' Empty='' Blank='  ' List='1,,x, 3'/>");
        Assert.Equal((42, -1, -1, -1, -1),
            (row.GetAttributeInt("ID", -1), row.GetAttributeInt("Part", -1), row.GetAttributeInt("Big", -1),
                row.GetAttributeInt("Empty", -1), row.GetAttributeInt("None", -1)));
        Assert.Equal((99999999999, 7), (row.GetAttributeLong("Big", 7), row.GetAttributeLong("Name", 7)));
        Assert.Equal((1000f, 4.5, 0f),
            (row.GetAttributeFloat("Exp", 0), row.GetAttributeDouble("Part", 0), row.GetAttributeFloat("Name", 0)));
        Assert.Equal(("a\nb", ""), (row.GetAttributeStr("Name"), row.GetAttributeStr("None")));
        Assert.Equal([1, 0, 0, 3], row.GetAttributeIntArray("List", ',')!);
        Assert.Empty(row.GetAttributeIntArray("Empty", ',')!);
        Assert.Null(row.GetAttributeIntArray("Blank", ','));
        Assert.Empty(row.GetAttributeIntDic("Blank", ','));
        Assert.False(row.ParseInt("None", out var number));
        Assert.Equal(-1, number);
    }

    [Theory]
    [InlineData("1", true, true)]
    [InlineData(" true\t", true, true)]
    [InlineData("0", true, false)]
    [InlineData("false", true, false)]
    [InlineData("True", false, false)]
    [InlineData("yes", false, false)]
    public void Boolean_attribute_accepts_four_spellings(string text, bool known, bool value)
    {
        var row = new XElement();
        row.SetAttribute("x", text);
        Assert.Equal(known, row.ParseBool("x", out var read));
        Assert.Equal(value, read);
        if (!known)
            Assert.Equal(text + " is not a valid boolean value", Assert.Throws<FormatException>(() => (bool)row.Attribute("x")).Message);
    }

    [Fact]
    public void Rows_are_found_at_any_depth()
    {
        var tree = XElement.Parse("<r n='0'><x><r n='1'><r n='2'/></r></x><r n='3'/></r>");
        Assert.Equal([0, 1, 2, 3], tree.ElementsList("r").Select(row => row.GetAttributeInt("n", -1)));
        Assert.Equal(3, tree.Element("r")!.GetAttributeInt("n", -1));
        Assert.Equal("x", tree.ElementEx("x")!.Name);
        tree.Element("x")!.Remove();
        Assert.Equal([0, 3], tree.ElementsList("r").Select(row => row.GetAttributeInt("n", -1)));
        Assert.Equal(1, tree.GetElementsByTagName("r").Count);
    }

    [Fact]
    public void Deep_nesting_causes_no_stack_overflow()
    {
        var tree = XElement.Parse(string.Concat(Enumerable.Repeat("<a>", 100_000)));
        Assert.Equal(100_000, tree.ElementsList("a").Count);
    }

    [Fact]
    public void Attributes_keep_their_order_after_removals()
    {
        var row = XElement.Parse("<a x='1' y='2' z='3'/>");
        row.SetAttribute("y", null);
        row.SetAttribute("x", "9");
        row.SetAttribute("w", null);
        row.SetAttribute("w", "4");
        Assert.Equal("a[x=9][z=3][w=4]", Describe(row));
        row.RemoveAttribute("w");
        row.RemoveAttribute("x");
        row.AppendAttribute("v", null);
        Assert.Equal("a[z=3][v=]", Describe(row));
        row.RemoveAllAttributes();
        Assert.False(row.HasAttribute());
    }

    [Fact]
    public void Saved_tree_is_read_back()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var path = Path.Combine(folder.FullName, "index.xml");
            var top = new XElement("a");
            top.SetAttribute("x", "1<2 & it's \"so\"\r\n\t");
            top.Add(new XElement("b"));
            Assert.True(top.Save(path));
            Assert.Equal("<?xml version=\"1.0\" encoding=\"utf-8\"  ?>\r\n" +
                "<a x=\"1&lt;2 &amp; it&#39;s &quot;so&quot;&#xD;&#xA;&#x9;\">\r\n\t<b/>\r\n</a>\r\n", File.ReadAllText(path));
            Assert.Equal(Describe(top), Describe(XElement.Load(path)!));
            Assert.Single(folder.GetFiles());
            Assert.False(top.Save(Path.Combine(path, "below", "a file.xml")));
            Assert.Null(XElement.Load(path + "x"));
        }
        finally
        {
            folder.Delete(true);
        }
    }

    [Theory]
    [InlineData("utf-8")]
    [InlineData("utf-16")]
    [InlineData("utf-16BE")]
    [InlineData("utf-32")]
    public void Byte_order_mark_selects_the_encoding(string name)
    {
        var encoding = System.Text.Encoding.GetEncoding(name);
        Assert.Equal("a[x=é]", Describe(XElement.Parse([.. encoding.Preamble, .. encoding.GetBytes("<a x='é'/>")])!));
    }

    private static string Describe(XElement element)
    {
        var attributes = string.Concat(element.Attributes().Select(attribute => $"[{attribute.Name}={attribute.Value}]"));
        var children = string.Join(' ', element.Elements().Select(Describe));
        return element.Name + attributes + (children.Length == 0 ? "" : $"({children})");
    }
}
