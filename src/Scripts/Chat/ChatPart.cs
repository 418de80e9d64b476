using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Chat;

/// <summary>The chat with room to read: channels, people, faces and places.</summary>
public sealed class ChatPart : DockedWindow
{
    private const int FaceSize = 30, Rows = 13, RowsAboveFaces = 9;

    public ChatView View = null!;
    public ChatLock Lock = null!;
    public ChannelChange Channel = null!;
    public TextBox Line = null!;
    public GButton SendBtn = null!, FacesBtn = null!, PlaceBtn = null!, PeopleBtn = null!;

    /// <summary>Opened by their buttons.</summary>
    public SceneObject FacesPage = null!, PeoplePage = null!;
    public RichTextHost Faces = null!, Gestures = null!;
    public ChatBoxFriendPart People = null!;

    /// <summary>There may be more of them than the page has room for.</summary>
    public UIScrollView Names = null!;

    /// <summary>The other names are made like it.</summary>
    public FunctionItem Person = null!;
    public UILabel Nobody = null!;

    /// <summary>The pages lie above the lines, and the names on theirs.</summary>
    public override void SetDepth(int depth)
    {
        base.SetDepth(depth);
        foreach (var page in new[] { FacesPage, PeoplePage, Channel.Channel }) page.GetComponent<UIPanel>()!.depth = depth + 2;
        Names.GetComponent<UIPanel>()!.depth = depth + 3;
    }

    public override void OnEscape()
    {
        if (FacesPage.ActiveSelf || PeoplePage.ActiveSelf || Channel.Channel.ActiveSelf) Open(null);
        else base.OnEscape();
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        View.FollowWordsIn(Line);
        ChatInput.Use(Line);
        Lock.IsOpenInfo(true);
        Lock.DPSelectedItem += (_, _) => View.GoDown();
        Channel.DPSelectedItem += static (_, e) => ChatInput.Choose(e.ID);
        SendBtn.OnClick = _ => Line.Submit();
        PlaceBtn.OnClick = static _ => ChatInput.ShowPlace();
        FacesBtn.OnClick = _ => Open(FacesPage);
        PeopleBtn.OnClick = _ =>
        {
            // It begins empty when it is seen for the first time.
            Open(PeoplePage);
            ShowPeople();
        };
        People.DPSelectedItem += (_, _) => Open(null);
        People.listBox!.OnReposition = Names.ResetPosition;
        var symbols = ChatSymbolConfig.Singleton;
        if (symbols.ChatSymbolDict.Count == 0) symbols.PrepareChatSymbolData();
        Faces.html = string.Join("  ", symbols.ChatSymbolDict.Values.Select(static face =>
            $"<a href='Face_{face.Id}' id='Face'>{face.GetHtmlStr().Replace("<img ", $"<img width={FaceSize} height={FaceSize} ")}</a>"));
        Gestures.html = Emotes.Links;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        View.IsLocked = !Lock.IsOpen;
        // A page closes the list, so the list came last.
        if (Channel.Channel.ActiveSelf && (FacesPage.ActiveSelf || PeoplePage.ActiveSelf)) Show(null);
        Channel.TeamBtn.isEnabled = !TeamState.IsAlone;
        if (Channel.TypeID == ChatInput.ChannelNumber)
            return;
        Channel.TypeID = ChatInput.ChannelNumber;
        Channel.SetChangeChannelType(Channel.TypeID);
        // The list may be open while a tab, or a sign in the line, turns him to others.
        Channel.SetSelectState(Channel.TypeID);
    }

    /// <summary>Only one of the pages or the list of channels at a time; a second click closes it.</summary>
    private void Open(SceneObject? page)
    {
        Channel.VisibleChannel();
        Show(page);
    }

    /// <summary>The lines move up above the faces.</summary>
    private void Show(SceneObject? page)
    {
        foreach (var one in new[] { FacesPage, PeoplePage }) one.SetActive(one == page && !one.ActiveSelf);
        var frame = View.Scroll.panel!;
        var height = (FacesPage.ActiveSelf ? RowsAboveFaces : Rows) * View.RowHeight;
        // The last row stays the last, also for who has locked them or reads what was said before.
        View.Scroll.MoveRelative(new(0, frame.baseClipRegion.W - height, 0));
        frame.baseClipRegion = frame.baseClipRegion with { Y = (Rows * View.RowHeight - height) / 2f, W = height };
        View.Scroll.OnContentResized();
    }

    /// <summary>Friends, those with whom one has talked, and who is near.</summary>
    private void ShowPeople()
    {
        var names = LiaoTianUtils.Instance.LiaoTianRoleInfoList.Select(static partner => partner.Name).Reverse()
            .Concat((Global.Data.FriendDataList ?? []).Select(static friend => friend.OtherRoleName ?? ""))
            .Concat(Global.Data.OtherRoles.Values.Select(static role => role.RoleName)).Where(static name => name.Length > 0).Distinct().Take(20).ToList();
        var list = People.listBox!.Items;
        list.Clear();
        foreach (var name in names)
        {
            var row = UITools.AddChild(People.Host, Person.Host);
            row.SetActive(true);
            var item = row.GetComponent<FunctionItem>()!;
            item.lbl_content.text = TextSanitizer.ForLabel(name);
            item.OnClick = () =>
            {
                Open(null);
                ChatInput.TalkTo(name);
            };
            list.Add(row);
        }
        Nobody.Host.SetActive(names.Count == 0);
    }
}
