using Dawnmere.Scripts.Dungeons;

namespace Dawnmere.Scripts.Net;

// Entries and results of dungeons.
internal static partial class ServerCommands
{
    private static void UpdateDungeonRecord(FuBenData record)
    {
        var known = Role.FuBenDataDict ??= [];
        var before = known.GetValueOrDefault(record.FuBenID);
        var isCleared = record.HisFinishNum > (before?.HisFinishNum ?? 0);
        known[record.FuBenID] = record;
        // The server refunds the entry if the hero has arrived too late for the boss fight. That also means that the dungeon is cleared.
        if (before?.DayID == record.DayID && record.EnterNum < before.EnterNum) DungeonStatePart.IsCleared = true;
        if (!isCleared)
            return;
        PlayZone.GlobalPlayZone!.StartTask(DungeonResultPart.OpenAfterBossDeath(record.FuBenID, record.HisFinishNum == 1));
        DungeonStatePart.IsCleared = true;
    }
}
