namespace Dawnmere.Game;

/// <summary>Why the leader walks automatically.</summary>
public enum AutoFindRoadType
{
    None = 0,
    HandMove = 1,
    MoveToCasting = 2,
}

/// <summary>Whether a character belongs to the leader's team.</summary>
public enum FlagsTypes
{
    TeamNone = 0,
    TeamLeader = 1,
    TeamMember = 2,
}
