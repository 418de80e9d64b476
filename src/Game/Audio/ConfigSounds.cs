namespace Dawnmere.Game;

/// <summary>The cries of roles, by calling and sex.</summary>
[Pending]
public static class ConfigSounds
{
    public static string GetInjuredSound(int occupation, int sex) => "";

    public static string GetDeathSound(int occupation, int sex) => "";
}
