using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Quests;

/// <summary>A quest in the list below the minimap.</summary>
public sealed class QuestRow : Behaviour
{
    public UILabel Title = null!, Step = null!;
    public GButton Button = null!;

    private int _quest;
    private FuBenVO? _suggestedDungeon;

    internal void Show(Quest? quest)
    {
        _quest = quest?.Row.ID ?? 0;
        Host.SetActive(quest != null);
        if (quest == null)
            return;
        Title.text = Global.GetLang(quest.Row.Title);
        Step.text = quest.StepText;
        Step.color = quest.IsUnlocked ? TextColour.Good : TextColour.Muted;
    }

    /// <summary>Suggests a dungeon in which the player can still get a better grade, if there is one. Used when the main story is
    /// finished.</summary>
    internal void ShowDungeonGoal()
    {
        Host.SetActive(true);
        _quest = 0;
        _suggestedDungeon = DungeonGrades.FindNextToImprove();
        var isOpen = _suggestedDungeon != null && DungeonGrades.IsOpenToday(_suggestedDungeon);
        Title.text = Global.GetLang(_suggestedDungeon?.CopyName ?? "任务都做完了");
        Step.color = isOpen ? TextColour.Good : TextColour.Muted;
        if (_suggestedDungeon == null) Step.text = Global.GetLang("每座地下城都是最高评级。");
        else Step.text = isOpen ? DescribeGrade(_suggestedDungeon) : Global.GetLang("明天再开放");
    }

    private static string DescribeGrade(FuBenVO dungeon)
    {
        var own = DungeonGrades.FindBestGrade(dungeon.ID)?.PingFenName ?? "–";
        var highest = DungeonGrades.GetGrades(dungeon.ID)[0].PingFenName;
        return string.Format(Global.GetLang("你的评级：{0}。最高：{1}"), own, highest);
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != 0) QuestLog.Follow(_quest);
        else if (_suggestedDungeon == null) Functions.OpenWindow(UIDefine.eWorldNavigationPart);
        else if (DungeonGrades.IsOpenToday(_suggestedDungeon)) MapPlace.WalkToDungeonGate(_suggestedDungeon);
        else Super.HintMainText(Global.GetLang("今天去得够多了，明天再来。"));
    };
}
