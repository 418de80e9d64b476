using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.GameMaster;
using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Net;

// Other players, teams and chat.
internal static partial class ServerCommands
{
    private const int NoPicker = 0, AutoFightStarted = 1;

    /// <summary>Index of the combat state in StateTicks.</summary>
    private const int CombatStateIndex = 13;

    private static void AddOtherPlayer(RoleDataMini mini)
    {
        var role = Global.ClientDataToRoleDataMini(mini);
        if (Global.Data.TryAddOtherRole(role))
            Scene.ToLoadOtherRole(role, mini.PosX, mini.PosY, mini.RoleDirection, mini.StateTicks.GetValueOrDefault(CombatStateIndex));
    }

    private static void AddCompanion(HeroDataMini hero)
    {
        var companions = Global.Data.Heros;
        if (companions.Count >= GData.MaxObjectsOfOneKind && !companions.ContainsKey(hero.RoleID))
            return;
        companions[hero.RoleID] = hero;
        if (ObjectsManager.FindSprite(hero.RoleID) is { SpriteType: GSpriteTypes.Hero } before) Global.RemoveObject(before, true);
        Scene.LoadHero(hero, addToCanvas: true);
    }

    private static void RemoveObjects(SC_RemoveCreature removed)
    {
        foreach (var id in (removed.otherIds ?? []).Concat(removed.heroIds ?? [])) Scene.ServerRoleLeave(id);
        foreach (var id in removed.goodsPackIds ?? []) Scene.ServerDelGoodsPack(id, NoPicker);
        foreach (var id in removed.decoIds ?? []) Scene.ServerDelDeco(id);
    }

    private static void ChangeMap(SCMapChange change)
    {
        if (change.State < 0)
        {
            PlayZone.MapTransition.Refuse(MapChangeErrorCode.GetErrMsg(change.State) is { Length: > 0 } reason
                ? reason : MapChangeErrorCode.GetErrMsg(MapChangeErrorCode.Error_Cannot_Enter_DestMap));
            return;
        }
        Role.MapCode = change.NewMapCode;
        Role.PosX = change.ToNewMapX;
        Role.PosY = change.ToNewMapY;
        Role.RoleDirection = change.ToNewDiection;
        PlayZone.MapTransition.LeaveMap();
        // Start the sound after LeaveMap, which stops all sounds of the world. It continues while the map changes.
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

    private static void OnChat(SpritChatData message)
    {
        if (message.roleID != TestGUIData.Server)
        {
            ChatLog.OnMessage(message);
            return;
        }
        ChatInput.OnDelivered();
        if (!GmCommandLog.TryHandleReply(message.textMsg ?? "")) TestGUIData.ParsePropsResult(message.roleID, message.textMsg ?? "");
    }
}
