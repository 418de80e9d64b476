namespace Dawnmere.Game;

/// <summary>What goes on after servers have merged.</summary>
[Pending]
public sealed class ConfigHeFuHuoDongInFo
{
    public static readonly ConfigHeFuHuoDongInFo Instance = new();

    public int GetHeFuActivityLongDay() => 0;
}
