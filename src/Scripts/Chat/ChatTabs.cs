namespace Dawnmere.Scripts.Chat;

/// <summary>Chooses whose lines a view shows; the player then speaks to the same people.</summary>
public sealed class ChatTabs : Behaviour
{
    private static readonly (string Name, ChatTypeIndexes[] Shown, ChatTypeIndexes? Speaks)[] Kinds =
    [
        ("全部", [], null),
        ("附近", [ChatTypeIndexes.Map], ChatTypeIndexes.Map),
        ("世界", [ChatTypeIndexes.World], ChatTypeIndexes.World),
        ("私聊", [ChatTypeIndexes.Private], ChatTypeIndexes.Private),
        ("队伍", [ChatTypeIndexes.Team], ChatTypeIndexes.Team),
        ("系统", [ChatTypeIndexes.System], null),
    ];

    /// <summary>As many of them as there is room for.</summary>
    public List<ChatTab> Tabs = [];
    public ChatView View = null!;

    protected override void OnStarted()
    {
        ShowNames();
        Global.LanguageChanged += ShowNames;
        for (var i = 0; i < Tabs.Count; i++)
        {
            var place = i;
            Tabs[i].Button.OnClick = _ => Choose(place);
            Tabs[i].Show(i == 0);
        }
    }

    protected override void OnDestroyed() => Global.LanguageChanged -= ShowNames;

    private void ShowNames()
    {
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Button.Text = Global.GetLang(Kinds[i].Name);
    }

    private void Choose(int place)
    {
        for (var i = 0; i < Tabs.Count; i++) Tabs[i].Show(i == place);
        View.Show(Kinds[place].Shown);
        ChatWriter.Usual = Kinds[place].Speaks ?? ChatTypeIndexes.Map;
        if (Kinds[place].Speaks is { } channel) ChatWriter.Channel = channel;
    }
}
