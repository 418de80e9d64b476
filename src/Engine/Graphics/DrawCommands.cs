using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A recorded list of draw calls that can be run repeatedly into any texture. Used for outlines, masks and snapshots. Drawn in the
/// order in which they were added.</summary>
public sealed class DrawCommands
{
    private readonly record struct Command(Renderer? Renderer, int SubMesh, Material? Material, Color? Fill, bool ClearsDepth);

    private readonly List<Command> _commands = [];
    private (Matrix4x4 View, Matrix4x4 Projection)? _view;

    public void Reset()
    {
        _commands.Clear();
        _view = null;
    }

    /// <summary>Clears the colour, unless `fill` is null, and the depth if wanted.</summary>
    public void Clear(Color? fill, bool depth) => _commands.Add(new Command(null, 0, null, fill, depth));

    /// <summary>Draws one sub-mesh of a renderer with another material, at the renderer's position when the commands run.</summary>
    public void Draw(Renderer renderer, int subMesh, Material material) =>
        _commands.Add(new Command(renderer, subMesh, material, null, false));

    /// <summary>Uses these matrices, in the form of <see cref="Camera.View"/> and <see cref="Camera.Projection"/>, instead of those of the
    /// current camera.</summary>
    public void SetView(Matrix4x4 view, Matrix4x4 projection) => _view = (view, projection);

    /// <summary>Runs the commands. If `depth` is given, objects are hidden behind what was drawn there. The source of an image effect can
    /// be passed as `depth`, too: it stands for the camera's depth.</summary>
    public void Run(RenderTexture target, RenderTexture? depth = null)
    {
        if (depth.Exists())
            Rendering.UseWithDepthOf(target, depth);
        else
            Framebuffers.Use(target);
        Rendering.List.Begin();
        if (_view is var (view, projection))
            Lighting.UniformsFor(view, projection, target).Send();
        foreach (var command in _commands)
            if (command.Renderer == null)
            {
                Rendering.List.DrawInOrder();
                Gpu.Clear(command.Fill, command.ClearsDepth);
            }
            else if (command.Renderer is MeshRenderer { IsOn: true, Mesh: { IsDestroyed: false } mesh } renderer
                && command.Material.Exists())
                Rendering.List.Add(renderer, mesh, command.SubMesh, command.Material, 0);
        Rendering.List.DrawInOrder();
        Framebuffers.Resolve(target);
    }
}
