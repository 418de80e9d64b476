using System.Runtime.CompilerServices;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>The login server: finds out who somebody is, and gives a token to show to the game server.</summary>
/// <param name="passwords">To look at one takes long, and the game of this machine needs its processors. So it is done for one after another, beside the realm.</param>
internal sealed class AccountHandler(AccountStore registry, RealmThread thread, RealmThread passwords, TimeProvider time, ConnectionListener listener)
{
    private const int Accepted = 0;
    private const int OldVersion = -10002;
    private const int NotWritten = -10004;
    private const int Unknown = -10006;
    private const int WrongPassword = -10007;
    private const int Banned = -10009;
    private const int ForgedTicket = -30002;
    private const int OldTicket = -30003;
    private const int OldVersionOfPlatform = -30004;

    /// <summary>In an open realm, for one house and one day: more than friends need, and too few to fill the disk.</summary>
    private const int MostNewcomers = 50;

    /// <summary>Letters of a name that somebody chooses.</summary>
    private const int LongestName = 60;

    /// <summary>Marks the card of somebody who has been in.</summary>
    private const string Known = "known";

    private readonly ConditionalWeakTable<Account, LoginThrottle> _tries = [];

    public void Open(CommandDispatcher commands)
    {
        commands.Add((int)CMD_LOGIN_ON1, SessionState.Arrived, LogInByPassword);
        commands.Add((int)CMD_LOGIN_ON2, SessionState.Arrived, LogInByPlatform);
    }

    /// <summary>Whoever comes with a new name has an account from then on, unless he believes that he has one.</summary>
    private async Task LogInByPassword(ClientSession session, PacketBody body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON1>();
        // Nobody sees a blank beside his name.
        var name = (login.strUserName ?? "").Trim();
        var password = login.strPassWord ?? "";
        var known = registry.FindByLoginName(name);
        var answer = new SC_CMD_LOGIN_ON1 { UserName = name, UserIsAdult = 1 };
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
        {
            answer.result = OldVersion;
        }
        else if (name == "" || password == "" || known is null && (name.Length > LongestName || name.Any(char.IsControl)))
        {
            answer.result = WrongPassword;
        }
        else if (login.IsKnown && known is null)
        {
            answer.result = Unknown;
        }
        else
        {
            var account = known ?? await Create(session, name, password);
            answer.result = account is null ? NotWritten
                : !await CheckPassword(session, account, password, login.ShenFenZheng) ? WrongPassword
                : !await account.Created ? NotWritten
                : account.BannedUntil > time.GetUtcNow() ? Banned : Accepted;
            if (answer.result == Accepted) (answer.UserID, answer.UserToken, answer.ShenFenZheng) = (account!.ID, IssueToken(account), registry.Signer.Sign(Known, account.ID));
        }
        session.Send((int)CMD_LOGIN_ON1, answer);
    }

    /// <summary>Returns null if the IP address has created too many accounts today.</summary>
    private async Task<Account?> Create(ClientSession session, string name, string password)
    {
        var address = $"{session.Address}";
        // Checked first, because hashing takes long, and again because others may have been created meanwhile.
        if (IsLimitReached())
            return null;
        var hash = await Look(session, () => Password.Hash(password));
        return IsLimitReached() ? null : registry.AddByPassword(name, hash, address);

        bool IsLimitReached() => listener.IsOpen && registry.CountNewAccounts(address) >= MostNewcomers;
    }

    /// <param name="card">What the client has got at an earlier login. It opens nothing by itself.</param>
    private async Task<bool> CheckPassword(ClientSession session, Account account, string password, string? card)
    {
        var throttle = _tries.GetValue(account, _ => new LoginThrottle(thread, time));
        var isKnown = registry.Signer.IsSignatureValid(card, Known, account.ID);
        await throttle.Wait(session, isKnown);
        if (!await Look(session, () => Password.Matches(password, account.Password!))) return false;
        throttle.Forgive(isKnown);
        return true;
    }

    private Task<T> Look<T>(ClientSession session, Func<T> work) =>
        passwords.For(session.House).Ask(() => session.Stage == SessionState.Gone ? throw new BadPacketException("nobody waits for the answer any more") : work());

    private async Task LogInByPlatform(ClientSession session, PacketBody body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON2>();
        var answer = new SC_CMD_LOGIN_ON2 { UserName = login.name, UserIsAdult = login.isadult == "1" ? 1 : 0 };
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
        {
            answer.result = OldVersionOfPlatform;
        }
        else if (!PlatformTicket.IsGenuine(registry.Signer, login, isOwn: registry.Find(login.uid)?.Password != null))
        {
            answer.result = ForgedTicket;
        }
        else if (PlatformTicket.IsTooOld(login, time.GetUtcNow()))
        {
            answer.result = OldTicket;
        }
        else if ((registry.Find(login.uid) ?? registry.AddByPlatform(login.uid!, login.name!)) is var account && await account.Created)
        {
            (answer.UserID, answer.UserToken) = (account.ID, IssueToken(account));
        }
        else
        {
            answer.result = NotWritten;
        }
        session.Send((int)CMD_LOGIN_ON2, answer);
    }

    private string IssueToken(Account account) => UserToken.Issue(registry.Signer, account.ID, time.GetUtcNow());
}
