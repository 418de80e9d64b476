using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.GameMaster;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Net;

// Who else is there, goes along, and speaks.
internal static partial class Commands
{
    private const int NoPicker = 0, AutoFightStarted = 1;

    /// <summary>The state in which a role fights.</summary>
    private const int CombatStateIndex = 13;

    private static void AddOtherPlayer(RoleDataMini mini)
    {
        var role = Global.ClientDataToRoleDataMini(mini);
        Global.Data.OtherRoles[role.RoleID] = role;
        Global.Data.OtherRolesByName[role.RoleName] = role;
        Scene.ToLoadOtherRole(role, mini.PosX, mini.PosY, mini.RoleDirection, mini.StateTicks.GetValueOrDefault(CombatStateIndex));
    }

    private static void AddCompanion(HeroDataMini hero)
    {
        Global.Data.Heros[hero.RoleID] = hero;
        Scene.LoadHero(hero, addToCanvas: true);
    }

    private static void RemoveObjects(SC_RemoveCreature gone)
    {
        foreach (var id in (gone.otherIds ?? []).Concat(gone.heroIds ?? [])) Scene.ServerRoleLeave(id);
        foreach (var id in gone.goodsPackIds ?? []) Scene.ServerDelGoodsPack(id, NoPicker);
        foreach (var id in gone.decoIds ?? []) Scene.ServerDelDeco(id);
    }

    private static void ChangeMap(SCMapChange change)
    {
        if (change.State < 0)
        {
            PlayZone.MapTransition.Refuse(MapChangeErrorCode.GetErrMsg(change.State) is { Length: > 0 } why
                ? why : MapChangeErrorCode.GetErrMsg(MapChangeErrorCode.Error_Cannot_Enter_DestMap));
            return;
        }
        (Role.MapCode, Role.PosX, Role.PosY, Role.RoleDirection) = (change.NewMapCode, change.ToNewMapX, change.ToNewMapY, change.ToNewDiection);
        PlayZone.MapTransition.LeaveMap();
        // It is still heard when the world behind him is silent.
        KyAudioManager.Instance.PlaySound("gate");
    }

    private static void OnTeamEvent(CommandValues f) => TeamState.OnTeamEvent(new TeamUIItem
    {
        TeamCmd = f[0],
        OtherRoleID = f[1],
        Occupation = f[2],
        Level = f[3],
        ChangeLifeLevel = f[4],
        roleSex = f[5],
        combatForce = f[6],
        mapCode = f[7],
        OtherRoleName = f.Text(8),
    }, f[9]);

    private static void OnChat(SpritChatData said)
    {
        if (said.roleID != TestGUIData.Server)
        {
            ChatLog.OnMessage(said);
            return;
        }
        ChatInput.OnDelivered();
        if (!GmCommandLog.TryHandleReply(said.textMsg ?? "")) TestGUIData.ParsePropsResult(said.roleID, said.textMsg ?? "");
    }
}
