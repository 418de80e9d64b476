namespace Dawnmere.Game;

// Outline of light for weapons with a high forge level.
public sealed partial class WeaponResLoader
{
    private const int OutlineForgeLevel = 7;

    static partial void Outline(SceneObject weapon, int level)
    {
        if (level < OutlineForgeLevel) EngineUtils.DisableOutLight(weapon);
        else EngineUtils.EnableOutLight(weapon);
    }
}
