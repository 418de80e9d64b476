using System.Runtime.CompilerServices;

namespace Dawnmere.Widgets;

/// <summary>The colourless twin of each material, shared by all widgets that ask for it.</summary>
internal static class GrayMaterials
{
    private static readonly ConditionalWeakTable<Material, Material> GrayCopies = [];

    public static Material Of(Material material) => GrayCopies.GetValue(material, static material =>
    {
        var twin = new Material(material);
        twin.SetFloat("_GRAY", 1);
        return twin;
    });
}
