namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the list: its name, what it is about, and the next step.</summary>
public sealed class QuestRow : Behaviour
{
    private static readonly Color Open = new(0.5f, 0.86f, 0.47f), Closed = new(0.66f, 0.74f, 0.73f);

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
        Step.color = quest.IsOpen ? Open : Closed;
    }

    protected override void OnStarted() => Button.OnClick = _ =>
    {
        if (_quest != null) QuestBook.Follow(_quest);
    };
}
