using Dawnmere.Scripts.Dungeons;

namespace Dawnmere.Scripts.Net;

// How often the role has been in a dungeon.
internal static partial class Commands
{
    private static void CountVisits(FuBenData record)
    {
        var known = Role.FuBenDataDict ??= [];
        var isCleared = record.HisFinishNum > (known.GetValueOrDefault(record.FuBenID)?.HisFinishNum ?? 0);
        known[record.FuBenID] = record;
        if (!isCleared)
            return;
        UIManager.Instance.OpenUI(UIDefine.CommonFuBenBattleResult, record.FuBenID, record.HisFinishNum == 1);
        DungeonStatePart.IsDone = true;
    }
}
