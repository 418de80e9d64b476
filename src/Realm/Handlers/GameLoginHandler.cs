using System.Security.Cryptography;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets accounts into the game server, each of them once.</summary>
internal sealed class GameLoginHandler(AccountStore registry, SessionList sessions, LoginQueue queue, TimeProvider time, bool ownKeys)
{
    private const int TokenExpired = -1;
    private const int AlreadyOnline = -2;
    private const int OldVersion = -3;
    private const int Banned = -10;

    /// <summary>Another one has taken the place of this line.</summary>
    private const int Replaced = -2004;

    /// <summary>How long a client that has just closed may need to be gone.</summary>
    private static readonly TimeSpan FarewellLimit = TimeSpan.FromSeconds(1);

    public void Open(CommandDispatcher commands) => commands.Add((int)CMD_LOGIN_ON, SessionState.Arrived, LogIn);

    private async Task LogIn(ClientSession session, PacketBody body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON>();
        var account = registry.Find(login.UserID);
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
            Refuse(session, OldVersion);
        else if (account is null || !UserToken.IsValid(registry.Signer, login.UserToken, account.ID, time.GetUtcNow()))
            Refuse(session, TokenExpired);
        else if (account.BannedUntil > time.GetUtcNow())
            Refuse(session, Banned);
        else if (!await MakeRoom(account, login.RoleRandToken))
            Refuse(session, login.RoleRandToken < 0 ? AlreadyOnline : Replaced);
        else if (session.Stage != SessionState.Gone)
            Admit(session, account, login.RoleRandToken);
    }

    /// <summary>A client that comes back after a broken connection takes the place of its old self, also when the line broke again before it heard its new token.</summary>
    private async Task<bool> MakeRoom(Account account, int sessionToken)
    {
        if (sessions.Find(account) is not { } other) return true;
        if (sessionToken > 0 && (sessionToken == other.SessionToken || sessionToken == other.FormerToken)) other.Close();
        // A window that hangs does not keep its owner out.
        else if (other.IsSilent) Refuse(other, Replaced);
        else await Task.WhenAny(other.Left, Task.Delay(FarewellLimit, time));
        return sessions.Find(account) is null;
    }

    private void Admit(ClientSession session, Account account, int formerToken)
    {
        session.HasPlace = queue.IsMissed(account);
        session.Account = account;
        session.FormerToken = formerToken;
        session.SessionToken = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        session.Stage = SessionState.Choosing;
        registry.RecordLogin(account);
        if (ownKeys) session.ChangeKeys();
        session.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = session.SessionToken });
    }

    private static void Refuse(ClientSession session, int reason)
    {
        session.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = reason });
        session.Close();
    }
}
