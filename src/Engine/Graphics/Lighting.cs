using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Computes the light and fog values that shaders read.</summary>
internal static class Lighting
{
    /// <summary>For snapshots without a camera: matrices and size, but no light.</summary>
    public static FrameUniforms UniformsFor(in Matrix4x4 view, in Matrix4x4 projection, RenderTexture target) => new()
    {
        View = view,
        ViewProjection = view * projection,
        Clock = new Vector4(0, 0, target.Width, target.Height),
    };

    public static FrameUniforms UniformsFor(Camera camera, RenderTexture target)
    {
        var view = camera.View;
        Matrix4x4.Invert(view, out var inverse);
        if (camera.IsInterface)
            return ForInterface(camera, view, target);
        var light = Light.Main;
        var toLight = light == null ? Vector3.Normalize(new Vector3(-0.4f, 0.8f, -0.45f)) : -light.Transform.Forward;
        var key = light == null ? Color.White : light.Color;
        var strength = light?.Intensity ?? 1;
        var sky = Atmosphere.Ambient;
        var ground = Atmosphere.GroundAmbient;
        // Linear fog that approximates exponential fog of this density.
        var (fogStart, fogEnd) = Atmosphere.FogDensity > 0 ? (0, 2 / Atmosphere.FogDensity) : (Atmosphere.FogStart, Atmosphere.FogEnd);
        return new FrameUniforms
        {
            View = view,
            ViewProjection = view * camera.Projection,
            Eye = new Vector4(inverse.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-inverse.M31, -inverse.M32, -inverse.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            ShadowView = Shadows.View,
            KeyDirection = new Vector4(toLight, Shadows.Strength),
            KeyColor = new Vector4(key.R * strength, key.G * strength, key.B * strength, 1),
            SkyLight = sky.ToVector4(),
            GroundLight = ground.ToVector4(),
            FogColor = Atmosphere.FogColor.ToVector4(),
            FogRange = new Vector4(fogStart, Atmosphere.Fog ? 1 / Math.Max(0.01f, fogEnd - fogStart) : 0, 0, 0),
            DepthLimits = new Vector4(camera.Near, camera.Far, OcclusionFader.BodyHoleDepth(camera, view), 0),
            Opening = OcclusionFader.SubjectHole(camera, view, target),
            OpponentOpening = OcclusionFader.OpponentHole(camera, view, target),
            Clouds = new Vector4(Atmosphere.Clouds.X, 1 / Math.Max(0.1f, Atmosphere.Clouds.Y), Atmosphere.Clouds.Z, 0),
        };
    }

    /// <summary>3D models in windows have the same light in every scene, from the upper left in front of them. The alpha of the light's
    /// colour is 0, which tells shaders not to add local lights.</summary>
    private static FrameUniforms ForInterface(Camera camera, in Matrix4x4 view, RenderTexture target)
    {
        Matrix4x4.Invert(view, out var inverse);
        return UniformsFor(view, camera.Projection, target) with
        {
            Eye = new Vector4(inverse.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-inverse.M31, -inverse.M32, -inverse.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            KeyDirection = new Vector4(Vector3.Normalize(Vector3.TransformNormal(new Vector3(-0.45f, 0.65f, 0.75f), inverse)), 0),
            KeyColor = new Vector4(1, 0.95f, 0.86f, 0),
            SkyLight = new Vector4(0.45f, 0.48f, 0.55f, 1),
            GroundLight = new Vector4(0.32f, 0.29f, 0.28f, 1),
        };
    }
}
