namespace Dawnmere.Game;

/// <summary>Base class for elements of an <see cref="NHUDPanel"/>. It finds its panel among its parents, even if it is attached
/// later.</summary>
public abstract class NHUDElement : BatchesMesh
{
    public Transform cachedTransform => Transform;

    private protected NHUDPanel? mPanel { get; private set; }

    private protected static T Add<T>(Transform? parent, string name) where T : NHUDElement, new()
    {
        var sceneObject = new SceneObject(name, parent?.Host);
        if (parent != null) sceneObject.Layer = parent.Host.Layer;
        return sceneObject.AddComponent<T>();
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
