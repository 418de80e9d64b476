using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Aligns a scrolled list with its cells after each drag.</summary>
public sealed class ArrangementList : Behaviour
{
    public enum Arrangement { Vertical, Horizontal }

    /// <summary>Position of the list when the first cell is aligned.</summary>
    public Vector3 StartOffect;
    public int CellHeight, CellWidth;
    public Arrangement _Arrangement;

    public void OnDragFinish()
    {
        if (GetComponent<UIScrollView>() is { } view)
            view.currentMomentum = Vector3.Zero;
        var at = Transform.LocalPosition;
        var target = _Arrangement == Arrangement.Vertical
            ? at with { Y = Snap(at.Y, StartOffect.Y, CellHeight) }
            : at with { X = Snap(at.X, StartOffect.X, CellWidth) };
        SpringPanel.Begin(Host, target, 8);
    }

    protected override void OnStarted()
    {
        if (GetComponent<UIScrollView>() is { } view)
            view.onDragFinished += OnDragFinish;
    }

    private static float Snap(float at, float start, int cell) =>
        cell == 0 ? at : start + cell * MathF.Truncate((at - start + cell / 2) / cell);
}
