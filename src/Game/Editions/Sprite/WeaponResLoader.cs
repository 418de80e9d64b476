namespace Dawnmere.Game;

// Outline of light for weapons with a high forge level.
public sealed partial class WeaponResLoader
{
    private const int Gleams = 7;

    static partial void Outline(SceneObject weapon, int level)
    {
        if (level < Gleams) EngineUtils.DisableOutLight(weapon);
        else EngineUtils.EnableOutLight(weapon);
    }
}
