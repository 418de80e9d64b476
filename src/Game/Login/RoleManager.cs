using System.Collections;

namespace Dawnmere.Game;

/// <summary>A role as the list shows it.</summary>
public sealed class SelectRoleData
{
    public int roleID, sex, occ, level, shenGe;

    /// <summary>Seconds until it is gone for good; below 0 it stays.</summary>
    public int deleteTick = -1;
    public string name = "";
    public RoleData4Selector? Selector;
}

/// <summary>Brings the player from a chosen server into the game: asks for the roles, lets one be chosen or made, and hands it to
/// the map.</summary>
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

    /// <summary>1 when a new role needs an invitation.</summary>
    public int IsVerifyInviteCode { get; private set; }

    /// <summary>Enters at once with the role that the session knows.</summary>
    public bool DirectLogin { get; set; }

    /// <summary>For scripts: the way back to the login is <see cref="LoginFlow.Fail"/>.</summary>
    public bool ConnectFailed { get; set; }

    /// <summary>Connects to the server that was chosen, or to the one that the role visits.</summary>
    public void InitRoleManager()
    {
        var game = GameInstance.Game;
        game.SocketFailed += GameSocketFailed;
        game.SocketSuccess += GameSocketSuccess;
        game.SocketCommand += GameSocketCommand;
        if (Global.CurrentListData is not { } line)
            return;
        LoginFlow.BeginRequest(Global.GetLang("正在连接游戏服务器..."));
        Super.GData.FirstEnterGameServer = false;
        if (KuaFuLoginManager.LoginKuaFuServer(out var ip, out var port)) game.Connect(ip, port);
        else game.Connect(line.GameServerIP, line.GameServerPort);
    }

    /// <summary>Lets go of the connection and closes its panels.</summary>
    public void Release()
    {
        Unsubscribe();
        GameLoader.Instance.UnLoad(_serverBusy?.Host);
        foreach (var panel in new[] { UIDefine.eWaitingQueue, UIDefine.eRoleSelector, UIDefine.eRoleCreator, UIDefine.eDeleteRolePart, UIDefine.eRoleChangeNamePart })
            UIManager.Instance.CloseUIById(panel);
    }

    /// <param name="nType">1 for an account without roles.</param>
    public void ShowCreateRolePanel(int nType)
    {
        if (UIManager.Instance.TryGetUI<RoleSelector>(out var selector)) selector.Host.SetActive(false);
        if (!UIManager.Instance.TryGetUI<RoleCreator>(out var creator))
        {
            UIManager.Instance.OpenUI(UIDefine.eRoleCreator, nType, mRoleDatas.Count);
            return;
        }
        creator.OnEnter([nType, mRoleDatas.Count]);
        creator.Show3DObjects();
    }

    /// <summary>Back to the choice of a server.</summary>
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

    /// <summary>Another server was chosen in place of the full one.</summary>
    public static void ClosedByWaitingQueue() => Super.OnExitRoleManagerEnterLogin();

    public void ShowWaitingQueue() => UIManager.Instance.Execute<WaitingQueue>(panel =>
    {
        if (panel != null) panel.buttonClick = (_, _) => ClosedBySDK();
    }, openIfClosed: true);

    /// <summary>For scripts: the server has no room, and no queue either.</summary>
    public void ShowServerBusyWindow()
    {
        if (!_serverBusy.Exists()) _serverBusy = ServerBusy.Open((_, _) => ClosedBySDK());
    }

    /// <summary>Kept for scripts: <see cref="DirectLogin"/> decides.</summary>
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

    /// <summary>Events come on the thread that reads, and may be meant for one who has gone.</summary>
    private void RunIfCurrent(Action work) => GameLoop.Post(() =>
    {
        if (Super.roleManager == this) work();
    });

    /// <summary>A server that is visited may not have heard yet that the role has left the other one.</summary>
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
