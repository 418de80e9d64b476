namespace Dawnmere.Game;

/// <summary>What a panel of meshes draws. It finds the panel above it by itself, however late that comes.</summary>
public abstract class NHUDElement : BatchesMesh
{
    public Transform cachedTransform => Transform;

    private protected NHUDPanel? mPanel { get; private set; }

    private protected static T Add<T>(Transform? parent, string name) where T : NHUDElement, new()
    {
        var thing = new SceneObject(name, parent?.Host);
        if (parent != null) thing.Layer = parent.Host.Layer;
        return thing.AddComponent<T>();
    }

    public override void ManualLateUpdate()
    {
        if (!mPanel.Exists() && (mPanel = GetComponentInParent<NHUDPanel>()) != null)
        {
            MarkChanged();
            OnPanelFound(mPanel);
        }
        base.ManualLateUpdate();
    }

    private protected virtual void OnPanelFound(NHUDPanel panel)
    {
    }
}
