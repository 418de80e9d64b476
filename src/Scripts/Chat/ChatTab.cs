namespace Dawnmere.Scripts.Chat;

/// <summary>A word above the chat that chooses what is shown.</summary>
public sealed class ChatTab : Behaviour
{
    private static readonly Color Chosen = new(1, 0.8f, 0.42f);

    public GButton Button = null!;

    /// <summary>Lies below the chosen word.</summary>
    public UISprite Line = null!;

    /// <summary>Somebody has spoken there.</summary>
    public UISprite News = null!;

    internal void Show(bool isChosen)
    {
        Button.TextColor = isChosen ? Chosen : TextColour.Muted;
        Line.Host.SetActive(isChosen);
    }
}
