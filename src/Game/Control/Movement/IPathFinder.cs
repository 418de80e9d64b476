namespace Dawnmere.Game;

/// <summary>What a cell is to a search that is watched.</summary>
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

/// <summary>Told of each cell that a search looks at, with the cell before it.</summary>
public delegate void PathFinderDebugHandler(int fromX, int fromY, int x, int y, PathFinderNodeType type, int totalCost, int cost);

/// <summary>Finds ways over a grid; its settings weigh speed against beauty.</summary>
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

    /// <summary>Seconds that the last search took.</summary>
    double CompletedTime { get; }

    /// <summary>Tells of every cell that is looked at, and of every cell of the way.</summary>
    bool DebugProgress { get; set; }

    bool DebugFoundPath { get; set; }

    void FindPathStop();

    List<PathFinderNode>? FindPath(Point2D start, Point2D end);
}
