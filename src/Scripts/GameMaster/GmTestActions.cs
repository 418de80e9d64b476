using Dawnmere.Scripts.Quests;

namespace Dawnmere.Scripts.GameMaster;

/// <summary>Rows of the masters' panel that try what this module shows.</summary>
internal static class GmTestActions
{
    private const int Guide = 402, Function = 403, Villager = 412;

    public static void Try(int row, List<string> values)
    {
        var number = Global.SafeConvertToInt32(values.FirstOrDefault());
        switch (row)
        {
            case Guide when ConfigNewerGuide.Instance.NewerGuideList.Find(step => step.ID == number) is { } step:
                UIManager.Instance.OpenUI(UIDefine.ePlayGameGuide, step);
                break;
            case Function when Functions.RowOf(number) is { } function:
                Functions.TellNew(function);
                break;
            case Villager:
                QuestLog.Visit(number);
                break;
        }
    }
}
