namespace Dawnmere.Scripts;

/// <summary>Colours of texts in the panels. Converts to <see cref="Color"/>, and in a markup text to its hex code.</summary>
internal sealed class TextColour(string code)
{
    public static readonly TextColour Plain = new("F6ECD4"), Muted = new("A9BDBB"), Good = new("7FDB78"), Bad = new("E45556"),
        Title = new("FFCD6B");

    /// <summary>Tint of icons that cannot be used now.</summary>
    public static readonly TextColour Disabled = new("6B7375");

    private readonly Color _color = UITools.ParseColor(code);

    public static implicit operator Color(TextColour colour) => colour._color;

    public override string ToString() => code;
}
