using System.Globalization;
using System.Text;

namespace Dawnmere.Game;

/// <summary>Character creation. Six heroes stand on a turntable: a man and a woman of each occupation. The player names the one in
/// front.</summary>
public sealed partial class RoleCreator : DefaultPanel
{
    private const int MaxNameAttempts = 20;

    /// <summary>In milliseconds.</summary>
    private const int CreateCooldown = 2000;

    private const int AnySex = 2;
    private const int PromptTextId = 210031, WrongSexTextId = 210032, ForbiddenNameTextId = 210033, EmptyNameTextId = 210034,
        TooShortTextId = 210035, TooLongTextId = 210036, BlankInNameTextId = 210037, BannedWordTextId = 210038,
        OldPromptTextId = 210039, OtherServerTextId = 210040, NameRefusedTextId = 600;
    private const int CreateReportStep = 7;

    /// <summary>Characters that a name cannot contain. They are removed while the player types, so that he sees the final name and its
    /// hair.</summary>
    private const string ForbiddenCharacters = "'|$:";

    /// <summary>In seconds. The hair changes when the player stops typing, not with each letter.</summary>
    private const float HairUpdateDelay = 0.7f;

    /// <summary>In seconds. If the player is faster, he sees the final hero for at least this long before it is created.</summary>
    private const float MinPreviewTime = 0.6f;

    private static readonly Color ValidNameColour = UITools.ParseColor("A9BDBB"), InvalidNameColour = UITools.ParseColor("E45556");

    /// <summary>Sexes by occupation that the player can look at: -1 for none, 2 for both, else the only one. <see cref="openSex"/> has
    /// those that he can create.</summary>
    public static readonly int[] jueSex = [AnySex, AnySex, AnySex, AnySex], openSex = [AnySex, AnySex, AnySex, AnySex];

    public TextBox textBox1 = null!;
    public GButton CreateRoleBtn = null!, RandomNameBtn = null!, GoBackBtn = null!, PreBtn = null!, NextBtn = null!;
    public SceneObject RootObj = null!, SelecetButtonsObj = null!;
    public UILabel ProfessionName = null!, ProfessionInfo = null!, NameRule = null!;
    public TweenPosition RightTween = null!, CenterTween = null!;
    public RoleCreatorListItem[] mOccButtons = [];
    public GButton[] SexButtons = [];

    private long _lastClickCreateRoleTime;
    private string _suggestedName = "";
    private int _suggestionCount;

    /// <summary>-1 while no hero is selected.</summary>
    public int mCurOcc
    {
        get;
        set
        {
            field = value;
            foreach (var item in mOccButtons) item.ItemSelected = item.Occupation == value;
        }
    } = -1;

    public int mCurSex { get; set; } = -1;

    /// <summary>Whether the account has characters, so that the player can return to their list.</summary>
    public bool HasRoleInfo { get; private set; }

    public static string GetNameServer(string configName) =>
        Global.ReadXmlConfigStr(Global.NetVersionXML, "NameServer", configName) is { Length: > 0 } address ? address
            : ConfigSystemParam.GetSystemParamByName(configName) ?? "";

    public static string GetCreateRoleRequestURL() => GetNameServer("CreateRoleRequestURL");

    /// <summary>Asks the name service. It answers "name,true,..." if the name is allowed.</summary>
    public static void JudgeIsNameLegal(string name, HttpRespondHandler callback)
    {
        if (GetCreateRoleRequestURL() is not { Length: > 0 } address)
        {
            // Without a name service only the game server checks the name.
            callback(new HttpRespond { text = name + ",true," });
            return;
        }
        var sum = new Vrel.Contract.Crypt.CRCGetName();
        sum.update(Encoding.UTF8.GetBytes(name));
        var form = new Dictionary<string, string>
        {
            ["roleName"] = name,
            ["CrcName"] = sum.getValue().ToString(CultureInfo.InvariantCulture),
        };
        HttpHelper.HttpPost(address, form, null, callback);
    }

    /// <summary>Returns the name that the service has accepted, or null.</summary>
    internal static string? FindAcceptedName(HttpRespond answer) => answer.text?.Split(',') is [var name, "true", _] ? name : null;

    /// <summary>Shows why a name was not accepted. The name gets the focus, unless the service has not answered.</summary>
    internal static void ShowRefusal(HttpRespond answer, TextBox name)
    {
        if (answer.error == null) RoleManager.ShowMessage(LangVO.GetContent(NameRefusedTextId), name.Focus);
        else RoleManager.ShowMessage(Global.GetLang("服务器没有回应，请再试一次"));
    }

