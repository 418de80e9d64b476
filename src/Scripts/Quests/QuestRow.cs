namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the list: its name and the next step.</summary>
public sealed class QuestRow : Behaviour
{
    public UILabel Title = null!, Step = null!;
    public GButton Button = null!;

    private int _quest;

    internal void Show(Quest? quest)
    {
        _quest = quest?.Row.ID ?? 0;
        Host.SetActive(quest != null);
        if (quest == null)
            return;
        (Title.text, Step.text) = (Global.GetLang(quest.Row.Title), quest.Step);
        Step.color = quest.IsOpen ? Tone.Good : Tone.Muted;
    }

    /// <summary>Nobody asks for anything any more; the map leads to whom one can always fight again.</summary>
    internal void ShowRest()
    {
        Host.SetActive(true);
        (Title.text, Step.text, Step.color) = (Global.GetLang("任务都做完了"), Global.GetLang("地下城等着更快的人。看看地图。"), Tone.Muted);
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != 0) QuestBook.Follow(_quest);
        else Functions.Open(UIDefine.eWorldNavigationPart);
    };
}
