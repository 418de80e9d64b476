namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the quest window's list.</summary>
public sealed class QuestCard : Behaviour
{
    /// <summary>From the left end of the title to the right one of the step, without what lies between them.</summary>
    private const int TextWidth = 326;

    public GButton Button = null!;
    public UILabel QuestSign = null!, Title = null!, Step = null!;

    internal void Show(Quest quest, bool isChosen, Action chosen)
    {
        (QuestSign.text, Title.text, Step.text) = (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), quest.StepText);
        QuestSign.color = quest.HasNpcWaiting ? TextColour.Title : TextColour.Muted; // as over the heads of villagers
        // Beside a short title it has to shrink less.
        Step.width = TextWidth - (int)Title.printedSize.X;
        Step.color = quest.IsUnlocked ? TextColour.Good : TextColour.Muted;
        Button.Pressed = isChosen;
        Button.OnClick = _ => chosen();
    }
}
