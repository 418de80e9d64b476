namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the list: its name, what it is about, and the next step.</summary>
public sealed class QuestRow : Behaviour
{
    public UILabel Title = null!, About = null!, Step = null!;
    public GButton Button = null!;

    private Quest? _quest;

    internal void Show(Quest? quest)
    {
        _quest = quest;
        Host.SetActive(quest != null);
        if (quest == null)
            return;
        (Title.text, About.text, Step.text) = (Global.GetLang(quest.Row.Title), Global.GetLang(quest.Row.AcceptTalk), quest.Step);
        Step.color = quest.IsOpen ? Tone.Good : Tone.Muted;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != null) QuestBook.Follow(_quest);
    };
}
