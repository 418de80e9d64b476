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
    private const string PlainColor = "3A1D12";

    public RoleManager()
    {
        var game = GameInstance.Game;
        game.SocketFailed += GameSocketFailed;
        game.SocketSuccess += GameSocketSuccess;
        game.SocketCommand += GameSocketCommand;
        if (Global.CurrentListData is not { } line)
            return;
        Super.ShowNetWaiting(Global.GetLang("正在连接游戏服务器..."));
        game.Connect(line.GameServerIP, line.GameServerPort);
    }

    public List<SelectRoleData> mRoleDatas { get; } = [];

    /// <summary>Lets go of the connection and closes its panels.</summary>
    public void Release()
    {
        Unsubscribe();
        foreach (var panel in new[] { UIDefine.eRoleSelector, UIDefine.eRoleCreator, UIDefine.eDeleteRolePart })
            UIManager.Instance.CloseUIById(panel);
    }

    /// <summary>Enters the world with a role of the list.</summary>
    public static void Enter(SelectRoleData role)
    {
        var session = GameInstance.Game.CurrentSession;
        (session.RoleID, session.RoleSex, session.RoleName) = (role.roleID, role.sex, role.name);
        Super.ShowNetWaiting(Global.GetLang("正在进入游戏..."));
        Super.PreParseConfigs();
        GameInstance.Game.InitPlayGame();
    }

    public void ShowCreateRolePanel()
    {
        UIManager.Instance.CloseUIById(UIDefine.eRoleSelector);
        UIManager.Instance.OpenUI(UIDefine.eRoleCreator, mRoleDatas.Count);
    }

    public static void ShowRoles(List<SelectRoleData> roles)
    {
        UIManager.Instance.CloseUIById(UIDefine.eRoleCreator);
        UIManager.Instance.OpenUI(UIDefine.eRoleSelector, roles);
    }

    internal static void Tell(string text) =>
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), Colors.Bracket(PlainColor, text), null);

    private void Unsubscribe()
    {
        var game = GameInstance.Game;
        game.SocketFailed -= GameSocketFailed;
        game.SocketSuccess -= GameSocketSuccess;
        game.SocketCommand -= GameSocketCommand;
    }

    private void GameSocketSuccess(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(static () =>
        GameInstance.Game.GetRoleList(Global.Data.GameServerID));

    private void GameSocketFailed(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (Super.roleManager != this)
            return;
        Super.HideNetWaiting();
        Super.OnExitRoleManagerEnterLogin();
        UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), e.ErrorMsg, null);
    });

    private void GameSocketCommand(object? sender, SVSocketConnectEventArgs e) => GameLoop.Post(() =>
    {
        if (Super.roleManager == this) Hear(e);
    });
}