    /// <summary>Shows the minimum and maximum length of a name; in red if this one is too long.</summary>
    internal static void ShowLengthRule(UILabel rule, string name)
    {
        rule.text = string.Format(Global.GetLang("{0}到{1}个字"), RoleNames.MinLength, RoleNames.MaxLength);
        rule.color = name.Length > RoleNames.MaxLength ? InvalidNameColour : ValidNameColour;
    }

    public override void OnEnter(object?[] args)
    {
        SetWindowType(args is [int type, ..] ? type : 1);
        ShowTexts();
        IgnoreKeysFor(InputGrace.PageTurnTime);
    }

    /// <summary>During a camera flight the Enter key only ends the flight. Shortly after it Enter does nothing, because it was still meant
    /// for the flight and would create a hero that the player has not seen yet.</summary>
    public override void OnConfirm()
    {
        if (_turntable.OrNull() is not { IsEnable: false } && !_flightEnd.IsActive) base.OnConfirm();
    }

    /// <summary>Typed text goes to the name even if its box was not clicked, or is still hidden because the scenery is late. Otherwise the
    /// player would create a hero with the suggested name.</summary>
    public override void OnTextTyped(string text)
    {
        textBox1.isSelected = true;
        // The focused box receives the text by itself. A hidden one cannot have the focus.
        if (textBox1.isSelected)
            return;
        if (textBox1.Text == _suggestedName) textBox1.SelectAll();
        textBox1.Insert(text);
    }

    /// <param name="nType">1 for an account without characters.</param>
    public void SetWindowType(int nType) => HasRoleInfo = nType != 1;

    /// <summary>Suggests a name.</summary>
    public void SetRoleName(string name) => textBox1.Text = _suggestedName = name;

    /// <summary>Lets the player try again at once after a failed creation.</summary>
    public void PlayAginAnim()
    {
        _lastClickCreateRoleTime = 0;
        CreateRoleBtn.isEnabled = true;
        RootObj.SetActive(true);
        SelecetButtonsObj.SetActive(true);
    }

    /// <summary>Lets the description and the name of the hero in front slide in.</summary>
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

    /// <summary>Returns a random name without banned words.</summary>
    public static string GetRandomCreatorRoleName(int sex)
    {
        for (var i = 0; i < MaxNameAttempts; i++)
            if (ConfigName.Instance.GetRandomName(sex) is var name && !Global.IncludeReplaceFilterFileds(name))
                return name;
        return "";
    }

    /// <summary>Creates the hero with another suggested name if the last one is taken, without an error message.</summary>
    /// <returns>False if the player has typed the name himself, or if too many names were taken.</returns>
    public bool TryAnotherName()
    {
        if (textBox1.Text != _suggestedName || ++_suggestionCount > MaxNameAttempts)
            return false;
        SetRoleName(GetRandomCreatorRoleName(mCurSex));
        CreateRoleNow();
        return true;
    }

    public void HandleSexButtonClick(int sex)
    {
        if (sex == mCurSex || mCurOcc < 0)
            return;
        var allowedSex = jueSex[mCurOcc];
        if (allowedSex == AnySex || allowedSex == sex) TurnTo(mCurOcc * 2 + sex);
    }

    public void HandleOccButtonClick(int occupation)
    {
        if (jueSex[occupation] != -1 && occupation != mCurOcc) TurnTo(occupation * 2 + Math.Max(0, mCurSex));
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        textBox1.placeholder = LangVO.GetContent(PromptTextId);
        textBox1.refused = ForbiddenCharacters;
        textBox1.TextChanged += (_, _) =>
        {
            CancelCall(UpdateHeroHair);
            if (textBox1.Text == _suggestedName) UpdateHeroHair();
            else CallLater(UpdateHeroHair, HairUpdateDelay);
            ShowLengthRule(NameRule, textBox1.Text);
        };
        // A player who clicks on a suggested name wants to type his own.
        textBox1.GotFocus += (_, _) =>
        {
            if (textBox1.Text == _suggestedName) textBox1.SelectAll();
        };
        CreateRoleBtn.OnClick = _ => CreateRoleNow();
        RandomNameBtn.OnClick = _ => SetRoleName(GetRandomCreatorRoleName(mCurSex));
        GoBackBtn.OnClick = _ => GoBack();
        PreBtn.OnClick = _ => TurnBy(-1);
        NextBtn.OnClick = _ => TurnBy(1);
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
        StopListeningToStage();
    }

    private void SelectHero(int occupation, int sex)
    {
        var isOffered = sex != mCurSex && textBox1.Text == _suggestedName || textBox1.Text.Length == 0;
        mCurOcc = occupation;
        mCurSex = sex;
        if (isOffered) SetRoleName(GetRandomCreatorRoleName(sex));
        ShowOccupation();
    }

