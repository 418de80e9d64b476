using System.Runtime.CompilerServices;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <summary>No two of a herd are quite alike: size and shade follow from a monster's number, so everybody sees the same one.</summary>
public static class Variety
{
    private const float MostSmaller = 0.10f, MostLarger = 0.14f;

    /// <summary>As made, paler and warmer, darker and cooler.</summary>
    private static readonly Color[] Shades = [Color.White, new(1.14f, 1.04f, 0.86f), new(0.78f, 0.84f, 0.94f)];

    /// <summary>Those of one shade share their materials, so that they are still drawn together.</summary>
    private static readonly ConditionalWeakTable<Material, Material[]> Shaded = [];

    public static void Give(SceneObject body, int number)
    {
        var luck = (uint)number * 2654435761u >> 8;
        body.Transform.LocalScale *= 1 - MostSmaller + (MostSmaller + MostLarger) * (luck % 97 / 96f);
        var shade = luck / 97 % (uint)Shades.Length;
        if (shade == 0)
            return;
        body.GetComponent<ManagedObject>()?.SaveMaterial(body);
        foreach (var renderer in body.GetComponentsInChildren<SkinnedMeshRenderer>(includeInactive: true))
            renderer.SharedMaterials = [.. renderer.SharedMaterials.Select(material => material == null ? null : Shaded.GetValue(material, Shade)[shade])];
    }

    private static Material[] Shade(Material made) =>
        [.. Shades.Select(shade => new Material(made) { Color = new Color(made.Color.R * shade.R, made.Color.G * shade.G, made.Color.B * shade.B, made.Color.A) })];
}
