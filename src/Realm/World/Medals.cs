namespace Dawnmere.Realms.World;

/// <summary>Rises in equal steps until it is full.</summary>
/// <param name="MaxBonus">Life, attack, defence and hit; so is what one step adds.</param>
/// <param name="RenownPrice">What one step costs, with the diamonds.</param>
internal sealed record Medal(int ID, int[] MaxBonus, int[] StepBonus, int RenownPrice, int DiamondPrice)
{
    public int Steps => MaxBonus[0] / StepBonus[0];
}

/// <summary>The medals in their order: the next one begins when the last is full, and what they have added stays.</summary>
internal sealed class Medals
{
    public List<Medal> All { get; } = [];

    /// <summary>What so many full ones do besides: how often one strikes doubly, and how often others fail to, as shares.</summary>
    public List<(double Strikes, double Resists)> FullMedalCritical { get; } = [];

    /// <summary>The medal that a role raises after so many steps, and how far that one is; null when all are full.</summary>
    public (Medal? Medal, int Steps) Current(int steps)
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
    public int[] TotalBonus(int steps)
    {
        var bonus = new int[4];
        foreach (var medal in All)
        {
            var reached = Math.Min(steps, medal.Steps);
            for (var i = 0; i < bonus.Length; i++) bonus[i] += reached * medal.StepBonus[i];
            steps -= reached;
        }
        return bonus;
    }

    public (double Strikes, double Resists) CriticalBonus(int steps)
    {
        var full = Current(steps).Medal is { } medal ? All.IndexOf(medal) : All.Count;
        return full > 0 ? FullMedalCritical.ElementAtOrDefault(full - 1) : default;
    }
}
