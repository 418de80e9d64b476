using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Afterimages of a fast character: flat silhouettes of its pose that fade out one after another.</summary>
public sealed class FadeSilhouetteRenderer
{
    private const int ImageSize = 128;

    /// <summary>In metres: the depth range in front of and behind the body's centre that is captured.</summary>
    private const float CaptureDepth = 2;

    private const float HairMargin = 1.2f;

    private static readonly int ImageLayer = Layers.ByName("Lights");

    private readonly Material _silhouetteMaterial = new("Hidden/OrthoSilhouette");
    private readonly DrawCommands _commands = new();
    private readonly List<(MeshRenderer Quad, Material Material, RenderTexture Texture)> _images = [];
    private SkinnedMeshRenderer? _body;
    private float _interval;
    private float _fadePerStep;
    private double _nextCapture;
    private int _imageCount;
    private int _nextImage;
    private bool _isCapturing;

    /// <summary>Whether it captures new images, or old ones are still fading.</summary>
    public bool IsActive
    {
        get
        {
            if (_isCapturing)
                return true;
            foreach (var (quad, _, _) in _images)
                if (quad.Enabled)
                    return true;
            return false;
        }
    }

    public bool Enabled
    {
        set
        {
            _isCapturing = value;
            if (value)
                _nextImage = 0;
            if (value && _body.Exists())
                _body.AnimatesOffscreen = true;
        }
    }

    /// <param name="interval">Seconds between two images. 0 captures one per frame.</param>
    public void Init(SkinnedMeshRenderer renderer, Color color, int count, float interval)
    {
        _body = renderer;
        _imageCount = Math.Max(1, count);
        _interval = interval;
        _nextCapture = 0;
        _fadePerStep = 1 / (_imageCount * (interval > 0 ? interval : 1));
        _silhouetteMaterial.Color = color;
        while (_images.Count < _imageCount)
            _images.Add(MakeImage());
        _commands.Reset();
        _commands.Clear(Color.Clear, depth: true);
        // The hair is a separate mesh with the same skeleton.
        foreach (var mesh in (renderer.Transform.Parent ?? renderer.Transform).Host.GetComponentsInChildren<SkinnedMeshRenderer>())
            for (var part = 0; part < mesh.SharedMaterials.Count
                && (mesh == renderer || mesh.Skeleton.Exists() && mesh.Skeleton == renderer.Skeleton); part++)
                _commands.Draw(mesh, part, _silhouetteMaterial);
    }

    public void Release()
    {
        if (_body.Exists())
            _body.AnimatesOffscreen = false;
        _body = null;
        _commands.Reset();
        foreach (var (quad, _, _) in _images)
            quad.Enabled = false;
    }

    public void Destroy()
    {
        Release();
        foreach (var (quad, quadMaterial, texture) in _images)
        {
            EngineObject.Destroy(quad.OrNull()?.Host);
            EngineObject.Destroy(quadMaterial);
            EngineObject.Destroy(texture);
        }
        _images.Clear();
        EngineObject.Destroy(_silhouetteMaterial);
    }

    internal void Fade()
    {
        foreach (var (quad, quadMaterial, _) in _images)
        {
            if (!quad.Enabled)
                continue;
            var left = quadMaterial.GetFloat("_Alpha") - _fadePerStep * (_interval > 0 ? GameTime.Delta : 1);
            quadMaterial.SetFloat("_Alpha", Math.Max(0, left));
            quad.Enabled = left > 0;
        }
    }

    /// <summary>Captures the next image when it is due. Called after all characters have moved.</summary>
    internal void Capture()
    {
        if (!_body.Exists() || !_body.Mesh.Exists())
            _isCapturing = false;
        if (!_isCapturing || GameTime.Time < _nextCapture || Camera.Main is not { } camera)
            return;
        _nextCapture = GameTime.Time + _interval;
        var space = _body!.Skeleton.OrNull()?.Transform ?? _body.Transform;
        var box = _body.Mesh!.Bounds;
        var middle = space.TransformPoint(box.Center);
        var turn = Angles.LookAlong(middle - camera.Transform.Position);
        // The bounds belong to the bind pose, which is too narrow for a running character. Its arm span is about as long as a stride, so
        // use it for both horizontal sizes. The extra height is for the hair.
        var reach = Math.Max(box.Size.X, box.Size.Z);
        var half = GetProjectedHalfSize(turn, space, new Vector3(reach, box.Size.Y * HairMargin, reach) / 2);
        var (quad, quadMaterial, texture) = _images[_nextImage];
        _nextImage = (_nextImage + 1) % _imageCount;
        var rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(turn));
        var view = Matrix4x4.CreateTranslation(-middle) * rotation * Matrix4x4.CreateScale(1, 1, -1);
        _commands.SetView(view, Matrix4x4.CreateScale(1 / half.X, 1 / half.Y, -1 / CaptureDepth));
        _commands.Run(texture);
        quad.Transform.SetLocal(middle, turn, new Vector3(2 * half.X, 2 * half.Y, 1));
        quadMaterial.SetFloat("_Alpha", 1);
        quad.Enabled = true;
    }

    /// <summary>Returns half the width and height of a box as seen from this direction.</summary>
    private static Vector2 GetProjectedHalfSize(Quaternion turn, Transform space, Vector3 half)
    {
        var right = Vector3.Transform(Vector3.UnitX, turn);
        var up = Vector3.Transform(Vector3.UnitY, turn);
        var size = Vector2.Zero;
        foreach (var side in (ReadOnlySpan<Vector3>)[Vector3.UnitX * half.X, Vector3.UnitY * half.Y, Vector3.UnitZ * half.Z])
            if (Vector3.TransformNormal(side, space.ToWorld) is var edge)
                size += new Vector2(MathF.Abs(Vector3.Dot(edge, right)), MathF.Abs(Vector3.Dot(edge, up)));
        return Vector2.Max(size, new Vector2(0.01f));
    }

    private static (MeshRenderer, Material, RenderTexture) MakeImage()
    {
        var texture = new RenderTexture(ImageSize, ImageSize, 16) { Name = "afterimage" };
        var quadMaterial = new Material("Hidden/SilhouetteQuad") { MainTexture = texture };
        var quad = new SceneObject("afterimage") { Layer = ImageLayer, SurvivesSceneChange = true }.AddComponent(new MeshRenderer
        {
            Mesh = new Mesh().SetQuad(new Vector3(-0.5f, -0.5f, 0), Vector3.UnitX, Vector3.UnitY),
            SharedMaterial = quadMaterial,
            CastsShadows = false,
            Enabled = false,
        });
        return (quad, quadMaterial, texture);
    }
}
