namespace Dawnmere.Game;

// Weapons that were forged often have an outline of light.
public sealed partial class WeaponResLoader
{
    private const int Gleams = 7;

    static partial void Outline(SceneObject weapon, int level)
    {
        if (level < Gleams) EngineUtils.DisableOutLight(weapon);
        else EngineUtils.EnableOutLight(weapon);
    }
}
