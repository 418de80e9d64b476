using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>Shadow map of the main light around the main camera. The depth of static scenery is cached until the camera has moved some way
/// or something has changed. Moving objects are drawn on top in every frame.</summary>
internal static class Shadows
{
    /// <summary>Largest radius of the area with shadows, in metres.</summary>
    private const float MaxRadius = 40;

    /// <summary>How high above the centre of this area the light's view starts, in metres.</summary>
    private const float LightHeight = 60;

    /// <summary>How far the camera may move before the cached scenery is drawn again, in metres.</summary>
    private const float MoveMargin = 4;

    /// <summary>Width and height of the map. With the smaller size, which weak machines use, shadows of small objects look
    /// jagged.</summary>
    private static int MapSize => Rendering.ShaderDetail < 300 ? 1024 : 2048;

    private static readonly Material DepthOnly = new("Hidden/DepthOnly");
    private static readonly Mesh Ball = MakeBall();
    private static readonly List<Matrix4x4> BodyShapes = [];
    private static RenderTexture? _scenery, _map;
    private static Vector3 _center;
    private static Quaternion _lightRotation;
    private static float _radius;
    private static long _sceneryHash = -1;

    /// <summary>World space to the map, where all coordinates run from 0 to 1.</summary>
    public static Matrix4x4 View { get; private set; }

    /// <summary>0 until the shadows of this frame are drawn, for the main camera.</summary>
    public static float Strength { get; private set; }

    public static void Reset() => Strength = 0;

