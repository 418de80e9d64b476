using Dawnmere.Scripts.Dungeons;

namespace Hotfix.Net;

// Dungeons, and how often the role has been there.
public static partial class PlayZone_Network
{
    private static void HearOfDungeons() => On<FuBenData>(TCPGameServerCmds.CMD_SPR_FUBENDATA, static record =>
    {
        var known = Role.FuBenDataDict ??= [];
        var isCleared = record.HisFinishNum > (known.GetValueOrDefault(record.FuBenID)?.HisFinishNum ?? 0);
        known[record.FuBenID] = record;
        if (!isCleared)
            return;
        UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, record.FuBenID, record.HisFinishNum == 1);
        if (UIManager.Instance.TryGetUI<DungeonStatePart>(out var state)) state.ShowGoal(isDone: true);
    });
}
