using System.Numerics;

namespace Dawnmere.Play.Gallery;

public sealed class NightScene : ParticleTerrainScene
{
    public override string Name => "night";

    protected override string Terrain => "meadow";

    protected override void SetAtmosphere(Light sun)
    {
        Camera.Clear = ClearMode.Sky;
        Atmosphere.Sky = new Color(0.03f, 0.05f, 0.14f);
        Atmosphere.FogColor = new Color(0.1f, 0.13f, 0.24f);
        Atmosphere.FogStart = 14;
        Atmosphere.FogEnd = 52;
        Atmosphere.Ambient = new Color(0.2f, 0.25f, 0.42f);
        Atmosphere.GroundAmbient = new Color(0.12f, 0.13f, 0.22f);
        // The light of the fire decreases with the distance.
        Rendering.SetGlobalKeyword("_POINT_LIGHT", true);
        Rendering.SetGlobal("_PointParams", new Vector4(1.5f, 0.85f, 0.4f, 0.06f));
    }

    protected override void BuildContent()
    {
        PointCamera(24, 35, 13);
        AddFire(0, 0);
        Physics.GroundHeight(Center.X, Center.Z, out var ground);
        Rendering.SetGlobal("_PointLightPos", new Vector4(Center.X, ground + 1.6f, Center.Z, 1));
        for (var i = 0; i < 5; i++)
        {
            var (sin, cos) = MathF.SinCos(i * 1.25f + 0.5f);
            var (model, pose) = i % 2 == 0 ? ("characters/man_leather", "M_D_Stand") : ("characters/woman_robe", "W_T_Relax");
            PlaceModel(model, pose, sin * 2.4f, cos * 2.4f, 180 + (i * 1.25f + 0.5f) * 57.3f);
        }
    }
}
