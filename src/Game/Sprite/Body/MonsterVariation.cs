using System.Runtime.CompilerServices;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>Varies the size and the shade of monsters, so that they differ in a group. Both depend on the role id, so that a monster looks
/// the same to all players.</summary>
public static class MonsterVariation
{
    private const float MaxShrink = 0.10f, MaxGrowth = 0.14f;

    /// <summary>Original; paler and warmer; darker and cooler.</summary>
    private static readonly Color[] Shades = [Color.White, new(1.14f, 1.04f, 0.86f), new(0.78f, 0.84f, 0.94f)];

    /// <summary>Materials by shade. Monsters of one shade share them, so that they are drawn together.</summary>
    private static readonly ConditionalWeakTable<Material, Material[]> ShadedMaterials = [];

    /// <summary>Changes the size and the shade of a model that is not on the map and has no active effects.</summary>
    public static void Apply(SceneObject body, int number)
    {
        body.Transform.LocalScale *= SizeOf(number);
        ApplyShade(body, number);
    }

    public static float SizeOf(int number) => 1 - MaxShrink + (MaxShrink + MaxGrowth) * (Hash(number) % 97 / 96f);

    public static void ApplyShade(SceneObject body, int number)
    {
        var shade = Hash(number) / 97 % (uint)Shades.Length;
        if (shade == 0)
            return;
        body.GetComponent<ManagedObject>()?.SaveMaterial(body);
        foreach (var renderer in body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true))
            renderer.SharedMaterials = [.. renderer.SharedMaterials
                .Select(material => material == null ? null : ShadedMaterials.GetValue(material, CreateShades)[shade])];
    }

    private static uint Hash(int number) => (uint)number * 2654435761u >> 8;

    private static Material[] CreateShades(Material made) =>
        [.. Shades.Select(shade => new Material(made) { Color = new Color(made.Color.R * shade.R, made.Color.G * shade.G,
            made.Color.B * shade.B, made.Color.A) })];
}
