namespace Dawnmere.Game;

/// <summary>On an object of a map that is loaded in slices: loading priority for map designers.</summary>
public class SlicePriority : Behaviour
{
    public int m_Priority;
}

/// <summary>A placeholder that is replaced by its template. What was placed below it for preview is removed.</summary>
public sealed class SlicePreview : SlicePriority
{
    public SceneObject? m_Prefab;

    protected override void OnCreated()
    {
        EngineUtils.DestoryAllChildIM(Host);
        if (m_Prefab.Exists()) EngineUtils.ReplaceLayerInChildren(SceneObject.Instantiate(m_Prefab, Host), Host.Layer);
    }
}
