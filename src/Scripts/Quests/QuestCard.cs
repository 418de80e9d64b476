namespace Dawnmere.Scripts.Quests;

/// <summary>One quest of the quest window's list.</summary>
public sealed class QuestCard : Behaviour
{
    private static readonly Color Open = UITools.ParseColor("7FDB78"), Muted = UITools.ParseColor("A9BDBB");

    public GButton Button = null!;
    public UILabel Sign = null!, Title = null!, Step = null!;

    internal void Show(Quest quest, bool isChosen, Action chosen)
    {
        (Sign.text, Title.text, Step.text) = (quest.Task == null ? "!" : "?", Global.GetLang(quest.Row.Title), quest.Step);
        Step.color = quest.IsOpen ? Open : Muted;
        Button.Pressed = isChosen;
        Button.OnClick = _ => chosen();
    }
}
