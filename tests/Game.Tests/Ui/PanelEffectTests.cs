using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Draw order and clipping of effects and models in a panel.</summary>
public sealed class PanelEffectTests : ControlTestBase
{
    private readonly Material _material = new("Artist/Tint Particle");
    private readonly UIPanel _panel;
    private readonly UITexture[] _textures;

    public PanelEffectTests()
    {
        _panel = new SceneObject("panel", Top).AddComponent(new UIPanel { depth = 1, clipping = UIClipping.SoftEdges });
        _textures = [.. Enumerable.Range(0, 3).Select(depth =>
            new SceneObject("picture", _panel.Host).AddComponent(new UITexture { depth = depth, mainTexture = new Texture2D(4, 4) }))];
        Step();
    }

    private MeshRenderer AddEffect(KyUIRendererQueue queue, int index)
    {
        var renderer = new SceneObject("light", _textures[index].Host).AddComponent(new MeshRenderer { SharedMaterial = _material });
        renderer.Host.AddComponent(new KyUIRendererWidget { queue = queue });
        Step();
        Step();
        return renderer;
    }

    [Theory]
    [InlineData(KyUIRendererQueue.InFrontOfWidget, 1, 1, 1)]
    [InlineData(KyUIRendererQueue.BehindWidget, 1, 1, -1)]
    [InlineData(KyUIRendererQueue.Background, 2, 0, 0)]
    [InlineData(KyUIRendererQueue.Overlay, 0, 2, 1)]
    public void Effect_is_drawn_in_its_queue(KyUIRendererQueue queue, int parent, int reference, int offset)
    {
        var renderer = AddEffect(queue, parent);
        Assert.Equal(_textures[reference].drawCall!.renderQueue + offset, renderer.SharedMaterial!.RenderQueue);
    }

    [Fact]
    public void Effects_share_a_clipped_copy_of_their_material_until_hidden()
    {
        var renderers = new[] { AddEffect(KyUIRendererQueue.Overlay, 0), AddEffect(KyUIRendererQueue.Overlay, 2) };
        var copy = renderers[0].SharedMaterial!;
        Assert.Equal((true, true), (copy == renderers[1].SharedMaterial, copy != _material));
        Assert.Equal((_panel.ClipRange, true), (copy.GetVector("_ClipRange0"), copy.HasProperty("_ClipRange0")));
        _panel.GetComponent<KyUIRendererPanel>()!.CloseRefreshApha(0.5f);
        _panel.GetComponent<KyUIRendererPanel>()!.CloseRefreshApha(0.5f);
        Assert.Equal(0.5f, copy.GetColor("_TintColor").A);
        renderers[0].Host.SetActive(false);
        Assert.Equal((_material, copy), (renderers[0].SharedMaterial, renderers[1].SharedMaterial));
        renderers[1].Host.SetActive(false);
        Assert.False(copy.Exists());
    }

    [Fact]
    public void Models_are_drawn_after_the_widgets_and_clipped_by_the_panel()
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
    public void Failed_effect_is_requested_again_when_the_panel_is_shown()
    {
        var loaded = new List<SceneObject>();
        var host = new SceneObject("place", _panel.Host);
        var effect = host.AddComponent(new ShowNetEffect { m_Type = ShowNetEffect.Type.Bundle, m_Delay = 1, loadFinish = loaded.Add });
        effect.SetLoadPath("Decoration/nothing.awb");
        for (var i = 0; i < 9; i++)
            Step();
        Assert.Empty(loaded);
        host.SetActive(false);
        host.SetActive(true);
        effect.OnLoadFinish(new ChildResLoaderData(), new SceneObject("ring", host));
        Assert.Single(loaded);
        effect.ReLoad();
        Step();
        Assert.Equal(0, host.Transform.ChildCount);
    }
}
