namespace Dawnmere.Game;

/// <summary>One attribute of a medal: its current bonus, the gain of the next step, and the progress.</summary>
public class AdendaItemPropertyHelperController : Behaviour
{
    private const string TextColor = "e8cda5";
    private const string GainColor = "17e43e";
    private const string CompletedColor = "ef09ef";

    public UILabel attributeField = null!, additionField = null!, progressPercent = null!;
    public UISprite upArrow = null!;
    public string up = "up_arrow", down = "up_arrow";

    /// <param name="max">The current bonus, inserted into the text.</param>
    /// <param name="flag">The arrow: 0 for up, -1 to keep the old one, else down.</param>
    public void SetAdditionProperty(string max, int addition, int flag, int percent, string str)
    {
        var isReached = percent > 99;
        additionField.text = addition >= 1 && !isReached ? Colors.Bracket(GainColor, $"{addition}") : "";
        if (flag != -1) upArrow.spriteName = flag == 0 ? up : down;
        upArrow.Host.SetActive(!isReached);
        attributeField.text = Colors.Bracket(TextColor, StringUtil.substitute(Global.GetLang(str), max));
        var progress = StringUtil.substitute(Global.GetLang("(达成:{0}%)"), percent);
        progressPercent.text = Colors.Bracket(isReached ? CompletedColor : GainColor, progress);
    }

    protected override void OnCreated()
    {
        attributeField.text = additionField.text = progressPercent.text = "";
        upArrow.Host.SetActive(false);
    }
}
