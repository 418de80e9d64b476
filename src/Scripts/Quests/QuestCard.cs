namespace Dawnmere.Scripts.Quests;

/// <summary>A quest in the list of the quest window.</summary>
public sealed class QuestCard : Behaviour
{
    /// <summary>Width of title and step together.</summary>
    private const int TextWidth = 326;

    public GButton Button = null!;
    public UILabel QuestSign = null!, Title = null!, Step = null!;

    internal void Show(Quest quest, bool isSelected, Action onClick)
    {
        QuestSign.text = quest.Task == null ? "!" : "?";
        Title.text = Global.GetLang(quest.Row.Title);
        Step.text = quest.StepText;
        QuestSign.color = quest.HasNpcWaiting ? TextColour.Title : TextColour.Muted;
        // A short title leaves more room for the step.
        Step.width = TextWidth - (int)Title.printedSize.X;
        Step.color = quest.IsUnlocked ? TextColour.Good : TextColour.Muted;
        Button.Pressed = isSelected;
        Button.OnClick = _ => onClick();
    }
}
