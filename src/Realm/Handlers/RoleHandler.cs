using System.Runtime.CompilerServices;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Lets players list, create, rename and delete the characters of their account.</summary>
/// <param name="serverCount">The number of servers in the server list. It limits the characters of an account, because clients may also
/// request servers that are not in the list.</param>
internal sealed class RoleHandler(AccountStore accounts, NameRules names, LoginQueue queue, int serverCount, TimeProvider time)
{
    private const int MaxRolesPerServer = 4;
    private const int MaxAttemptsPerMinute = 10;

    /// <summary>Results, as clients number them.</summary>
    private const int Success = 1, InQueue = -1, Refused = -2, TooManyAttempts = -7, WrongServer = -1001;

    /// <summary>Sent instead of the seconds left if the character will not be deleted.</summary>
    private const int NotDeleted = -1;

    /// <summary>Sent instead of a character's ID if the account does not have it.</summary>
    private const string NoSuchRole = "-1";

    /// <summary>How long a player can cancel the deletion of a character.</summary>
    private static readonly TimeSpan DeletionDelay = TimeSpan.FromHours(12);

    /// <summary>Limits attempts to create or rename a character, so that an attacker cannot find out which names are taken.</summary>
    private readonly ConditionalWeakTable<Account, RateLimit> _attempts = [];

