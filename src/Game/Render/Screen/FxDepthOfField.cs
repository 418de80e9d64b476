using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Keeps sharp what is as far away as the subject; what is nearer or farther is soft.</summary>
public sealed class FxDepthOfField : ImageEffect
{
    internal const float Aperture = 0.8f;
    internal const int Measure = 0;
    internal const int Blur = 2;
    internal const int ShowMeasure = 8;
    private const int FocusAlone = 7;
    private const int MapSize = 256;

    /// <summary>Shows how soft each place is in place of the image.</summary>
    public bool visualize;
    public float focusDist = 2;
    public float aperture = Aperture;

    private readonly Material _material = new("Hidden/DepthOfField");

    public override void Apply(RenderTexture source, RenderTexture destination)
    {
        Focus(_material, GetComponent<Camera>()!, focusDist, aperture);
        if (visualize)
        {
            Rendering.Blit(source, destination, _material, ShowMeasure);
            return;
        }
        var focus = RenderTexture.GetTemporary(MapSize, MapSize);
        var blur = RenderTexture.GetTemporary(MapSize, MapSize);
        Rendering.Blit(source, focus, _material, Measure);
        Rendering.Blit(focus, blur, _material, Blur);
        _material.SetTexture("_FocusTexture", focus);
        _material.SetTexture("_BlurTexture", blur);
        Rendering.Blit(source, destination, _material, FocusAlone);
        RenderTexture.ReleaseTemporary(focus);
        RenderTexture.ReleaseTemporary(blur);
    }

    /// <summary>Sets the focus so many metres before the camera.</summary>
    internal static void Focus(Material material, Camera camera, float distance, float aperture) =>
        material.SetVector("_FocusParams", new Vector4((distance - camera.Near) / (camera.Far - camera.Near), aperture, 0, 0));

    protected override void OnDestroyed() => Destroy(_material);
}
