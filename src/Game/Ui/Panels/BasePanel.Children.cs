namespace UI;

// Panels inside this panel. They exit together with it.
public partial class BasePanel
{
    private readonly List<IPanel> _children = [];

    /// <summary>Loads a panel into this one and unloads it when this one exits. <see cref="IPanel.Enter"/> is not called.</summary>
    public IPanel? AddChild(Transform parent, string assetPath)
    {
        var loaded = GameLoader.Instance.LoadAssetSync(assetPath);
        if ((loaded as SceneObject)?.GetComponent<IPanel>() is not { } child)
        {
            GameLoader.Instance.UnLoad(loaded);
            return null;
        }
        child.SetObj((SceneObject)loaded);
        child.SetParent(this);
        _children.Add(child);
        UnloadOnExit(child.GetObj());
        child.GetObj().Transform.SetParent(parent, keepWorld: false);
        return child;
    }

    /// <summary>Sets whether a child panel exits together with this one.</summary>
    protected void SetInUse(IPanel child, bool inUse)
    {
        _children.Remove(child);
        if (inUse)
            _children.Add(child);
    }

    public override T? Load<T>() where T : class => AdoptPanel(base.Load<T>());

    public override T? Load<T>(string folder, string name) where T : class => AdoptPanel(base.Load<T>(folder, name));

    public override T? Load<T>(string folder) where T : class => AdoptPanel(base.Load<T>(folder));

    public T? LoadPanel<T>() where T : BasePanel => Load<T>();

    public T? LoadPanel<T>(string folder) where T : BasePanel => Load<T>(folder);

    public override void UnLoadComponent(BaseComponent component)
    {
        if (component is IPanel child && _children.Remove(child))
            child.Exit();
        base.UnLoadComponent(component);
    }

    public override void OnComponentExit()
    {
        IPanel[] children = [.. _children];
        _children.Clear();
        foreach (var child in children)
            if (child is not BasePanel panel || panel.Exists())
                SafeInvoke.Run(child.Exit);
        base.OnComponentExit();
    }

    /// <summary>If the component is a panel, it is entered and will exit together with this one.</summary>
    private T? AdoptPanel<T>(T? component) where T : BaseComponent
    {
        if (component is not BasePanel panel)
            return component;
        panel.SetObj(panel.Host);
        panel.OnEnter([]);
        panel.SetParent(this);
        _children.Add(panel);
        return component;
    }
}
