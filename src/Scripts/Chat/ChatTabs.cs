namespace Dawnmere.Scripts.Chat;

/// <summary>Chooses whose lines a view shows; the player then speaks to the same people. When he turns to others, all lines show again.</summary>
public sealed class ChatTabs : Behaviour
{
    private static readonly (string Name, ChatTypeIndexes[] Shown, ChatTypeIndexes? Speaks)[] Kinds =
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

    private int _chosen;

    protected override void OnStarted()
    {
        ShowNames();
        Global.LanguageChanged += ShowNames;
        for (var i = 0; i < Tabs.Count; i++)
        {
            var place = i;
            Tabs[i].Button.OnClick = _ =>
            {
                Show(place);
                if (Kinds[place].Speaks is { } channel) ChatInput.SpeakTo(channel);
            };
            Tabs[i].Show(i == 0);
        }
    }

    protected override void OnUpdate()
    {
        if (_chosen > 0 && Kinds[_chosen].Speaks is { } channel && channel != ChatInput.Listener.Channel) Show(0);
        // Whoever reads what was said before is told of the rest.
        if (View.IsAtEnd) ChatLog.Look(Kinds[_chosen].Shown);
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].News.Host.SetActive(Array.Exists(Kinds[i].Shown, ChatLog.HasNews));
    }

    protected override void OnDestroyed() => Global.LanguageChanged -= ShowNames;

    private void ShowNames()
    {
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Button.Text = Global.GetLang(Kinds[i].Name);
    }

    private void Show(int place)
    {
        _chosen = place;
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Show(i == place);
        View.Show(Kinds[place].Shown);
    }
}
