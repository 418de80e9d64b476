using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Rich text with colours, emoticons, links, styles and a clock.</summary>
public sealed class RichTextScene : WidgetScene
{
    private static readonly string[] Lines =
    [
        "<font color=#FFCD6B>[World]</font> <a href='Role_7' id='Role_7'><font color=#7FD3FF>Aurelia</font></a>"
            + ": Who comes to the old mill? <img src='face_wink'>",
        "<font color=#5DB966>[Guild]</font> <font color=#7FD3FF>Rowan</font>"
            + ": I am asleep <img src='face_sleep_' fps=4 id='anim'> until the sun is up.",
        "<font color=#FFCD6B>[World]</font> <font color=#7FD3FF>晨星</font>: 有人一起去老磨坊吗？听说那里的史莱姆今天掉落蓝色的灯芯，来的人请在桥边等我。<img src='face_love'>",
        "<font color=#FF8080>[System]</font> The siege of "
            + "<a href='OpenUI_12' id='OpenUI__12'><font color=#7FD3FF><u>Dawnmere</u></font></a> "
            + "begins in an hour. It is now <img src='#time'>",
        "<font color=#A9BDBB>[Near]</font> Old John: " + MarkupReader.Escape("<font color=#FF0000>I typed this tag</font> & \"this\""),
    ];

    private RichTextHost _chat = null!;
    private UILabel _clickedLink = null!;

    public override string Name => "rich text";

    public override void TryOut() => ((IPointerTarget)_chat.GetComponentInChildren<UIButtonMessage>()!).OnClick();

    protected override void BuildContent()
    {
        AddTitle("Texts with tags  富文本");
        var window = AddSprite("window", Root, 40, 76, 600, 600, -1).Host;
        AddText("Chat  聊天", window, 20, 12, 18, Amber);
        var y = 60;
        foreach (var line in Lines)
        {
            var host = AddRichText(window, 24, y, 552, line);
            _chat ??= host;
            host.Host.AddComponent(new LinkListener { OnClicked = link => _clickedLink.text = "You clicked " + link });
            y += host.Height + 14;
        }
        _clickedLink = AddText("Click a name or a place.", window, 24, 560, 15, Muted);

        window = AddSprite("window", Root, 660, 76, 580, 600, -1).Host;
        AddText("Styles and sides  样式", window, 20, 12, 18, Amber);
        AddRichText(window, 24, 60, 532,
            "<p align=center><font size=26 color=#FFCD6B>The blue lamp</font></p>" +
            "<p align=justify>Every evening the keeper rows out to the lamp in the middle of the lake. " +
            "<b>Nobody</b> has ever seen it go out, and " +
            "<i>nobody</i> knows who lit it first. <s>They say it was a fisher.</s> They say it was <u>a child</u>.</p>" +
            "<p align=right><font size=13 color=#A9BDBB>from a book in the town's library</font></p><br>" +
            "<font size=20 spacing-x=6>Letters further apart</font><br>" +
            "<font size=12>small</font> <font size=18>larger</font> <font size=28>large</font>" +
            "<br><br><img src='face_smile'><img src='face_laugh'><img src='face_wink'>" +
            "<img src='face_love'><img src='face_wow'><img src='face_sad'>" +
            "<img src='face_cry'><img src='face_angry'><img src='face_heart'>" +
            " <img src='face_smile' width=60 height=60> as large as you like");
    }

    private static RichTextHost AddRichText(SceneObject window, float x, float y, int width, string markup)
    {
        var place = new SceneObject("Line", window);
        place.Transform.LocalPosition = new Vector3(x, -y, 0);
        var host = place.AddComponent(new RichTextHost { maxLineWidth = width, depth = 10, html = markup });
        host.RefreshImmediately();
        return host;
    }

    /// <summary>Receives the clicks on links.</summary>
    private sealed class LinkListener : Behaviour
    {
        [NotSerialized] public Action<string>? OnClicked;

        public void onLinkClicked(SceneObject part) => OnClicked?.Invoke(part.GetComponent<RichTextLinkText>()!.linkText);
    }
}
