using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Life bars, the depths of panels in windows, and helpers for colours and colliders.</summary>
public sealed class WidgetTests : IDisposable
{
    private readonly UIAtlas _atlas = new("bars", new Texture2D(100, 100),
    [
        new UISpriteData { name = "full", width = 50, height = 20, borderLeft = 10, borderRight = 10 },
        new UISpriteData { name = "empty", y = 20, width = 50, height = 20, borderLeft = 10, borderRight = 10 },
        new UISpriteData { name = "odd", width = 50, height = 20, borderLeft = 3, borderRight = 4 },
    ]);

    public void Dispose() => World.Clear(survivorsToo: true);

    [Theory]
    [InlineData(0.5f, new float[] { -50, -40, -40, 0 }, new float[] { 0, 40, 40, 50 })]
    [InlineData(0, new float[0], new float[] { -50, -40, -40, 40, 40, 50 })]
    [InlineData(1.7f, new float[] { -50, -40, -40, 40, 40, 50 }, new float[0])]
    [InlineData(0.95f, new float[] { -50, -40, -40, 40, 40, 45 }, new float[] { 45, 50 })]
    public void Life_bar_is_filled_from_the_left(float fill, float[] full, float[] empty)
    {
        var bar = new SceneObject("Bar").AddComponent(new UILifeBar
        {
            atlas = _atlas,
            foregroundSpriteName = "full",
            backgroundSpriteName = "empty"
        });
        bar.Resize(100, 20);
        bar.fillAmount = fill;
        var vertices = new List<Vector3>();
        var uvs = new List<Vector2>();
        var colors = new List<uint>();
        var postFillCalls = 0;
        bar.onPostFill = (_, _, _, _, _) => postFillCalls++;
        bar.OnFill(vertices, uvs, colors);
        // The left and right edge of each quad that shows the foreground, then the background sprite.
        Assert.Equal(full, Columns(0.8f, 1));
        Assert.Equal(empty, Columns(0.6f, 0.8f));
        Assert.Equal((vertices.Count, vertices.Count, 1), (uvs.Count, colors.Count, postFillCalls));
        if (fill == 0.5f)
            Assert.Equal(0.25f, uvs[6].X, 0.0001f);

        float[] Columns(float low, float high) => [.. Enumerable.Range(0, vertices.Count / 4)
            .Where(quad => uvs[quad * 4].Y >= low - 0.001f && uvs[quad * 4 + 1].Y <= high + 0.001f)
            .SelectMany(quad => new[] { vertices[quad * 4].X, vertices[quad * 4 + 2].X })];
    }

    [Fact]
    public void Drawn_life_bar_keeps_its_sprites()
    {
        var bar = new SceneObject("Bar").AddComponent(new UILifeBar { atlas = _atlas });
        Assert.Equal(("full", "full"), (bar.foregroundSpriteName, bar.backgroundSpriteName));
        bar.SetLifeBar("missing", "odd");
        Assert.Equal("full", bar.foregroundSpriteName);
        bar.SetLifeBar("empty", "odd");
        Assert.Equal(("odd", "empty", 8), (bar.foregroundSpriteName, bar.backgroundSpriteName, bar.minWidth));
        bar.SetLifeBar("full", "full");
        Assert.Equal("odd", bar.foregroundSpriteName);

        // Without a background only the filled part is drawn.
        bar.backgroundSpriteName = "";
        var vertices = new List<Vector3>();
        bar.fillAmount = 0.5f;
        bar.onPostFill = (_, _, _, _, _) => Assert.Fail("half a bar");
        bar.OnFill(vertices, [], []);
        Assert.Equal(0, vertices.Max(static corner => corner.X));
    }

    [Fact]
    public void Nested_panels_are_above_their_window_in_order()
    {
        var window = AddPanel(100);
        var contain = window.Host.AddComponent<UIPanelContain>();
        var first = AddPanel(0);
        var second = AddPanel(0);
        contain.AddUIPanel(first);
        contain.AddUIPanel(second);
        Assert.Equal((101, 102), (first.depth, second.depth));

        // A nested UIPanelContain adds its own panels. The topmost panel stays on top.
        var page = AddPanel(0).Host.AddComponent<UIPanelContain>();
        var inner = AddPanel(0);
        page.containPanel.Add(inner);
        contain.TopUIPanel = AddPanel(103);
        contain.AddUIPanelContain(page.Host);
        Assert.Equal((103, 104, contain), (inner.depth, contain.TopUIPanel.depth, page.Top));

        EngineObject.DestroyNow(second);
        var third = AddPanel(0);
        contain.AddUIPanel(third);
        Assert.Equal((102, third), (third.depth, contain.GetLastUIPanel()));
        third.Host.SetActive(false);
        Assert.Same(first, contain.GetLastUIPanel());

        Assert.Equal(203, contain.RefreshAll(200));
        Assert.Equal((201, 202, 203), (first.depth, third.depth, inner.depth));
        Assert.Equal(304, contain.RefreshAllChild(300));
        Assert.Equal((300, 301, 303), (first.depth, third.depth, inner.depth));

        static UIPanel AddPanel(int depth) => new SceneObject("Panel").AddComponent(new UIPanel { depth = depth });
    }

    [Fact]
    public void Colors_are_converted_to_numbers_and_back()
    {
        Assert.Equal(0xFF8000u, KyUITool.ColorToIntEx(new Color(1, 0.5f, 0, 0.2f)));
        Assert.Equal((1, 1 / 255f), (KyUITool.HexToColorEx(0x102030).A, KyUITool.HexToColorEx(0x01000000).A));
        Assert.Equal(("0000FF", "FFFFFF"), (KyUITool.DecimalToHex(255), KyUITool.DecimalToHex(-1)));
    }

    [Fact]
    public void List_item_gets_a_collider_that_covers_it()
    {
        var parent = new SceneObject("List") { Layer = 6 };
        var entry = KyUITool.AddChild(parent, new SceneObject("Entry"))!;
        Assert.Equal((parent.Transform, 6), (entry.Transform.Parent, entry.Layer));
        Assert.Null(KyUITool.AddChild2(null, entry.Transform)!.Transform.Parent?.Parent);
        new SceneObject("Widget", entry).AddComponent(new UIWidget { pivot = UIPivot.Left }).Resize(60, 20);
        entry.AddComponent<MeshCollider>();
        var box = KyUITool.AddListIetmCollider(entry)!;
        Assert.Equal((new Vector3(30, 0, 0), new Vector3(60, 20, 0), true), (box.Center, box.Size, box.IsTrigger));
        Assert.Equal((box, box), (entry.GetComponent<Collider>(), KyUITool.AddListIetmCollider(entry)));
    }
}
