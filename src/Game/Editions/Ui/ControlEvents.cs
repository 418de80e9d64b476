using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

public delegate void MouseEventHandler(MouseEvent e);

public delegate void BaseEventHandler2(object? sender, BaseEventArgs e);

public delegate void ObjectEventHandler2(object? sender, object? value);

/// <summary>Position of a character in a text.</summary>
public class CharPositionInfo
{
    public char ID;
    public Vector2 Position;
}
