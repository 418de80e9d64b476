namespace Dawnmere.Realms.World;

/// <summary>A medal that is upgraded in equal steps.</summary>
/// <param name="MaxBonus">Life, attack, defence and hit, as in StepBonus.</param>
/// <param name="RenownPrice">For one step, in addition to the diamonds.</param>
internal sealed record Medal(int ID, int[] MaxBonus, int[] StepBonus, int RenownPrice, int DiamondPrice)
{
    public int Steps => MaxBonus[0] / StepBonus[0];
}

/// <summary>All medals in order. The next one starts when the last is complete, and their bonuses add up.</summary>
internal sealed class Medals
{
    public List<Medal> All { get; } = [];

    /// <summary>Critical bonus by the number of complete medals. The values are probabilities.</summary>
    public List<(double Chance, double Resistance)> FullMedalCritical { get; } = [];

    /// <summary>Returns the medal to upgrade next and how many of its steps are done; null if all medals are complete.</summary>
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

    /// <summary>Returns the bonus for life, attack, defence and hit.</summary>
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

    public (double Chance, double Resistance) CriticalBonus(int steps)
    {
        var full = Current(steps).Medal is { } medal ? All.IndexOf(medal) : All.Count;
        return full > 0 ? FullMedalCritical.ElementAtOrDefault(full - 1) : default;
    }
}
