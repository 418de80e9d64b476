namespace Dawnmere.Scripts.Chat;

/// <summary>A tab above the chat.</summary>
public sealed class ChatTab : Behaviour
{
    private static readonly Color SelectedColour = new(1, 0.8f, 0.42f);

    public GButton Button = null!;

    public UISprite Underline = null!;

    /// <summary>Shows that the tab has unread messages.</summary>
    public UISprite UnreadDot = null!;

    internal void SetSelected(bool isSelected)
    {
        Button.TextColor = isSelected ? SelectedColour : TextColour.Muted;
        Underline.Host.SetActive(isSelected);
    }
}
