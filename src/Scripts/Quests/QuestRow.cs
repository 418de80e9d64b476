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
        (Title.text, Step.text) = (Global.GetLang(quest.Row.Title), quest.Step);
        Step.color = quest.IsOpen ? Tone.Good : Tone.Muted;
    }

    /// <summary>Nobody asks for anything any more: what is left are better grades.</summary>
    internal void ShowRest()
    {
        Host.SetActive(true);
        _dungeon = DungeonGrades.Next();
        (Title.text, Step.color) = (Global.GetLang("任务都做完了"), _dungeon == null ? Tone.Muted : Tone.Good);
        Step.text = _dungeon == null ? Global.GetLang("每座地下城都是最高评级。")
            : string.Format(Global.GetLang(DungeonGrades.BestOf(_dungeon.ID) == null ? "{0}等着更好的评级" : "{0}：最高评级{1}"), Global.GetLang(_dungeon.CopyName), DungeonGrades.BestOf(_dungeon.ID)?.PingFenName);
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != 0) QuestBook.Follow(_quest);
        else if (_dungeon != null) MapPlace.GoBefore(_dungeon);
        else Functions.Open(UIDefine.eWorldNavigationPart);
    };
}
