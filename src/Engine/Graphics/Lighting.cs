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
            Opening = camera.Clearance > 0 ? new Vector4(0, 0, DepthOf(camera, camera.Clearance), 0) : camera.Subject is { } subject ? Open(camera, subject, OpenRadius, view, target) : default,
            OpponentOpening = camera.Opponent is (var middle, > 0 and var radius) ? Open(camera, middle, radius, view, target) : default,
            Clouds = new Vector4(Atmosphere.Clouds.X, 1 / Math.Max(0.1f, Atmosphere.Clouds.Y), Atmosphere.Clouds.Z, 0),
        };
    }

    /// <summary>Metres around the subject that are kept open, and how near to it things may stand unthinned.</summary>
    private const float OpenRadius = 1.5f, Spared = 0.9f;

    /// <summary>Smaller bodies hide nobody.</summary>
    private const float GreatBody = 1.9f;

    /// <summary>In metres: what is longer is cut open before a close look, as houses are; what is shorter goes wholly.</summary>
    private const float Long = 4;

    /// <summary>Whether it is left out because it stands between a close look and whom it is meant for.</summary>
    public static bool IsLeftOut(Camera camera, Renderer renderer, in Bounds box) =>
        camera.Clearance > 0 && (renderer is SkinnedMeshRenderer || !IsLong(box)) && !camera.Spares(renderer.Host.Layer, box.Center);

    /// <summary>Whom something in this box can hide from the camera: its subject, the opponent, or both. Bodies make way for the subject alone.</summary>
    public static Needs Hidden(Camera camera, in Bounds box, bool isBody) =>
        ((camera.Clearance > 0 ? !isBody && IsLong(box) && IsNear(camera, box)
            : camera.Subject is { } subject && (!isBody || IsGreatBefore(camera.Transform.Position, subject, box)) && MayHide(camera, subject, OpenRadius, box)) ? Needs.Opening : 0)
        | (!isBody && camera.Opponent is (var middle, > 0 and var radius) && MayHide(camera, middle, radius, box) ? Needs.OpponentOpening : 0);

    private static bool IsLong(in Bounds box) => Math.Max(box.Size.Y, Math.Max(box.Size.X, box.Size.Z)) > Long;

    /// <summary>In the corners of the picture things are farther away than they are deep.</summary>
    private static bool IsNear(Camera camera, in Bounds box) =>
        camera.Transform.Position is var eye && Vector3.DistanceSquared(eye, Vector3.Clamp(eye, box.Min, box.Max)) < camera.Clearance * camera.Clearance * 2;

    private static float DepthOf(Camera camera, float distance)
    {
        var at = Vector4.Transform(new Vector3(0, 0, -distance), camera.Projection);
        return (at.Z / at.W + 1) / 2;
    }

    /// <summary>It stands before him, or he within it. His own body and what he rides do not count.</summary>
    private static bool IsGreatBefore(Vector3 eye, Vector3 subject, in Bounds body) =>
        Math.Min(body.Size.Y, Math.Min(body.Size.X, body.Size.Z)) > GreatBody && (body.Contains(subject) || Vector3.Distance(eye, body.Center) < Vector3.Distance(eye, subject) - 1);

    private static bool MayHide(Camera camera, Vector3 whom, float radius, in Bounds box)
    {
        var eye = camera.Transform.Position;
        var way = whom - eye;
        var far = way.Length() - Spared;
        // Grass and the ground around him hide nobody: they keep the faster shader.
        if (far <= 0 || eye.Y > whom.Y && box.Max.Y < whom.Y)
            return false;
        var reach = new Vector3(radius);
        return new Bounds(box.Min - reach, box.Max + reach).Meets(eye, Vector3.One / Vector3.Normalize(way), far);
    }

    private static Vector4 Open(Camera camera, Vector3 whom, float radius, in Matrix4x4 view, RenderTexture target)
    {
        if (Vector3.Transform(whom, view) is not { Z: < -Spared - 1 } at)
            return default;
        var lens = camera.Projection;
        var middle = Vector4.Transform(at, lens);
        var before = Vector4.Transform(at with { Z = at.Z + Spared }, lens);
        var pixels = target.Height / 2f * lens.M22 / -at.Z;
        return new Vector4((middle.X / middle.W + 1) / 2 * target.Width, (middle.Y / middle.W + 1) / 2 * target.Height,
            (before.Z / before.W + 1) / 2, 1 / (radius * pixels));
    }

    /// <summary>Models shown in windows stand in the same friendly light in every scene: from the upper left before them. The last part of its
    /// colour says that no lamp takes its place.</summary>
    private static FrameValues ForInterface(Camera camera, in Matrix4x4 view, RenderTexture target)
    {
        Matrix4x4.Invert(view, out var back);
        return ValuesFor(view, camera.Projection, target) with
        {
            Eye = new Vector4(back.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-back.M31, -back.M32, -back.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            KeyDirection = new Vector4(Vector3.Normalize(Vector3.TransformNormal(new Vector3(-0.45f, 0.65f, 0.75f), back)), 0),
            KeyColor = new Vector4(1, 0.95f, 0.86f, 0),
            SkyLight = new Vector4(0.45f, 0.48f, 0.55f, 1),
            GroundLight = new Vector4(0.32f, 0.29f, 0.28f, 1),
        };
    }
}
