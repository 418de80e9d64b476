using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Chat;

/// <summary>Large chat window with pages for emojis and players.</summary>
public sealed class ChatPart : DockedWindow
{
    private const int EmojiSize = 30, VisibleRows = 13, RowsAboveEmojis = 9, MaxPlayers = 20;

    public ChatView View = null!;
    public ChatLock Lock = null!;
    public ChannelChange Channel = null!;
    public TextBox Input = null!;
    public GButton SendBtn = null!, EmojiBtn = null!, PositionBtn = null!, PlayersBtn = null!;

    /// <summary>The pages that <see cref="EmojiBtn"/> and <see cref="PlayersBtn"/> open.</summary>
    public SceneObject EmojiPage = null!, PlayersPage = null!;
    public RichTextHost Emojis = null!, EmoteLinks = null!;
    public ChatBoxFriendPart Players = null!;

    /// <summary>Scrolls the names if they do not fit on the page.</summary>
    public UIScrollView PlayersScroll = null!;

    /// <summary>Copied for each name.</summary>
    public FunctionItem PlayerTemplate = null!;
    public UILabel NoPlayersLabel = null!;

    /// <summary>Draws the pages above the messages, and the names above their page.</summary>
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
            // The page clears its list when it is first shown, so fill it afterwards.
            TogglePage(PlayersPage);
            ListPlayers();
        };
        Players.DPSelectedItem += (_, _) => TogglePage(null);
        Players.listBox!.OnReposition = PlayersScroll.ResetPosition;
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        Emojis.html = string.Join("  ", symbols.ChatSymbolDict.Values.Select(static emoji =>
        {
            var image = emoji.GetHtmlStr().Replace("<img ", $"<img width={EmojiSize} height={EmojiSize} ");
            return $"<a href='Face_{emoji.Id}' id='Face'>{image}</a>";
        }));
        EmoteLinks.html = Emotes.Links;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        View.IsLocked = !Lock.IsOpen;
        // Opening a page closes the channel list. So if both are open, the list was opened later: close the page.
        if (Channel.Channel.ActiveSelf && (EmojiPage.ActiveSelf || PlayersPage.ActiveSelf)) ShowPage(null);
        Channel.TeamBtn.isEnabled = !TeamState.IsAlone;
        if (Channel.TypeID == ChatInput.ChannelIndex)
            return;
        Channel.TypeID = ChatInput.ChannelIndex;
        Channel.SetChangeChannelType(Channel.TypeID);
        // A tab or a command in the text may change the channel while its list is open.
        Channel.SetSelectState(Channel.TypeID);
    }

    /// <summary>Opens a page and closes the other one and the channel list. Closes the page if it is open.</summary>
    private void TogglePage(SceneObject? page)
    {
        Channel.VisibleChannel();
        ShowPage(page);
    }

    /// <summary>Shows a page and hides the other. Hides both if the page is already open or null. The message view shrinks to make room for
    /// the emojis.</summary>
    private void ShowPage(SceneObject? page)
    {
        foreach (var other in new[] { EmojiPage, PlayersPage }) other.SetActive(other == page && !other.ActiveSelf);
        var panel = View.Scroll.panel!;
        var height = (EmojiPage.ActiveSelf ? RowsAboveEmojis : VisibleRows) * View.RowHeight;
        // Keep the last row in place, also if the view is locked or scrolled back.
        View.Scroll.MoveRelative(new(0, panel.baseClipRegion.W - height, 0));
        panel.baseClipRegion = panel.baseClipRegion with { Y = (VisibleRows * View.RowHeight - height) / 2f, W = height };
        View.Scroll.OnContentResized();
    }

    /// <summary>Lists recent private partners, friends and players nearby.</summary>
    private void ListPlayers()
    {
        var names = LiaoTianUtils.Instance.LiaoTianRoleInfoList.Select(static partner => partner.Name).Reverse()
            .Concat((Global.Data.FriendDataList ?? []).Select(static friend => friend.OtherRoleName ?? ""))
            .Concat(Global.Data.OtherRoles.Values.Select(static role => role.RoleName)).Where(static name => name.Length > 0).Distinct()
            .Take(MaxPlayers).ToList();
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
