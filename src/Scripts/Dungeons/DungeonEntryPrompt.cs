using Dawnmere.Scripts.Teams;

namespace Dawnmere.Scripts.Dungeons;

/// <summary>Before a dungeon in which friends are already: whoever would come late hears how it stands there, and says whether he still wants to go in.</summary>
internal static class DungeonEntryPrompt
{
    /// <summary>Seconds. A server that speaks of other things for so long has nothing to say, and he goes in.</summary>
    private const float AnswerTimeout = 2;

    private static int _requestCount;

    /// <summary>True while he has to wait for an answer, the server's or his own.</summary>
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

    /// <summary>How does it stand there, and since when is it open?</summary>
    public static void RequestState(FuBenVO dungeon) => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_GETFUBENBEGININFO, $"{TeamState.OwnID}:{dungeon.ID}", inWorld: true);

    private static void StartTimeout(int dungeon, int question) => UIHelper.DelayInvoke(AnswerTimeout, (_, _) =>
    {
        // He may have come again, and asked anew.
        if (question != _requestCount)
            return;
        // A line that halts will still bring it.
        if (GameInstance.Game.ConnectionMonitor.SilentPings > 0) StartTimeout(dungeon, question);
        else OnStateReceived(dungeon, 0, 0, false, false);
    });

    /// <param name="opened">By the server's clock in milliseconds, 0 for not yet.</param>
    /// <param name="areGone">His friends have defeated those whom his quest counts, and none come in their place.</param>
    public static void OnStateReceived(int dungeon, long opened, int score, bool isFought, bool areGone)
    {
        var journey = Global.Data.AutoTravel;
        if (journey.Pause != TravelPause.DungeonInfo)
            return;
        journey.PauseFor(TravelPause.None);
        // He may have gone on meanwhile. Whom something has put elsewhere comes back, if he is still on his way.
        if (Global.Data.GameScene is not { GateAtLeader: { } gate } scene || ConfigFuBen.GetFuBenVOByMapCode(gate.To)?.ID != dungeon)
        {
            journey.RestartLeg();
            return;
        }
        var grades = DungeonGrades.GetGrades(dungeon);
        var grade = DungeonGrades.GetGrades(dungeon).Find(grade => score >= grade.MinFen);
        if (opened == 0 || !isFought && !areGone && grade == grades.FirstOrDefault())
        {
            PlayZone.GlobalPlayZone!.KyMapConversion(gate);
            return;
        }
        var isAwaited = journey.AskPlayer();
        var left = ((ConfigFuBenMap.GetFuBenMapVOByMapCode(gate.To)?.MaxTime ?? 0) * 60_000 - (Global.GetCorrectLocalTime() - opened)) / 60_000;
        var news = areGone ? "任务要的敌人已经倒下了；离开队伍再进去，它们都在。"
            : isFought ? "你的朋友已经在打首领了。" : "你的朋友已经在里面了。";
        UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang(gate.Tip), Global.GetLang(news)
            + string.Format(Global.GetLang("还剩{0}分钟，评级最高{1}。这次也算一次。还要进去吗？"), Math.Max(0, left), grade?.PingFenName), (answer, _) =>
        {
            // Its window goes with a lost line, and he is asked anew when that is back.
            if (!isAwaited())
                return;
            journey.PauseFor(TravelPause.None);
            if (answer == 0) PlayZone.GlobalPlayZone!.KyMapConversion(gate);
            else scene.CancelAutoFindRoad(true);
        });
    }
}
