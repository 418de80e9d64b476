using System.Runtime.CompilerServices;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.Handlers;

/// <summary>Where an account looks at its roles, makes new ones, renames them and parts with them.</summary>
/// <param name="servers">How many there are. Clients may name others too.</param>
internal sealed class RoleHandler(AccountStore registry, NameRules names, LoginQueue queue, int servers, TimeProvider time)
{
    private const int MostRoles = 4;
    private const int OtherServer = -1001;
    private const int TooOften = -7;
    private const int Closed = -2;
    private const int Done = 1;
    private const int NotDeleted = -1;
    private const int InQueue = -1;

    /// <summary>What to answer about a role that is not one of the account's: no client has a row for it.</summary>
    private const string NoRole = "-1";

    private static readonly TimeSpan TimeToThinkAgain = TimeSpan.FromHours(12);

    /// <summary>Ten attempts a minute find a free name, but do not try out all names there are.</summary>
    private readonly ConditionalWeakTable<Account, RateLimit> _attempts = [];

    /// <summary>Who wants to be rid of a role.</summary>
    private readonly HashSet<Account> _parting = [.. registry.Accounts.Where(IsParting)];

    public void Register(CommandDispatcher commands)
    {
        commands.Add(CMD_ROLE_LIST_NEW, SessionState.ChoosingRole, List);
        commands.Add((int)CMD_CREATE_ROLE, SessionState.ChoosingRole, Create);
        commands.Add(CMD_PREREMOVE_ROLE, SessionState.ChoosingRole, Delete);
        commands.Add(CMD_UNREMOVE_ROLE, SessionState.ChoosingRole, KeepAfterAll);
        commands.Add(CMD_SPR_CHANGEROLENAME, SessionState.ChoosingRole, Rename);
    }

    /// <summary>A role whose time is over leaves its name to others, whether its player is here or not. If he looks at it, he is told.</summary>
    public void RemoveDeletedRoles(SessionList sessions)
    {
        foreach (var account in _parting)
            foreach (var id in registry.RemoveDeletedRoles(account, time.GetUtcNow()))
                if (sessions.Find(account) is { State: SessionState.ChoosingRole } session) session.Send(CMD_REMOVE_ROLE, $"{id}");
        _parting.RemoveWhere(static account => !IsParting(account));
    }

    private void List(ClientSession session, PacketBody body)
    {
        var fields = Own(session, body, 2);
        session.Zone = PacketBody.ParseNumber(fields[1]);
        if (queue.TryEnter(session, () => ShowRoles(session))) ShowRoles(session);
        else session.Send(CMD_ROLE_LIST_NEW, new RoleList4Selector { retCode = InQueue });
    }

    private void ShowRoles(ClientSession session)
    {
        registry.RemoveDeletedRoles(session.Account!, time.GetUtcNow());
        session.Send(CMD_ROLE_LIST_NEW, new RoleList4Selector
        {
            retCode = Done,
            roleSelectorList = [.. RolesOf(session).Select(Show)],
        });
    }

    private async Task Create(ClientSession session, PacketBody body)
    {
        var request = body.Read<CreateRoleData>();
        if (request.userID != session.Account!.ID) throw new BadPacketException("a role for somebody else");
        var name = request.nameAndPingTaiID ?? "";
        if (name.LastIndexOf('$') is var end and >= 0) name = name[..end]; // the channel stands behind it

        var attempt = AttemptsOf(session);
        var answer = new S2C_CMD_CREATE_ROLE { LeftTime = NotDeleted };
        if (!attempt.TryTake())
        {
            answer.Err = TooOften;
            answer.LeftTime = (int)Math.Ceiling(attempt.TimeLeft.TotalSeconds);
        }
        else if (request.zoneID != session.Zone)
        {
            answer.Err = OtherServer;
        }
        else if (RolesOf(session).Count() >= MostRoles || session.Account.Roles.Count >= MostRoles * servers || request.sex is not (0 or 1)
            || request.occup is < 0 or >= NewRole.Occupations)
        {
            answer.Err = Closed;
        }
        else if (names.Check(name) is var reason and not 0)
        {
            answer.Err = reason;
        }
        else
        {
            var data = NewRole.Create(name, request.sex, request.occup, request.zoneID, registry.OpeningDay,
                time.GetLocalNow().DateTime);
            answer.Err = await registry.AddRole(session.Account, data) is null ? Closed : Done;
            answer.RoleID = data.RoleID;
            answer.Sex = data.RoleSex;
            answer.Occup = data.Occupation;
            answer.Rolename = data.RoleName;
            answer.Level = data.Level;
        }
        session.Send(CMD_CREATE_ROLE, answer);
    }

    private void Delete(ClientSession session, PacketBody body)
    {
        var role = FindRole(session, Own(session, body, 2)[1]);
        if (role is null)
        {
            session.Send(CMD_PREREMOVE_ROLE, NoRole);
            return;
        }
        role.DeletedAt ??= time.GetUtcNow() + TimeToThinkAgain;
        _parting.Add(role.Account);
        registry.Touch(role);
        session.Send(CMD_PREREMOVE_ROLE, $"{role.Data.RoleID}:{SecondsLeft(role)}");
    }

    private void KeepAfterAll(ClientSession session, PacketBody body)
    {
        var role = FindRole(session, Own(session, body, 2)[1]);
        if (role != null)
        {
            role.DeletedAt = null;
            registry.Touch(role);
        }
        session.Send(CMD_UNREMOVE_ROLE, role is null ? NoRole : $"{role.Data.RoleID}");
    }

    private void Rename(ClientSession session, PacketBody body)
    {
        var fields = Own(session, body, 3);
        var name = fields[2];
        var role = FindRole(session, fields[1]);
        var result = !AttemptsOf(session).TryTake() ? TooOften : role is null ? NameRules.Malformed : names.Check(name, role);
        if (result == 0)
        {
            registry.RenameRole(role!, name);
            result = Done;
        }
        session.Send(CMD_SPR_CHANGEROLENAME, $"{fields[1]}:{name.Replace(":", "")}:{result}");
    }

    private RateLimit AttemptsOf(ClientSession session) => _attempts.GetValue(session.Account!, _ => new RateLimit(10, TimeSpan.FromMinutes(1), time));

    private static bool IsParting(Account account) => account.Roles.Exists(static role => role.DeletedAt != null);

    /// <summary>The fields of a text that begins with the account it is about.</summary>
    private static string[] Own(ClientSession session, PacketBody body, int count)
    {
        var fields = body.Fields(count);
        return fields[0] == session.Account!.ID ? fields : throw new BadPacketException("about somebody else");
    }

    private static Role? FindRole(ClientSession session, string id) => session.Account!.FindRole(PacketBody.ParseNumber(id));

    private static IEnumerable<Role> RolesOf(ClientSession session) =>
        session.Account!.Roles.Where(role => role.Data.ZoneID == session.Zone);

    private RoleData4Selector Show(Role role) => new()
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
        PreDelLeftSeconds = SecondsLeft(role),
        GoodsDataList = role.Data.GoodsDataList?.Where(item => item.Using > 0)
            .Select(item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
    };

    private int SecondsLeft(Role role) =>
        role.DeletedAt is { } end ? Math.Max(0, (int)(end - time.GetUtcNow()).TotalSeconds) : NotDeleted;
}
