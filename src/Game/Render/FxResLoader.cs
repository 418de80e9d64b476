namespace Dawnmere.Game;

/// <summary>Loads an effect and puts it into its place.</summary>
[Pending]
public sealed class FxResLoader
{
    /// <summary>Skill effects that play now and count towards the limit.</summary>
    public static int PlayerMagicCount;
}
