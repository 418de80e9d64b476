using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>The making of a hero. Six of them stand around, a man and a woman of each calling; the one in front gets a name.</summary>
public sealed partial class RoleCreator : DefaultPanel
{
    private const int NameTries = 20, PressPause = 2000, AnySex = 2;
    private const int Prompt = 210031, WrongSex = 210032, Forbidden = 210033, Empty = 210034, TooShort = 210035, TooLong = 210036, Blank = 210037,
        Filtered = 210038, OldPrompt = 210039, OtherServer = 210040, Refused = 600, PendingStep = 7;

    /// <summary>A new hero's name goes without these. Whoever types one sees at once what he will be called, and which hair goes with it.</summary>
    private const string PartsFields = "'|$:";

    /// <summary>Seconds: who types a name sees the hair that goes with it when he stops, not another one with each letter.</summary>
    private const float TypingPause = 0.7f;

    /// <summary>Seconds: who types faster than that sees at least so long whom he has made.</summary>
    private const float Glance = 0.6f;

    private static readonly Color Right = UITools.ParseColor("A9BDBB"), Wrong = UITools.ParseColor("E45556");

    /// <summary>Whom of each calling one can look at, and whom one can make: -1 for nobody, 2 for both sexes, else the only one.</summary>
    public static readonly int[] jueSex = [AnySex, AnySex, AnySex, AnySex], openSex = [AnySex, AnySex, AnySex, AnySex];

    public TextBox textBox1 = null!;
    public GButton CreateRoleBtn = null!, RandomNameBtn = null!, GoBackBtn = null!, PreBtn = null!, NextBtn = null!;
    public SceneObject RootObj = null!, SelecetButtonsObj = null!;
    public UILabel ProfessionName = null!, ProfessionInfo = null!, NameRule = null!;
    public TweenPosition RightTween = null!, CenterTween = null!;
    public RoleCreatorListItem[] mOccButtons = [];
    public GButton[] SexButtons = [];

    private long _lastClickCreateRoleTime;
    private string _offered = "";
    private int _othersTried;

    /// <summary>-1 while nobody is chosen.</summary>
    public int mCurOcc { get; private set; } = -1;

    public int mCurSex { get; private set; } = -1;

    /// <summary>Whether there is a list to go back to.</summary>
    public bool HasRoleInfo { get; private set; }

    public static string GetNameServer(string configName) =>
        Global.ReadXmlConfigStr(Global.NetVersionXML, "NameServer", configName) is { Length: > 0 } address ? address
            : ConfigSystemParam.GetSystemParamByName(configName) ?? "";

    public static string GetCreateRoleRequestURL() => GetNameServer("CreateRoleRequestURL");

    /// <summary>Asks the service of names. It answers "name,true,..." for one that may be used.</summary>
    public static void JudgeIsNameLegal(string name, HttpRespondHandler callback)
    {
        if (GetCreateRoleRequestURL() is not { Length: > 0 } address)
        {
            // Without such a service the game server alone decides.
            callback(new HttpRespond { text = name + ",true," });
            return;
        }
        var sum = new Vrel.Contract.Crypt.CRCGetName();
        sum.update(Encoding.UTF8.GetBytes(name));
        HttpHelper.HttpPost(address, new Dictionary<string, string> { ["roleName"] = name, ["CrcName"] = sum.getValue().ToString(CultureInfo.InvariantCulture) }, null, callback);
    }

    /// <summary>What the service has agreed to; null for a refusal.</summary>
    internal static string? Accepted(HttpRespond answer) => answer.text?.Split(',') is [var name, "true", _] ? name : null;

    /// <summary>What he types next is another name, but a name is not to blame for a service that is silent.</summary>
    internal static void TellRefusal(HttpRespond answer, TextBox name)
    {
        if (answer.error == null) RoleManager.Tell(LangVO.GetContent(Refused), name.Focus);
        else RoleManager.Tell(Global.GetLang("服务器没有回应，请再试一次"));
    }

    /// <summary>Tells beside a name how long one is, in red when this one is longer.</summary>
    internal static void ShowRule(UILabel rule, string name)
    {
        rule.text = string.Format(Global.GetLang("{0}到{1}个字"), RoleNames.MinLength, RoleNames.MaxLength);
        rule.color = name.Length > RoleNames.MaxLength ? Wrong : Right;
    }

    public override void OnEnter(object?[] args)
    {
        SetWindowType(args is [int type, ..] ? type : 1);
        ShowTexts();
        IgnoreKeysFor(InputGrace.OneMore);
    }

    /// <summary>While the place comes to rest there are only statues: Enter hurries the camera then, and makes nobody.</summary>
    public override void OnConfirm()
    {
        if (_turntable.OrNull() is not { IsEnable: false }) base.OnConfirm();
    }

