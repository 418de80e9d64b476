namespace Dawnmere.Scripts.Chat;

/// <summary>Chooses whose lines a view shows; the player then speaks to the same people. When he turns to others, all lines show again.</summary>
public sealed class ChatTabs : Behaviour
{
    private static readonly (string Name, ChatTypeIndexes[] Shown, ChatTypeIndexes? Speaks)[] Filters =
    [
        ("全部", [], ChatTypeIndexes.Map),
        ("附近", [ChatTypeIndexes.Map], ChatTypeIndexes.Map),
        ("世界", [ChatTypeIndexes.World], ChatTypeIndexes.World),
        ("私聊", [ChatTypeIndexes.Private], ChatTypeIndexes.Private),
        ("队伍", [ChatTypeIndexes.Team], ChatTypeIndexes.Team),
        ("系统", [ChatTypeIndexes.System], null),
    ];

    /// <summary>As many of them as there is room for.</summary>
    public List<ChatTab> Tabs = [];
    public ChatView View = null!;

    private int _selected;

    protected override void OnStarted()
    {
        UpdateCaptions();
        Global.LanguageChanged += UpdateCaptions;
        for (var i = 0; i < Tabs.Count; i++)
        {
            var place = i;
            Tabs[i].Button.OnClick = _ =>
            {
                Select(place);
                if (Filters[place].Speaks is { } channel) ChatInput.SelectChannel(channel);
            };
            Tabs[i].SetSelected(i == 0);
        }
    }

    protected override void OnUpdate()
    {
        if (_selected > 0 && Filters[_selected].Speaks is { } channel && channel != ChatInput.Recipient.Channel) Select(0);
        // Whoever reads what was said before is told of the rest.
        if (View.IsAtEnd) ChatLog.MarkRead(Filters[_selected].Shown);
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].UnreadDot.Host.SetActive(Array.Exists(Filters[i].Shown, ChatLog.HasUnread));
    }

    protected override void OnDestroyed() => Global.LanguageChanged -= UpdateCaptions;

    private void UpdateCaptions()
    {
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Button.Text = Global.GetLang(Filters[i].Name);
    }

    private void Select(int place)
    {
        _selected = place;
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].SetSelected(i == place);
        View.ShowChannels(Filters[place].Shown);
    }
}
