using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>One thing in the scene: a name, a place, a layer and the components that make it something.</summary>
public sealed class SceneObject : EngineObject
{
    private readonly List<Component> _components = [];
    private string _name;
    private bool _active = true;

    public SceneObject(string name = "Object", SceneObject? parent = null)
    {
        _name = name;
        Transform = new Transform { Host = this, WasCreated = true };
        _components.Add(Transform);
        World.AddRoot(this);
        if (parent.Exists())
        {
            Transform.SetParent(parent.Transform, keepWorld: false);
            Layer = parent.Layer;
        }
    }

    /// <summary>For prototypes: an object that stands in no scene and whose components never wake.</summary>
    internal SceneObject(string name, bool prototype)
    {
        _name = name;
        IsPrototype = prototype;
        Transform = new Transform { Host = this, WasCreated = true };
        _components.Add(Transform);
    }

    public override string Name { get => _name; set => _name = value ?? ""; }

    public Transform Transform { get; }

    public int Layer { get; set; }

    public string Tag
    {
        get;
        set
        {
            var isFound = ActiveInHierarchy;
            if (isFound) World.UnindexTag(this);
            field = value;
            if (isFound) World.IndexTag(this);
        }
    } = "";

    /// <summary>Stays when the scene is replaced. Counts for objects at the top, with all below them.</summary>
    public bool SurvivesSceneChange { get; set; }

    /// <summary>Template objects are never drawn, updated or found; instances are copied from them.</summary>
    public bool IsPrototype { get; internal set; }

    /// <summary>Its own switch, whatever stands above it.</summary>
    public bool ActiveSelf => _active;

    public bool ActiveInHierarchy
    {
        get
        {
            if (IsDestroyed)
                return false;
            for (var at = Transform; at != null; at = at.Parent)
                if (!at.Host._active || at.Host.IsPrototype)
                    return false;
            return true;
        }
    }

    public IReadOnlyList<Component> Components => _components;

    internal List<Component> ComponentList => _components;

    public void SetActive(bool active)
    {
        if (_active == active)
            return;
        var was = ActiveInHierarchy;
        _active = active;
        LifeCycle.RefreshActive(this, was);
    }

    /// <summary>Sets the switch without raising any moment: for objects that are being built.</summary>
    internal void SetActiveQuietly(bool active) => _active = active;

    public T AddComponent<T>() where T : Component, new() => (T)Attach(new T());

    public Component AddComponent(Type type) => Attach((Component)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>Adds a component that was made and filled before, so that its first moments find it complete.</summary>
    public T AddComponent<T>(T component) where T : Component => (T)Attach(component);

    /// <summary>The first component of a class, base class or interface.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed)
                return found;
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (var component in _components)
            if (!component.IsDestroyed && type.IsInstanceOfType(component))
                return component;
        return null;
    }

    /// <summary>The one there is, else a new one.</summary>
    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || !includeInactive && !ActiveInHierarchy)
            return null;
        return First(this);

        T? First(SceneObject at)
        {
            if (at.GetComponent<T>() is { } found)
                return found;
            foreach (var child in at.Transform.ChildList)
                if (!child.IsDestroyed && (includeInactive || child.Host._active) && First(child.Host) is { } below)
                    return below;
            return null;
        }
    }

    /// <summary>All of a class in the subtree, parents before children, in order.</summary>
    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetComponentsInChildren(found, includeInactive);
        return found;
    }

    public void GetComponentsInChildren<T>(List<T> into, bool includeInactive = false) where T : class
    {
        if (IsDestroyed || !includeInactive && !ActiveInHierarchy)
            return;
        Collect(this);

        void Collect(SceneObject at)
        {
            foreach (var component in at._components)
                if (component is T found && !component.IsDestroyed)
                    into.Add(found);
            foreach (var child in at.Transform.ChildList)
                if (!child.IsDestroyed && (includeInactive || child.Host._active))
                    Collect(child.Host);
        }
    }

    /// <summary>The nearest upwards, this object first.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var at = Transform; at != null; at = at.Parent)
            if (at.Host.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Calls a method by name on every component that has it; returns whether one had.</summary>
    public bool SendMessage(string method, object? argument = null)
    {
        var heard = false;
        foreach (var component in _components.ToArray())
            if (!component.IsDestroyed && MessageMethods.Find(component.GetType(), method) is { } target)
            {
                heard = true;
                try
                {
                    target.Invoke(component, target.GetParameters().Length == 0 ? null : [argument]);
                }
                catch (TargetInvocationException error)
                {
                    EngineLog.Exception(error.InnerException ?? error, $"{Name}.{method}");
                }
            }
        return heard;
    }

    /// <summary>The same for this object and all above it.</summary>
    public bool SendMessageUpwards(string method, object? argument = null)
    {
        var heard = false;
        for (var at = Transform; at != null; at = at.Parent)
            heard |= at.Host.SendMessage(method, argument);
        return heard;
    }

    /// <summary>Finds an object by name or by a path of names; a leading slash means from the top. Hidden ones count only on wish.</summary>
    public static SceneObject? Find(string path, bool includeInactive = false) => World.Find(path, includeInactive);

    public static SceneObject? FindWithTag(string tag) => World.FindWithTag(tag);

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class => World.FindAll<T>(includeInactive);

    /// <summary>Copies an object or template with all below it; without a name it is named like it, with "(Clone)".</summary>
    public static SceneObject Instantiate(SceneObject original, SceneObject? parent = null, string? name = null) =>
        Cloner.Instantiate(original, parent, name);

    private Component Attach(Component component)
    {
        component.Host = this;
        _components.Add(component);
        if (!IsPrototype && ActiveInHierarchy)
            LifeCycle.Activate(component);
        return component;
    }
}
