using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Depth of field: blurs everything that is nearer or farther away than the subject.</summary>
public sealed class FxDepthOfField : ImageEffect
{
    internal const float DefaultAperture = 0.8f;
    internal const int FocusPass = 0;
    internal const int BlurPass = 2;
    internal const int VisualizePass = 8;
    private const int MergePass = 7;
    private const int MapSize = 256;

    /// <summary>Whether to show the amount of blur instead of the image.</summary>
    public bool visualize;
    public float focusDist = 2;
    public float aperture = DefaultAperture;

    private readonly Material _material = new("Hidden/DepthOfField");

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        SetFocus(_material, GetComponent<Camera>()!, focusDist, aperture);
        if (visualize)
        {
            Rendering.Blit(source, destination, _material, VisualizePass);
            return;
        }
        var focus = RenderTexture.GetTemporary(MapSize, MapSize);
        var blur = RenderTexture.GetTemporary(MapSize, MapSize);
        Rendering.Blit(source, focus, _material, FocusPass);
        Rendering.Blit(focus, blur, _material, BlurPass);
        _material.SetTexture("_FocusTexture", focus);
        _material.SetTexture("_BlurTexture", blur);
        Rendering.Blit(source, destination, _material, MergePass);
        RenderTexture.ReleaseTemporary(focus);
        RenderTexture.ReleaseTemporary(blur);
    }

    /// <summary>Sets the focus distance in metres.</summary>
    internal static void SetFocus(Material material, Camera camera, float distance, float aperture) =>
        material.SetVector("_FocusParams", new Vector4((distance - camera.Near) / (camera.Far - camera.Near), aperture, 0, 0));

    protected override void OnDestroyed() => Destroy(_material);
}
