using System.Runtime.CompilerServices;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>No two of a herd are quite alike: size and shade follow from a monster's number, so everybody sees the same one.</summary>
public static class MonsterVariation
{
    private const float MaxShrink = 0.10f, MaxGrowth = 0.14f;

    /// <summary>As made, paler and warmer, darker and cooler.</summary>
    private static readonly Color[] Shades = [Color.White, new(1.14f, 1.04f, 0.86f), new(0.78f, 0.84f, 0.94f)];

    /// <summary>Those of one shade share their materials, so that they are still drawn together.</summary>
    private static readonly ConditionalWeakTable<Material, Material[]> ShadedMaterials = [];

    /// <summary>For who is on no map, and so has nothing working on him.</summary>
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
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(material => material == null ? null : ShadedMaterials.GetValue(material, CreateShades)[shade])];
    }

    private static uint Hash(int number) => (uint)number * 2654435761u >> 8;

    private static Material[] CreateShades(Material made) =>
        [.. Shades.Select(shade => new Material(made) { Color = new Color(made.Color.R * shade.R, made.Color.G * shade.G, made.Color.B * shade.B, made.Color.A) })];
}
