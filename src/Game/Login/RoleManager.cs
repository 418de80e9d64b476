using System.Collections;

namespace Dawnmere.Game;

/// <summary>A character in the list.</summary>
public sealed class SelectRoleData
{
    public int roleID, sex, occ, level, shenGe;

    /// <summary>Seconds until the character is deleted; below 0 if he will not be.</summary>
    public int deleteTick = -1;
    public string name = "";
    public RoleData4Selector? Selector;
}

/// <summary>Connects to the selected game server, lets the player select or create a character, and enters the map with him.</summary>
public sealed partial class RoleManager
{
    private ServerBusy? _serverBusy;

    public RoleManager()
    {
        if (!Global.g_bReconnRoleManager)
            InitRoleManager();
        else if (KuaFuLoginManager.LoginKuaFuServer(out var ip, out var port))
            TcpReLoadProcInit(ip, port);
        else
            TcpReLoadProcInit();
    }

    public List<SelectRoleData> mRoleDatas { get; } = [];

    /// <summary>1 if a new character needs an invitation.</summary>
    public int IsVerifyInviteCode { get; private set; }

    /// <summary>Whether to enter at once with the character of the session.</summary>
    public bool DirectLogin { get; set; }

    /// <summary>Kept for the scripts. The game returns to the login with <see cref="LoginFlow.Fail"/>.</summary>
    public bool ConnectFailed { get; set; }

    /// <summary>Connects to the selected server, or to the one that the character visits.</summary>
    public void InitRoleManager()
    {
        var game = GameInstance.Game;
        game.SocketFailed += GameSocketFailed;
        game.SocketSuccess += GameSocketSuccess;
        game.SocketCommand += GameSocketCommand;
        if (Global.CurrentListData is not { } server)
            return;
        LoginFlow.BeginRequest(Global.GetLang("正在连接游戏服务器..."));
        Super.GData.FirstEnterGameServer = false;
        if (KuaFuLoginManager.LoginKuaFuServer(out var ip, out var port)) game.Connect(ip, port);
        else game.Connect(server.GameServerIP, server.GameServerPort);
    }

    /// <summary>Stops listening to the connection and closes its panels.</summary>
    public void Release()
    {
        Unsubscribe();
        GameLoader.Instance.UnLoad(_serverBusy?.Host);
        foreach (var panel in new[] { UIDefine.eWaitingQueue, UIDefine.eRoleSelector, UIDefine.eRoleCreator, UIDefine.eDeleteRolePart,
            UIDefine.eRoleChangeNamePart })
            UIManager.Instance.CloseUIById(panel);
    }

    /// <summary>Opens the character creation.</summary>
    /// <param name="nType">1 for an account without characters.</param>
    public void ShowCreateRolePanel(int nType)
    {
        if (UIManager.Instance.TryGetUI<RoleSelector>(out var selector)) selector.Host.SetActive(false);
        if (!UIManager.Instance.TryGetUI<RoleCreator>(out var creator))
        {
            UIManager.Instance.OpenUI(UIDefine.eRoleCreator, nType, mRoleDatas.Count);
            return;
        }
        // The server may send the list again while the player creates a hero. He keeps his selection.
        if (creator.Host.ActiveInHierarchy)
            return;
        creator.OnEnter([nType, mRoleDatas.Count]);
        creator.Show3DObjects();
    }

    /// <summary>Returns to the server selection.</summary>
    public void HandleRoleCreatorGoBackServerList()
    {
        HandleRoleCreatorGoBack(true);
        UIManager.Instance.Execute<PlatformUserLogin>(static panel => panel?.ShowSelectServerWindow());
    }

    public void HandleRoleCreatorGoBack(bool isRet)
    {
        if (isRet) Super.OnExitRoleManagerEnterLogin();
    }

    public static void CloseDeleteRoleWindow() => UIManager.Instance.CloseUIById(UIDefine.eDeleteRolePart);

    public void ClosedBySDK() => Super.OnExitRoleManagerEnterLogin();

    /// <summary>Called when the player selects another server instead of waiting.</summary>
    public static void ClosedByWaitingQueue() => Super.OnExitRoleManagerEnterLogin();

