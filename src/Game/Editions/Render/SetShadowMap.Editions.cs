namespace Dawnmere.Game;

public sealed partial class SetShadowMap
{
    /// <summary>Direction textures for the map's lightmaps.</summary>
    public List<Texture2D> shadowMaps = [];

    partial void TurnLight()
    {
        if (shadowMaps.Count > 0)
            LightMaps.SetDirections(shadowMaps);
    }
}
