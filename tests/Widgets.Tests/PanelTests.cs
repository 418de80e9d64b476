/*
 * Builds small sets of widgets and panels, runs a frame and inspects the resulting draw calls,
 * meshes and render queues. Pictures that share a texture end up in one mesh with four vertices
 * per picture or letter, so many expected numbers are vertex indices counted in drawing order.
 * Changes to widgets take effect in the next update, which is why Step stands between a change and
 * its check. The last tests check that a failing widget does not affect others and that a running
 * interface allocates no memory.
 */
using Xunit;

namespace Dawnmere.Widgets.Tests;

/// <summary>Tests how widgets are distributed to draw calls, and what an update costs.</summary>
public sealed class PanelTests : WidgetTestBase
{
    /// <summary>
    /// Both are 1 by 1, so the draw calls are told apart by texture instance, not by size.
    /// </summary>
    private static readonly Texture2D Red = new(1, 1), Blue = new(1, 1);

    private UIPanel Panel => Top.GetComponent<UIPanel>()!;

    /// <summary>Returns the names of the widgets in each draw call, in drawing order.</summary>
    private static string Calls(UIPanel panel) =>
        string.Join('|', panel.drawCalls.Select(call => string.Concat(call.Widgets.Select(widget => widget.Host.Name))));

    /// <summary>
    /// Depth decides the order, so red, blue, red at depths 0, 1, 2 needs three calls. At equal
    /// depth the order is free, and both red ones can be joined: ac|b. A widget without a texture
    /// gets no call.
    /// </summary>
    [Theory]
    [InlineData("a:red:0 b:red:1 c:blue:2", "ab|c")]
    [InlineData("a:red:0 b:blue:1 c:red:2", "a|b|c")]
    [InlineData("a:red:0 b:blue:0 c:red:0", "ac|b")]
    [InlineData("a:red:2 b:red:-5 c:red:1", "bca")]
    [InlineData("a:none:0 b:red:1", "b")]
    public void Neighbouring_widgets_with_the_same_texture_share_a_draw_call(string widgets, string calls)
    {
        foreach (var widget in widgets.Split(' '))
        {
            var parts = widget.Split(':');
            AddPicture(Top, parts[1] switch { "red" => Red, "blue" => Blue, _ => null! }, int.Parse(parts[2]), parts[0]);
        }
        Step();
        Assert.Equal(calls, Calls(Panel));
        // The calls of the first panel start at queue 3000 and are 2 apart: 3000, 3002, 3004.
        Assert.All(Panel.drawCalls, (call, i) => Assert.Equal(3000 + i * 2, call.renderQueue));
    }

    [Fact]
    public void Panels_are_drawn_by_depth_and_parents_first()
    {
        var late = AddPanel(Top, 20, "late");
        var first = AddPanel(Top, 10, "first");
        var twin = AddPanel(first.Host, 10, "twin");
        foreach (var panel in new[] { late, first, twin })
            AddPicture(panel.Host, Red, 0);
        Step();
        Assert.Equal(["UI Root", "first", "twin", "late"], UIPanel.list.Select(panel => panel.Host.Name));
        // Sorting the queues must not change their order, so they rise along the list.
        Assert.Equal(UIPanel.list.Select(panel => panel.startingRenderQueue).Order(), UIPanel.list
            .Select(panel => panel.startingRenderQueue));
        late.depth = 1;
        Step();
        Assert.Equal(["UI Root", "late", "first", "twin"], UIPanel.list.Select(panel => panel.Host.Name));
        // Leaves a gap between panels: if the last call of late were at 3010, first would have to
        // start at 3013 or later.
        Assert.True(late.drawCalls[^1].renderQueue + 2 < first.startingRenderQueue);
    }

    [Fact]
    public void Panels_that_were_enabled_before_their_parents_are_drawn_after_them()
    {
        // The depths are equal and the panels are enabled from the innermost to the outermost, so
        // an order by depth or by time of enabling would be wrong here.
        var inner = AddPanel(Top, 10, "inner");
        var middle = AddPanel(Top, 10, "middle");
        var outer = AddPanel(Top, 10, "outer");
        inner.Transform.SetParent(middle.Transform);
        middle.Transform.SetParent(outer.Transform);
        Step();
        Assert.Equal(["UI Root", "outer", "middle", "inner"], UIPanel.list.Select(panel => panel.Host.Name));
    }