    /// <summary>Only a name can be written here. Who has not clicked on its box became somebody else with the next Enter.</summary>
    public override void OnWords() => textBox1.isSelected = true;

    /// <param name="nType">1 for an account without roles.</param>
    public void SetWindowType(int nType) => HasRoleInfo = nType != 1;

    /// <summary>Offers a name. One that the player has typed himself stays until he asks for another.</summary>
    public void SetRoleName(string name) => textBox1.Text = _offered = name;

    /// <summary>Nothing came of it. The player may try again, at once.</summary>
    public void PlayAginAnim()
    {
        _lastClickCreateRoleTime = 0;
        CreateRoleBtn.isEnabled = true;
        RootObj.SetActive(true);
        SelecetButtonsObj.SetActive(true);
    }

    /// <summary>Words and name of whoever has come to the front slide in.</summary>
    public void LoadFinishEffect() => ResetRoleProps(true, false);

    public void ResetRoleProps(bool showEffect, bool oldeffect)
    {
        if (!showEffect)
            return;
        foreach (var tween in new[] { RightTween, CenterTween })
        {
            tween.PlayForward();
            tween.ResetToBeginning();
        }
    }

    /// <summary>A name without words that nobody wants to read.</summary>
    public static string GetRandomCreatorRoleName(int sex)
    {
        for (var i = 0; i < NameTries; i++)
            if (ConfigName.Instance.GetRandomName(sex) is var name && !Global.IncludeReplaceFilterFileds(name))
                return name;
        return "";
    }

    /// <summary>Somebody has the name that the game itself has offered: it takes another one, and nobody is told off for that.</summary>
    /// <returns>False for a name that the player has typed, and when others were taken, too.</returns>
    public bool TryAnotherName()
    {
        if (textBox1.Text != _offered || ++_othersTried > NameTries)
            return false;
        SetRoleName(GetRandomCreatorRoleName(mCurSex));
        CreateRoleNow();
        return true;
    }

    public void HandleSexButtonClick(int sex)
    {
        if (sex != mCurSex && mCurOcc >= 0 && jueSex[mCurOcc] is var allowed && (allowed == AnySex || allowed == sex)) TurnTo(mCurOcc * 2 + sex);
    }

    public void HandleOccButtonClick(int occupation)
    {
        if (jueSex[occupation] != -1 && occupation != mCurOcc) TurnTo(occupation * 2 + Math.Max(0, mCurSex));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        textBox1.placeholder = LangVO.GetContent(Prompt);
        textBox1.refused = PartsFields;
        textBox1.TextChanged += (_, _) =>
        {
            CancelCall(NameOnStage);
            if (textBox1.Text == _offered) NameOnStage();
            else CallLater(NameOnStage, TypingPause);
            ShowRule(NameRule, textBox1.Text);
        };
        // Who comes to write has a name of his own.
        textBox1.GotFocus += (_, _) =>
        {
            if (textBox1.Text == _offered) textBox1.SelectAll();
        };
        CreateRoleBtn.OnClick = _ => CreateRoleNow();
        RandomNameBtn.OnClick = _ => SetRoleName(GetRandomCreatorRoleName(mCurSex));
        GoBackBtn.OnClick = _ => GoBack();
        PreBtn.OnClick = _ => Turn(-1);
        NextBtn.OnClick = _ => Turn(1);
        foreach (var item in mOccButtons) item.Button.OnClick = _ => HandleOccButtonClick(item.Occupation);
        for (var i = 0; i < SexButtons.Length; i++)
        {
            var sex = i;
            SexButtons[i].OnClick = _ => HandleSexButtonClick(sex);
        }
        ListenToStage();
        Show3DObjects();
        PlatSDKMgr.hideFloatWindow();
        Global.LanguageChanged += ShowTexts;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= ShowTexts;
        LeaveStage();
    }

    private void Choose(int occupation, int sex)
    {
        var isOffered = sex != mCurSex && textBox1.Text == _offered || textBox1.Text.Length == 0;
        mCurOcc = occupation;
        mCurSex = sex;
        if (isOffered) SetRoleName(GetRandomCreatorRoleName(sex));
        ShowCalling();
    }

    private void ShowTexts()
    {
        GoBackBtn.Text = HasRoleInfo ? Global.GetLang("返回")
            : string.Format(Global.GetLang("退出登录 {0}"), TextSanitizer.ForShortLabel(GameInstance.Game.CurrentSession.UserName, PlatformUserLogin.LongestName));
        ShowRule(NameRule, textBox1.Text);
        ShowCalling();
    }

    private void ShowCalling()
    {
        if (mCurOcc < 0)
            return;
        foreach (var item in mOccButtons) item.ItemSelected = item.Occupation == mCurOcc;
        for (var i = 0; i < SexButtons.Length; i++) SexButtons[i].Pressed = i == mCurSex;
        (ProfessionName.text, ProfessionInfo.text) = (Global.GetOccupationStr(mCurOcc), ClassInfo.Describe(mCurOcc));
    }

