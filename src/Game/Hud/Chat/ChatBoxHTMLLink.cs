namespace Dawnmere.Game;

/// <summary>Raises an event when the player clicks a link in a chat message.</summary>
public class ChatBoxHTMLLink : Behaviour
{
    /// <summary>The items that the message links to.</summary>
    [NotSerialized] public List<GoodsData> ShowGoods = [];

    /// <summary>Called by the text component, by name.</summary>
    public void onLinkClicked(SceneObject senderGo) => UIEventCenter.Instance.Execute(EventType.Chat_HtmlLink, senderGo, ShowGoods);

    protected override void OnStarted() =>
        (RichTextRenderer.LinkHoverColor, RichTextRenderer.LinkPressedFactor,
            RichTextRenderer.LinkMethod) = (Colors.GetWithColor("FF4444"), 0.5f, nameof(onLinkClicked));
}
