namespace Dawnmere.Game;

/// <summary>Stands beside the text of a chat line and tells everybody which of its links was clicked.</summary>
public class ChatBoxHTMLLink : Behaviour
{
    /// <summary>What the goods links of the line mean.</summary>
    [NotSerialized] public List<GoodsData> ShowGoods = [];

    /// <summary>The text calls this by name.</summary>
    public void onLinkClicked(SceneObject senderGo) => UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, senderGo, ShowGoods);

    protected override void OnStarted() =>
        (RichTextRenderer.LinkHoverColor, RichTextRenderer.LinkPressedFactor,
            RichTextRenderer.LinkMethod) = (Colors.GetWithColor("FF4444"), 0.5f, nameof(onLinkClicked));
}
