/*
 * Checks the meshes that a panel at depth 115 draws among ordinary interface panels. The
 * constructor builds that panel for each test, and the tests hang labels, bars and sprites under
 * it. Property changes reach render queues and meshes only through a step, so the tests step
 * before they read either. Expected vertices are in pixels around the pivot.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Texts, sprites and bars that scripts draw as meshes between the panels of the interface.</summary>
public sealed class MeshPanelTests : PanelTestBase
{
    private readonly NHUDPanel _panel;
    private readonly UIAtlas _atlas = new("signs", Texture2D.Missing,
        [new UISpriteData { name = "life", width = 100, height = 10 },
            new UISpriteData { name = "background", x = 100, width = 31, height = 17 }]);

    public MeshPanelTests() => _panel = new SceneObject("meshes",
        Root.Host)
    { Layer = Root.Host.Layer }.AddComponent(new NHUDPanel { depth = 115 });

    [Fact]
    public void Mesh_panel_is_drawn_between_panels_by_depth()
    {
        var panels = new[] { 100, 110, 120 }.Select(depth =>
        {
            var panel = new SceneObject("panel", Root.Host).AddComponent(new UIPanel { depth = depth });
            UITools.AddChild<UILabel>(panel.Host, "text").text = "A";
            return panel;
        }).ToArray();
        var sprite = _panel.GetSpriteMaterial(_atlas)!;
        var font = _panel.GetFontMaterial(UIFont.Default)!;
        Assert.Same(sprite, _panel.GetSpriteMaterial(_atlas));
        Assert.NotSame(_atlas.spriteMaterial, sprite);
        Step(2);
        // Depth 115 lies between 110 and 120, so the two materials take the last two queues before
        // panel 120 starts, with text over sprites.
        Assert.Equal((panels[2].startingRenderQueue - 2, panels[2].startingRenderQueue - 1), (sprite.RenderQueue, font.RenderQueue));
        Assert.InRange(sprite.RenderQueue, panels[1].drawCalls[^1].renderQueue + 1, 5000);
        _panel.depth = 500;
        Step();
        Assert.InRange(sprite.RenderQueue, panels[2].drawCalls[^1].renderQueue + 1, 5000);
        _panel.depth = -500;
        Step();
        // Below the three panels there is no lower draw call to follow, so the queues start at
        // 3000.
        Assert.Equal((3000, 3001), (sprite.RenderQueue, font.RenderQueue));
    }

    [Theory]
    [InlineData(NHUDLabel.EffectStyle.Normal, 2)]
    [InlineData(NHUDLabel.EffectStyle.Shadow, 4)]
    [InlineData(NHUDLabel.EffectStyle.Outline4, 10)]
    public void Text_is_drawn_over_its_shadow_and_outline(NHUDLabel.EffectStyle style, int quads)
    {
        var label = NHUDLabel.AddChild(_panel.Transform);
        (label.text, label.effectStyle, label.effectColor, label.color) = ("A\nb", style, new Color(1, 0, 0), new Color(0, 1, 0));
        // Neither 0 nor 256 is kept as a size: the label still reports 16 afterwards.
        label.fontSize = 0;
        label.fontSize = 256;
        Step();
        var mesh = label.GetComponent<MeshRenderer>()!.Mesh!;
        // The line break yields no quad and no second line, so two glyphs make 2 quads, 4 with a
        // shadow and 2 * (1 + 4) = 10 with an outline.
        Assert.Equal((16, 16, quads * 4), (label.fontSize, label.height, mesh.Positions.Count));
        Assert.Equal(style == NHUDLabel.EffectStyle.Normal ? 0xff00ff00 : 0xff0000ff, mesh.Colors[0]);
        // Later quads cover earlier ones, so the last 8 vertices, two glyphs of 4, must carry the
        // text colour.
        Assert.All(mesh.Colors.TakeLast(8), static color => Assert.Equal(0xff00ff00, color));
        Assert.InRange(mesh.Bounds.Center.Y, -4, 4);
        label.pivot = UIPivot.Top;
        Step();
        // From a top pivot the text extends towards positive Y, so a height of 16 puts the centre
        // near 8.
        Assert.InRange(mesh.Bounds.Center.Y, 4, 12);
        label.text = "";
        Step();
        Assert.Equal((0, 0, 0), (label.width, label.height, mesh.Positions.Count));
    }

    [Theory]
    [InlineData(0.333f, 33)]
    [InlineData(-0.2f, 0)]
    [InlineData(1.7f, 100)]
    public void Bar_is_divided_at_its_value(float value, int filled)
    {
        var bar = NHUDBloodBar.AddChild(_panel.Transform);
        bar.atlas = _atlas;
        bar.foregroundSpriteName = "life";
        bar.backgroundSpriteName = "background";
        bar.fillAmount = value;
        Step();
        var vertices = bar.GetComponent<MeshRenderer>()!.Mesh!.Positions;
        // The first quad is the unfilled right part and the second the filled left part; they meet
        // at filled - 50, so 0.333 gives 33 and an edge at -17. Values outside 0 to 1 are clamped.
        Assert.Equal([new(filled - 50, -5, 0), new(50, 5, 0), new(-50, -5, 0), new(filled - 50, 5, 0)],
            new[] { vertices[0], vertices[2], vertices[4], vertices[6] });
    }

    [Fact]
    public void Sprite_has_the_size_that_was_set()
    {
        var sprite = NHUDSprite.AddChild(_panel.Transform);
        sprite.atlas = _atlas;
        sprite.spriteName = "background";
        sprite.MakePixelPerfect();
        // Odd sizes are rounded up to even ones, here from 31 x 17.
        Assert.Equal((32, 18), (sprite.width, sprite.height));
        sprite.SetDimensions(5, 4);
        Step();
        var mesh = sprite.GetComponent<MeshRenderer>()!.Mesh!;
        // Half of 5 is not whole, so the left edge moves out to -3 and the right edge is 2, which
        // keeps the width at 5.
        Assert.Equal((new Vector3(-3, -2, 0), new Vector3(2, 2, 0)), (mesh.Positions[0], mesh.Positions[2]));
        sprite.spriteName = "missing";
        Step();
        Assert.Empty(mesh.Positions);
    }
}
