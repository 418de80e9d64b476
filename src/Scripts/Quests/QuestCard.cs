namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the quest window's list.</summary>
public sealed class QuestCard : Behaviour
{
    public GButton Button = null!;
    public UILabel Sign = null!, Title = null!, Step = null!;

    internal void Show(Quest quest, bool isChosen, Action chosen)
    {
        (Sign.text, Title.text, Step.text) = (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), quest.Step);
        Step.color = quest.IsOpen ? Tone.Good : Tone.Muted;
        Button.Pressed = isChosen;
        Button.OnClick = _ => chosen();
    }
}
