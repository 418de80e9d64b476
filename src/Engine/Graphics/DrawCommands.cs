using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Draw calls written down once and run as often as needed, into a picture of choice: outlines, masks, snapshots.
/// They keep the order in which they were written.</summary>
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

    /// <summary>Fills the picture with a colour, unless that is null, and its depth if wanted.</summary>
    public void Clear(Color? fill, bool depth) => _commands.Add(new Command(null, 0, null, fill, depth));

    /// <summary>Draws one sub-mesh of a renderer, wherever it stands then, with another material.</summary>
    public void Draw(Renderer renderer, int subMesh, Material material) =>
        _commands.Add(new Command(renderer, subMesh, material, null, false));

    /// <summary>Looks through these matrices (as <see cref="Camera.View"/> and <see cref="Camera.Projection"/> give them) and
    /// not as the camera that draws.</summary>
    public void SetView(Matrix4x4 view, Matrix4x4 projection) => _view = (view, projection);

    /// <summary>Draws into the picture. With another picture's depth, things hide behind what is drawn there; inside an image
    /// effect its source stands for the camera's.</summary>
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
            else if (command is { Renderer: MeshRenderer { IsOn: true, Mesh: { IsDestroyed: false } mesh } renderer, Material: { IsDestroyed: false } material })
                Rendering.List.Add(renderer, mesh, command.SubMesh, material, 0);
        Rendering.List.DrawInOrder();
        Framebuffers.Resolve(target);
    }
}
