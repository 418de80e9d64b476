namespace Dawnmere.Realms.World;

/// <summary>Rises in equal steps until it is full.</summary>
/// <param name="Full">Life, attack, defence and hit; so is what one step adds.</param>
/// <param name="Renown">What one step costs, with the diamonds.</param>
internal sealed record Medal(int ID, int[] Full, int[] Step, int Renown, int Diamonds)
{
    public int Steps => Full[0] / Step[0];
}

/// <summary>The medals in their order: the next one begins when the last is full, and what they have added stays.</summary>
internal sealed class Medals
{
    public List<Medal> All { get; } = [];

    /// <summary>What so many full ones do besides: how often one strikes doubly, and how often others fail to, as shares.</summary>
    public List<(double Strikes, double Resists)> Together { get; } = [];

    /// <summary>The medal that a role raises after so many steps, and how far that one is; null when all are full.</summary>
    public (Medal? Medal, int Steps) At(int steps)
    {
        foreach (var medal in All)
        {
            if (steps < medal.Steps)
                return (medal, steps);
            steps -= medal.Steps;
        }
        return (null, 0);
    }

    /// <summary>Life, attack, defence and hit of all steps.</summary>
    public int[] Gains(int steps)
    {
        var gains = new int[4];
        foreach (var medal in All)
        {
            var reached = Math.Min(steps, medal.Steps);
            for (var i = 0; i < gains.Length; i++) gains[i] += reached * medal.Step[i];
            steps -= reached;
        }
        return gains;
    }

    public (double Strikes, double Resists) DoubleBlows(int steps)
    {
        var full = At(steps).Medal is { } medal ? All.IndexOf(medal) : All.Count;
        return full > 0 ? Together.ElementAtOrDefault(full - 1) : default;
    }
}
