using System.Collections;
using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Character selection: four rows, and the characters on the turntable behind them.</summary>
public sealed partial class RoleSelector : DefaultPanel
{
    private const int MaxRoles = 4;
    private const int EnterReportStep = 7;

    /// <summary>Emblems of the occupations.</summary>
    private static readonly string[] _occupationSprites = ["cj_icon_zhanshi", "cj_icon_daoshi", "cj_icon_fashi", "cj_icon_zhanshi"];

    public RoleSelectorListItem[] m_ListItems = [];
    public SceneObject RootObj = null!, SelecetButtonsObj = null!;
    public GButton EnterGameBtn = null!, GoBackBtn = null!, DeleteBtn = null!, CancleDelBtn = null!, EditBtn = null!, PreBtn = null!,
        NextBtn = null!;
    public UISprite ProfessionIconImg = null!;
    public UILabel RoleNameTextBlock = null!, RoleLevelBlock = null!, ProfessionInfo = null!, CancleDelCDLabel = null!;

    private readonly List<SelectRoleData> _roles = [];
    private RoleSelectorListItem? _selectItem;
    private DispatcherTimer? _timer;
    private int _tickParity;

    /// <summary>The character to be deleted.</summary>
    public RoleInfo? DeleteRoleInfo { get; private set; }

    public int GetRolesCount() => _roles.Count;

    public RoleSelectorListItem? GetRoleById(int id) => m_ListItems.FirstOrDefault(item => item.RoleID == id);

