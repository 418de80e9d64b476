namespace Dawnmere.Game;

/// <summary>An empty area in the chat window that scripts may fill.</summary>
public class ChatZone : UserControl
{
    private Point _Center;

    public Point Center { get => _Center; set => _Center = value; }
}
