using System.Reflection;

namespace Dawnmere.Engine;

/// <summary>An object in the scene: a name, a transform, a layer and components.</summary>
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

    /// <summary>Creates a prototype: an object outside of the scene whose components are never activated.</summary>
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

    /// <summary>Keeps the object, with all its children, when another scene is loaded. Only has an effect on root objects.</summary>
    public bool SurvivesSceneChange { get; set; }

    /// <summary>Prototypes are never drawn, updated or found. Scene objects are instantiated from them.</summary>
    public bool IsPrototype { get; internal set; }

    /// <summary>Whether the object itself is switched on, whatever its parents are.</summary>
    public bool ActiveSelf => _active;

    public bool ActiveInHierarchy
    {
        get
        {
            if (IsDestroyed)
                return false;
            for (var current = Transform; current != null; current = current.Parent)
                if (!current.Host._active || current.Host.IsPrototype)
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

    /// <summary>Sets the switch without raising events. For objects under construction.</summary>
    internal void SetActiveQuietly(bool active) => _active = active;

    public T AddComponent<T>() where T : Component, new() => (T)Attach(new T());

    public Component AddComponent(Type type) => Attach((Component)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>Adds a component whose fields are already set, so that its first events see them.</summary>
    public T AddComponent<T>(T component) where T : Component => (T)Attach(component);

    /// <summary>Returns the first component of this class or interface, or null.</summary>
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

    /// <summary>Returns the component of this class. Adds one if there is none.</summary>
    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (IsDestroyed || !includeInactive && !ActiveInHierarchy)
            return null;
        return First(this);

        T? First(SceneObject current)
        {
            if (current.GetComponent<T>() is { } found)
                return found;
            foreach (var child in current.Transform.ChildList)
                if (!child.IsDestroyed && (includeInactive || child.Host._active) && First(child.Host) is { } below)
                    return below;
            return null;
        }
    }

    /// <summary>Returns the components of this class in the tree, parents before children. Inactive objects are only searched on
    /// request.</summary>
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

        void Collect(SceneObject current)
        {
            foreach (var component in current._components)
                if (component is T found && !component.IsDestroyed)
                    into.Add(found);
            foreach (var child in current.Transform.ChildList)
                if (!child.IsDestroyed && (includeInactive || child.Host._active))
                    Collect(child.Host);
        }
    }

    /// <summary>Searches this object and then its parents. Returns null if there is none.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (var current = Transform; current != null; current = current.Parent)
            if (current.Host.GetComponent<T>() is { } found)
                return found;
        return null;
    }

    /// <summary>Calls a method by name on all components that have it. Returns whether there was one.</summary>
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

    /// <summary>Like <see cref="SendMessage"/>, for this object and all its parents.</summary>
    public bool SendMessageUpwards(string method, object? argument = null)
    {
        var heard = false;
        for (var current = Transform; current != null; current = current.Parent)
            heard |= current.Host.SendMessage(method, argument);
        return heard;
    }

    /// <summary>Finds an object by its name or a path of names. A leading slash means that the path starts at a root object. Inactive
    /// objects are only found on request.</summary>
    public static SceneObject? Find(string path, bool includeInactive = false) => World.Find(path, includeInactive);

    public static SceneObject? FindWithTag(string tag) => World.FindWithTag(tag);

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class => World.FindAll<T>(includeInactive);

    /// <summary>Copies an object or prototype with all its children. The default name is that of the original with "(Clone)"
    /// appended.</summary>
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
