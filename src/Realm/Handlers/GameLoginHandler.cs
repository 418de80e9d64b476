using System.Security.Cryptography;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Logs clients in to the game server. Each account can be online only once.</summary>
internal sealed class GameLoginHandler(AccountStore accounts, SessionList sessions, LoginQueue queue, TimeProvider time,
    bool usesConnectionKeys)
{
    /// <summary>Errors, as clients number them.</summary>
    private const int TokenExpired = -1, AlreadyOnline = -2, OldVersion = -3, Banned = -10;

    /// <summary>Tells a client that another one has taken over its session.</summary>
    private const int Replaced = -2004;

    /// <summary>How long the login waits for an older session to close.</summary>
    private static readonly TimeSpan CloseTimeout = TimeSpan.FromSeconds(1);

    public void Register(CommandDispatcher commands) => commands.Add((int)CMD_LOGIN_ON, SessionState.Connected, LogIn);

    private async Task LogIn(ClientSession session, PacketBody body)
    {
        var request = body.Read<CS_CMD_LOGIN_ON>();
        var account = accounts.Find(request.UserID);
        if (request.VerSign != TCPCmdProtocolVer.VerSign)
            Reject(session, OldVersion);
        else if (account is null || !UserToken.IsValid(accounts.Signer, request.UserToken, account.ID, time.GetUtcNow()))
            Reject(session, TokenExpired);
        else if (account.BannedUntil > time.GetUtcNow())
            Reject(session, Banned);
        else if (!await TryEndOlderSession(account, request.RoleRandToken))
            Reject(session, request.RoleRandToken < 0 ? AlreadyOnline : Replaced);
        else if (session.State != SessionState.Disconnected)
            Admit(session, account, request.RoleRandToken);
    }

    /// <summary>Ends an older session of the account if it belongs to the same client or no longer responds. The client may send the token
    /// of the session before that one, too: its connection may have broken before it received the new token.</summary>
    /// <returns>False if the account is still online.</returns>
    private async Task<bool> TryEndOlderSession(Account account, int sessionToken)
    {
        if (sessions.Find(account) is not { } older) return true;
        var isSameClient = sessionToken > 0 && (sessionToken == older.SessionToken || sessionToken == older.PreviousSessionToken);
        if (isSameClient) older.Close();
        else if (older.IsSilent) Reject(older, Replaced);
        else await Task.WhenAny(older.WhenDisconnected, Task.Delay(CloseTimeout, time));
        return sessions.Find(account) is null;
    }

    private void Admit(ClientSession session, Account account, int previousToken)
    {
        session.HasPlayerSlot = queue.MaySkipQueue(account);
        session.Account = account;
        session.PreviousSessionToken = previousToken;
        session.SessionToken = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        session.State = SessionState.ChoosingRole;
        accounts.RecordLogin(account);
        if (usesConnectionKeys) session.ChangeKeys();
        session.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = session.SessionToken });
    }

    private static void Reject(ClientSession session, int error)
    {
        session.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = error });
        session.Close();
    }
}
