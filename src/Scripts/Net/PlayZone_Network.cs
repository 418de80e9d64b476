using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Masters;

namespace Hotfix.Net;

/// <summary>What becomes of the server's commands while a role is in the world.</summary>
public static partial class PlayZone_Network
{
    /// <summary>The state in which a role fights.</summary>
    private const int Fighting = 13;

    private static GScene Scene => Global.Data.GameScene!;

    public static void InitNetCommandCallbacks()
    {
        On(TCPGameServerCmds.CMD_PLAY_GAME, static _ => Scene.ServerPlayGame(Global.Data.RoleID));
        On<NPCRole>(TCPGameServerCmds.CMD_SPR_NEWNPC, static npc => Global.CurrentMapData?.AddNPC(npc));
        On(TCPGameServerCmds.CMD_SPR_DELNPC, static e =>
        {
            if (e.SVFields is [var id, ..]) Scene.RemoveNPC(ConvertExt.SafeConvertToInt32(id));
        });
        On<RoleDataMini>(TCPGameServerCmds.CMD_OTHER_ROLE, ShowOther);
        On<SC_RemoveCreature>(TCPGameServerCmds.CMD_OBJECTS_LEAVE, static gone =>
        {
            foreach (var id in gone.otherIds ?? []) Forget(id);
            foreach (var id in gone.goodsPackIds ?? []) Scene.ServerDelGoodsPack(id, Nobody);
        });
        On(TCPGameServerCmds.CMD_SPR_CHANGEPOS, static e =>
        {
            if (e.SVFields is not { Length: >= 4 } fields)
                return;
            var numbers = Array.ConvertAll(fields, ConvertExt.SafeConvertToInt32);
            Scene.ServerChangePos(numbers[0], numbers[1], numbers[2], numbers[3], numbers.ElementAtOrDefault(4));
        });
        On<SCMapChange>(TCPGameServerCmds.CMD_SPR_MAPCHANGE, ChangeMap);
        On<SpritChatData>(TCPGameServerCmds.CMD_SPR_CHAT, static said =>
        {
            if (said.roleID != TestGUIData.Server) ChatLog.Hear(said);
            else if (!OrderBook.Hear(said.textMsg ?? "")) TestGUIData.ParsePropsResult(said.roleID, said.textMsg ?? "");
        });
        On(TCPGameServerCmds.CMD_SPR_QUERY_CHATLIST, static e =>
        {
            // After a reconnection the lines are there already. While nobody has said anything, the answer is empty.
            if (ChatLog.Count == 0) e.GetObject<ChatCacheChateData>()?.CacheListWorld?.ForEach(ChatLog.Hear);
        });
        On(TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT, static e => TimeManager.Learn(e.SVFields));
        On<RoleData>(TCPGameServerCmds.CMD_INIT_GAME, Reconnection.TakeRole);
        On(TCPGameServerCmds.CMD_SYNC_TIME, static e =>
        {
            if (TimeManager.Learn(e.SVFields)) Reconnection.GoOn();
        });
        HearOfGrowth();
        HearOfFights();
        HearOfGoods();
        HearOfLooks();
        HearOfStates();
        HearOfQuests();
        HearOfDungeons();
        HearOfOccasions();
        HearOfTeams();
    }

    private static void ShowOther(RoleDataMini mini)
    {
        var role = Global.ClientDataToRoleDataMini(mini);
        Global.Data.OtherRoles[role.RoleID] = role;
        Global.Data.OtherRolesByName[role.RoleName] = role;
        Scene.ToLoadOtherRole(role, mini.PosX, mini.PosY, mini.RoleDirection, mini.StateTicks.GetValueOrDefault(Fighting));
    }

    private static void Forget(int id)
    {
        Scene.ServerRoleLeave(id);
        if (Global.Data.OtherRoles.Remove(id, out var role)) Global.Data.OtherRolesByName.Remove(role.RoleName);
        Global.Data.SystemMonsters.Remove(id);
    }

    /// <summary>The old map goes at once; the loading screen brings the new one.</summary>
    private static void ChangeMap(SCMapChange change)
    {
        Super.HideNetWaiting();
        if (change.State < 0)
        {
            Super.HintMainText(MapChangeErrorCode.GetErrMsg(change.State));
            Global.Data.WaitingForMapChange = false;
            return;
        }
        var role = Global.Data.roleData!;
        (role.MapCode, role.PosX, role.PosY, role.RoleDirection) = (change.NewMapCode, change.ToNewMapX, change.ToNewMapY, change.ToNewDiection);
        PlayZone.GlobalPlayZone!.ClearScene();
        UIManager.Instance.CloseAllNoJudgeMap();
        Global.Data.WaitingForMapChange = true;
        // One that is still loading another map goes on to this one by itself.
        if (!UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap)) Super.ShowLoadingMap(Super.MainWindowRoot, LoadingMap.OtherMap, LoadingType.ChangMap);
    }

    private static void On(TCPGameServerCmds command, Action<SVSocketConnectEventArgs> handler) => PlayZone.AddCallBack((int)command, handler);

    private static void On<T>(TCPGameServerCmds command, Action<T> handler) where T : class, new() => On(command, e =>
    {
        // A record in which nothing is set has no bytes.
        if ((e.GetObject<T>() ?? (e.bytesData is { Length: 0 } ? new T() : null)) is { } record) handler(record);
        else OBDebug.LogError($"command {e.CmdID} holds no {typeof(T).Name}");
    });
}
