namespace Dawnmere.Game;

public delegate void MouseLeftButtonUpEventHandler(object? sender, MouseEvent e);

/// <summary>Where the pointer was during an event, asked for by older code; it is always told the corner.</summary>
public class MousePosition(MouseEvent evt)
{
    public MouseEvent evt = evt;

    public Point GetPosition(SpriteSL? relativeTo) => new(0, 0);
}
