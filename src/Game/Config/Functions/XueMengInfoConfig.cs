namespace Dawnmere.Game;

/// <summary>How many of each office a guild may have.</summary>
[Pending]
public static class XueMengInfoConfig
{
    public static int GetZhanglaoMax() => -1;
}
