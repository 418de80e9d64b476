using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic
{
    public delegate void MouseEventHandler(MouseEvent e);

    public delegate void BaseEventHandler2(object? sender, BaseEventArgs e);

    public delegate void ObjectEventHandler2(object? sender, object? value);

    /// <summary>Where a character of a text stands.</summary>
    public class CharPositionInfo
    {
        public char ID;
        public Vector2 Position;
    }
}

namespace Dawnmere.Game
{
    public delegate void MouseLeftButtonUpEventHandler(object? sender, MouseEvent e);

    /// <summary>Where the pointer was during an event, asked for by older code; it is always told the corner.</summary>
    public class MousePosition(MouseEvent evt)
    {
        public MouseEvent evt = evt;

        public Point GetPosition(SpriteSL? relativeTo) => new(0, 0);
    }
}
