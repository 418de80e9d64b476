using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Full-screen passes and image effects.</summary>
public static partial class Rendering
{
    private static readonly PropertyBlock ScreenValues = new();
    private static readonly Material CopyMaterial = new("Hidden/Copy");
    private static readonly Material SoftEdgesMaterial = new("Hidden/SoftEdges");
    private static readonly Material SkyMaterial = new("Hidden/Sky");
    private static RenderTexture? _effectSource, _effectTarget;

    /// <summary>Draws the current frame even if the window would skip it, because its image is needed.</summary>
    public static void ForceDraw() => Gpu.IsDrawing = true;

    /// <summary>Draws a texture over the whole destination with one pass of a material. Without a material it is copied. Without a
    /// destination it goes where the running image effect has to draw, or else into the window.</summary>
    public static void Blit(Texture? source, RenderTexture? destination, Material? material = null, int pass = 0)
    {
        var target = destination.OrNull() ?? _effectTarget ?? WindowImage;
        var values = (material.OrNull() ?? CopyMaterial).Resolved;
        var width = source?.Width ?? target.Width;
        var height = source?.Height ?? target.Height;
        ScreenValues.SetVector("_MainTex_TexelSize", new Vector4(1f / width, 1f / height, width, height));
        if (source is RenderTexture drawn)
            Framebuffers.Resolve(drawn);
        if (values.Program.ReadsDepth && (_target ?? WindowImage) is var behind)
        {
            Framebuffers.Resolve(behind, withDepth: true);
            Gpu.UseTexture(ShaderProgram.DepthUnit, TextureTarget.Texture2D, Framebuffers.Depth(behind).Name);
        }
        Framebuffers.Use(target);
        Gpu.UseState(values.State with { DepthTest = false, DepthWrite = false, TwoSided = true });
        values.Program.Use();
        RenderStats.StateChanges++;
        values.Program.SetPass(pass);
        values.Program.Apply(values, ScreenValues, source);
        Gpu.DrawScreen();
        // Textures that no camera is drawing into may be read by materials next.
        if (target != _target && target != _window)
            Framebuffers.Resolve(target);
    }

    /// <summary>Whether the camera sees anything above the horizon.</summary>
    internal static bool IsSkyInView(Camera camera)
    {
        var right = camera.PixelWidth;
        var top = camera.PixelHeight;
        return Rises(0, 0) || Rises(right, 0) || Rises(0, top) || Rises(right, top);

        bool Rises(float x, float y) => camera.ScreenRay(new Vector2(x, y)).Direction.Y > 0;
    }

    internal static void DrawSky()
    {
        SkyMaterial.SetColor("_SkyColor", Atmosphere.Sky);
        var values = (Atmosphere.SkyMaterial.OrNull() ?? SkyMaterial).Resolved;
        RenderStats.StateChanges++;
        Gpu.UseState(values.State with { DepthWrite = false, TwoSided = true });
        values.Program.Use();
        values.Program.Apply(values, null);
        Gpu.DrawScreen();
    }

    /// <summary>Runs the camera's image effects on its target, in the order of the components.</summary>
    private static void ApplyEffects(Camera camera, RenderTexture target)
    {
        RenderTexture? source = null;
        var components = camera.Host.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not ImageEffect { IsOn: true } effect)
                continue;
            Framebuffers.Resolve(target);
            _effectSource = source ?? target;
            _effectTarget = RenderTexture.GetTemporary(target.Width, target.Height);
            LifeCycle.CallSafely(effect, static it => it.Apply(_effectSource!, _effectTarget!));
            RenderTexture.ReleaseTemporary(source);
            source = _effectTarget;
        }
        _effectSource = _effectTarget = null;
        if (source == null)
            return;
        Blit(source, target);
        RenderTexture.ReleaseTemporary(source);
    }
}
