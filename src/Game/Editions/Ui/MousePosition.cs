namespace Dawnmere.Game;

public delegate void MouseLeftButtonUpEventHandler(object? sender, MouseEvent e);

/// <summary>Pointer position of an event, for older code. It is always the top left corner.</summary>
public class MousePosition(MouseEvent evt)
{
    public MouseEvent evt = evt;

    public Point GetPosition(SpriteSL? relativeTo) => new(0, 0);
}
