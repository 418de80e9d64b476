using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Warns a player who enters a dungeon late: his team mates are already inside, and points for the result are lost. He can then
/// decide whether to enter.</summary>
internal static class DungeonEntryPrompt
{
    /// <summary>In seconds. If the server answers other requests but not this one, the hero enters without a question.</summary>
    private const float AnswerTimeout = 2;

    private static int _requestCount;

    /// <summary>Returns whether the hero has to wait at the gate, for the server's or the player's answer.</summary>
    public static bool AskBeforeEntry(int map)
    {
        if (TeamState.IsAlone || ConfigFuBen.GetFuBenVOByMapCode(map) is not { } dungeon)
            return false;
        if (Global.Data.AutoTravel.Pause == TravelPause.DungeonInfo)
            return true;
        Global.Data.AutoTravel.PauseFor(TravelPause.DungeonInfo);
        RequestState(dungeon);
        StartTimeout(dungeon.ID, ++_requestCount);
        return true;
    }

    /// <summary>Asks the server for the state of a dungeon; see <see cref="OnStateReceived"/>.</summary>
    public static void RequestState(FuBenVO dungeon) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_GETFUBENBEGININFO, $"{TeamState.OwnID}:{dungeon.ID}", inWorld: true);

    private static void StartTimeout(int dungeon, int request) => UIHelper.DelayInvoke(AnswerTimeout, (_, _) =>
    {
        // A newer request has a timeout of its own.
        if (request != _requestCount)
            return;
        // While the connection is stalled, the answer may still come: keep waiting.
        if (GameInstance.Game.ConnectionMonitor.SilentPings > 0) StartTimeout(dungeon, request);
        else OnStateReceived(dungeon, 0, 0, false, false);
    });

    /// <summary>Handles the server's answer: enters the dungeon, or asks the player first.</summary>
    /// <param name="openedAt">When the dungeon was opened, in server time in ms; 0 if it is not open.</param>
    /// <param name="score">The best score that is still possible.</param>
    /// <param name="isBossFightOn">Whether the boss fight has begun.</param>
    /// <param name="areQuestMonstersDead">Whether monsters that the player's quest needs are dead and do not respawn.</param>
    public static void OnStateReceived(int dungeon, long openedAt, int score, bool isBossFightOn, bool areQuestMonstersDead)
    {
        var autoTravel = Global.Data.AutoTravel;
        if (autoTravel.Pause != TravelPause.DungeonInfo)
            return;
        autoTravel.PauseFor(TravelPause.None);
        // The hero may have left the gate. If auto-travel is still on, it brings him back.
        if (Global.Data.GameScene is not { GateAtLeader: { } gate } scene || ConfigFuBen.GetFuBenVOByMapCode(gate.To)?.ID != dungeon)
        {
            autoTravel.RestartLeg();
            return;
        }
        var grades = DungeonGrades.GetGrades(dungeon);
        var grade = grades.Find(grade => score >= grade.MinFen);
        if (openedAt == 0 || !isBossFightOn && !areQuestMonstersDead && grade == grades.FirstOrDefault())
        {
            PlayZone.GlobalPlayZone!.KyMapConversion(gate);
            return;
        }
        var isStillWaiting = autoTravel.AskPlayer();
        const int msPerMinute = 60_000;
        var maxMinutes = ConfigFuBenMap.GetFuBenMapVOByMapCode(gate.To)?.MaxTime ?? 0;
        var minutesLeft = (maxMinutes * msPerMinute - (Global.GetCorrectLocalTime() - openedAt)) / msPerMinute;
        var text = areQuestMonstersDead ? "任务要的敌人已经倒下了；离开队伍再进去，它们都在。"
            : isBossFightOn ? "你的朋友已经在打首领了。" : "你的朋友已经在里面了。";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang(gate.Tip), Global.GetLang(text)
            + string.Format(Global.GetLang("还剩{0}分钟，评级最高{1}。这次也算一次。还要进去吗？"), Math.Max(0, minutesLeft), grade?.PingFenName), (answer, _) =>
        {
            // The dialog closes when the connection is lost. After the reconnect the player is asked again.
            if (!isStillWaiting())
                return;
            autoTravel.PauseFor(TravelPause.None);
            if (answer == 0) PlayZone.GlobalPlayZone!.KyMapConversion(gate);
            else scene.CancelAutoFindRoad(true);
        });
    }
}
