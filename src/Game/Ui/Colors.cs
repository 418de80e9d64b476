namespace ZaVidaRideva.GameEngine.Logic;

/// <summary>The colours of texts, as six hexadecimal digits, and the tags that labels know them by.</summary>
[Pending]
public static partial class Colors
{
    public static string Bracket(string color, string text) => "[" + color + "]" + text + "[-]";
}
