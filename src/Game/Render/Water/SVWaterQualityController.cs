namespace Dawnmere.Game;

/// <summary>Selects one of two water versions when the map is loaded: the detailed one, or a simple one for low quality and machines
/// without a graphics card.</summary>
public sealed class SVWaterQualityController : Behaviour
{
    public List<SceneObject>? high, low;

    protected override void OnCreated()
    {
        var isLow = QdQualityManager.CurrentQuality >= KyRenderQuality.Low || QdQualityManager.GPULevel == KyDeviceLevel.Low;
        foreach (var water in high ?? [])
            water.SetActive(!isLow);
        foreach (var water in low ?? [])
            water.SetActive(isLow);
    }
}
