using System.Runtime.CompilerServices;

namespace Dawnmere.Widgets;

/// <summary>Greyscale copies of materials, shared by all widgets.</summary>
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
