using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The bodies of the dead: they lie for a while, sink into the ground and are used again.</summary>
public static class DeathManaged
{
    /// <summary>Metres a second.</summary>
    public const float speed = 0.5f;

    private static readonly List<(ManagedObject Body, double Start, float Duration, float SinksAfter)> deathList = [];

    public static void Add(ManagedObject body, float duration, float sinksAfter) => deathList.Add((body, GameTime.Time, duration, sinksAfter));

    /// <summary>Once a frame.</summary>
    public static void Update()
    {
        for (var i = deathList.Count - 1; i >= 0; i--)
        {
            var (body, start, duration, sinksAfter) = deathList[i];
            var age = GameTime.Time - start;
            if (body.Exists() && age <= duration)
            {
                if (age > sinksAfter) body.Transform.Position -= new Vector3(0, speed * GameTime.Delta, 0);
                continue;
            }
            body.OrNull()?.Release();
            deathList.RemoveAt(i);
        }
    }

    /// <summary>The map goes, and all who lie on it.</summary>
    public static void Clear()
    {
        foreach (var (body, _, _, _) in deathList) body.OrNull()?.Release();
        deathList.Clear();
    }
}
