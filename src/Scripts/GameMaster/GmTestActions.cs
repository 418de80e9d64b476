using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.GameMaster;

/// <summary>Handles the rows of the GM test panel that belong to the scripts.</summary>
internal static class GmTestActions
{
    private const int ShowTutorialStep = 402, AnnounceFunction = 403, VisitNpc = 412;

    public static void Run(int row, List<string> values)
    {
        var number = Global.SafeConvertToInt32(values.FirstOrDefault());
        switch (row)
        {
            case ShowTutorialStep when ConfigNewerGuide.Instance.NewerGuideList.Find(step => step.ID == number) is { } step:
                UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, step);
                break;
            case AnnounceFunction when Functions.FindRow(number) is { } function:
                Functions.AnnounceUnlock(function);
                break;
            case VisitNpc:
                QuestLog.VisitNpc(number);
                break;
        }
    }
}
