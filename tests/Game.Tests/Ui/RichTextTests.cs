using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Texts with tags: where their words stand, and what becomes of the labels that are used again.</summary>
public sealed class RichTextTests : ControlStage
{
    private static IEnumerable<UILabel> Labels(RichTextHost host) => host.Host.GetComponentsInChildren<UILabel>();

    private RichTextHost Host(string markup, int width = 0)
    {
        var host = new SceneObject("text", Top).AddComponent(new RichTextHost { maxLineWidth = width, html = markup });
        host.RefreshImmediately();
        return host;
    }

    [Theory]
    [InlineData("<font color=#FFCD6B>[World]</font> 有人一起去老磨坊吗听说那里的史莱姆今天掉落蓝色的灯芯来的人请在桥边等我")]
    [InlineData("ill it lie still, ill it lie still, ill it lie still, ill it lie still, ill it lie still, ill it lie still")]
    [InlineData("And then the quick brown fox jumps over the lazy dog again until nobody counts the letters any more")]
    [InlineData("<img src='face' width=290 height=20> and beside the picture there is no room for more")]
    [InlineData("oneveryveryveryveryveryveryveryverylongwordthatfitsonnolineatallbecausenobodythoughtofblanks")]
    public void No_line_is_wider_than_it_may_be(string markup)
    {
        var host = Host(markup, 300);
        Assert.True(host.LineCount > 1);
        Assert.All(Labels(host), static label => Assert.InRange(
            label.Transform.LocalPosition.X + UITextPrinter.Measure(label.text, label.dynamicFont, label.fontSize).X / 2, 0, 301));
        Assert.Equal(RichTextHost.GetPureText(markup).Replace(" ", ""),
            string.Concat(Labels(host).Select(static label => label.text)).Replace(" ", ""));
        // What is cut short says so.
        host.maxLines = 1;
        host.changed = true;
        host.RefreshImmediately();
        Assert.Equal(1, host.LineCount);
        var last = Labels(host).Last();
        Assert.EndsWith("…", last.text);
        // The dots are wider than many a letter, and a text hangs by its middle.
        var middle = last.Transform.LocalPosition.X;
        var half = UITextPrinter.Measure(last.text, last.dynamicFont, last.fontSize).X / 2;
        Assert.InRange(middle - half, -1, 300);
        Assert.InRange(middle + half, 0, 301);
    }

    [Theory]
    [InlineData("[系统] 喷泉边亮着晚灯，坐在旁边能学到东西。", "带我去\u00A0", true)]
    [InlineData("An evening light burns at the fountain.", "Take me there", true)]
    [InlineData("[系统] 喷泉边", "亮着晚灯坐在旁边能学到东西亮着晚灯坐在旁边能学到东西亮着晚灯坐在旁边能学到东西", false)]
    public void A_link_stays_in_one_piece_where_a_line_can_hold_it(string text, string link, bool isWhole)
    {
        // Each place where the line may end in it.
        for (var width = 200; width < 400; width += 5)
        {
            var pieces = Labels(Host($"{text}<a href='Map_1'>{link}</a>",
                width)).Count(static label => !string.IsNullOrEmpty(label.GetComponent<RichTextLinkText>()?.linkText));
            Assert.Equal(isWhole, pieces == 1);
        }
    }

    /// <summary>The sword that somebody showed was gone behind the dots, and nobody could click on it.</summary>
    [Theory]
    [InlineData("[Sturdy Hunting Bow]")]
    [InlineData("[Moonflower]")]
    public void Of_a_link_that_the_last_line_cannot_hold_the_beginning_stays(string goods)
    {
        var link = $"<a href='Goods_7'>{goods}</a>";
        var host = Host($"Anna: {link}", Labels(Host(link)).Single().width + 10);
        Assert.Equal(2, host.LineCount);
        host.maxLines = 1;
        host.changed = true;
        host.RefreshImmediately();
        var last = Labels(host).Last();
        Assert.Equal("Goods_7", last.GetComponent<RichTextLinkText>()?.linkText);
        Assert.EndsWith("…", last.text);
    }

    [Fact]
    public void A_label_that_was_a_link_forgets_it()
    {
        var host = Host("<a href='Role_7'><font color=#FF0000>Aurelia</font></a>");
        var link = Labels(host).Single();
        Assert.Equal("Role_7", link.GetComponent<RichTextLinkText>()!.linkText);
        host.html = "<font color=#00FF00>plain</font>";
        host.RefreshImmediately();
        Assert.Same(link, Labels(host).Single());
        // Hiding a panel ends what the pointer did to its buttons.
        host.Host.SetActive(false);
        host.Host.SetActive(true);
        Assert.Equal((new Color(0, 1, 0), "", false),
            (link.color, link.GetComponent<RichTextLinkText>()!.linkText, link.GetComponent<BoxCollider>()!.Enabled));
    }
}
