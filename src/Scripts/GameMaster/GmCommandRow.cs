namespace Dawnmere.Scripts.GameMaster;

/// <summary>An order to click, with a note.</summary>
public sealed class GmCommandRow : Behaviour
{
    public GButton Button = null!;
    public UILabel CommandText = null!, ResultText = null!;

    internal void Show(string words, string note, Color tone, Action chosen)
    {
        (CommandText.text, ResultText.text, ResultText.color) = (TextSanitizer.ForLabel(words), TextSanitizer.ForLabel(note), tone);
        Button.OnClick = _ => chosen();
    }
}