    /// <summary>Prepares the panel for a new list.</summary>
    public void ReInit()
    {
        RootObj.SetActive(false);
        SelecetButtonsObj.SetActive(false);
        ListenToStage();
        if (Host.ActiveInHierarchy)
        {
            // The scene is missing if a script has changed the server from the world.
            if (Global.Login3DBakMapLoader == null) Super.ShowLoginMap();
            RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Select);
        }
        PlatSDKMgr.hideFloatWindow();
    }

    public void Show3DObjects()
    {
        Host.SetActive(true);
        if (_roles.Count > 0) RoleSceneMgr.Instance.ChangeStatus(RoleSceneStatus.Select);
    }

    public void OnRoleListChange(bool canChangeIndex)
    {
        _roles.Clear();
        _roles.AddRange(Super.roleManager?.mRoleDatas ?? []);
        ShowPillars();
        if (RoleSceneMgr.Instance.SceneObj.Exists()) StartTask(LoadRoleModel());
        if (canChangeIndex)
        {
            // Do not select a character marked for deletion, because the Enter key would cancel the deletion.
            var last = _roles.FindIndex(static role => role.roleID == LoginFlow.LastRoleId && role.deleteTick < 0);
            ShowRoleListBox(last >= 0 ? last : _roles.FindIndex(static role => role.deleteTick < 0));
        }
        StartTimer();
        // Without a scene there is no camera flight to wait for.
        if (!RoleSceneMgr.Instance.SceneObj.Exists()) ShowFrontRole();
    }

    /// <summary>Removes a deleted character. After the last one, the character creation opens.</summary>
    public void RemoveRole(string id)
    {
        if (TryShowRefusal(id) || _roles.FindIndex(role => role.roleID == Global.SafeConvertToInt32(id)) is not (>= 0 and var index))
            return;
        foreach (var item in m_ListItems)
            if (_roles.Find(role => role.roleID == item.RoleID) is { } role) role.deleteTick = item.DeleteDeltaTicks;
        var chosen = _selectItem is { RoleID: > 0 } item2 && item2.RoleID != _roles[index].roleID ? item2.RoleID : 0;
        Super.roleManager?.mRoleDatas.Remove(_roles[index]);
        _roles.RemoveAt(index);
        RemoveModel(index);
        ShowRoleListBox(_roles.FindIndex(role => role.roleID == chosen) is >= 0 and var same ? same : Math.Max(0, index - 1));
        if (_roles.Count == 0) CreateRoleBtn_MouseLeftButtonUp();
    }

    /// <summary>Marks a character for deletion.</summary>
    /// <param name="time">Seconds until then.</param>
    public void UnRemoveRole(string id, string time)
    {
        if (TryShowRefusal(id))
            return;
        if (time.Length > 0 && GetRoleById(Global.SafeConvertToInt32(id)) is { RoleID: > 0 } item)
            item.DeleteDeltaTicks = int.TryParse(time, CultureInfo.InvariantCulture, out var seconds)
                ? seconds : (int)ConfigSystemParam.GetSystemParamIntByName("DeleteRoleNeedTime");
        RefreshInfo();
    }

    public void CancelUnRemoveRole(string id)
    {
        if (GetRoleById(Global.SafeConvertToInt32(id)) is { RoleID: > 0 } item) item.DeleteDeltaTicks = -1;
        RefreshInfo();
    }

    public void ChangeName(int roleid, string name, int result)
    {
        if (result < 1)
        {
            // Select the name, so that the next letters replace it.
            UIMessageBoxMgr.ShowMessageBox(0, LangVO.GetContent(406), Colors.Bracket(PlatformUserLogin.DialogTextColor, result switch
            {
                -10 => LangVO.GetContent(601),
                -7 => LangVO.GetContent(402),
                -5 => LangVO.GetContent(403),
                -4 => LangVO.GetContent(404),
                -3 => LangVO.GetContent(405),
                _ => LangVO.GetContent(602, result),
            }), static (_, _) => UIManager.Instance.Execute<RoleChangeNamePart>(static question => question?.NameTxt.Focus()));
            return;
        }
        // A second press of Enter still belongs to the closed dialog. It must not enter the world.
        IgnoreKeysFor(InputGrace.DoubleClickTime);
        if (_roles.FindIndex(role => role.roleID == roleid) is >= 0 and var index)
        {
            _roles[index].name = name;
            if (_roleModels.TryGetValue(index, out var model) && model.Exists()) Hair.Apply(model, name);
        }
        if (GetRoleById(roleid) is not { } item)
            return;
        item.RoleName.text = name;
        if (item == _selectItem) RoleNameTextBlock.text = name;
    }

    /// <summary>Kept for the scripts. There is no second password.</summary>
    public void VerifySecondPasswordInfo(int roleID, Action? noVerifyCallBack)
    {
    }

    public void RoleItem_OnClick(RoleSelectorListItem item)
    {
        if (item.HintToCreate) CreateRoleBtn_MouseLeftButtonUp();
        else Select(item, turns: true);
    }

    /// <summary>If the place in front is free, the Enter key opens the character creation; but not while a character turns to the
    /// front.</summary>
    public override void OnConfirm()
    {
        var front = m_ListItems.ElementAtOrDefault(_turntable.OrNull()?.CenterIndex ?? 0);
        if (SelecetButtonsObj.ActiveSelf && front is { HintToCreate: true } && front == _selectItem) CreateRoleBtn_MouseLeftButtonUp();
        else base.OnConfirm();
    }

    public void EnterGameBtn_MouseLeftButtonUp()
    {
        if (!SystemSettingData.CloseLoginBGMusic) KyAudioManager.Instance.PlaySound("button_login");
        if (_roles.Find(role => role.roleID == _selectItem?.RoleID) is not { } chosen || _selectItem!.DeleteDeltaTicks >= 0)
            return;
        ZPWXJava.VrelReport(EnterReportStep, PlatSDKMgr._uid, default);
        var session = GameInstance.Game.CurrentSession;
        session.RoleID = chosen.roleID;
        session.RoleSex = chosen.sex;
        session.RoleName = chosen.name;
        OBDebug.Log("EnterGame", chosen.roleID, chosen.sex, chosen.name);
        LoginFlow.EnterWorld();
    }

    public void CreateRoleBtn_MouseLeftButtonUp()
    {
        if (_roles.Count >= MaxRoles)
        {
            RoleManager.ShowMessage(Global.GetLang("一个注册用户最多只能创建4个用户角色!"));
            return;
        }
        foreach (var model in _roleModels.Values) model.OrNull()?.SetActive(false);
        Super.roleManager?.ShowCreateRolePanel(_roles.Count == 0 ? 1 : 0);
    }

    public void DeleteRoleBtn_MouseLeftButtonUp()
    {
        if (_selectItem is not { RoleID: > 0 } item || _roles.Find(role => role.roleID == item.RoleID) is not { } role)
            return;
        DeleteRoleInfo = new RoleInfo
        {
            nID = role.roleID,
            strName = role.name,
            nLevel = role.level,
            OccupType = role.occ,
            nChangeLifeCount = role.shenGe,
        };
        UIManager.Instance.OpenUI(UIDefine.eDeleteRolePart, DeleteRoleInfo, (DPSelectedItemEventHandler)DeleteRolePart_ItemEventHandler);
    }

    public void CancleDel_MouseLeftButtonUp()
    {
        if (_selectItem is { DeleteDeltaTicks: > 0 } item) GameInstance.Game.CancelUnRemoveRole(item.RoleID);
    }

    public void RoleItemEdit_OnClick()
    {
        if (_selectItem is { RoleID: > 0 } item) RoleChangeNamePart.Show(item.RoleID, 0, 0);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        EnterGameBtn.OnClick = _ => EnterGameBtn_MouseLeftButtonUp();
        DeleteBtn.OnClick = _ => DeleteRoleBtn_MouseLeftButtonUp();
        CancleDelBtn.OnClick = _ => CancleDel_MouseLeftButtonUp();
        EditBtn.OnClick = _ => RoleItemEdit_OnClick();
        GoBackBtn.OnClick = static _ => Super.OnExitRoleManagerEnterLogin();
        PreBtn.OnClick = _ => PreBtn_MouseLeftButtonUp();
        NextBtn.OnClick = _ => NextBtn_MouseLeftButtonUp();
        foreach (var item in m_ListItems) item.Button.OnClick = _ => RoleItem_OnClick(item);
        Global.LanguageChanged += ShowTexts;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= ShowTexts;
        StopTimer();
        StopListeningToStage();
    }

    private void ShowTexts()
    {
        foreach (var item in m_ListItems) item.Refresh(item == _selectItem);
        if (_selectItem is { RoleID: > 0 } chosen) ShowRole(chosen);
    }

    private void ShowRoleListBox(int toSelectIndex)
    {
        _selectItem = null;
        if (_roles.Count == 0)
        {
            ClearLastRole();
            RoleNameTextBlock.text = "";
        }
        for (var i = 0; i < m_ListItems.Length; i++)
        {
            m_ListItems[i].SetRole(i < _roles.Count ? _roles[i] : null);
            m_ListItems[i].Refresh(false);
            // One row for a new character is enough.
            m_ListItems[i].Host.SetActive(i <= _roles.Count);
        }
        if (_roles.Count > 0) Select(m_ListItems[Math.Clamp(toSelectIndex, 0, m_ListItems.Length - 1)], turns: true);
    }

    /// <summary>Selects a row.</summary>
    /// <param name="turns">Also turns its pillar to the front.</param>
    private void Select(RoleSelectorListItem item, bool turns)
    {
        if (_roles.Count == 0 || _selectItem == item)
            return;
        _selectItem?.Refresh(false);
        _selectItem = item;
        item.Refresh(true);
        if (!item.HintToCreate)
        {
            ShowRole(item);
            // During the camera flight to the turntable no character is visible yet.
            if (_turntable is { IsEnable: true }) PlayOccupationSound(item);
        }
        RefreshInfo();
        // During the character creation another hero can be in front.
        if (turns && Host.ActiveInHierarchy) _turntable.OrNull()?.TurnTo(Array.IndexOf(m_ListItems, item));
    }

    private void ShowRole(RoleSelectorListItem item)
    {
        ProfessionIconImg.spriteName = _occupationSprites.ElementAtOrDefault(item.Occupation) ?? "";
        ProfessionInfo.text = ClassInfo.Describe(item.Occupation);
        RoleNameTextBlock.text = item.RoleName.text;
        RoleLevelBlock.text = $"{item.LevelText}  {Global.GetOccupationStr(item.Occupation)}";
    }

    private void StartTimer()
    {
        _timer?.Dispose();
        _timer = new DispatcherTimer("RoleSelector_Timer") { Interval = TimeSpan.FromSeconds(0.5), Tick = (_, _) => UpdateCancleDelCD() };
        _timer.Start();
    }

    private void StopTimer()
    {
        _timer?.Dispose();
        _timer = null;
    }

    private void UpdateCancleDelCD()
    {
        if (_tickParity == 1)
            foreach (var item in m_ListItems)
                if (item.DeleteDeltaTicks >= 1) item.DeleteDeltaTicks--;
        _tickParity = 1 - _tickParity;
        foreach (var item in m_ListItems) item.ShowDeletionState();
        RefreshInfo();
    }

    private void RefreshInfo()
    {
        var isRole = _selectItem is { RoleID: > 0 };
        var left = _selectItem?.DeleteDeltaTicks ?? -1;
        EnterGameBtn.Host.SetActive(isRole && left < 0);
        DeleteBtn.Host.SetActive(isRole && left < 0);
        EditBtn.Host.SetActive(isRole && left < 0 && RoleSelectorListItem.CanRename);
        CancleDelBtn.Host.SetActive(isRole && left > 0);
        // Enter now presses another button. A second press was still meant for the previous one, so ignore keys for a moment.
        if ((left > 0 ? CancleDelBtn : EnterGameBtn) is var next && next != EnterButton)
        {
            EnterButton = next;
            IgnoreKeysFor(InputGrace.DoubleClickTime);
        }
        CancleDelCDLabel.Host.SetActive(isRole && left >= 0);
        if (left >= 0)
            CancleDelCDLabel.text = "[FFE19F]" + string.Format(Global.GetLang("{0}:{1}:{2}[{3}]后删除[-]"),
                left % 86400 / 3600, $"{left % 3600 / 60:00}", $"{left % 60:00}[-]", "F6ECD4");
    }

    private static bool TryShowRefusal(string id)
    {
        var text = id switch { "-20" => "你尚未验证二级密码", "-21" => "[3a1d12]请离婚后再删除角色", _ => null };
        if (text != null) RoleManager.ShowMessage(Global.GetLang(text));
        return text != null || id.Length == 0;
    }

    private void DeleteRolePart_ItemEventHandler(object? sender, DPSelectedItemEventArgs e)
    {
        if (e.ID == 0 && sender is DeleteRolePart dialog)
        {
            if (!dialog.m_InPut.Text.Trim().Equals(dialog.m_LblYanZhengMa.text, StringComparison.OrdinalIgnoreCase))
            {
                // The next characters replace the wrong ones.
                dialog.m_InPut.SelectToReplace();
                RoleManager.ShowMessage(Global.GetLang("验证码错误！！！"));
                return;
            }
            GameInstance.Game.UnRemoveRole(DeleteRoleInfo!.nID);
        }
        IgnoreKeysFor(InputGrace.DoubleClickTime);
        RoleManager.CloseDeleteRoleWindow();
    }
}
