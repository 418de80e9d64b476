namespace Dawnmere.Game;

public sealed partial class SetShadowMap
{
    /// <summary>For the land's pictures of light: from where most of it comes.</summary>
    public List<Texture2D> shadowMaps = [];

    partial void TurnLight()
    {
        if (shadowMaps.Count > 0)
            LightMaps.Turn(shadowMaps);
    }
}
