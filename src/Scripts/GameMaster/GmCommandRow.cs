namespace Dawnmere.Scripts.GameMaster;

/// <summary>A row with a GM command and its parameters or result.</summary>
public sealed class GmCommandRow : Behaviour
{
    public GButton Button = null!;
    public UILabel CommandText = null!, ResultText = null!;

    internal void Show(string command, string result, Color colour, Action onClick)
    {
        CommandText.text = TextSanitizer.ForLabel(command);
        ResultText.text = TextSanitizer.ForLabel(result);
        ResultText.color = colour;
        Button.OnClick = _ => onClick();
    }
}
