using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Light behind chosen things of a landscape: their silhouettes, grown and blurred, without what stands before them.</summary>
internal sealed class GlowMask
{
    private readonly Material _outline;
    private readonly Material _blocker;
    private readonly DrawCommands _commands = new();

    /// <param name="outline">This shader and the next two take the place of the usual ones.</param>
    public GlowMask(IEnumerable<Renderer> glowers, IEnumerable<Renderer> blockers, Shader? outline = null, Shader? blur = null,
        Shader? depthOnly = null)
    {
        var usual = Shader.Find("Unlit/Outline");
        (_outline, _blocker) = (new Material(outline ?? usual), new Material(depthOnly ?? usual) { Color = Color.Clear });
        BlurMaterial = new Material(blur ?? Shader.Find("Hidden/BackLightGlow"));
        _commands.Clear(Color.Clear, depth: true);
        Draw(blockers, _blocker);
        Draw(glowers, _outline);
    }

    /// <summary>With 0 and 1 it blurs, wider with each "_GlowStep"; with 2 it lays a mask over an image.</summary>
    public Material BlurMaterial { get; }

    /// <summary>The mask in a picture of this size; the caller releases it.</summary>
    public RenderTexture Render(int width, int height, float size, Vector2 center, int iterations)
    {
        var glow = RenderTexture.GetTemporary(width, height, depthBits: 16);
        var half = RenderTexture.GetTemporary(width, height);
        _outline.SetFloat("_Extend", size);
        _outline.SetVector("_OutlineCenter", new Vector4(center, 0, 0));
        _commands.Run(glow);
        for (var i = 1; i <= iterations; i++)
        {
            BlurMaterial.SetFloat("_GlowStep", i);
            Rendering.Blit(glow, half, BlurMaterial, 0);
            Rendering.Blit(half, glow, BlurMaterial, 1);
        }
        RenderTexture.ReleaseTemporary(half);
        return glow;
    }

    public void Destroy()
    {
        EngineObject.Destroy(_outline);
        EngineObject.Destroy(_blocker);
        EngineObject.Destroy(BlurMaterial);
    }

    private void Draw(IEnumerable<Renderer> renderers, Material material)
    {
        foreach (var renderer in renderers)
            for (var i = 0; i < renderer.SharedMaterials.Count; i++)
                _commands.Draw(renderer, i, material);
    }
}
