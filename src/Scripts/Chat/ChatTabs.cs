namespace Dawnmere.Scripts.Chat;

/// <summary>Tabs that filter a chat view by channel. Selecting one also selects its channel to write to, if it has one. If the player then
/// switches to another channel, the view shows all messages again.</summary>
public sealed class ChatTabs : Behaviour
{
    private static readonly (string Name, ChatTypeIndexes[] Channels, ChatTypeIndexes? Target)[] Filters =
    [
        ("全部", [], ChatTypeIndexes.Map),
        ("附近", [ChatTypeIndexes.Map], ChatTypeIndexes.Map),
        ("世界", [ChatTypeIndexes.World], ChatTypeIndexes.World),
        ("私聊", [ChatTypeIndexes.Private], ChatTypeIndexes.Private),
        ("队伍", [ChatTypeIndexes.Team], ChatTypeIndexes.Team),
        ("系统", [ChatTypeIndexes.System], null),
    ];

    /// <summary>The tabs for the first filters. There may be fewer tabs than filters.</summary>
    public List<ChatTab> Tabs = [];
    public ChatView View = null!;

    private int _selected;

    protected override void OnStarted()
    {
        UpdateCaptions();
        Global.LanguageChanged += UpdateCaptions;
        for (var i = 0; i < Tabs.Count; i++)
        {
            var index = i;
            Tabs[i].Button.OnClick = _ =>
            {
                Select(index);
                if (Filters[index].Target is { } channel) ChatInput.SelectChannel(channel);
            };
            Tabs[i].SetSelected(i == 0);
        }
    }

    protected override void OnUpdate()
    {
        if (_selected > 0 && Filters[_selected].Target is { } channel && channel != ChatInput.Recipient.Channel) Select(0);
        // Messages below the visible part stay unread.
        if (View.IsAtEnd) ChatLog.MarkRead(Filters[_selected].Channels);
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].UnreadDot.Host.SetActive(Array.Exists(Filters[i].Channels, ChatLog.HasUnread));
    }

    protected override void OnDestroyed() => Global.LanguageChanged -= UpdateCaptions;

    private void UpdateCaptions()
    {
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Button.Text = Global.GetLang(Filters[i].Name);
    }

    private void Select(int index)
    {
        _selected = index;
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].SetSelected(i == index);
        View.ShowChannels(Filters[index].Channels);
    }
}
