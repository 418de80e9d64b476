/*
 * Lays out the text with the shared generator in BatchesText, collects the result in three static
 * lists, and copies these into the mesh once for each effect offset and once more for the letters.
 * The lists run in parallel: entry i of each belongs to the same vertex. Lists and generator are
 * shared between instances, so one build has to end before the next begins.
 */
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Builds the mesh of a single-line text: copies of all letters for a shadow or outline, then the letters themselves.</summary>
public sealed class NHUDTextMesh
{
    private static readonly List<Vector3> Vertices = [];
    private static readonly List<Vector2> UvCoordinates = [];
    private static readonly List<uint> VertexColors = [];

    /// <summary>Number of quads, including copies for the effect.</summary>
    public int quadCount { get; private set; }

    /// <summary>Width of the text without its effect.</summary>
    public int width { get; private set; }

    /// <summary>Returns the texture that contains the letters, or null for an empty text.</summary>
    internal Texture? GenTextMesh(NHUDLabel from, Mesh mesh, float pixels)
    {
        quadCount = 0;
        width = 0;
        // Both results are already zero here, so an early return leaves no numbers of a previous
        // text.
        if (from.text.Length == 0 || from.dynamicFont == null)
            return null;
        Vertices.Clear();
        UvCoordinates.Clear();
        VertexColors.Clear();
        var layout = BatchesText.cachedTextGenerator;
        (layout.dynamicFont, layout.fontSize, layout.fontStyle, layout.supportEncoding) = (from.dynamicFont, from.fontSize,
            UIFontStyle.Normal, false);
        (layout.text, layout.pivot, layout.alignment) = (from.text.Replace('\n', ' '), (UIPivot)((int)from.pivot % 3 + (int)UIPivot.Left),
            UITextAlignment.Automatic);
        layout.color = from.applyGradient ? Color.White : from.color;
        layout.effectStyle = UITextEffect.None;
        (layout.applyGradient, layout.gradientTop, layout.gradientBottom) = (from.applyGradient, from.gradientTop, from.gradientBottom);
        width = layout.width;
        var picture = layout.AppendTo(Vertices, UvCoordinates, VertexColors, pixels);
        // The generator is shared, so the gradient is switched off again for the next text.
        layout.applyGradient = false;
        // The pivot divided by 3 gives its row: with font size 20, rows 0, 1 and 2 move the text
        // by 10, 0 and -10 before snapping.
        var offset = new Vector3(0, BatchesUtil.SnapToPixel((1 - (int)from.pivot / 3) * from.fontSize / 2f), 0);
        var x = from.effectDistance.X;
        var y = from.effectDistance.Y;
        ReadOnlySpan<Vector3> effectOffsets = from.effectStyle switch
        {
            NHUDLabel.EffectStyle.Shadow => [new(x, -y, 0)],
            NHUDLabel.EffectStyle.Outline4 => [new(x, y, 0), new(x, -y, 0), new(-x, -y, 0), new(-x, y, 0)],
            _ => [],
        };
        foreach (var effectOffset in effectOffsets) Append(mesh, offset + effectOffset, from.effectColor.ToRgba32());
        Append(mesh, offset, null);
        // Counts the whole mesh: if it was empty, 3 letter quads with Outline4 are added 5 times,
        // which gives 60 vertices and 15 quads.
        quadCount = mesh.Positions.Count / 4;
        return picture;
    }

    private static void Append(Mesh mesh, Vector3 offset, uint? tint)
    {
        for (var i = 0; i < Vertices.Count; i++)
        {
            mesh.Positions.Add(Vertices[i] + offset);
            mesh.Uv.Add(UvCoordinates[i]);
            mesh.Colors.Add(tint ?? VertexColors[i]);
        }
    }
}
