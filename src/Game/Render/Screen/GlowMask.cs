using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Glow behind selected objects of a landscape: their enlarged and blurred silhouettes, without the parts that are covered by
/// other objects.</summary>
internal sealed class GlowMask
{
    private readonly Material _outline;
    private readonly Material _blocker;
    private readonly DrawCommands _commands = new();

    /// <param name="outline">Replaces the default shader, like the two other shaders.</param>
    public GlowMask(IEnumerable<Renderer> glowers, IEnumerable<Renderer> blockers, Shader? outline = null, Shader? blur = null,
        Shader? depthOnly = null)
    {
        var defaultShader = Shader.Find("Unlit/Outline");
        (_outline, _blocker) = (new Material(outline ?? defaultShader), new Material(depthOnly ?? defaultShader) { Color = Color.Clear });
        BlurMaterial = new Material(blur ?? Shader.Find("Hidden/BackLightGlow"));
        _commands.Clear(Color.Clear, depth: true);
        Draw(blockers, _blocker);
        Draw(glowers, _outline);
    }

    /// <summary>Passes 0 and 1 blur, in growing steps of "_GlowStep". Pass 2 draws the mask over an image.</summary>
    public Material BlurMaterial { get; }

    /// <summary>Returns the mask as a texture of this size. The caller has to release it.</summary>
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