    [Fact]
    public void Changed_widget_updates_only_its_own_vertices()
    {
        var widgets = Enumerable.Range(0, 5).Select(i => AddPicture(Top, Red, i)).ToArray();
        Step();
        var mesh = widgets[0].drawCall!.Mesh;
        // The mesh is changed in place, so the comparison needs a copy.
        var before = mesh.Positions.ToArray();
        var version = mesh.Version;
        Step();
        // A frame without changes must not touch the mesh. The version goes up by one for the
        // single change below.
        Assert.Equal(version, mesh.Version);
        widgets[2].width = 50;
        Step();
        Assert.Equal(version + 1, mesh.Version);
        // Five pictures make 20 vertices, and the one with index 2 owns 8 to 11. All four move,
        // because a new width shifts both sides.
        var changed = Enumerable.Range(0, 20).Where(i => mesh.Positions[i] != before[i]).ToArray();
        Assert.Equal([8, 9, 10, 11], changed);
    }

    [Fact]
    public void Text_is_redrawn_only_after_a_changing_scale_has_settled()
    {
        var group = new SceneObject("group", Top);
        var picture = AddPicture(group, Red, 0);
        var label = Add<UILabel>(group);
        label.text = "a";
        Step(2);
        for (var i = 1; i < 5; i++)
        {
            group.Transform.LocalScale = new Vector3(1 + i);
            Step();
            // The left edge of a picture 100 wide is at -50, so it must follow the scale in the
            // same frame: -100 at scale 2, -250 at scale 5.
            Assert.Equal(-50 * (1 + i), picture.drawCall!.Mesh.Positions[0].X, 0.01f);
        }
        float Height() => label.drawCall!.Mesh.Positions[1].Y - label.drawCall.Mesh.Positions[0].Y;
        // The first frame in which the scale stays the same. The letter is now drawn for scale 5,
        // so its height is a whole number; the range below rules out a whole number of the wrong
        // size.
        Step();
        Assert.Equal(MathF.Round(Height()), Height(), 1e-3f);
        Assert.InRange(Height(), 45, 65);
    }

    [Fact]
    public void Longer_text_moves_the_vertices_of_later_widgets()
    {
        var labels = Enumerable.Range(0, 3).Select(i => Add<UILabel>(Top, 0, i * 50, 400, 30, i)).ToArray();
        foreach (var label in labels)
            label.text = "ab";
        Step(2);
        // One text grows and an earlier one shrinks in the same frame, so the later labels have to
        // move by the sum of both changes.
        labels[1].text = "abcdef";
        labels[0].text = "a";
        Step();
        var mesh = labels[0].drawCall!.Mesh;
        Assert.Equal((1 + 6 + 2) * 4, mesh.Positions.Count);
        Assert.Equal((1 + 6 + 2) * 6, mesh.Triangles.Count);
        // The labels started at 0, 8 and 16. With 1, 6 and 2 letters they start at 0, 4 and 4 + 24
        // = 28.
        Assert.Equal([0, 4, 28], labels.Select(label => label.FirstVertex));
        // The last label is centred at y = 100 and 30 high. Its vertices must still be its own
        // after the move, not leftovers of the label at 50.
        Assert.All(mesh.Positions.Skip(28), corner => Assert.InRange(corner.Y, 85, 115));
    }

    [Fact]
    public void Alpha_is_multiplied_by_that_of_all_parents()
    {
        var panel = AddPanel(Top, 5);
        var outer = AddPicture(panel.Host, Red, 0);
        var inner = AddPicture(outer.Host, Red, 1);
        panel.alpha = 0.5f;
        outer.alpha = 0.5f;
        inner.alpha = 0.8f;
        Step();
        // 0.5 * 0.5 * 0.8 = 0.2, which is 51 of 255. The alpha is in the top 8 bits of the colour,
        // and index 4 is the first vertex of the inner picture, after four of the outer one.
        Assert.Equal(0.2f, inner.finalAlpha, 0.001f);
        Assert.Equal(51u, inner.drawCall!.Mesh.Colors[4] >> 24);
        panel.alpha = 1;
        Step();
        // Without the panel's 0.5 the product is 0.4, or 102 of 255. The widget itself has not
        // changed, so the panel has to pass its alpha on.
        Assert.Equal(102u, inner.drawCall!.Mesh.Colors[4] >> 24);
    }

    [Fact]
    public void Widget_moved_to_another_panel_is_drawn_there()
    {
        var one = AddPanel(Top, 5, "one");
        var two = AddPanel(Top, 6, "two");
        var widget = AddPicture(one.Host, Red, 0, "a");
        Step();
        widget.Transform.SetParent(two.Transform);
        Step();
        Assert.Equal(("", "a"), (Calls(one), Calls(two)));
        widget.Transform.SetParent(null);
        Step(2);
        Assert.Null(widget.drawCall);
        widget.Transform.SetParent(two.Transform);
        Step();
        Assert.Equal("a", Calls(two));
        two.Host.SetActive(false);
        // Checked without a Step: switching the panel off takes the widget out of its draw call at
        // once.
        Assert.Null(widget.drawCall);
        two.Host.SetActive(true);
        Step();
        Assert.Equal("a", Calls(two));
        var between = new SceneObject("between", two.Host);
        widget.Transform.SetParent(between.Transform);
        Step();
        // The widget does not move here. A panel appears between it and its old panel and has to
        // take it over.
        var inner = between.AddComponent(new UIPanel { depth = 9 });
        Step();
        Assert.Equal(("", "a"), (Calls(two), Calls(inner)));
        EngineObject.DestroyNow(two.Host);
        Step();
        // The inner panel is destroyed with its parent, so UI Root and one are left.
        Assert.Equal(2, UIPanel.list.Count);
    }

