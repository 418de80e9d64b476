namespace Dawnmere.Game;

/// <summary>On a thing of a land that comes piece by piece: a mark for whoever arranges them.</summary>
public class SlicePriority : Behaviour
{
    public int m_Priority;
}

/// <summary>Stands for a template, which takes the place of whatever was put there to be looked at.</summary>
public sealed class SlicePreview : SlicePriority
{
    public SceneObject? m_Prefab;

    protected override void OnCreated()
    {
        EngineUtils.DestoryAllChildIM(Host);
        if (m_Prefab.Exists()) EngineUtils.ReplaceLayerInChildren(SceneObject.Instantiate(m_Prefab, Host), Host.Layer);
    }
}
