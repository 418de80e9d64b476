using System.Text.Json;

namespace Dawnmere.Game;

/// <summary>The player's name and password, for the login server. A name that nobody has yet may become a new account. Where the game has no shop
/// behind it, the roles follow at once; else whoever asked hears who has logged in.</summary>
public sealed partial class UserLogin : DefaultPanel
{
    /// <summary>Seconds before which nobody has read the question whether to leave: a double click is no answer, also on a slow machine.</summary>
    private const double MinReadingTime = 1;

    /// <summary>Picture, logo and signs, where no other page lies behind.</summary>
    public SceneObject Own = null!;

    public TextBox UserName = null!, UserPassword = null!;
    public GCheckBox Remember = null!;
    public GButton LoginBtn = null!, OptionsBtn = null!, QuitBtn = null!;

    /// <summary>Since when the question stands there whether to leave.</summary>
    private static double? _quitAskedAt;

    private Action<string>? _loginCallback;

    /// <summary>Who plays in the world that this program has opened, and that ends with it: the roles with their names.</summary>
    public static Func<IReadOnlyDictionary<int, string>> GetGuests { get; set; } = static () => new Dictionary<int, string>();

    /// <summary>The world that this program has opened cannot be written down: whoever leaves now loses what came last.</summary>
    public static Func<bool> IsWorldUnsaved { get; set; } = static () => false;

    /// <summary>Opens the page, and tells the session of whoever logs in.</summary>
    public static void RequestLogin(Action<string> loggedIn) => UIManager.Instance.OpenUI(UIDefine.UserLogin, loggedIn);

    /// <summary>Two windows beside each other remember a name each.</summary>
    private static string RememberedNameKey => SettingsStore.InstanceNumber is > 1 and var window ? $"userName{window}" : "userName";

    /// <summary>Where a card is kept that shows the server that somebody has been in with this name.</summary>
    private string IdentityTokenKey => "card" + MD5Helper.get_md5_string($"{MyLoginIP}:{Global.GetUserLoginPort()}:{GetTextWithoutColons(UserName).ToLowerInvariant()}");

    private static List<string> OtherGuests => [.. GetGuests().Where(static role => role.Key != GameInstance.Game.CurrentSession.RoleID)
        .Select(static role => TextSanitizer.ForLabel(role.Value))];

    /// <summary>The window's own button asks only whoever would end the world for others or lose something, and only once.</summary>
    public static bool ConfirmClose()
    {
        if (OtherGuests.Count == 0 && !IsWorldUnsaved())
            return true;
        if (_quitAskedAt is { } askedAt)
            return GameTime.RealTime >= askedAt + MinReadingTime;
        AskToQuit();
        return false;
    }

    /// <param name="stays">For whoever waits for the answer.</param>
    public static void AskToQuit(Action? stays = null)
    {
        _quitAskedAt = GameTime.RealTime;
        var text = OtherGuests is { Count: > 0 } others ? string.Format(Global.GetLang("还在这个世界里玩的有：{0}。你一走，世界就关上，等你回来才能继续。还是离开吗？"),
            string.Join(Global.GetLang("、"), others)) : Global.GetLang("确定要离开晨曦之境吗？");
        if (IsWorldUnsaved()) text = $"{Global.GetLang("世界现在存不下来，磁盘也许满了。先腾出地方再离开，否则新得到的东西会丢。")}\n\n{text}";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出游戏"), text, (answer, _) =>
        {
            _quitAskedAt = null;
            if (answer == MyMessageBoxPart.Ok) Device.Quit();
            else stays?.Invoke();
        });
    }

    public override void OnEnter(object?[] args)
    {
        _loginCallback = args is [Action<string> loggedIn, ..] ? loggedIn : null;
        Super.HideNetWaiting();
        Own.SetActive(_loginCallback == null);
        Focus();
    }

    /// <summary>He writes on where something is missing.</summary>
    internal void Focus() => (UserName.Text.Length > 0 ? UserPassword : UserName).Focus();

    public override void OnExit()
    {
        SaveRememberedName();
        SettingsStore.Save();
    }

    protected override void InitializeComponent()
    {
        UserName.Text = LocalStorage.GetString(RememberedNameKey);
        Remember.Check = UserName.Text.Length > 0 || !LocalStorage.ExistKey(RememberedNameKey);
        // Who comes to write there is somebody else.
        UserName.GotFocus += (_, _) => UserName.SelectAll();
        Remember.Host.AddComponent<KeepsTextFocus>();
        LoginBtn.OnClick = _ => EnterGame(mayBeNew: false);
        OptionsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        QuitBtn.OnClick = static _ => AskToQuit();
    }

    /// <summary>The window keeps the settings after this; panels are not closed first.</summary>
    protected override void OnQuit() => SaveRememberedName();

    /// <summary>An empty one says that he does not want it.</summary>
    private void SaveRememberedName()
    {
        if (Remember.Check && string.IsNullOrWhiteSpace(GetTextWithoutColons(UserName))) SettingsStore.Delete(RememberedNameKey);
        else LocalStorage.SetString(RememberedNameKey, Remember.Check ? GetTextWithoutColons(UserName) : "");
    }

    private void OnLoggedIn(SC_CMD_LOGIN_ON1 answer)
    {
        if (answer.ShenFenZheng is { Length: > 0 } card) LocalStorage.SetString(IdentityTokenKey, card);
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
        (Global.g_strUserName, Global.g_strPassWord) = (GetTextWithoutColons(UserName), GetTextWithoutColons(UserPassword));
        Super.OnExitLoginState();
    }
}