    public static void Draw(DrawList list, Camera camera)
    {
        Strength = 0;
        if (!Gpu.IsDrawing || Atmosphere.ShadowStrength <= 0 || camera.Orthographic
            || Light.Main is not { Kind: LightKind.Directional, CastsShadows: true } light)
            return;
        var (center, reach) = FindRegion(camera);
        if (reach != _radius || light.Transform.Rotation != _lightRotation || Vector3.Distance(center, _center) > MoveMargin)
            (_center, _radius, _lightRotation) = (center, reach, light.Transform.Rotation);
        var rotation = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_lightRotation));
        // The map moves in steps of whole pixels, so that edges of shadows do not flicker while the camera moves.
        var wide = _radius + MoveMargin;
        var pixel = wide * 2 / MapSize;
        var at = Vector3.Transform(_center, rotation);
        at = new Vector3(MathF.Round(at.X / pixel) * pixel, MathF.Round(at.Y / pixel) * pixel, at.Z);
        var seen = rotation * Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateScale(1, 1, -1) *
            Matrix4x4.CreateScale(1 / wide, 1 / wide, -1 / LightHeight);

        var lit = new Frustum(seen);
        var layers = camera.CullingMask & light.ShadowLayers;
        var scenery = DrawScenery(list, layers, lit, seen);
        EnsureSize(ref _map, "shadows");
        Framebuffers.CopyDepth(scenery, _map);
        AddBodies(list, camera, layers, lit, light.Transform.Forward);
        list.DrawDepth(seen, DepthOnly, Ball, CollectionsMarshal.AsSpan(BodyShapes));
        View = seen * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        Strength = Atmosphere.ShadowStrength;
    }

    /// <summary>Binds the shadow map for shaders. It has no effect while <see cref="Strength"/> is 0.</summary>
    public static void Bind()
    {
        if (_map != null)
            Gpu.UseTexture(ShaderProgram.ShadowUnit, TextureTarget.Texture2D, TextureUploads.Prepare(_map));
    }

    /// <summary>Draws the depth of static scenery, or returns the cached map if nothing has changed.</summary>
    private static RenderTexture DrawScenery(DrawList list, int layers, in Frustum lit, in Matrix4x4 seen)
    {
        list.Begin();
        long sum = seen.GetHashCode() ^ (long)Gpu.Session << 32;
        foreach (var renderer in SceneRenderers.Span)
        {
            if (!CastsShadow(renderer, layers) || renderer is SkinnedMeshRenderer || renderer.HasMoved)
                continue;
            var box = renderer.ViewBounds;
            renderer.FirstBounds ??= box;
            renderer.HasMoved = renderer.FirstBounds != box;
            if (!renderer.HasMoved && lit.Intersects(box))
                sum += renderer.Id * 2654435761L;
        }
        if (!EnsureSize(ref _scenery, "shadows of scenery") && sum == _sceneryHash)
            return _scenery;
        _sceneryHash = sum;
        foreach (var renderer in SceneRenderers.Span)
            if (CastsShadow(renderer, layers) && renderer is not SkinnedMeshRenderer
                && !renderer.HasMoved && lit.Intersects(renderer.ViewBounds))
                renderer.AddTo(list, DepthOnly, 0);
        Framebuffers.Use(_scenery);
        Gpu.Clear(null, depth: true);
        list.DrawDepth(seen, DepthOnly, Ball, []);
        return _scenery;
    }

    /// <summary>Adds moving objects whose shadow may be visible to the camera.</summary>
    private static void AddBodies(DrawList list, Camera camera, int layers, in Frustum lit, Vector3 lightWay)
    {
        list.Begin();
        BodyShapes.Clear();
        var view = new Frustum(camera.View * camera.Projection);
        foreach (var renderer in SceneRenderers.Span)
        {
            if (!CastsShadow(renderer, layers) || renderer is not SkinnedMeshRenderer && !renderer.HasMoved)
                continue;
            var box = renderer.ViewBounds;
            // Extends the box by the shadow of its top on the ground, with one metre to spare for slopes.
            var fall = lightWay * ((box.Max.Y - box.Min.Y + 1) / Math.Max(0.2f, -lightWay.Y));
            if (!lit.Intersects(box) || !view.Intersects(box.With(new Bounds(box.Min + fall, box.Max + fall)))
                || OcclusionFader.IsBeforeCloseUp(camera, renderer, box))
                continue;
            if (Rendering.BodyShadows)
                renderer.AddTo(list, DepthOnly, 0);
            else if (renderer is SkinnedMeshRenderer { Mesh: { } mesh } body)
                BodyShapes.Add(ShapeOf(mesh) * PoseOf(body.Skeleton.OrNull()) * body.MeshTransform.ToWorld);
        }
    }

    /// <summary>Returns how a fallen body has moved, so that its shadow is where it lies. At its feet, the shadow would stay visible while
    /// the body sinks into the ground.</summary>
    private static Matrix4x4 PoseOf(Skeleton? bones) => bones == null ? Matrix4x4.Identity
        : bones.FallTransform is { IsIdentity: false } fall ? fall : Matrix4x4.CreateScale(1, bones.Uprightness, 1);

    /// <summary>Returns the transform that turns a unit sphere into the bulk of a body, down to its feet. The width is limited, because
    /// models are stored with their arms stretched out.</summary>
    private static Matrix4x4 ShapeOf(Mesh body)
    {
        var thick = body.ThickBounds;
        var slim = body.Bounds.Size.Y * 0.45f;
        var shape = thick with { Min = thick.Min with { Y = body.Bounds.Min.Y } };
        return Matrix4x4.CreateScale(shape.Size with { X = Math.Min(shape.Size.X, slim) } / 2) * Matrix4x4.CreateTranslation(shape.Center);
    }

    private static bool CastsShadow(Renderer renderer, int layers) =>
        renderer.CastsShadows && (layers & 1 << renderer.Host.Layer) != 0
            && renderer.SharedMaterial is { RenderQueue: < DrawList.FirstTransparentQueue };

    /// <summary>Creates the map if it is missing or has another size. Returns whether it did.</summary>
    private static bool EnsureSize([NotNull] ref RenderTexture? map, string name)
    {
        if (map?.Width == MapSize)
            return false;
        EngineObject.DestroyNow(map);
        map = new RenderTexture(MapSize, MapSize, 0, RenderFormat.Depth) { Name = name };
        return true;
    }

    /// <summary>Returns a sphere around the ground that the camera sees. It is small when the camera is near, which gives sharp
    /// shadows.</summary>
    private static (Vector3 Center, float Radius) FindRegion(Camera camera)
    {
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        var far = Physics.Raycast(new Ray(eye, forward), MaxRadius, Layers.GroundMask, out var ground) ? ground.Distance : MaxRadius / 2;
        // In steps, so that the size of the map's pixels stays the same while the camera follows the terrain.
        var radius = Math.Clamp(MathF.Ceiling(far * 1.1f / 4) * 4, 8, MaxRadius);
        var ahead = forward with { Y = 0 };
        return (eye + forward * far + ahead * (far * 0.2f), radius);
    }

    private static Mesh MakeBall()
    {
        const int Around = 8, Up = 5;
        var mesh = new Mesh { Name = "ball" };
        for (var ring = 0; ring <= Up; ring++)
            for (var i = 0; i < Around; i++)
            {
                var ((y, wide), (z, x)) = (MathF.SinCos((ring / (float)Up - 0.5f) * MathF.PI), MathF.SinCos(i * MathF.Tau / Around));
                mesh.Positions.Add(new Vector3(x * wide, y, z * wide));
            }
        for (var ring = 0; ring < Up; ring++)
            for (var i = 0; i < Around; i++)
            {
                var low = ring * Around + i;
                var next = ring * Around + (i + 1) % Around;
                mesh.Triangles.AddRange([low, low + Around, next, next, low + Around, next + Around]);
            }
        mesh.MarkChanged();
        return mesh;
    }
}
