using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>What is there before a camera draws: its colour, what others drew before, with their depth or without, or the sky.</summary>
public enum ClearMode { Color, Depth, Nothing, Sky }

/// <summary>An eye: cameras draw by ascending depth into one target, each the layers of its mask.</summary>
public sealed class Camera : Behaviour
{
    private static readonly List<Camera> Active = [];

    public float Depth;
    public ClearMode Clear;
    public Color Background = new(0.19f, 0.3f, 0.47f);
    public int CullingMask = Layers.Everything;
    public bool Orthographic;

    /// <summary>Half the height that an orthographic camera sees, in units.</summary>
    public float OrthographicSize = 5;

    /// <summary>Vertical opening in degrees.</summary>
    public float FieldOfView = 60;
    public float Near = 0.3f;
    public float Far = 1000;

    /// <summary>Where it draws; null is the scene's picture, or the window for interface cameras.</summary>
    public RenderTexture? Target;

    /// <summary>When set, everything is drawn with this material.</summary>
    public Material? Override;

    /// <summary>Draws into the window's own pixels after the scene's picture was scaled up: text stays sharp.</summary>
    public bool IsInterface;

    /// <summary>The last frame in which bodies stood among the pictures of an interface: their edges are smooth then.</summary>
    [NotSerialized] public int ModelsDrawnInFrame = -1;

    /// <summary>What must stay in sight: scenery and great bodies before it make way.</summary>
    [NotSerialized] public Vector3? Subject;

    /// <summary>Somebody else whom scenery must not hide, and how far he reaches; 0 is nobody.</summary>
    [NotSerialized] public (Vector3 Middle, float Radius) OpponentSphere;

    /// <summary>Ground that must be seen, and how far it reaches.</summary>
    [NotSerialized] public readonly List<(Vector3 Middle, float Radius)> KeptVisible = [];

    /// <summary>In metres, for a close look at somebody: nothing that is nearer is drawn, nor the leader. There is no subject meanwhile.</summary>
    [NotSerialized] public float Clearance;

    /// <summary>Whom a close look is for. Nobody else is named there.</summary>
    [NotSerialized] public Transform? CloseUpTarget;

    /// <summary>Replaces the lens while it is set (column vectors, depth -1 to 1, looking along -z).</summary>
    [NotSerialized] public Matrix4x4? ProjectionOverride;

    /// <summary>Enabled cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> All => Sorted();

    /// <summary>The first enabled camera tagged "MainCamera".</summary>
    public static Camera? Main
    {
        get
        {
            foreach (var camera in Sorted())
                if (camera.Host.Tag == "MainCamera")
                    return camera;
            return null;
        }
    }

    /// <summary>Raised before this camera draws.</summary>
    public event Action<Camera>? BeforeRender;

    /// <summary>The size that its screen positions are counted in: the window's, like the pointer's, whatever size the scene is
    /// drawn at, or that of its own target.</summary>
    public int PixelWidth => Target.Exists() ? Target.Width : Screen.WindowWidth;

    public int PixelHeight => Target.Exists() ? Target.Height : Screen.WindowHeight;

    public float Aspect => (float)PixelWidth / Math.Max(1, PixelHeight);

    /// <summary>From the world to the eye, which looks along -z there.</summary>
    public Matrix4x4 View
    {
        get
        {
            var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * turn * Matrix4x4.CreateScale(1, 1, -1);
        }
    }

    /// <summary>The lens, for row vectors; depth runs from -1 to 1.</summary>
    public Matrix4x4 Projection
    {
        get
        {
            if (ProjectionOverride is { } lens)
                return Matrix4x4.Transpose(lens);
            if (Orthographic)
                return new Matrix4x4(
                    1 / (OrthographicSize * Aspect), 0, 0, 0,
                    0, 1 / OrthographicSize, 0, 0,
                    0, 0, -2 / (Far - Near), 0,
                    0, 0, -(Far + Near) / (Far - Near), 1);
            var height = 1 / MathF.Tan(FieldOfView * MathF.PI / 360);
            return new Matrix4x4(
                height / Aspect, 0, 0, 0,
                0, height, 0, 0,
                0, 0, -(Far + Near) / (Far - Near), -1,
                0, 0, -2 * Far * Near / (Far - Near), 0);
        }
    }

    /// <summary>In metres: somebody needs more room before a close look than a thing does, or his back fills the picture.</summary>
    private const float CharacterClearance = 0.8f;

    /// <summary>Whether somebody or something with its middle there is drawn in a close look. What is great is cut open instead.</summary>
    public bool IsBeyondClearance(int layer, Vector3 middle) => Clearance <= 0
        || layer != Layers.Leader && Vector3.Dot(middle - Transform.Position, Transform.Forward) >= Clearance + (layer == Layers.Sprites ? CharacterClearance : 0);

    /// <summary>Pixels from the bottom left, and the distance before the camera.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var eye = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(eye, 1), Projection);
        var w = clip.W == 0 ? 1 : clip.W;
        return new Vector3((clip.X / w + 1) / 2 * PixelWidth, (clip.Y / w + 1) / 2 * PixelHeight, -eye.Z);
    }

    /// <summary>The way back, for a pixel and a distance before the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 screen)
    {
        var ray = ScreenRay(new Vector2(screen.X, screen.Y));
        var forward = Transform.Forward;
        var along = Vector3.Dot(ray.Direction, forward);
        var start = Vector3.Dot(ray.Origin - Transform.Position, forward);
        return ray.Origin + ray.Direction * ((screen.Z - start) / (along == 0 ? 1 : along));
    }

    /// <summary>From the eye through a pixel into the world.</summary>
    public Ray ScreenRay(Vector2 pixel)
    {
        Matrix4x4.Invert(View * Projection, out var back);
        var x = pixel.X / PixelWidth * 2 - 1;
        var y = pixel.Y / PixelHeight * 2 - 1;
        var near = Vector4.Transform(new Vector4(x, y, -1, 1), back);
        var far = Vector4.Transform(new Vector4(x, y, 1, 1), back);
        var origin = new Vector3(near.X, near.Y, near.Z) / near.W;
        return new Ray(origin, Vector3.Normalize(new Vector3(far.X, far.Y, far.Z) / far.W - origin));
    }

    /// <summary>Takes over lens, mask, clearing and order from another camera.</summary>
    public void CopyFrom(Camera other)
    {
        Depth = other.Depth;
        Clear = other.Clear;
        Background = other.Background;
        CullingMask = other.CullingMask;
        Orthographic = other.Orthographic;
        OrthographicSize = other.OrthographicSize;
        FieldOfView = other.FieldOfView;
        Near = other.Near;
        Far = other.Far;
        IsInterface = other.IsInterface;
    }

    /// <summary>How many bodies it saw last, with hair and clothes counted apart.</summary>
    internal int VisibleSkinnedMeshes { get; set; }

    internal static List<Camera> Sorted()
    {
        Active.RemoveAll(static camera => !camera.Exists() || !camera.IsOn);
        // Stable: cameras of equal depth keep the order in which they were enabled.
        for (var i = 1; i < Active.Count; i++)
            for (var j = i; j > 0 && Active[j - 1].Depth > Active[j].Depth; j--)
                (Active[j - 1], Active[j]) = (Active[j], Active[j - 1]);
        return Active;
    }

    internal void RaiseBeforeRender() => BeforeRender?.Invoke(this);

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);
}
