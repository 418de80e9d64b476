using System.Runtime.CompilerServices;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>The login server: checks a player's identity and issues a token for the game server.</summary>
/// <param name="passwordThread">Hashes passwords one after another, because that takes long and the game on the same machine needs the
/// other processors.</param>
internal sealed class AccountHandler(AccountStore accounts, RealmThread thread, RealmThread passwordThread, TimeProvider time,
    ConnectionListener listener)
{
    /// <summary>Results of a login, as clients number them.</summary>
    private const int Accepted = 0, OldVersion = -10002, SaveFailed = -10004, UnknownAccount = -10006, WrongPassword = -10007,
        Banned = -10009;

    /// <summary>Results of a login by platform account.</summary>
    private const int ForgedTicket = -30002, ExpiredTicket = -30003, OldVersionOfPlatform = -30004;

    /// <summary>New accounts per IP address and day, if other machines can connect. More than friends need, but too few to fill the
    /// disk.</summary>
    private const int MaxNewAccounts = 50;

    /// <summary>Maximum length of a new user name.</summary>
    private const int MaxNameLength = 60;

    /// <summary>The purpose for which the token of a known client is signed. It proves that the client has logged in to the account
    /// before.</summary>
    private const string KnownClientPurpose = "known";

    private readonly ConditionalWeakTable<Account, LoginThrottle> _throttles = [];

    public void Register(CommandDispatcher commands)
    {
        commands.Add((int)CMD_LOGIN_ON1, SessionState.Connected, LogInByPassword);
        commands.Add((int)CMD_LOGIN_ON2, SessionState.Connected, LogInByPlatform);
    }

    /// <summary>Logs in by password. An unknown user name creates a new account, unless the client expects that it exists.</summary>
    private async Task LogInByPassword(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_CMD_LOGIN_ON1>();
        // Players do not see a space before or after their name.
        var name = (request.strUserName ?? "").Trim();
        var answer = new SC_CMD_LOGIN_ON1 { UserName = name, UserIsAdult = 1 };
        var account = accounts.FindByLoginName(name);
        answer.result = FindRequestError(request, name, account);
        if (answer.result == Accepted)
        {
            var password = request.strPassWord!;
            account ??= await CreateAccount(session, name, password);
            answer.result = account == null ? SaveFailed : await CheckAccount(session, account, password, request.ShenFenZheng);
        }
        if (answer.result == Accepted)
        {
            answer.UserID = account!.ID;
            answer.UserToken = IssueToken(account);
            answer.ShenFenZheng = accounts.Signer.Sign(KnownClientPurpose, account.ID);
        }
        session.Send((int)CMD_LOGIN_ON1, answer);
    }

    /// <summary>Checks everything except the password.</summary>
    private static int FindRequestError(CS_CMD_LOGIN_ON1 request, string name, Account? account)
    {
        if (request.VerSign != TCPCmdProtocolVer.VerSign)
            return OldVersion;
        if (name == "" || string.IsNullOrEmpty(request.strPassWord))
            return WrongPassword;
        if (account != null)
            return Accepted;
        if (name.Length > MaxNameLength || name.Any(char.IsControl))
            return WrongPassword;
        return request.MustExist ? UnknownAccount : Accepted;
    }

    /// <summary>Returns null if the IP address has created too many accounts today.</summary>
    private async Task<Account?> CreateAccount(ClientSession session, string name, string password)
    {
        var address = $"{session.Address}";
        // Checked before the slow hashing, and again after it, because other accounts may have been created meanwhile.
        if (IsLimitReached())
            return null;
        var hash = await RunOnPasswordThread(session, () => Password.Hash(password));
        return IsLimitReached() ? null : accounts.AddByPassword(name, hash, address);

        bool IsLimitReached() => listener.IsOpen && accounts.CountNewAccounts(address) >= MaxNewAccounts;
    }

    /// <summary>Checks the password, and whether the account may log in.</summary>
    private async Task<int> CheckAccount(ClientSession session, Account account, string password, string? token)
    {
        if (!await CheckPassword(session, account, password, token))
            return WrongPassword;
        if (!await account.Created)
            return SaveFailed;
        return account.BannedUntil > time.GetUtcNow() ? Banned : Accepted;
    }

    /// <param name="token">The token from an earlier login. It shortens the wait after wrong passwords, but does not replace the
    /// password.</param>
    private async Task<bool> CheckPassword(ClientSession session, Account account, string password, string? token)
    {
        var throttle = _throttles.GetValue(account, _ => new LoginThrottle(thread, time));
        var isKnown = accounts.Signer.IsSignatureValid(token, KnownClientPurpose, account.ID);
        await throttle.Wait(session, isKnown);
        if (!await RunOnPasswordThread(session, () => Password.Matches(password, account.Password!))) return false;
        throttle.RefundAttempt(isKnown);
        return true;
    }

    /// <summary>Skips the work if the client has disconnected meanwhile.</summary>
    private Task<T> RunOnPasswordThread<T>(ClientSession session, Func<T> work) => passwordThread.QueueFor(session.Budget).Ask(() =>
        session.State == SessionState.Disconnected ? throw new BadPacketException("log in: the client has disconnected") : work());

    private async Task LogInByPlatform(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_CMD_LOGIN_ON2>();
        var answer = new SC_CMD_LOGIN_ON2 { UserName = request.name, UserIsAdult = request.isadult == "1" ? 1 : 0 };
        answer.result = FindTicketError(request);
        if (answer.result == Accepted)
        {
            var account = accounts.Find(request.uid) ?? accounts.AddByPlatform(request.uid!, request.name!);
            if (await account.Created)
            {
                answer.UserID = account.ID;
                answer.UserToken = IssueToken(account);
            }
            else
            {
                answer.result = SaveFailed;
            }
        }
        session.Send((int)CMD_LOGIN_ON2, answer);
    }

    private int FindTicketError(CS_CMD_LOGIN_ON2 request)
    {
        if (request.VerSign != TCPCmdProtocolVer.VerSign)
            return OldVersionOfPlatform;
        if (!PlatformTicket.IsGenuine(accounts.Signer, request, isOwn: accounts.Find(request.uid)?.Password != null))
            return ForgedTicket;
        return PlatformTicket.IsTooOld(request, time.GetUtcNow()) ? ExpiredTicket : Accepted;
    }

    private string IssueToken(Account account) => UserToken.Issue(accounts.Signer, account.ID, time.GetUtcNow());
}
