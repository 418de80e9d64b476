using System.Security.Cryptography;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.Desks;

/// <summary>Lets accounts into the game server, each of them once.</summary>
internal sealed class GameLoginHandler(AccountStore registry, SessionList crowd, LoginQueue room, TimeProvider time, bool ownKeys)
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

    private async Task LogIn(ClientSession visitor, PacketBody body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON>();
        var account = registry.Find(login.UserID);
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
            Refuse(visitor, OldVersion);
        else if (account is null || !UserToken.IsValid(registry.Seal, login.UserToken, account.ID, time.GetUtcNow()))
            Refuse(visitor, TokenExpired);
        else if (account.BannedUntil > time.GetUtcNow())
            Refuse(visitor, Banned);
        else if (!await MakeRoom(account, login.RoleRandToken))
            Refuse(visitor, login.RoleRandToken < 0 ? AlreadyOnline : Replaced);
        else if (visitor.Stage != SessionState.Gone)
            Admit(visitor, account, login.RoleRandToken);
    }

    /// <summary>A client that comes back after a broken connection takes the place of its old self, also when the line broke again before it heard its new token.</summary>
    private async Task<bool> MakeRoom(Account account, int sessionToken)
    {
        if (crowd.Find(account) is not { } other) return true;
        if (sessionToken > 0 && (sessionToken == other.SessionToken || sessionToken == other.FormerToken)) other.Close();
        // A window that hangs does not keep its owner out.
        else if (other.IsSilent) Refuse(other, Replaced);
        else await Task.WhenAny(other.Left, Task.Delay(FarewellLimit, time));
        return crowd.Find(account) is null;
    }

    private void Admit(ClientSession visitor, Account account, int formerToken)
    {
        visitor.HasPlace = room.IsMissed(account);
        visitor.Account = account;
        visitor.FormerToken = formerToken;
        visitor.SessionToken = RandomNumberGenerator.GetInt32(1, int.MaxValue);
        visitor.Stage = SessionState.Choosing;
        registry.See(account);
        if (ownKeys) visitor.ChangeKeys();
        visitor.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = visitor.SessionToken });
    }

    private static void Refuse(ClientSession visitor, int reason)
    {
        visitor.Send(CMD_LOGIN_ON, new SC_CMD_LOGIN_ON { errorCode = reason });
        visitor.Close();
    }
}