    private void CreateRoleNow()
    {
        var now = Global.GetCorrectLocalTime();
        if (now - _lastClickCreateRoleTime < PressPause || mCurOcc < 0)
            return;
        _lastClickCreateRoleTime = now;
        if (openSex[mCurOcc] is not AnySex and var only && only != mCurSex)
        {
            Super.HintMainText(LangVO.GetContent(WrongSex));
            return;
        }
        ZPWXJava.VrelReport(PendingStep, PlatSDKMgr._uid, default);
        var name = textBox1.Text;
        if (Fault(name) is { } fault)
        {
            _lastClickCreateRoleTime = 0;
            // No more letters mend a name, unless it is too short: what he types next is another one.
            RoleManager.Tell(LangVO.GetContent(fault), fault is TooShort ? null : textBox1.Focus);
            return;
        }
        var hero = (Name: name, Sex: mCurSex, Occupation: mCurOcc);
        if (IsNamedOnStage)
        {
            Make(hero);
            return;
        }
        NameOnStage();
        CallLater(() =>
        {
            // Who has turned to another calling meanwhile does not mean this one, and may begin with that one at once.
            if (Host.ActiveInHierarchy && (mCurSex, mCurOcc) == (hero.Sex, hero.Occupation)) Make(hero);
            else _lastClickCreateRoleTime = 0;
        }, Glance);
    }

    private void Make((string Name, int Sex, int Occupation) hero)
    {
        if (Super.roleManager?.IsVerifyInviteCode != 1)
        {
            AskForName(hero, "");
            return;
        }
        UIManager.Instance.OpenUI(UIDefine.InviteActivityMessageBoxPart, (Action<bool, string>)((isAccepted, code) =>
        {
            if (isAccepted) AskForName(hero, code);
            else if (code.Length > 0) Super.roleManager?.HandleRoleCreatorGoBackServerList();
        }));
    }

    /// <summary>The number of the text that tells what is wrong with a name.</summary>
    private static int? Fault(string name) => name switch
    {
        _ when name.Contains('｛') || name.Contains('｝') || Global.IsFilterFiled(name.Trim()) => Forbidden,
        _ when name.Trim().Length == 0 || name == LangVO.GetContent(OldPrompt) => Empty,
        { Length: < RoleNames.MinLength } => TooShort,
        { Length: > RoleNames.MaxLength } => TooLong,
        _ when name.Contains(' ') => Blank,
        _ when Global.IncludeReplaceFilterFileds(name) => Filtered,
        _ when Global.GetLoginMode() != "0" && Global.Data.GameServerID != PlatformUserLogin.RecordSelectServerID => OtherServer,
        _ => null,
    };

    private void AskForName((string Name, int Sex, int Occupation) hero, string inviteCode)
    {
        LoginFlow.Ask("");
        JudgeIsNameLegal(hero.Name, answer =>
        {
            if (!this.Exists())
                return;
            if (Accepted(answer) == null)
            {
                LoginFlow.Answered();
                PlayAginAnim();
                TellRefusal(answer, textBox1);
                return;
            }
            var name = hero.Name.Trim();
            PlatSDKMgr._lastCreateRole = name;
            LoginFlow.Ask("");
            if (!GameInstance.Game.CreateRole(hero.Sex, hero.Occupation, $"{name}${PlatSDKMgr.PlatName}", Global.Data.GameServerID, inviteCode))
                LoginFlow.Fail(LangVO.GetContent(PlatformUserLogin.NoConnection));
        });
    }

    private void GoBack()
    {
        if (!HasRoleInfo)
        {
            Super.roleManager?.HandleRoleCreatorGoBack(true);
            return;
        }
        Host.SetActive(false);
        mCurOcc = -1;
        mCurSex = -1;
        UIManager.Instance.Execute<RoleSelector>(static panel => panel?.Show3DObjects());
        Super.roleManager?.HandleRoleCreatorGoBack(false);
    }
}

/// <summary>The button of a calling.</summary>
public class RoleCreatorListItem : UserControl
{
    public GButton Button = null!;
    public SceneObject SelectObj = null!;

    /// <summary>Shown while another calling is chosen, or only while this one is; a template may have them.</summary>
    public SceneObject? IconObj, TeXiaoPart;

    public int Occupation;

    private bool _isSelected;

    public bool ItemSelected
    {
        get => _isSelected;
        set
        {
            _isSelected = value;
            SelectObj.SetActive(value);
            IconObj.OrNull()?.SetActive(!value);
            TeXiaoPart.OrNull()?.SetActive(value);
            Button.Pressed = value;
        }
    }
}

/// <summary>What a place has ready for each new hero: his body, and the light around it.</summary>
public sealed class RoleCreatorObjects : Behaviour
{
    public SceneObject[] roles = [], effects = [];
}
