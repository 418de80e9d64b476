using Dawnmere.Scripts.Dungeons;

namespace Dawnmere.Scripts.Net;

// How often the role has been in a dungeon.
internal static partial class Commands
{
    private static void UpdateDungeonRecord(FuBenData record)
    {
        var known = Role.FuBenDataDict ??= [];
        var before = known.GetValueOrDefault(record.FuBenID);
        var isCleared = record.HisFinishNum > (before?.HisFinishNum ?? 0);
        known[record.FuBenID] = record;
        // Whoever has his visit back has nothing left to do there.
        if (before?.DayID == record.DayID && record.EnterNum < before.EnterNum) DungeonStatePart.IsCleared = true;
        if (!isCleared)
            return;
        PlayZone.GlobalPlayZone!.StartTask(DungeonResultPart.OpenAfterBossDeath(record.FuBenID, record.HisFinishNum == 1));
        DungeonStatePart.IsCleared = true;
    }
}