    public void ShowWaitingQueue() => UIManager.Instance.Execute<WaitingQueue>(panel =>
    {
        if (panel != null) panel.buttonClick = (_, _) => ClosedBySDK();
    }, openIfClosed: true);

    /// <summary>Shows that both the server and its queue are full. Kept for the scripts.</summary>
    public void ShowServerBusyWindow()
    {
        if (!_serverBusy.Exists()) _serverBusy = ServerBusy.Open((_, _) => ClosedBySDK());
    }

    /// <summary>Does nothing, because <see cref="DirectLogin"/> decides this. Kept for the scripts.</summary>
    public void DirectEnterGame()
    {
    }

    public void ParseRoleList(S2C_CMD_CREATE_ROLE? role)
    {
        if (role != null)
            mRoleDatas.Add(new SelectRoleData
            {
                roleID = role.RoleID,
                sex = role.Sex,
                occ = role.Occup,
                name = role.Rolename ?? "",
                level = role.Level,
                shenGe = role.ShenGe,
                deleteTick = role.LeftTime,
            });
    }

    public void ParseRoleList(List<RoleData4Selector>? roles)
    {
        foreach (var role in roles ?? [])
            mRoleDatas.Add(new SelectRoleData
            {
                roleID = role.RoleID,
                sex = role.RoleSex,
                occ = ViceOccUtils.GetRoleCurrentOcc_RoleSelector(role),
                name = role.RoleName,
                level = role.Level,
                shenGe = role.ChangeLifeCount,
                deleteTick = role.PreDelLeftSeconds,
                Selector = role,
            });
    }

    public void GameSocketSuccess(object? sender, SVSocketConnectEventArgs e) => RunIfCurrent(() =>
    {
        if (DirectLogin) LoginFlow.EnterWorld();
        else GameInstance.Game.GetRoleList(Global.Data.GameServerID);
    });

    public void GameSocketCommand(object? sender, SVSocketConnectEventArgs e) => RunIfCurrent(() => OnCommand(e));

    public void GameSocketFailed(object? sender, SVSocketConnectEventArgs e) => RunIfCurrent(() =>
    {
        if (!KuaFuLoginManager.DirectLogin() || !TryReconnect(e)) LoginFlow.Fail(e.ErrorMsg);
    });

    internal static void ShowMessage(string text, Action? read = null) => PlatformUserLogin.ShowMessage(text, read);

    private void Unsubscribe()
    {
        var game = GameInstance.Game;
        game.SocketFailed -= GameSocketFailed;
        game.SocketSuccess -= GameSocketSuccess;
        game.SocketCommand -= GameSocketCommand;
    }

    /// <summary>Runs an action on the main thread, unless this object was replaced meanwhile. Events arrive on another thread.</summary>
    private void RunIfCurrent(Action work) => GameLoop.Post(() =>
    {
        if (Super.roleManager == this) work();
    });

    /// <summary>Reconnects after a refusal that is temporary while the character changes to another server, for example because he still
    /// counts as online on the previous one. Returns false for other refusals.</summary>
    private bool TryReconnect(SVSocketConnectEventArgs e)
    {
        const int stillOnline = -2, tooOften = -2005, goHome = -11007;
        var refusal = e.CmdID == (int)TCPGameServerCmds.CMD_LOGIN_ON ? e.GetObject<SC_CMD_LOGIN_ON>()?.errorCode : null;
        float? seconds = refusal switch { stillOnline => 1.3f, tooOften => 2, goHome => 0.2f, _ => null };
        if (seconds is not { } wait)
            return false;
        if (refusal == tooOften) OBDebug.LogError("频繁切换跨服本服");
        if (refusal == goHome) KuaFuLoginManager.ChangeToOriginalServer();
        Unsubscribe();
        GameInstance.Game.Disconnect();
        (MainGame._current ?? (Behaviour)RoleSceneMgr.Instance).StartTask(Reconnect(wait));
        return true;
    }

    public IEnumerator Reconnect(float waitTime)
    {
        yield return new WaitForSeconds(waitTime);
        if (Super.roleManager != this)
            yield break;
        Release();
        Super.roleManager = null;
        GameInstance.Game = new TCPGame { CurrentSession = GameInstance.Game.CurrentSession };
        Super.ShowRoleManager();
    }
}
