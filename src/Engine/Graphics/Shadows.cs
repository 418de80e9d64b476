using System.Numerics;
using Silk.NET.OpenGL;

namespace Dawnmere.Engine;

/// <summary>The shadows that the main light throws: once a frame everything before the main camera is drawn as the light
/// sees it, depth only.</summary>
internal static class Shadows
{
    private const int Size = 1024;

    /// <summary>Farther from the middle there are none; the light starts so high above it.</summary>
    private const float MostReach = 40, Height = 60;

    private static readonly Material DepthOnly = new("Hidden/DepthOnly");
    private static RenderTexture? _map;

    /// <summary>From the world into the map, whose sides and depth run from 0 to 1.</summary>
    public static Matrix4x4 View { get; private set; }

    /// <summary>0 while nothing was drawn for this camera.</summary>
    public static float Strength { get; private set; }

    public static void Forget() => Strength = 0;

    public static void Draw(DrawList list, Camera camera)
    {
        Strength = 0;
        if (Atmosphere.ShadowStrength <= 0 || camera.Orthographic || Light.Main is not { Kind: LightKind.Directional, CastsShadows: true } light)
            return;
        var (center, reach) = Region(camera);
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Inverse(light.Transform.Rotation));
        // The map moves by whole pixels, so that edges stand still while the camera goes on.
        var pixel = reach * 2 / Size;
        var at = Vector3.Transform(center, turn);
        at = new Vector3(MathF.Round(at.X / pixel) * pixel, MathF.Round(at.Y / pixel) * pixel, at.Z);
        var view = turn * Matrix4x4.CreateTranslation(-at) * Matrix4x4.CreateScale(1, 1, -1);
        var projection = Matrix4x4.CreateScale(1 / reach, 1 / reach, -1 / Height);
        _map ??= new RenderTexture(Size, Size, 0, RenderFormat.Depth) { Name = "shadows" };
        list.DrawShadows(camera, view * projection, light.Transform.Forward, DepthOnly, _map);
        View = view * projection * Matrix4x4.CreateScale(0.5f) * Matrix4x4.CreateTranslation(0.5f, 0.5f, 0.5f);
        Strength = Atmosphere.ShadowStrength;
    }

    /// <summary>Binds the map for reading; shaders ask it only while there are shadows.</summary>
    public static void Bind()
    {
        if (_map != null)
            Gpu.UseTexture(ShaderProgram.ShadowUnit, TextureTarget.Texture2D, TextureUploads.Prepare(_map));
    }

    /// <summary>A ball around the ground that the camera sees: from near it is small and its shadows are sharp.</summary>
    private static (Vector3 Center, float Radius) Region(Camera camera)
    {
        var (eye, forward) = (camera.Transform.Position, camera.Transform.Forward);
        var far = Physics.Raycast(new Ray(eye, forward), MostReach, Layers.GroundMask, out var ground) ? ground.Distance : MostReach / 2;
        // In steps, so that the map's pixels keep their size while the camera follows the ground.
        var radius = Math.Clamp(MathF.Ceiling(far * 1.1f / 4) * 4, 8, MostReach);
        var ahead = forward with { Y = 0 };
        return (eye + forward * far + ahead * (far * 0.2f), radius);
    }
}
