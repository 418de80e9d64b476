using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public delegate void MouseEventHandler(MouseEvent e);

public delegate void BaseEventHandler2(object? sender, BaseEventArgs e);

public delegate void ObjectEventHandler2(object? sender, object? value);

/// <summary>Where a character of a text stands.</summary>
public class CharPositionInfo
{
    public char ID;
    public Vector2 Position;
}
