using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>The meshes of which everything over heads is made.</summary>
public sealed class BatchesTests : PanelStage
{
    [Theory]
    [InlineData("", false, 0)]
    [InlineData("Ab", false, 8)]
    [InlineData("Ab", true, 16)]
    [InlineData("A b\nc", true, 24)]
    public void A_text_has_four_corners_a_letter_and_as_many_for_its_shadow(string words, bool hasShadow, int corners)
    {
        var text = new SceneObject("text")
            .AddComponent(new BatchesText { text = words, useShadow = hasShadow, shadowColor = new Color(1, 0, 0), shadowOffset = 0.5f,
                fontSize = 20 });
        text.Refresh();
        var mesh = text.GetComponent<MeshRenderer>()!.Mesh!;
        Assert.Equal((corners, corners, corners * 3 / 2), (mesh.Positions.Count, mesh.Uv2.Count, mesh.Triangles.Count));
        Assert.All(mesh.Uv2, static at => Assert.Equal(Vector2.UnitX, at));
        if (!hasShadow)
            return;
        Assert.Equal((0xff0000ff, 0xffffffff), (mesh.Colors[0], mesh.Colors[^1]));
        // Half of 20 units at a hundred units a metre, less its wider rim.
        Assert.InRange(mesh.Positions[0].X - mesh.Positions[corners / 2].X, 0.06f, 0.1f);
    }

    [Fact]
    public void Only_what_really_changes_is_made_anew()
    {
        var text = new SceneObject("text").AddComponent(new BatchesText { text = "Mira" });
        Step();
        var mesh = text.GetComponent<MeshRenderer>()!.Mesh!;
        var made = mesh.Version;
        (text.text, text.color, text.fontSize, text.pixelsPerUnit) = ("Mira", Color.White, 14, 100);
        Step();
        Assert.Equal(made, mesh.Version);
        text.text = null!;
        Step();
        Assert.Empty(mesh.Positions);
    }

    [Theory]
    [InlineData(BatchesSprite.DrawMode.Cutting, 0.3f, 0.3f, 0.3f)]
    [InlineData(BatchesSprite.DrawMode.Cutting, 1.5f, 1.5f, 1)]
    [InlineData(BatchesSprite.DrawMode.Simple, 0.3f, 1, 1)]
    public void A_bar_is_cut_off_and_not_squeezed(BatchesSprite.DrawMode mode, float part, float wide, float seen)
    {
        var bar = new SceneObject("bar").AddComponent(new BatchesSprite { drawMode = mode, spriteName = "zjm_touding_hong" });
        bar.Refresh();
        var renderer = bar.GetComponent<MeshRenderer>()!;
        var whole = renderer.WorldBounds.Size.X;
        var picture = renderer.Mesh!.Uv[2].X - renderer.Mesh.Uv[0].X;
        bar.cutScale = new Vector3(part, 1, 1);
        bar.Refresh();
        Assert.Equal(wide, renderer.WorldBounds.Size.X / whole, 0.001f);
        Assert.Equal(seen, (renderer.Mesh.Uv[2].X - renderer.Mesh.Uv[0].X) / picture, 0.001f);
    }
}
