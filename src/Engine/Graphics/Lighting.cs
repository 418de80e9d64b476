using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Turns the main light and the atmosphere into what shaders read.</summary>
internal static class Lighting
{
    /// <summary>For snapshots, which have no camera: place and size, no light.</summary>
    public static FrameValues ValuesFor(in Matrix4x4 view, in Matrix4x4 projection, RenderTexture target) => new()
    {
        View = view,
        ViewProjection = view * projection,
        Clock = new Vector4(0, 0, target.Width, target.Height),
    };

    public static FrameValues ValuesFor(Camera camera, RenderTexture target)
    {
        var view = camera.View;
        Matrix4x4.Invert(view, out var back);
        if (camera.IsInterface)
            return ForInterface(camera, view, target);
        var light = Light.Main;
        var toLight = light == null ? Vector3.Normalize(new Vector3(-0.4f, 0.8f, -0.45f)) : -light.Transform.Forward;
        var key = light == null ? Color.White : light.Color;
        var strength = light?.Intensity ?? 1;
        var (sky, ground) = (Atmosphere.Ambient, Atmosphere.GroundAmbient);
        // Exponential fog, as far as a straight one comes close to it.
        var (fogStart, fogEnd) = Atmosphere.FogDensity > 0 ? (0, 2 / Atmosphere.FogDensity) : (Atmosphere.FogStart, Atmosphere.FogEnd);
        return new FrameValues
        {
            View = view,
            ViewProjection = view * camera.Projection,
            Eye = new Vector4(back.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-back.M31, -back.M32, -back.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            ShadowView = Shadows.View,
            KeyDirection = new Vector4(toLight, Shadows.Strength),
            KeyColor = new Vector4(key.R * strength, key.G * strength, key.B * strength, 1),
            SkyLight = sky.ToVector4(),
            GroundLight = ground.ToVector4(),
            FogColor = Atmosphere.FogColor.ToVector4(),
            FogRange = new Vector4(fogStart, Atmosphere.Fog ? 1 / Math.Max(0.01f, fogEnd - fogStart) : 0, 0, 0),
            Lens = new Vector4(camera.Near, camera.Far, 0, 0),
            Opening = Open(camera, view, target),
        };
    }

    /// <summary>Metres around the subject that are kept open, and how near to it things may stand unthinned.</summary>
    private const float OpenRadius = 1.5f, Spared = 1.6f;

    /// <summary>Whether something in this box can stand between the camera and its subject.</summary>
    public static bool MayHide(Camera camera, in Bounds box)
    {
        if (camera.Subject is not { } subject)
            return false;
        var eye = camera.Transform.Position;
        var way = subject - eye;
        var far = way.Length() - Spared;
        if (far <= 0)
            return false;
        var reach = new Vector3(OpenRadius);
        return new Bounds(box.Min - reach, box.Max + reach).Meets(eye, Vector3.One / Vector3.Normalize(way), far);
    }

    private static Vector4 Open(Camera camera, in Matrix4x4 view, RenderTexture target)
    {
        if (camera.Subject is not { } subject || Vector3.Transform(subject, view) is not { Z: < -Spared - 1 } at)
            return default;
        var lens = camera.Projection;
        var middle = Vector4.Transform(at, lens);
        var before = Vector4.Transform(at with { Z = at.Z + Spared }, lens);
        var pixels = target.Height / 2f * lens.M22 / -at.Z;
        return new Vector4((middle.X / middle.W + 1) / 2 * target.Width, (middle.Y / middle.W + 1) / 2 * target.Height,
            (before.Z / before.W + 1) / 2, 1 / (OpenRadius * pixels));
    }

    /// <summary>Models shown in windows stand in the same friendly light in every scene: from the upper left before them.</summary>
    private static FrameValues ForInterface(Camera camera, in Matrix4x4 view, RenderTexture target)
    {
        Matrix4x4.Invert(view, out var back);
        return ValuesFor(view, camera.Projection, target) with
        {
            Eye = new Vector4(back.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-back.M31, -back.M32, -back.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            KeyDirection = new Vector4(Vector3.Normalize(Vector3.TransformNormal(new Vector3(-0.45f, 0.65f, 0.75f), back)), 0),
            KeyColor = new Vector4(1, 0.95f, 0.86f, 1),
            SkyLight = new Vector4(0.45f, 0.48f, 0.55f, 1),
            GroundLight = new Vector4(0.32f, 0.29f, 0.28f, 1),
        };
    }
}
