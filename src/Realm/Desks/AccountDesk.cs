using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.Desks;

/// <summary>The login server: finds out who somebody is, and gives a token to show to the game server.</summary>
internal sealed class AccountDesk(Registry registry, TimeProvider time)
{
    private const int Accepted = 0;
    private const int OldVersion = -10002;
    private const int NotWritten = -10004;
    private const int Unknown = -10006;
    private const int WrongPassword = -10007;
    private const int Banned = -10009;
    private const int TooManyGuesses = -10010;
    private const int ForgedTicket = -30002;
    private const int OldTicket = -30003;
    private const int OldVersionOfPlatform = -30004;

    /// <summary>Whoever has forgotten his password finds it again, but nobody tries out a list of them.</summary>
    private readonly Dictionary<Account, RateLimit> guesses = [];

    public void Open(CommandTable commands)
    {
        commands.Add((int)CMD_LOGIN_ON1, Stage.Arrived, LogInByPassword);
        commands.Add((int)CMD_LOGIN_ON2, Stage.Arrived, LogInByPlatform);
    }

    /// <summary>Whoever comes with a new name has an account from then on, unless he believes that he has one.</summary>
    private async Task LogInByPassword(Visitor visitor, Body body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON1>();
        var (name, password) = (login.strUserName ?? "", login.strPassWord ?? "");
        var answer = new SC_CMD_LOGIN_ON1 { UserName = name, UserIsAdult = 1 };
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
        {
            answer.result = OldVersion;
        }
        else if (name == "" || password == "")
        {
            answer.result = WrongPassword;
        }
        else if (login.IsKnown && registry.FindByLoginName(name) is null)
        {
            answer.result = Unknown;
        }
        else
        {
            var account = registry.FindByLoginName(name)
                ?? registry.AddByPassword(name, await Task.Run(() => Password.Hash(password)));
            answer.result = account is null ? NotWritten
                : await CheckPassword(account, password) is var reason and not Accepted ? reason
                : account.BannedUntil > time.GetUtcNow() ? Banned : Accepted;
            if (answer.result == Accepted) (answer.UserID, answer.UserToken) = (account!.ID, IssueToken(account));
        }
        visitor.Send((int)CMD_LOGIN_ON1, answer);
    }

    private async Task<int> CheckPassword(Account account, string password)
    {
        if (!guesses.TryGetValue(account, out var guess))
            guesses.Add(account, guess = new RateLimit(10, TimeSpan.FromMinutes(1), time));
        if (!guess.Take()) return TooManyGuesses;
        if (!await Task.Run(() => Password.Fits(password, account.Password!))) return WrongPassword;
        guess.GiveBack();
        return Accepted;
    }

    private Task LogInByPlatform(Visitor visitor, Body body)
    {
        var login = body.Record<CS_CMD_LOGIN_ON2>();
        var answer = new SC_CMD_LOGIN_ON2 { UserName = login.name, UserIsAdult = login.isadult == "1" ? 1 : 0 };
        if (login.VerSign != TCPCmdProtocolVer.VerSign)
        {
            answer.result = OldVersionOfPlatform;
        }
        else if (!PlatformTicket.IsGenuine(registry.Seal, login, isOwn: registry.Find(login.uid)?.Password != null))
        {
            answer.result = ForgedTicket;
        }
        else if (PlatformTicket.IsTooOld(login, time.GetUtcNow()))
        {
            answer.result = OldTicket;
        }
        else if ((registry.Find(login.uid) ?? registry.AddByPlatform(login.uid!, login.name!)) is { } account)
        {
            (answer.UserID, answer.UserToken) = (account.ID, IssueToken(account));
        }
        else
        {
            answer.result = NotWritten;
        }
        visitor.Send((int)CMD_LOGIN_ON2, answer);
        return Task.CompletedTask;
    }

    private string IssueToken(Account account) => UserToken.Issue(registry.Seal, account.ID, time.GetUtcNow());
}
