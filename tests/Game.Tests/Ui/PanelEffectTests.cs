using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Effects in a panel: their place among its widgets, and its edges.</summary>
public sealed class PanelEffectTests : ControlStage
{
    private readonly Material _light = new("Artist/Tint Particle");
    private readonly UIPanel _panel;
    private readonly UITexture[] _pictures;

    public PanelEffectTests()
    {
        _panel = new SceneObject("panel", Top).AddComponent(new UIPanel { depth = 1, clipping = UIClipping.SoftEdges });
        _pictures = [.. Enumerable.Range(0, 3).Select(depth =>
            new SceneObject("picture", _panel.Host).AddComponent(new UITexture { depth = depth, mainTexture = new Texture2D(4, 4) }))];
        Step();
    }

    private MeshRenderer Light(KyUIRendererQueue queue, int behind)
    {
        var light = new SceneObject("light", _pictures[behind].Host).AddComponent(new MeshRenderer { SharedMaterial = _light });
        light.Host.AddComponent(new KyUIRendererWidget { queue = queue });
        Step();
        Step();
        return light;
    }

    [Theory]
    [InlineData(KyUIRendererQueue.InFrontOfWidget, 1, 1, 1)]
    [InlineData(KyUIRendererQueue.BehindWidget, 1, 1, -1)]
    [InlineData(KyUIRendererQueue.Background, 2, 0, 0)]
    [InlineData(KyUIRendererQueue.Overlay, 0, 2, 1)]
    public void Each_is_drawn_where_it_belongs(KyUIRendererQueue queue, int on, int picture, int beside)
    {
        var light = Light(queue, on);
        Assert.Equal(_pictures[picture].drawCall!.renderQueue + beside, light.SharedMaterial!.RenderQueue);
    }

    [Fact]
    public void They_share_a_copy_that_ends_at_the_edges_and_get_their_own_material_back()
    {
        var lights = new[] { Light(KyUIRendererQueue.Overlay, 0), Light(KyUIRendererQueue.Overlay, 2) };
        var copy = lights[0].SharedMaterial!;
        Assert.Equal((true, true), (copy == lights[1].SharedMaterial, copy != _light));
        Assert.Equal((_panel.ClipRange, true), (copy.GetVector("_ClipRange0"), copy.HasProperty("_ClipRange0")));
        _panel.GetComponent<KyUIRendererPanel>()!.CloseRefreshApha(0.5f);
        _panel.GetComponent<KyUIRendererPanel>()!.CloseRefreshApha(0.5f);
        Assert.Equal(0.5f, copy.GetColor("_TintColor").A);
        lights[0].Host.SetActive(false);
        Assert.Equal((_light, copy), (lights[0].SharedMaterial, lights[1].SharedMaterial));
        lights[1].Host.SetActive(false);
        Assert.False(copy.Exists());
    }

    [Fact]
    public void Models_in_a_view_are_drawn_after_its_widgets_and_end_at_its_edges()
    {
        var models = new[] { 0, 1 }.Select(_ => new SceneObject("model", _panel.Host)
            .AddComponent(new MeshRenderer { SharedMaterials = [new("Artist/PlayerCharacter"), new("Artist/Tint Particle")] })).ToArray();
        new SceneObject("display", _panel.Host).AddComponent<Modal3DShow>().Target = models[0].Host;
        new SceneObject("models", _panel.Host).AddComponent(new UIModel3DShow { mPanel = _panel, targetList = [models[1].Host] });
        Step(3);
        var last = _panel.drawCalls[^1].renderQueue;
        Assert.All(models.SelectMany(static model => model.SharedMaterials), material =>
        {
            Assert.Equal(_panel.ClipRange, material!.GetVector("_ClipRange0"));
            Assert.True(material.RenderQueue > last);
        });
    }

    [Fact]
    public void What_cannot_be_loaded_is_asked_for_again_when_the_panel_is_shown_again()
    {
        var shown = new List<SceneObject>();
        var place = new SceneObject("place", _panel.Host);
        var effect = place.AddComponent(new ShowNetEffect { m_Type = ShowNetEffect.Type.Bundle, m_Delay = 1, loadFinish = shown.Add });
        effect.SetLoadPath("Decoration/nothing.awb");
        for (var i = 0; i < 9; i++)
            Step();
        Assert.Empty(shown);
        place.SetActive(false);
        place.SetActive(true);
        effect.OnLoadFinish(new ChildResLoaderData(), new SceneObject("ring", place));
        Assert.Single(shown);
        effect.ReLoad();
        Step();
        Assert.Equal(0, place.Transform.ChildCount);
    }
}
