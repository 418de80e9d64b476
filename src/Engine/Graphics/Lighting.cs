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
        var light = Light.Main;
        var toLight = light == null ? Vector3.Normalize(new Vector3(-0.4f, 0.8f, -0.45f)) : -light.Transform.Forward;
        var key = light == null ? Color.White : light.Color;
        var strength = light?.Intensity ?? 1;
        var (sky, ground) = (Atmosphere.Ambient, Atmosphere.GroundAmbient);
        var fogLength = Math.Max(0.01f, Atmosphere.FogEnd - Atmosphere.FogStart);
        return new FrameValues
        {
            View = view,
            ViewProjection = view * camera.Projection,
            Eye = new Vector4(back.Translation, camera.Orthographic ? 1 : 0),
            Forward = new Vector4(-back.M31, -back.M32, -back.M33, 0),
            Clock = new Vector4((float)(GameTime.Time % 3600), 0, target.Width, target.Height),
            ShadowView = Shadows.View,
            KeyDirection = new Vector4(toLight, camera.IsInterface ? 0 : Shadows.Strength),
            KeyColor = new Vector4(key.R * strength, key.G * strength, key.B * strength, 1),
            SkyLight = sky.ToVector4(),
            GroundLight = ground.ToVector4(),
            FogColor = Atmosphere.FogColor.ToVector4(),
            FogRange = new Vector4(Atmosphere.FogStart, Atmosphere.Fog && !camera.IsInterface ? 1 / fogLength : 0, 0, 0),
            Lens = new Vector4(camera.Near, camera.Far, 0, 0),
        };
    }
}
