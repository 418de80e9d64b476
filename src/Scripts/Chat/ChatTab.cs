namespace Dawnmere.Scripts.Chat;

/// <summary>A word above the chat that chooses what is shown.</summary>
public sealed class ChatTab : Behaviour
{
    private static readonly Color SelectedColour = new(1, 0.8f, 0.42f);

    public GButton Button = null!;

    /// <summary>Lies below the chosen word.</summary>
    public UISprite Underline = null!;

    /// <summary>Somebody has spoken there.</summary>
    public UISprite UnreadDot = null!;

    internal void SetSelected(bool isChosen)
    {
        Button.TextColor = isChosen ? SelectedColour : TextColour.Muted;
        Underline.Host.SetActive(isChosen);
    }
}
