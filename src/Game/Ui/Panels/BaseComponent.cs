using System.Collections;

namespace UI;

/// <summary>A UI component that consists of several widgets. What it has loaded is unloaded together with it.</summary>
public partial class BaseComponent : Behaviour
{
    /// <summary>Set by a recycling list to receive the events of its cells.</summary>
    [NotSerialized] public WrapContentItemEventHandler? wrapcontentItemEventHandler;

    /// <summary>Whether <see cref="InitializeComponent"/> has run. Objects loaded later are unloaded at each exit, earlier ones only when
    /// the component is destroyed.</summary>
    [NotSerialized] public bool mStart;

    private readonly List<AutomaticResetTweenToBeginning> _closeTweens = [];
    private readonly List<BaseComponent> _permanentComponents = [];
    private readonly List<BaseComponent> _loadedComponents = [];
    private readonly List<(SceneObject Loaded, bool IsCached)> _loadedObjects = [];
    private readonly List<(SceneObject Loaded, bool IsCached)> _permanentObjects = [];

    protected string mModuleName = "";

    /// <summary>Called once when the component is created. Override it to find widgets and add handlers.</summary>
    protected virtual void InitializeComponent()
    {
    }

    /// <summary>Loads "UIResources/NAME.prefab". Cached objects are not unloaded together with this component.</summary>
    public SceneObject? LoadSceneObject(string name, bool cache = false)
    {
        if (GameLoader.Instance.LoadUIFullPathSync(name) is not SceneObject sceneObject)
            return null;
        (mStart ? _loadedObjects : _permanentObjects).Add((sceneObject, cache));
        return sceneObject;
    }

    /// <summary>Loads the template with the name of the class from "Prefabs/UI".</summary>
    public virtual T? Load<T>() where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/" + typeof(T).Name));

    public virtual T? Load<T>(string folder, string name) where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadUIFullPathSync($"Prefabs/UI/{folder}/{name}"));

    public virtual T? Load<T>(string folder) where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadAssetSync(string.Format(UIData.UI_PRE_MODELE_PATH, folder, typeof(T).Name)));

    /// <summary>Unloads a component that was loaded by <see cref="Load{T}()"/>, after its closing animation.</summary>
    public virtual void UnLoadComponent(BaseComponent component)
    {
        if (!_loadedComponents.Remove(component) && !_permanentComponents.Remove(component))
            return;
        var wait = component._closeTweens.Count > 0 ? component.GetAnimationTime() : 0;
        if (wait > 0)
            Matrix.TaskManager.DelayTime(() => Unload(component), wait);
        else
            Unload(component);
    }

    /// <summary>Unloads everything that was loaded after <see cref="InitializeComponent"/>.</summary>
    public virtual void OnComponentExit()
    {
        UnloadComponents(_loadedComponents);
        UnloadObjects(_loadedObjects);
    }

    /// <summary>Returns the length of the longest closing animation of this component and its children, in seconds.</summary>
    public float GetAnimationTime()
    {
        var longest = 0f;
        foreach (var tween in _closeTweens)
            if (tween.Exists())
                longest = MathF.Max(longest, tween.PlayCloseTween());
        foreach (var component in _loadedComponents)
            if (component.Exists())
                longest = MathF.Max(longest, component.GetAnimationTime());
        return longest;
    }

    /// <summary>Starts a coroutine. If it throws, the error handler is called.</summary>
    public FrameCoroutine StartRoutine(IEnumerator routine, Action<Exception>? onError = null) =>
        StartTask(onError == null ? routine : CatchErrors(routine, onError));

    /// <summary>Unloads the object together with this component.</summary>
    protected void UnloadOnExit(SceneObject sceneObject) => (mStart ? _loadedObjects : _permanentObjects).Add((sceneObject, false));

    protected bool HasCloseTweens => _closeTweens.Count > 0;

    protected void AddCloseTween(AutomaticResetTweenToBeginning tween) => _closeTweens.Add(tween);

    protected override void OnCreated()
    {
        InitializeComponent();
        mStart = true;
    }

    protected override void OnDestroyed()
    {
        UnloadComponents(_permanentComponents);
        UnloadComponents(_loadedComponents);
        UnloadObjects(_loadedObjects);
        UnloadObjects(_permanentObjects);
    }

    private T? TrackComponent<T>(EngineObject? loaded) where T : BaseComponent
    {
        if ((loaded as SceneObject)?.GetComponent<T>() is not { } component)
        {
            GameLoader.Instance.UnLoad(loaded);
            return null;
        }
        (mStart ? _loadedComponents : _permanentComponents).Add(component);
        return component;
    }

    private static void UnloadComponents(List<BaseComponent> components)
    {
        foreach (var component in components.ToArray())
            Unload(component);
        components.Clear();
    }

    /// <summary>Unloads a component, even if its object was already destroyed with its parent, because its bundle still counts it as
    /// used.</summary>
    private static void Unload(BaseComponent component)
    {
        if (component.Exists())
            SafeInvoke.Run(component.OnComponentExit);
        GameLoader.Instance.UnLoad(component.Host);
    }

    private static void UnloadObjects(List<(SceneObject Loaded, bool IsCached)> objects)
    {
        foreach (var (sceneObject, isCached) in objects)
            if (!isCached)
                GameLoader.Instance.UnLoad(sceneObject);
        objects.Clear();
    }

    private static IEnumerator CatchErrors(IEnumerator routine, Action<Exception> onError)
    {
        while (true)
        {
            try
            {
                if (!routine.MoveNext())
                    yield break;
            }
            catch (Exception error)
            {
                onError(error);
                yield break;
            }
            yield return routine.Current;
        }
    }
}
