using System.Net;

namespace Dawnmere.Realms.TestClients;

/// <summary>Walks the road from the first login into the world as the game does, without a window.</summary>
internal sealed class TestPlayer(IPEndPoint server) : IDisposable
{
    private TestClient? _client;
    private bool _isInWorld;

    public string UserID { get; set; } = "";

    public string UserToken { get; set; } = "";

    /// <summary>Shows the login server that he has been in before.</summary>
    public string? KnownClientCard { get; set; }

    /// <summary>What the last login to the game server gave.</summary>
    public int SessionToken { get; set; } = -1;

    /// <summary>Whom he plays.</summary>
    public int RoleID { get; private set; }

    public TestClient Client => _client ?? throw new InvalidOperationException("log on to the game server first");

    /// <returns>The answer of the login server; 0 lets the player in.</returns>
    public int LogIn(string name, string password)
    {
        var answer = AskLoginServer<CS_CMD_LOGIN_ON1, SC_CMD_LOGIN_ON1>(CMD_LOGIN_ON1,
            new() { VerSign = TCPCmdProtocolVer.VerSign, strUserName = name, strPassWord = password, ShenFenZheng = KnownClientCard });
        UserID = answer.UserID ?? "";
        UserToken = answer.UserToken ?? "";
        KnownClientCard = answer.ShenFenZheng ?? KnownClientCard;
        return answer.result;
    }

    /// <summary>The same with what a platform has given the player.</summary>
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

    /// <summary>Makes a new connection to the game server, and leaves the old one as it is.</summary>
    /// <returns>The session token, or why the server refuses.</returns>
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
        if (list is not { retCode: >= 1 }) throw new IOException("there is no list of roles");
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

    /// <returns>The role with all its data; a negative id is a refusal.</returns>
    public RoleData Enter(int roleID)
    {
        RoleID = roleID;
        var role = Ask<CS_CMD_INIT_GAME, RoleData>(CMD_INIT_GAME, new() { UserID = UserID, RoleID = roleID });
        _isInWorld = role.RoleID > 0;
        return role;
    }

    /// <summary>Goes on once the realm has heard all that he has sent from the world.</summary>
    public void WaitUntilHandled()
    {
        if (_isInWorld) Client.SendAndWait((int)CMD_SYNC_TIME, $"{RoleID}:1");
    }

    /// <summary>Tells the server that the map is loaded, and that he sees it.</summary>
    public void ReportMapLoaded(int roleID)
    {
        var time = Ask(CMD_SYNC_TIME, $"{roleID}:{DateTime.Now.Ticks}");
        if (time.SVFields is not [_, _, _]) throw new IOException("the realm does not tell the time");
        Client.Send((int)CMD_SPR_PUSH_VERSION, $"{roleID}:1:1:1");
        Ask(CMD_PLAY_GAME, $"{roleID}");
        Client.Send((int)CMD_SPR_ENDBOSSANIMATION, $"{roleID}:0:0:0:0:0:0:0:0");
        WaitUntilHandled();
    }

    /// <summary>The whole way from the login into the world, with a new role.</summary>
    public RoleData EnterWithNewRole(string name, int sex = 0, int occupation = 0)
    {
        JoinGameServer();
        ListRoles();
        var role = Enter(CreateRole(name, sex, occupation).RoleID);
        ReportMapLoaded(role.RoleID);
        return role;
    }

    /// <summary>Says that he goes, and waits until the realm has let him.</summary>
    public void LogOut()
    {
        Client.Send((int)CMD_LOG_OUT, "0");
        Client.WaitForClose();
    }

    public SVSocketConnectEventArgs Ask(TCPGameServerCmds command, string text)
    {
        Client.Send((int)command, text);
        return Client.Wait((int)command);
    }

    public TAnswer Ask<TQuestion, TAnswer>(TCPGameServerCmds command, TQuestion question) where TAnswer : class
    {
        Client.Send((int)command, DataHelper.ObjectToBytes(question));
        return Read<TAnswer>(Client.Wait((int)command));
    }

    public void Dispose() => _client?.Dispose();

    private TAnswer AskLoginServer<TQuestion, TAnswer>(TCPLoginServerCmds command, TQuestion question)
        where TAnswer : class
    {
        using var login = new TestClient(server);
        login.Send((int)command, DataHelper.ObjectToBytes(question));
        return Read<TAnswer>(login.Wait((int)command));
    }

    private static T Read<T>(SVSocketConnectEventArgs answer) where T : class =>
        answer.GetObject<T>() ?? throw new IOException($"command {answer.CmdID} holds no {typeof(T).Name}");
}
