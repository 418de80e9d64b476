namespace Dawnmere.Game;

/// <summary>State of a cell in a search, for debugging.</summary>
[Flags]
public enum PathFinderNodeType
{
    Start = 1,
    End = 2,
    Open = 4,
    Close = 8,
    Current = 16,
    Path = 32,
}

/// <summary>Reports each cell that a search visits, with the cell before it.</summary>
public delegate void PathFinderDebugHandler(int fromX, int fromY, int x, int y, PathFinderNodeType type, int totalCost, int cost);

/// <summary>Finds paths on a grid. The settings balance speed against the quality of the path.</summary>
public interface IPathFinder
{
    event PathFinderDebugHandler? PathFinderDebug;

    bool Stopped { get; }
    HeuristicFormula Formula { get; set; }
    bool Diagonals { get; set; }
    bool HeavyDiagonals { get; set; }
    int HeuristicEstimate { get; set; }
    bool PunishChangeDirection { get; set; }
    bool ReopenCloseNodes { get; set; }
    bool TieBreaker { get; set; }
    int SearchLimit { get; set; }

    /// <summary>Duration of the last search, in seconds.</summary>
    double CompletedTime { get; }

    /// <summary>Whether <see cref="PathFinderDebug"/> reports each cell that a search visits.</summary>
    bool DebugProgress { get; set; }

    bool DebugFoundPath { get; set; }

    void FindPathStop();

    List<PathFinderNode>? FindPath(Point2D start, Point2D end);
}
