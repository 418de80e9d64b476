using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>The shadows that the main light throws around the main camera, as depth seen by the light. Those of scenery are
/// kept until the camera has gone some way or something has changed; what moves is drawn over them in every frame.</summary>
internal static class Shadows
{
    /// <summary>Farther from the middle there are none; the light starts so high above it.</summary>
    private const float MaxRadius = 40, LightHeight = 60;

    /// <summary>How far the camera may go before the kept shadows end within its view.</summary>
    private const float MoveMargin = 4;

    /// <summary>Pixels to each side. With the few that weak machines can pay, shadows of small things have teeth.</summary>
    private static int MapSize => Rendering.ShaderDetail < 300 ? 1024 : 2048;

    private static readonly Material DepthOnly = new("Hidden/DepthOnly");
    private static readonly Mesh Ball = MakeBall();
    private static readonly List<Matrix4x4> BodyShapes = [];
    private static RenderTexture? _scenery, _map;
    private static Vector3 _center;
    private static Quaternion _lightRotation;
    private static float _radius;
    private static long _sceneryHash = -1;

    /// <summary>From the world into the map, whose sides and depth run from 0 to 1.</summary>
    public static Matrix4x4 View { get; private set; }

    /// <summary>0 while nothing was drawn for this camera.</summary>
    public static float Strength { get; private set; }

    public static void Reset() => Strength = 0;

    public static void Draw(DrawList list, Camera camera)
    {
        Strength = 0;
        if (!Gpu.IsDrawing || Atmosphere.ShadowStrength <= 0 || camera.Orthographic || Light.Main is not { Kind: LightKind.Directional, CastsShadows: true } light)
            return;
        var (center, reach) = FindRegion(camera);
        if (reach != _radius || light.Transform.Rotation != _lightRotation || Vector3.Distance(center, _center) > MoveMargin)
            (_center, _radius, _lightRotation) = (center, reach, light.Transform.Rotation);
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(_lightRotation));
        // The map moves by whole pixels, so that edges stand still while the camera goes on.
        var wide = _radius + MoveMargin;
        var pixel = wide * 2 / MapSize;
        var at = Vector3.Transform(_center, turn);
        at = new Vector3(MathF.Round(at.X / pixel) * pixel, MathF.Round(at.Y / pixel) * pixel, at.Z);
        var seen = turn * Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateScale(1, 1, -1) *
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

    /// <summary>Binds the map for reading; shaders ask it only while there are shadows.</summary>
    public static void Bind()
    {
        if (_map != null)
            Gpu.UseTexture(ShaderProgram.ShadowUnit, TextureTarget.Texture2D, TextureUploads.Prepare(_map));
    }

    /// <summary>Draws what has stood still since it came, unless it is what was drawn last.</summary>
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
            if (!renderer.HasMoved && lit.Sees(box))
                sum += renderer.Id * 2654435761L;
        }
        if (!EnsureSize(ref _scenery, "shadows of scenery") && sum == _sceneryHash)
            return _scenery;
        _sceneryHash = sum;
        foreach (var renderer in SceneRenderers.Span)
            if (CastsShadow(renderer, layers) && renderer is not SkinnedMeshRenderer && !renderer.HasMoved && lit.Sees(renderer.ViewBounds))
                renderer.AddTo(list, DepthOnly, 0);
        Framebuffers.Use(_scenery);
        Gpu.Clear(null, depth: true);
        list.DrawDepth(seen, DepthOnly, Ball, []);
        return _scenery;
    }

    /// <summary>Takes up what moves and whose shadow the camera can see.</summary>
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
            // As far as the shadow of its top falls on ground at its feet, and a little down a slope.
            var fall = lightWay * ((box.Max.Y - box.Min.Y + 1) / Math.Max(0.2f, -lightWay.Y));
            if (!lit.Sees(box) || !view.Sees(box.With(new Bounds(box.Min + fall, box.Max + fall))) || OcclusionFader.IsBeforeCloseUp(camera, renderer, box))
                continue;
            if (Rendering.BodyShadows)
                renderer.AddTo(list, DepthOnly, 0);
            else if (renderer is SkinnedMeshRenderer { Mesh: { } mesh } body)
                BodyShapes.Add(ShapeOf(mesh) * PoseOf(body.Skeleton.OrNull()) * body.MeshTransform.ToWorld);
        }
    }

    /// <summary>Whoever has fallen has his shadow where he lies: at his feet it would stay in sight while he sinks into the ground.</summary>
    private static Matrix4x4 PoseOf(Skeleton? bones) => bones == null ? Matrix4x4.Identity
        : bones.FallTransform is { IsIdentity: false } fall ? fall : Matrix4x4.CreateScale(1, bones.Uprightness, 1);

    /// <summary>A ball stretched to what is thick of a body, down to its feet. Figures are made with their arms held out, which would
    /// make them too wide, and their gloves most of all.</summary>
    private static Matrix4x4 ShapeOf(Mesh body)
    {
        var thick = body.ThickBounds;
        var slim = body.Bounds.Size.Y * 0.45f;
        var shape = thick with { Min = thick.Min with { Y = body.Bounds.Min.Y } };
        return Matrix4x4.CreateScale(shape.Size with { X = Math.Min(shape.Size.X, slim) } / 2) * Matrix4x4.CreateTranslation(shape.Center);
    }

    private static bool CastsShadow(Renderer renderer, int layers) =>
        renderer.CastsShadows && (layers & 1 << renderer.Host.Layer) != 0 && renderer.SharedMaterial is { RenderQueue: < DrawList.FirstTransparentQueue };

    /// <summary>Makes the map, also anew when the player has chosen another quality; returns whether it did.</summary>
    private static bool EnsureSize([NotNull] ref RenderTexture? map, string name)
    {
        if (map?.Width == MapSize)
            return false;
        EngineObject.DestroyNow(map);
        map = new RenderTexture(MapSize, MapSize, 0, RenderFormat.Depth) { Name = name };
        return true;
    }

    /// <summary>A ball around the ground that the camera sees: from near it is small and its shadows are sharp.</summary>
    private static (Vector3 Center, float Radius) FindRegion(Camera camera)
    {
        var eye = camera.Transform.Position;
        var forward = camera.Transform.Forward;
        var far = Physics.Raycast(new Ray(eye, forward), MaxRadius, Layers.GroundMask, out var ground) ? ground.Distance : MaxRadius / 2;
        // In steps, so that the map's pixels keep their size while the camera follows the ground.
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