    private void ShowTexts()
    {
        ShowLengthRule(NameRule, textBox1.Text);
        ShowOccupation();
    }

    private void ShowOccupation()
    {
        if (mCurOcc < 0)
            return;
        for (var i = 0; i < SexButtons.Length; i++) SexButtons[i].Pressed = i == mCurSex;
        ProfessionName.text = Global.GetOccupationStr(mCurOcc);
        ProfessionInfo.text = ClassInfo.Describe(mCurOcc);
    }

    private void CreateRoleNow()
    {
        var now = Global.GetCorrectLocalTime();
        if (now - _lastClickCreateRoleTime < CreateCooldown || mCurOcc < 0)
            return;
        _lastClickCreateRoleTime = now;
        if (openSex[mCurOcc] is not AnySex and var only && only != mCurSex)
        {
            Super.HintMainText(LangVO.GetContent(WrongSexTextId));
            return;
        }
        ZPWXJava.VrelReport(CreateReportStep, PlatSDKMgr._uid, default);
        var name = textBox1.Text;
        if (FindNameError(name) is { } fault)
        {
            _lastClickCreateRoleTime = 0;
            // Keep a name that is too short, because the player can continue it. Select any other name, so that the next letters replace
            // it.
            RoleManager.ShowMessage(LangVO.GetContent(fault), fault is TooShortTextId ? null : textBox1.Focus);
            return;
        }
        var hero = (Name: name, Sex: mCurSex, Occupation: mCurOcc);
        if (IsHairUpToDate)
        {
            RequestInviteCodeOrCreate(hero);
            return;
        }
        UpdateHeroHair();
        CallLater(() =>
        {
            // Does nothing if the player has turned to another hero meanwhile. He can create that one at once.
            if (Host.ActiveInHierarchy && (mCurSex, mCurOcc) == (hero.Sex, hero.Occupation)) RequestInviteCodeOrCreate(hero);
            else _lastClickCreateRoleTime = 0;
        }, MinPreviewTime);
    }

    private void RequestInviteCodeOrCreate((string Name, int Sex, int Occupation) hero)
    {
        if (Super.roleManager?.IsVerifyInviteCode != 1)
        {
            CheckNameAndCreate(hero, "");
            return;
        }
        UIManager.Instance.OpenUI(UIDefine.InviteActivityMessageBoxPart, (Action<bool, string>)((isAccepted, code) =>
        {
            if (isAccepted) CheckNameAndCreate(hero, code);
            else if (code.Length > 0) Super.roleManager?.HandleRoleCreatorGoBackServerList();
        }));
    }

    /// <summary>Returns the id of the text that tells what is wrong with a name, or null.</summary>
    private static int? FindNameError(string name) => name switch
    {
        _ when name.Contains('｛') || name.Contains('｝') || Global.IsFilterFiled(name.Trim()) => ForbiddenNameTextId,
        _ when name.Trim().Length == 0 || name == LangVO.GetContent(OldPromptTextId) => EmptyNameTextId,
        { Length: < RoleNames.MinLength } => TooShortTextId,
        { Length: > RoleNames.MaxLength } => TooLongTextId,
        _ when name.Contains(' ') => BlankInNameTextId,
        _ when Global.IncludeReplaceFilterFileds(name) => BannedWordTextId,
        _ when Global.GetLoginMode() != "0" && Global.Data.GameServerID != PlatformUserLogin.RecordSelectServerID => OtherServerTextId,
        _ => null,
    };

    private void CheckNameAndCreate((string Name, int Sex, int Occupation) hero, string inviteCode)
    {
        LoginFlow.BeginRequest("");
        JudgeIsNameLegal(hero.Name, answer =>
        {
            if (!this.Exists())
                return;
            if (FindAcceptedName(answer) == null)
            {
                LoginFlow.EndRequest();
                PlayAginAnim();
                ShowRefusal(answer, textBox1);
                return;
            }
            var name = hero.Name.Trim();
            PlatSDKMgr._lastCreateRole = name;
            LoginFlow.BeginRequest("");
            if (!GameInstance.Game.CreateRole(hero.Sex, hero.Occupation, $"{name}${PlatSDKMgr.PlatName}", Global.Data.GameServerID,
                inviteCode))
                LoginFlow.Fail(LangVO.GetContent(PlatformUserLogin.NoConnectionTextId));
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

/// <summary>Button of an occupation.</summary>
public class RoleCreatorListItem : UserControl
{
    public GButton Button = null!;
    public SceneObject SelectObj = null!;

    /// <summary>Shown while another occupation is selected. <see cref="TeXiaoPart"/> is shown while this one is. A template may lack
    /// both.</summary>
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
