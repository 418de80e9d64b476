using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Layout of rich text, and reuse of its labels.</summary>
public sealed class RichTextTests : ControlTestBase
{
    private static IEnumerable<UILabel> Labels(RichTextHost richText) => richText.Host.GetComponentsInChildren<UILabel>();

    private static float WidthOf(UILabel label) => UITextPrinter.Measure(label.text, label.dynamicFont, label.fontSize, label.fontStyle,
        new Vector2(label.spacingX, label.spacingY)).X;

    private RichTextHost CreateText(string markup, int width = 0)
    {
        var richText = new SceneObject("text", Top).AddComponent(new RichTextHost { maxLineWidth = width, html = markup });
        richText.RefreshImmediately();
        return richText;
    }

    [Theory]
    [InlineData("<font color=#FFCD6B>[World]</font> 有人一起去老磨坊吗听说那里的史莱姆今天掉落蓝色的灯芯来的人请在桥边等我")]
    [InlineData("ill it lie still, ill it lie still, ill it lie still, ill it lie still, ill it lie still, ill it lie still")]
    [InlineData("And then the quick brown fox jumps over the lazy dog again until nobody counts the letters any more")]
    [InlineData("<img src='face' width=290 height=20> and beside the picture there is no room for more")]
    [InlineData("oneveryveryveryveryveryveryveryverylongwordthatfitsonnolineatallbecausenobodythoughtofblanks")]
    [InlineData("<font spacing-x=6>ill it lie still, ill it lie still, ill it lie still, ill it lie still, ill it lie still</font>")]
    public void Line_is_not_wider_than_the_maximum(string markup)
    {
        var richText = CreateText(markup, 300);
        Assert.True(richText.LineCount > 1);
        Assert.All(Labels(richText), static label => Assert.InRange(
            label.Transform.LocalPosition.X + WidthOf(label) / 2, 0, 301));
        Assert.Equal(RichTextHost.GetPureText(markup).Replace(" ", ""),
            string.Concat(Labels(richText).Select(static label => label.text)).Replace(" ", ""));
        // Truncated text ends with an ellipsis.
        richText.maxLines = 1;
        richText.changed = true;
        richText.RefreshImmediately();
        Assert.Equal(1, richText.LineCount);
        var last = Labels(richText).Last();
        Assert.EndsWith("…", last.text);
        // The ellipsis may be wider than the letters it replaces. Labels are positioned by their centre.
        var center = last.Transform.LocalPosition.X;
        var halfWidth = WidthOf(last) / 2;
        Assert.InRange(center - halfWidth, -1, 300);
        Assert.InRange(center + halfWidth, 0, 301);
    }

    [Theory]
    [InlineData("[系统] 喷泉边亮着晚灯，坐在旁边能学到东西。", "带我去\u00A0", true)]
    [InlineData("An evening light burns at the fountain.", "Take me there", true)]
    [InlineData("[系统] 喷泉边", "亮着晚灯坐在旁边能学到东西亮着晚灯坐在旁边能学到东西亮着晚灯坐在旁边能学到东西", false)]
    public void Link_is_not_split_if_it_fits_on_a_line(string text, string link, bool isWhole)
    {
        // With each width the first line ends at another place of the link.
        for (var width = 200; width < 400; width += 5)
        {
            var pieces = Labels(CreateText($"{text}<a href='Map_1'>{link}</a>",
                width)).Count(static label => !string.IsNullOrEmpty(label.GetComponent<RichTextLinkText>()?.linkText));
            Assert.Equal(isWhole, pieces == 1);
        }
    }

    /// <summary>Regression: a link at the end of the last line was replaced by the ellipsis and could not be clicked.</summary>
    [Theory]
    [InlineData("[Sturdy Hunting Bow]")]
    [InlineData("[Moonflower]")]
    public void Link_too_long_for_the_last_line_is_truncated(string item)
    {
        var link = $"<a href='Goods_7'>{item}</a>";
        var richText = CreateText($"Anna: {link}", Labels(CreateText(link)).Single().width + 10);
        Assert.Equal(2, richText.LineCount);
        richText.maxLines = 1;
        richText.changed = true;
        richText.RefreshImmediately();
        var last = Labels(richText).Last();
        Assert.Equal("Goods_7", last.GetComponent<RichTextLinkText>()?.linkText);
        Assert.EndsWith("…", last.text);
    }

    [Fact]
    public void Reused_label_has_no_link()
    {
        var richText = CreateText("<a href='Role_7'><font color=#FF0000>Aurelia</font></a>");
        var link = Labels(richText).Single();
        Assert.Equal("Role_7", link.GetComponent<RichTextLinkText>()!.linkText);
        richText.html = "<font color=#00FF00>plain</font>";
        richText.RefreshImmediately();
        Assert.Same(link, Labels(richText).Single());
        // Hiding a panel resets the hover and press effects of its buttons.
        richText.Host.SetActive(false);
        richText.Host.SetActive(true);
        Assert.Equal((new Color(0, 1, 0), "", false),
            (link.color, link.GetComponent<RichTextLinkText>()!.linkText, link.GetComponent<BoxCollider>()!.Enabled));
    }
}
