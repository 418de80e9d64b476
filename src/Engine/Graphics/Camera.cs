using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>What a camera clears before it draws: colour and depth, only depth, nothing, or everything with the sky behind.</summary>
public enum ClearMode { Color, Depth, Nothing, Sky }

/// <summary>Draws the layers of its mask. Cameras draw in the order of their depth.</summary>
public sealed class Camera : Behaviour
{
    private static readonly List<Camera> Active = [];

    public float Depth;
    public ClearMode Clear;
    public Color Background = new(0.19f, 0.3f, 0.47f);
    public int CullingMask = Layers.Everything;
    public bool Orthographic;

    /// <summary>Half the height of the view of an orthographic camera, in units.</summary>
    public float OrthographicSize = 5;

    /// <summary>Vertical field of view in degrees.</summary>
    public float FieldOfView = 60;
    public float Near = 0.3f;
    public float Far = 1000;

    /// <summary>Where the camera draws. Null is the shared image of the scene, or the window for interface cameras.</summary>
    public RenderTexture? Target;

    /// <summary>If set, opaque objects are drawn with this material and all others are left out.</summary>
    public Material? Override;

    /// <summary>Draws directly into the window in its full resolution, after the scene was scaled to it, so that text stays
    /// sharp.</summary>
    public bool IsInterface;

    /// <summary>The last frame in which this interface camera showed a 3D model. Its edges are smoothed in that frame.</summary>
    [NotSerialized] public int ModelsDrawnInFrame = -1;

    /// <summary>The position that must stay visible. Scenery and large bodies in front of it fade or are cut open.</summary>
    [NotSerialized] public Vector3? Subject;

    /// <summary>Another character that scenery must not hide. A radius of 0 means none.</summary>
    [NotSerialized] public (Vector3 Middle, float Radius) OpponentSphere;

    /// <summary>Areas on the ground that must stay visible.</summary>
    [NotSerialized] public readonly List<(Vector3 Middle, float Radius)> KeptVisible = [];

    /// <summary>For close-ups, in metres: nothing nearer to the camera is drawn, nor is the leader. 0 outside of close-ups. A camera in a
    /// close-up has no <see cref="Subject"/>.</summary>
    [NotSerialized] public float Clearance;

    /// <summary>The character shown in a close-up, or null.</summary>
    [NotSerialized] public Transform? CloseUpTarget;

    /// <summary>Replaces the projection if set. Written for column vectors, with depth from -1 to 1 and the view along -z.</summary>
    [NotSerialized] public Matrix4x4? ProjectionOverride;

    /// <summary>Enabled cameras in drawing order.</summary>
    public static IReadOnlyList<Camera> All => Sorted();

    /// <summary>The first enabled camera tagged "MainCamera", or null.</summary>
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

    /// <summary>Size for screen positions: that of the target, or else of the window. It does not depend on the resolution of the
    /// scene.</summary>
    public int PixelWidth => Target.Exists() ? Target.Width : Screen.WindowWidth;

    public int PixelHeight => Target.Exists() ? Target.Height : Screen.WindowHeight;

    public float Aspect => (float)PixelWidth / Math.Max(1, PixelHeight);

    /// <summary>World to view space. The camera looks along -z.</summary>
    public Matrix4x4 View
    {
        get
        {
            var rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(Transform.Rotation));
            return Matrix4x4.CreateTranslation(-Transform.Position) * rotation * Matrix4x4.CreateScale(1, 1, -1);
        }
    }

    /// <summary>Projection for row vectors, with depth from -1 to 1.</summary>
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

    /// <summary>Additional distance for characters in a close-up, in metres. Otherwise a character's back could fill the view.</summary>
    private const float CharacterClearance = 0.8f;

    /// <summary>Whether an object on this layer is far enough away to be drawn in a close-up. `center` is that of the object. Always
    /// true outside of close-ups.</summary>
    public bool IsBeyondClearance(int layer, Vector3 center)
    {
        if (Clearance <= 0)
            return true;
        var distance = Vector3.Dot(center - Transform.Position, Transform.Forward);
        var room = layer == Layers.Sprites ? CharacterClearance : 0;
        return layer != Layers.Leader && distance >= Clearance + room;
    }

    /// <summary>Returns pixels from the bottom left, and the distance in front of the camera as z.</summary>
    public Vector3 WorldToScreen(Vector3 point)
    {
        var eye = Vector3.Transform(point, View);
        var clip = Vector4.Transform(new Vector4(eye, 1), Projection);
        var w = clip.W == 0 ? 1 : clip.W;
        return new Vector3((clip.X / w + 1) / 2 * PixelWidth, (clip.Y / w + 1) / 2 * PixelHeight, -eye.Z);
    }

    /// <summary>Inverse of <see cref="WorldToScreen"/>.</summary>
    public Vector3 ScreenToWorld(Vector3 screen)
    {
        var ray = ScreenRay(new Vector2(screen.X, screen.Y));
        var forward = Transform.Forward;
        var along = Vector3.Dot(ray.Direction, forward);
        var start = Vector3.Dot(ray.Origin - Transform.Position, forward);
        return ray.Origin + ray.Direction * ((screen.Z - start) / (along == 0 ? 1 : along));
    }

    /// <summary>Returns the ray that a screen position stands for, in pixels from the bottom left. It starts at the near plane.</summary>
    public Ray ScreenRay(Vector2 pixel)
    {
        Matrix4x4.Invert(View * Projection, out var inverse);
        var x = pixel.X / PixelWidth * 2 - 1;
        var y = pixel.Y / PixelHeight * 2 - 1;
        var near = Vector4.Transform(new Vector4(x, y, -1, 1), inverse);
        var far = Vector4.Transform(new Vector4(x, y, 1, 1), inverse);
        var origin = new Vector3(near.X, near.Y, near.Z) / near.W;
        return new Ray(origin, Vector3.Normalize(new Vector3(far.X, far.Y, far.Z) / far.W - origin));
    }

    /// <summary>Copies projection, layers, clearing and depth from another camera.</summary>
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

    /// <summary>Number of skinned meshes that this camera saw in the last frame. Hair and clothes count separately.</summary>
    internal int VisibleSkinnedMeshes { get; set; }

    internal static List<Camera> Sorted()
    {
        Active.RemoveAll(static camera => !camera.Exists() || !camera.IsOn);
        // A stable sort: cameras of equal depth keep the order in which they were enabled.
        for (var i = 1; i < Active.Count; i++)
            for (var j = i; j > 0 && Active[j - 1].Depth > Active[j].Depth; j--)
                (Active[j - 1], Active[j]) = (Active[j], Active[j - 1]);
        return Active;
    }

    internal void RaiseBeforeRender() => BeforeRender?.Invoke(this);

    protected internal override void OnEnabled() => Active.Add(this);

    protected internal override void OnDisabled() => Active.Remove(this);
}
