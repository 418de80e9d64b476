using System.Net;

namespace Dawnmere.Realms.TestClients;

/// <summary>A player for tests: sends the same commands as the game, from the login to the world.</summary>
internal sealed class TestPlayer(IPEndPoint server) : IDisposable
{
    private TestClient? _client;
    private bool _isInWorld;

    public string UserID { get; set; } = "";

    public string UserToken { get; set; } = "";

    /// <summary>Proves to the login server that this client has logged in before.</summary>
    public string? KnownClientToken { get; set; }

    /// <summary>The token from the last login to the game server; -1 before the first one.</summary>
    public int SessionToken { get; set; } = -1;

    /// <summary>The ID of the character in the world.</summary>
    public int RoleID { get; private set; }

    public TestClient Client => _client ?? throw new InvalidOperationException("Call JoinGameServer first.");

    /// <summary>Logs in by password.</summary>
    /// <returns>0, or the error of the login server.</returns>
    public int LogIn(string name, string password)
    {
        var answer = AskLoginServer<CS_CMD_LOGIN_ON1, SC_CMD_LOGIN_ON1>(CMD_LOGIN_ON1,
            new() { VerSign = TCPCmdProtocolVer.VerSign, strUserName = name, strPassWord = password, ShenFenZheng = KnownClientToken });
        UserID = answer.UserID ?? "";
        UserToken = answer.UserToken ?? "";
        KnownClientToken = answer.ShenFenZheng ?? KnownClientToken;
        return answer.result;
    }

    /// <summary>Logs in with a ticket of a platform.</summary>
    /// <returns>0, or the error of the login server.</returns>
    public int LogIn(ServerVerifySIDData ticket)
    {
        var answer = AskLoginServer<CS_CMD_LOGIN_ON2, SC_CMD_LOGIN_ON2>(CMD_LOGIN_ON2, new()
        {
            VerSign = TCPCmdProtocolVer.VerSign,
            uid = ticket.strPlatformUserID,
            name = ticket.strAccountName,
            lastTime = $"{ticket.lTime}",
            isadult = ticket.strCM,
            token = ticket.strToken,
        });
        UserID = answer.UserID ?? "";
        UserToken = answer.UserToken ?? "";
        return answer.result;
    }

    /// <summary>Connects to the game server. An older connection stays open.</summary>
    /// <returns>The session token, or a negative error.</returns>
    public int JoinGameServer(int version = TCPCmdProtocolVer.VerSign)
    {
        _client = new TestClient(server);
        _isInWorld = false;
        var login = new CS_CMD_LOGIN_ON
        {
            UserID = UserID,
            UserToken = UserToken,
            RoleRandToken = SessionToken,
            VerSign = version,
        };
        var code = Ask<CS_CMD_LOGIN_ON, SC_CMD_LOGIN_ON>(CMD_LOGIN_ON, login).errorCode;
        if (code >= 0) SessionToken = code;
        return code;
    }

    public List<RoleData4Selector> ListRoles(int zone = 1)
    {
        var list = Ask(CMD_ROLE_LIST_NEW, $"{UserID}:{zone}").GetObject<RoleList4Selector>();
        if (list is not { retCode: >= 1 }) throw new IOException($"list roles: expected a code above 0, got {list?.retCode}");
        return list.roleSelectorList ?? [];
    }

    public S2C_CMD_CREATE_ROLE CreateRole(string name, int sex = 0, int occupation = 0, int zone = 1) =>
        Ask<CreateRoleData, S2C_CMD_CREATE_ROLE>(CMD_CREATE_ROLE, new()
        {
            userID = UserID,
            sex = sex,
            occup = occupation,
            nameAndPingTaiID = name + "$trial",
            zoneID = zone,
        });

    /// <summary>Enters the world with a character.</summary>
    /// <returns>The data of the character. Its ID is negative if the server has refused.</returns>
    public RoleData Enter(int roleID)
    {
        RoleID = roleID;
        var role = Ask<CS_CMD_INIT_GAME, RoleData>(CMD_INIT_GAME, new() { UserID = UserID, RoleID = roleID });
        _isInWorld = role.RoleID > 0;
        return role;
    }

    /// <summary>Waits until the server has handled all commands sent from the world.</summary>
    public void WaitUntilHandled()
    {
        if (_isInWorld) Client.SendAndWait((int)CMD_SYNC_TIME, $"{RoleID}:1");
    }

    /// <summary>Tells the server that the map is loaded and the loading screen is gone.</summary>
    public void ReportMapLoaded(int roleID)
    {
        var time = Ask(CMD_SYNC_TIME, $"{roleID}:{DateTime.Now.Ticks}");
        if (time.SVFields is not [_, _, _]) throw new IOException("synchronize time: expected 3 fields");
        Client.Send((int)CMD_SPR_PUSH_VERSION, $"{roleID}:1:1:1");
        Ask(CMD_PLAY_GAME, $"{roleID}");
        Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{roleID}:0:0:0:0:0:0:0:0");
        WaitUntilHandled();
    }

    /// <summary>Connects to the game server and enters the world with a new character.</summary>
    public RoleData EnterWithNewRole(string name, int sex = 0, int occupation = 0)
    {
        JoinGameServer();
        ListRoles();
        var role = Enter(CreateRole(name, sex, occupation).RoleID);
        ReportMapLoaded(role.RoleID);
        return role;
    }

    /// <summary>Logs out, and waits until the server has closed the connection.</summary>
    public void LogOut()
    {
        Client.Send((int)CMD_LOG_OUT, "0");
        Client.WaitForClose();
    }

    /// <summary>Sends a command and waits for its answer.</summary>
    public SVSocketConnectEventArgs Ask(TCPGameServerCmds command, string text)
    {
        Client.Send((int)command, text);
        return Client.Wait((int)command);
    }

    /// <summary>Sends a command and waits for its answer.</summary>
    public TAnswer Ask<TRequest, TAnswer>(TCPGameServerCmds command, TRequest request) where TAnswer : class
    {
        Client.Send((int)command, DataHelper.ObjectToBytes(request));
        return Read<TAnswer>(Client.Wait((int)command));
    }

    public void Dispose() => _client?.Dispose();

    private TAnswer AskLoginServer<TRequest, TAnswer>(TCPLoginServerCmds command, TRequest request)
        where TAnswer : class
    {
        using var login = new TestClient(server);
        login.Send((int)command, DataHelper.ObjectToBytes(request));
        return Read<TAnswer>(login.Wait((int)command));
    }

    private static T Read<T>(SVSocketConnectEventArgs answer) where T : class =>
        answer.GetObject<T>() ?? throw new IOException($"command {answer.CmdID}: expected a {typeof(T).Name}");
}
