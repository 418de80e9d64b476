namespace Dawnmere.Scripts;

/// <summary>What the colours of texts say, the same in every panel. In a text it stands between brackets.</summary>
internal sealed class TextColour(string code)
{
    public static readonly TextColour Plain = new("F6ECD4"), Muted = new("A9BDBB"), Good = new("7FDB78"), Bad = new("E45556"), Title = new("FFCD6B");

    /// <summary>Over pictures of what cannot be used.</summary>
    public static readonly TextColour Disabled = new("6B7375");

    private readonly Color _color = UITools.ParseColor(code);

    public static implicit operator Color(TextColour tone) => tone._color;

    public override string ToString() => code;
}
