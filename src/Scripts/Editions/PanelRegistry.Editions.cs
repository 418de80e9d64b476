using Dawnmere.Scripts.Activities;

namespace Dawnmere.Scripts;

// Panels of treasure hunts and training rooms.
internal static partial class PanelRegistry
{
    private static void AddOtherEditions(UIDataSetting setting)
    {
        Add<TrainingPart>(setting, UIDefine.NeiGongTaskJiaSuPart, "Activities");
        Add<TreasureResultPart>(setting, UIDefine.eRaidersLostVaultPassPart, "Activities");
        Add<TreasureHuntPart>(setting, UIDefine.eRaidersLostVaultPart, "Activities");
    }
}