    [Fact]
    public void Effect_in_a_panel_follows_its_render_queue()
    {
        var one = AddPanel(Top, 5);
        var two = AddPanel(Top, 6);
        // The cast picks the constructor that takes a shader, as another one takes a string.
        var effect = new SceneObject("effect", two.Host).AddComponent(new MeshRenderer { SharedMaterial = new Material((Shader?)null) });
        var sparks = new SceneObject("sparks",
            effect.Host).AddComponent(new MeshRenderer { SharedMaterial = new Material("Artist/Tint Particle") });
        sparks.SharedMaterial!.SetFloat("_QueueOffset", 2);
        // The child sparks is not added itself, but has to follow too.
        two.reQueueObj.Add(effect.Host);
        Step();
        // A new draw call in the panel before this one, made after the effect got its queue. The
        // effect has to follow if that moves the start.
        AddPicture(one.Host, Red, 0);
        Step();
        Assert.Equal((two.startingRenderQueue, two.startingRenderQueue + 3),
            (effect.SharedMaterial!.RenderQueue, sparks.SharedMaterial.RenderQueue));
    }

    /// <summary>
    /// The outer region reaches to 200 and 50 from the centre, the inner one to 100 and 150, so 100
    /// and 50 remain. The point 0,51 lies in the inner region but outside the outer one.
    /// </summary>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(99, 0, true)]
    [InlineData(101, 0, false)]
    [InlineData(0, 51, false)]
    public void Nested_clip_regions_are_intersected(float x, float y, bool visible)
    {
        var outer = AddPanel(Top, 5);
        outer.clipping = UIClipping.SoftEdges;
        outer.baseClipRegion = new Vector4(0, 0, 400, 100);
        var inner = AddPanel(outer.Host, 6);
        inner.clipping = UIClipping.SoftEdges;
        inner.baseClipRegion = new Vector4(0, 0, 200, 300);
        inner.clipSoftness = Vector2.Zero;
        AddPicture(inner.Host, Red, 0);
        Step();
        Assert.Equal(visible, inner.IsVisible(inner.Transform.TransformPoint(new Vector3(x, y, 0))));
        // Clip space is 2 wide and high, so 200 of 1280 units are 0.3125 in it.
        Assert.Equal(2 / 0.3125f, inner.ClipRange.Z, 0.01f);
        // The height comes from the outer region: 100 of 720 units are 100 / 360 of clip space.
        Assert.Equal(2 / (100 / 360f), inner.ClipRange.W, 0.01f);
    }

    [Fact]
    public void Widget_that_throws_does_not_stop_the_others()
    {
        var broken = Add<Broken>(Top);
        // Without a texture it would get no draw call, and OnFill might not run at all.
        broken.mainTexture = Red;
        Root.Host.GetComponent<UIPanel>()!.onDrawcallUpdated += static () => throw new InvalidOperationException("also broken");
        // Shares the texture and so the draw call with the broken widget, while the next one is in
        // a panel that is drawn later.
        var sound = AddPicture(Top, Red, 1);
        var later = AddPicture(AddPanel(Top, 5).Host, Red, 0);
        Step(2);
        Assert.Equal((0, 4, 4), (broken.VertexCount, sound.VertexCount, later.VertexCount));
    }

    private sealed class Broken : UITexture
    {
        /// <summary>
        /// Throws before it adds a vertex, so its count stays 0.
        /// </summary>
        public override void OnFill(List<Vector3> verts, List<Vector2> uvs, List<uint> cols) =>
            throw new InvalidOperationException("broken");
    }

    [Fact]
    public void Interface_update_allocates_nothing()
    {
        for (var i = 0; i < 50; i++)
            Add<UILabel>(Top, i, 0, 100, 30, i).text = "label " + i;
        var moving = AddPicture(Top, Red, 100);
        Step(20);
        // The best of several runs, because the first ones also create caches.
        Assert.Equal(0, Enumerable.Range(0, 4).Min(_ => Run()));

        long Run()
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            for (var i = 0; i < 100; i++)
            {
                // Position and alpha differ from frame to frame, so the loop has real updates to
                // do and is not measured idle.
                moving.Transform.LocalPosition = new Vector3(i, 0, 0);
                moving.alpha = 0.5f + i * 0.001f;
                GameLoop.Step(1 / 60.0);
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
