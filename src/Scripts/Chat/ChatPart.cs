using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Chat;

/// <summary>The chat with room to read: channels, people, faces and places.</summary>
public sealed class ChatPart : DockedWindow
{
    private const int EmojiSize = 30, VisibleRows = 13, RowsAboveEmojis = 9;

    public ChatView View = null!;
    public ChatLock Lock = null!;
    public ChannelChange Channel = null!;
    public TextBox Input = null!;
    public GButton SendBtn = null!, EmojiBtn = null!, PositionBtn = null!, PlayersBtn = null!;

    /// <summary>Opened by their buttons.</summary>
    public SceneObject EmojiPage = null!, PlayersPage = null!;
    public RichTextHost Emojis = null!, EmoteLinks = null!;
    public ChatBoxFriendPart Players = null!;

    /// <summary>There may be more of them than the page has room for.</summary>
    public UIScrollView PlayersScroll = null!;

    /// <summary>The other names are made like it.</summary>
    public FunctionItem PlayerTemplate = null!;
    public UILabel NoPlayersLabel = null!;

    /// <summary>The pages lie above the lines, and the names on theirs.</summary>
    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var page in new[] { EmojiPage, PlayersPage, Channel.Channel }) page.GetComponent<UIPanel>()!.depth = depth + 2;
        PlayersScroll.GetComponent<UIPanel>()!.depth = depth + 3;
    }

    public override void OnEscape()
    {
        if (EmojiPage.ActiveSelf || PlayersPage.ActiveSelf || Channel.Channel.ActiveSelf) TogglePage(null);
        else base.OnEscape();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        View.ScrollDownOnSend(Input);
        ChatInput.Register(Input);
        Lock.IsOpenInfo(true);
        Lock.DPSelectedItem += (_, _) => View.ScrollDown();
        Channel.DPSelectedItem += static (_, e) => ChatInput.SelectChannelAt(e.ID);
        SendBtn.OnClick = _ => Input.Submit();
        PositionBtn.OnClick = static _ => ChatInput.InsertPositionLink();
        EmojiBtn.OnClick = _ => TogglePage(EmojiPage);
        PlayersBtn.OnClick = _ =>
        {
            // It begins empty when it is seen for the first time.
            TogglePage(PlayersPage);
            ListPlayers();
        };
        Players.DPSelectedItem += (_, _) => TogglePage(null);
        Players.listBox!.OnReposition = PlayersScroll.ResetPosition;
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        Emojis.html = string.Join("  ", symbols.ChatSymbolDict.Values.Select(static face =>
            $"<a href='Face_{face.Id}' id='Face'>{face.GetHtmlStr().Replace("<img ", $"<img width={EmojiSize} height={EmojiSize} ")}</a>"));
        EmoteLinks.html = Emotes.Links;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        View.IsLocked = !Lock.IsOpen;
        // A page closes the list, so the list came last.
        if (Channel.Channel.ActiveSelf && (EmojiPage.ActiveSelf || PlayersPage.ActiveSelf)) ShowPage(null);
        Channel.TeamBtn.isEnabled = !TeamState.IsAlone;
        if (Channel.TypeID == ChatInput.ChannelIndex)
            return;
        Channel.TypeID = ChatInput.ChannelIndex;
        Channel.SetChangeChannelType(Channel.TypeID);
        // The list may be open while a tab, or a sign in the line, turns him to others.
        Channel.SetSelectState(Channel.TypeID);
    }

    /// <summary>Only one of the pages or the list of channels at a time; a second click closes it.</summary>
    private void TogglePage(SceneObject? page)
    {
        Channel.VisibleChannel();
        ShowPage(page);
    }

    /// <summary>The lines move up above the faces.</summary>
    private void ShowPage(SceneObject? page)
    {
        foreach (var one in new[] { EmojiPage, PlayersPage }) one.SetActive(one == page && !one.ActiveSelf);
        var frame = View.Scroll.panel!;
        var height = (EmojiPage.ActiveSelf ? RowsAboveEmojis : VisibleRows) * View.RowHeight;
        // The last row stays the last, also for who has locked them or reads what was said before.
        View.Scroll.MoveRelative(new(0, frame.baseClipRegion.W - height, 0));
        frame.baseClipRegion = frame.baseClipRegion with { Y = (VisibleRows * View.RowHeight - height) / 2f, W = height };
        View.Scroll.OnContentResized();
    }

    /// <summary>Friends, those with whom one has talked, and who is near.</summary>
    private void ListPlayers()
    {
        var names = LiaoTianUtils.Instance.LiaoTianRoleInfoList.Select(static partner => partner.Name).Reverse()
            .Concat((Global.Data.FriendDataList ?? []).Select(static friend => friend.OtherRoleName ?? ""))
            .Concat(Global.Data.OtherRoles.Values.Select(static role => role.RoleName)).Where(static name => name.Length > 0).Distinct().Take(20).ToList();
        var list = Players.listBox!.Items;
        list.Clear();
        foreach (var name in names)
        {
            var row = UITools.AddChild(Players.Host, PlayerTemplate.Host);
            row.SetActive(true);
            var item = row.GetComponent<FunctionItem>()!;
            item.lbl_content.text = TextSanitizer.ForLabel(name);
            item.OnClick = () =>
            {
                TogglePage(null);
                ChatInput.StartPrivateChat(name);
            };
            list.Add(row);
        }
        NoPlayersLabel.Host.SetActive(names.Count == 0);
    }
}