    /// <summary>Accounts with a character that will be deleted.</summary>
    private readonly HashSet<Account> _accountsWithDeletions = [.. accounts.Accounts.Where(HasDeletion)];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_ROLE_LIST_NEW, SessionState.ChoosingRole, List);
        commands.Add((int)CMD_CREATE_ROLE, SessionState.ChoosingRole, Create);
        commands.Add(CMD_PREREMOVE_ROLE, SessionState.ChoosingRole, Delete);
        commands.Add(CMD_UNREMOVE_ROLE, SessionState.ChoosingRole, CancelDeletion);
        commands.Add(CMD_SPR_CHANGEROLENAME, SessionState.ChoosingRole, Rename);
    }

    /// <summary>Deletes characters when their time until deletion is over, so that their names become free. Updates the character lists
    /// that are open.</summary>
    public void RemoveDeletedRoles(SessionList sessions)
    {
        foreach (var account in _accountsWithDeletions)
            foreach (var id in accounts.RemoveDeletedRoles(account, time.GetUtcNow()))
                if (sessions.Find(account) is { State: SessionState.ChoosingRole } session) session.Send(CMD_REMOVE_ROLE, $"{id}");
        _accountsWithDeletions.RemoveWhere(static account => !HasDeletion(account));
    }

    /// <summary>Fields of the command: account and server.</summary>
    private void List(ClientSession session, PacketBody body)
    {
        var fields = ReadOwnFields(session, body, 2);
        session.Zone = PacketBody.ParseNumber(fields[1]);
        if (queue.TryEnter(session, () => SendList(session))) SendList(session);
        else session.Send(CMD_ROLE_LIST_NEW, new RoleList4Selector { retCode = InQueue });
    }

    private void SendList(ClientSession session)
    {
        accounts.RemoveDeletedRoles(session.Account!, time.GetUtcNow());
        session.Send(CMD_ROLE_LIST_NEW, new RoleList4Selector
        {
            retCode = Success,
            roleSelectorList = [.. RolesOf(session).Select(ToMessage)],
        });
    }

    private async Task Create(ClientSession session, PacketBody body)
    {
        var request = body.Read<CreateRoleData>();
        if (request.userID != session.Account!.ID)
            throw new BadPacketException($"create role: expected account {session.Account.ID}, got {request.userID}");
        // The name is followed by '$' and the distribution channel.
        var name = request.nameAndPingTaiID ?? "";
        var nameEnd = name.LastIndexOf('$');
        if (nameEnd >= 0) name = name[..nameEnd];

        var answer = new S2C_CMD_CREATE_ROLE { LeftTime = NotDeleted };
        var attempts = AttemptsOf(session);
        if (!attempts.TryTake())
        {
            answer.Err = TooManyAttempts;
            answer.LeftTime = (int)Math.Ceiling(attempts.TimeLeft.TotalSeconds);
            session.Send(CMD_CREATE_ROLE, answer);
            return;
        }
        answer.Err = FindCreateError(session, request, name);
        if (answer.Err == 0)
        {
            var role = NewRole.Create(name, request.sex, request.occup, request.zoneID, accounts.OpeningDay, time.GetLocalNow().DateTime);
            answer.Err = await accounts.AddRole(session.Account, role) is null ? Refused : Success;
            answer.RoleID = role.RoleID;
            answer.Sex = role.RoleSex;
            answer.Occup = role.Occupation;
            answer.Rolename = role.RoleName;
            answer.Level = role.Level;
        }
        session.Send(CMD_CREATE_ROLE, answer);
    }

    /// <returns>0 if the character can be created.</returns>
    private int FindCreateError(ClientSession session, CreateRoleData request, string name)
    {
        if (request.zoneID != session.Zone)
            return WrongServer;
        if (RolesOf(session).Count() >= MaxRolesPerServer || session.Account!.Roles.Count >= MaxRolesPerServer * serverCount)
            return Refused;
        if (request.sex is not (0 or 1) || request.occup is < 0 or >= NewRole.OccupationCount)
            return Refused;
        return names.Check(name);
    }

    /// <summary>Fields of the command: account and role.</summary>
    private void Delete(ClientSession session, PacketBody body)
    {
        var role = FindRole(session, ReadOwnFields(session, body, 2)[1]);
        if (role is null)
        {
            session.Send(CMD_PREREMOVE_ROLE, NoSuchRole);
            return;
        }
        role.DeletedAt ??= time.GetUtcNow() + DeletionDelay;
        _accountsWithDeletions.Add(role.Account);
        accounts.Touch(role);
        session.Send(CMD_PREREMOVE_ROLE, $"{role.Data.RoleID}:{SecondsUntilDeletion(role)}");
    }

    /// <summary>Fields of the command: account and role.</summary>
    private void CancelDeletion(ClientSession session, PacketBody body)
    {
        var role = FindRole(session, ReadOwnFields(session, body, 2)[1]);
        if (role != null)
        {
            role.DeletedAt = null;
            accounts.Touch(role);
        }
        session.Send(CMD_UNREMOVE_ROLE, role is null ? NoSuchRole : $"{role.Data.RoleID}");
    }

    /// <summary>Fields of the command: account, role and new name.</summary>
    private void Rename(ClientSession session, PacketBody body)
    {
        var fields = ReadOwnFields(session, body, 3);
        var name = fields[2];
        var role = FindRole(session, fields[1]);
        var result = FindRenameError(session, role, name);
        if (result == 0)
        {
            accounts.RenameRole(role!, name);
            result = Success;
        }
        session.Send(CMD_SPR_CHANGEROLENAME, $"{fields[1]}:{name.Replace(":", "")}:{result}");
    }

    /// <returns>0 if the character can get the name. Each call counts as an attempt.</returns>
    private int FindRenameError(ClientSession session, Role? role, string name)
    {
        if (!AttemptsOf(session).TryTake())
            return TooManyAttempts;
        return role is null ? NameRules.Malformed : names.Check(name, role);
    }

    private RateLimit AttemptsOf(ClientSession session) =>
        _attempts.GetValue(session.Account!, _ => new RateLimit(MaxAttemptsPerMinute, TimeSpan.FromMinutes(1), time));

    private static bool HasDeletion(Account account) => account.Roles.Exists(static role => role.DeletedAt != null);

    /// <summary>Returns the fields of a command that begins with the client's own account.</summary>
    private static string[] ReadOwnFields(ClientSession session, PacketBody body, int count)
    {
        var fields = body.Fields(count);
        var ownID = session.Account!.ID;
        return fields[0] == ownID ? fields : throw new BadPacketException($"expected account {ownID}, got {fields[0]}");
    }

    private static Role? FindRole(ClientSession session, string id) => session.Account!.FindRole(PacketBody.ParseNumber(id));

    /// <summary>Returns the account's characters on the selected server.</summary>
    private static IEnumerable<Role> RolesOf(ClientSession session) =>
        session.Account!.Roles.Where(role => role.Data.ZoneID == session.Zone);

    private RoleData4Selector ToMessage(Role role) => new()
    {
        RoleID = role.Data.RoleID,
        RoleName = role.Data.RoleName,
        RoleSex = role.Data.RoleSex,
        Occupation = role.Data.Occupation,
        Level = role.Data.Level,
        ZoneID = role.Data.ZoneID,
        CombatForce = role.Data.CombatForce,
        ChangeLifeCount = role.Data.ChangeLifeCount,
        TaoZhuangIDs = role.Data.TaoZhuangIDs,
        PreDelLeftSeconds = SecondsUntilDeletion(role),
        GoodsDataList = role.Data.GoodsDataList?.Where(static item => item.Using > 0)
            .Select(static item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
    };

    private int SecondsUntilDeletion(Role role) =>
        role.DeletedAt is { } end ? Math.Max(0, (int)(end - time.GetUtcNow()).TotalSeconds) : NotDeleted;
}
