using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the list: its name and the next step.</summary>
public sealed class QuestRow : Behaviour
{
    public UILabel Title = null!, Step = null!;
    public GButton Button = null!;

    private int _quest;
    private FuBenVO? _dungeon;

    internal void Show(Quest? quest)
    {
        _quest = quest?.Row.ID ?? 0;
        Host.SetActive(quest != null);
        if (quest == null)
            return;
        (Title.text, Step.text) = (Global.GetLang(quest.Row.Title), quest.StepText);
        Step.color = quest.IsUnlocked ? TextColour.Good : TextColour.Muted;
    }

    /// <summary>After the story better grades are left, one dungeon after the other.</summary>
    internal void ShowDungeonGoal()
    {
        Host.SetActive(true);
        (_quest, _dungeon) = (0, DungeonGrades.FindNextToImprove());
        (Title.text, Step.text, Step.color) = _dungeon == null ? (Global.GetLang("任务都做完了"), Global.GetLang("每座地下城都是最高评级。"), TextColour.Muted)
            : !DungeonGrades.IsOpenToday(_dungeon) ? (Global.GetLang(_dungeon.CopyName), Global.GetLang("明天再开放"), TextColour.Muted)
            : (Global.GetLang(_dungeon.CopyName), string.Format(Global.GetLang("你的评级：{0}。最高：{1}"),
                DungeonGrades.FindBestGrade(_dungeon.ID)?.PingFenName ?? "–", DungeonGrades.GetGrades(_dungeon.ID)[0].PingFenName), TextColour.Good);
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != 0) QuestLog.Follow(_quest);
        else if (_dungeon == null) Functions.OpenWindow(UIDefine.eWorldNavigationPart);
        else if (DungeonGrades.IsOpenToday(_dungeon)) MapPlace.WalkToDungeonGate(_dungeon);
        else Super.HintMainText(Global.GetLang("今天去得够多了，明天再来。"));
    };
}
