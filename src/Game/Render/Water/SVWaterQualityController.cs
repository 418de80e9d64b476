namespace Dawnmere.Game;

/// <summary>Keeps one of two sets of water when a land comes: the fine one, or the one for a low quality and for machines without a card.</summary>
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
