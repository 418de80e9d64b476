using System.Text.Json;

namespace Dawnmere.Game;

/// <summary>Page for name and password. A new name can become a new account. Without an app store the character selection opens next;
/// otherwise the caller receives the account.</summary>
public sealed partial class UserLogin : DefaultPanel
{
    /// <summary>In seconds. If the player clicks sooner after the question about quitting has appeared, this is part of a double click and
    /// no answer.</summary>
    private const double MinReadingTime = 1;

    /// <summary>Longer tokens are not stored, so that no server can fill the player's settings.</summary>
    private const int MaxTokenLength = 256;

    /// <summary>Background and logo, for the case that no other page is behind this one.</summary>
    public SceneObject Own = null!;

    /// <summary>The name of a friend's world, with its frame.</summary>
    public SceneObject World = null!;

    public TextBox UserName = null!, UserPassword = null!;
    public UILabel WorldName = null!;
    public GCheckBox Remember = null!;
    public GButton LoginBtn = null!, OptionsBtn = null!, QuitBtn = null!;

    /// <summary>When the question about quitting was opened; null if it is not open.</summary>
    private static double? _quitAskedAt;

    private Action<string>? _loginCallback;

    /// <summary>Returns the characters that play in the world that this program hosts, with their names. The world ends with the
    /// program.</summary>
    public static Func<IReadOnlyDictionary<int, string>> GetGuests { get; set; } = static () => new Dictionary<int, string>();

    /// <summary>Returns whether the hosted world cannot be saved now. If the player quits then, the latest progress is lost.</summary>
    public static Func<bool> IsWorldUnsaved { get; set; } = static () => false;

    /// <summary>Opens the page and passes the account to the callback.</summary>
    public static void RequestLogin(Action<string> loggedIn) => UIManager.Instance.OpenUI(UIDefine.UserLogin, loggedIn);

    /// <summary>Each window remembers a name of its own.</summary>
    private static string RememberedNameKey => SettingsStore.InstanceNumber is > 1 and var window ? $"userName{window}" : "userName";

    /// <summary>Key for a token of the server. It proves that this player has used the name before.</summary>
    private string IdentityTokenKey =>
        "card" + MD5Helper.get_md5_string($"{MyLoginIP}:{Global.GetUserLoginPort()}:{UserName.Text.ToLowerInvariant()}");

    private static List<string> OtherGuests => [.. GetGuests().Where(static role => role.Key != GameInstance.Game.CurrentSession.RoleID)
        .Select(static role => TextSanitizer.ForLabel(role.Value))];

    /// <summary>Returns whether the window may close. Asks once if other players would be disconnected or progress would be lost.</summary>
    public static bool ConfirmClose()
    {
        if (OtherGuests.Count == 0 && !IsWorldUnsaved())
            return true;
        if (_quitAskedAt is { } askedAt)
            return GameTime.RealTime >= askedAt + MinReadingTime;
        AskToQuit();
        return false;
    }

    /// <summary>Asks whether to quit.</summary>
    /// <param name="onStay">Runs if the player does not quit.</param>
    public static void AskToQuit(Action? onStay = null)
    {
        _quitAskedAt = GameTime.RealTime;
        // Friends on other machines can only come back if the world is open again.
        var guestsText = HostStatus.GetInvitation() == null ? "还在这个世界里玩的有：{0}。你一走，世界就关上，等你回来才能继续。还是离开吗？"
            : "还在这个世界里玩的有：{0}。你一走，世界就关上，等你用“./play --open”回来才能继续。还是离开吗？";
        var text = OtherGuests is { Count: > 0 } others
            ? string.Format(Global.GetLang(guestsText), string.Join(Global.GetLang("、"), others)) : Global.GetLang("确定要离开晨曦之境吗？");
        if (IsWorldUnsaved()) text = $"{Global.GetLang("世界现在存不下来，磁盘也许满了。先腾出地方再离开，否则新得到的东西会丢。")}\n\n{text}";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出游戏"), text, (answer, _) =>
        {
            _quitAskedAt = null;
            if (answer == MyMessageBoxPart.Ok) Device.Quit();
            else onStay?.Invoke();
        });
    }

    public override void OnEnter(object?[] args)
    {
        _loginCallback = args is [Action<string> loggedIn, ..] ? loggedIn : null;
        Super.HideNetWaiting();
        Own.SetActive(_loginCallback == null);
        Focus();
    }

    /// <summary>Focuses the password if there is a name, else the name.</summary>
    internal void Focus() => (UserName.Text.Length > 0 ? UserPassword : UserName).Focus();

    public override void OnExit()
    {
        SaveRememberedName();
        SettingsStore.Save();
    }

    protected override void InitializeComponent()
    {
        // Colons separate the fields of the protocol.
        UserName.refused = ":";
        UserPassword.refused = ":";
        UserName.Text = LocalStorage.GetString(RememberedNameKey);
        Remember.Check = UserName.Text.Length > 0 || !LocalStorage.ExistKey(RememberedNameKey);
        // A click on the name means that another player logs in.
        UserName.GotFocus += (_, _) => UserName.SelectAll();
        Remember.Host.AddComponent<KeepsTextFocus>();
        LoginBtn.OnClick = _ => EnterGame(mayBeNew: false);
        OptionsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        QuitBtn.OnClick = static _ => AskToQuit();
        ShowWorldName();
        Global.LanguageChanged += ShowWorldName;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= ShowWorldName;
    }

    /// <summary>Names the owner of this world, because a player's heroes are not in the worlds of his friends.</summary>
    private void ShowWorldName()
    {
        World.SetActive(HostStatus.IsFriendsWorld);
        var owner = Global.ReadXmlConfigStr(Global.NetVersionXML, "Info", "worldOwner");
        WorldName.text = string.IsNullOrEmpty(owner) ? Global.GetLang("朋友的世界")
            : string.Format(Global.GetLang("{0}的世界"), TextSanitizer.ForShortLabel(owner, PlatformUserLogin.MaxNameLength));
    }

    /// <summary>Saves the name when the program quits. The settings are stored afterwards.</summary>
    protected override void OnQuit() => SaveRememberedName();

    /// <summary>Stores an empty name if the player does not want it to be remembered.</summary>
    private void SaveRememberedName()
    {
        if (Remember.Check && string.IsNullOrWhiteSpace(UserName.Text)) SettingsStore.Delete(RememberedNameKey);
        else LocalStorage.SetString(RememberedNameKey, Remember.Check ? UserName.Text : "");
    }

    private void OnLoggedIn(SC_CMD_LOGIN_ON1 answer)
    {
        if (answer.ShenFenZheng is { Length: > 0 and <= MaxTokenLength } card) LocalStorage.SetString(IdentityTokenKey, card);
        if (_loginCallback is { } loginCallback)
        {
            Close();
            loginCallback(JsonSerializer.Serialize(new { userId = answer.UserID, account = answer.UserName, token = answer.UserToken }));
            return;
        }
        var session = GameInstance.Game.CurrentSession;
        session.UserID = answer.UserID ?? "";
        session.UserName = answer.UserName ?? "";
        session.UserToken = answer.UserToken ?? "";
        session.UserIsAdult = answer.UserIsAdult;
        Global.g_strUserName = UserName.Text;
        Global.g_strPassWord = UserPassword.Text;
        Super.OnExitLoginState();
    }
}
