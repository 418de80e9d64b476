/*
 * Builds text and sprite components on fresh scene objects and checks the mesh that their
 * MeshRenderer then holds. Refresh builds the mesh at once, while Step leaves the rebuild to the
 * frame loop, which is how the second test finds out whether unchanged values cost any work. The
 * tests compare counts, colours and ratios between two builds, not stored meshes.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Meshes of the texts, icons and bars in nameplates.</summary>
public sealed class NameplateMeshTests : PanelTestBase
{
    /// <summary>
    /// Spaces and line breaks add no vertices: "A b\nc" has three visible letters, so with its
    /// shadow it needs 3 * 4 * 2 = 24.
    /// </summary>
    [Theory]
    [InlineData("", false, 0)]
    [InlineData("Ab", false, 8)]
    [InlineData("Ab", true, 16)]
    [InlineData("A b\nc", true, 24)]
    public void Text_mesh_has_four_vertices_per_letter_and_shadow(string content, bool hasShadow, int vertices)
    {
        var text = new SceneObject("text")
            .AddComponent(new BatchesText
            {
                text = content,
                useShadow = hasShadow,
                shadowColor = new Color(1, 0, 0),
                shadowOffset = 0.5f,
                fontSize = 20
            });
        text.Refresh();
        var mesh = text.GetComponent<MeshRenderer>()!.Mesh!;
        // Four vertices make two triangles with six indices, hence the factor 3 / 2.
        Assert.Equal((vertices, vertices, vertices * 3 / 2), (mesh.Positions.Count, mesh.Uv2.Count, mesh.Triangles.Count));
        Assert.All(mesh.Uv2, static at => Assert.Equal(Vector2.UnitX, at));
        if (!hasShadow)
            return;
        // The vertices of the shadow come first, so the white letters are drawn over it.
        Assert.Equal((0xff0000ff, 0xffffffff), (mesh.Colors[0], mesh.Colors[^1]));
        // Half of 20 units at 100 units per metre, minus the wider border of the shadow.
        Assert.InRange(mesh.Positions[0].X - mesh.Positions[vertices / 2].X, 0.06f, 0.1f);
    }

    [Fact]
    public void Mesh_is_rebuilt_only_if_a_value_changes()
    {
        var text = new SceneObject("text").AddComponent(new BatchesText { text = "Mira" });
        Step();
        var mesh = text.GetComponent<MeshRenderer>()!.Mesh!;
        var version = mesh.Version;
        (text.text, text.color, text.fontSize, text.pixelsPerUnit) = ("Mira", Color.White, 14, 100);
        Step();
        Assert.Equal(version, mesh.Version);
        // Null counts as an empty text: the same mesh object stays and loses its vertices.
        text.text = null!;
        Step();
        Assert.Empty(mesh.Positions);
    }

    /// <summary>
    /// Cutting scales the quad and the texture range together, so 0.3 shows 30 % of the picture
    /// undistorted. Above 1 the quad still grows, but the texture range stops at the whole sprite.
    /// Simple mode ignores cutScale.
    /// </summary>
    [Theory]
    [InlineData(BatchesSprite.DrawMode.Cutting, 0.3f, 0.3f, 0.3f)]
    [InlineData(BatchesSprite.DrawMode.Cutting, 1.5f, 1.5f, 1)]
    [InlineData(BatchesSprite.DrawMode.Simple, 0.3f, 1, 1)]
    public void Cut_bar_shows_a_part_of_its_sprite_unscaled(BatchesSprite.DrawMode mode, float fraction, float width, float visibleFraction)
    {
        var bar = new SceneObject("bar").AddComponent(new BatchesSprite { drawMode = mode, spriteName = "zjm_touding_hong" });
        bar.Refresh();
        var renderer = bar.GetComponent<MeshRenderer>()!;
        var fullWidth = renderer.WorldBounds.Size.X;
        var fullTextureWidth = renderer.Mesh!.Uv[2].X - renderer.Mesh.Uv[0].X;
        bar.cutScale = new Vector3(fraction, 1, 1);
        bar.Refresh();
        Assert.Equal(width, renderer.WorldBounds.Size.X / fullWidth, 0.001f);
        Assert.Equal(visibleFraction, (renderer.Mesh.Uv[2].X - renderer.Mesh.Uv[0].X) / fullTextureWidth, 0.001f);
    }
}
