using System.Collections;

namespace UI;

/// <summary>A part of the interface that is more than one widget. What it loads goes when it goes.</summary>
public class BaseComponent : Behaviour
{
    /// <summary>A recycling list hears here what its cell has to tell.</summary>
    [NotSerialized] public WrapContentItemEventHandler? wrapcontentItemEventHandler;

    /// <summary>Whether it was built: what is loaded from then on goes at each exit already.</summary>
    [NotSerialized] public bool mStart;

    private readonly List<AutomaticResetTweenToBeginning> _closeTweens = [];
    private readonly List<BaseComponent> _permanentComponents = [];
    private readonly List<BaseComponent> _loadedComponents = [];
    private readonly List<(SceneObject Thing, bool Stays)> _loadedObjects = [];
    private readonly List<(SceneObject Thing, bool Stays)> _permanentObjects = [];

    protected string mModuleName = "";

    /// <summary>Runs once, when the component is built: the place to find widgets and to add handlers.</summary>
    protected virtual void InitializeComponent()
    {
    }

    /// <summary>Loads "UIResources/NAME.prefab". One that is cached stays when this component goes.</summary>
    public SceneObject? LoadSceneObject(string name, bool cache = false)
    {
        if (GameLoader.Instance.LoadUIFullPathSync(name) is not SceneObject thing)
            return null;
        (mStart ? _loadedObjects : _permanentObjects).Add((thing, cache));
        return thing;
    }

    /// <summary>Loads the template named like the class from "Prefabs/UI".</summary>
    public virtual T? Load<T>() where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/" + typeof(T).Name));

    public virtual T? Load<T>(string folder, string name) where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadUIFullPathSync($"Prefabs/UI/{folder}/{name}"));

    public virtual T? Load<T>(string folder) where T : BaseComponent =>
        TrackComponent<T>(GameLoader.Instance.LoadAssetSync(string.Format(UIData.UI_PRE_MODELE_PATH, folder, typeof(T).Name)));

    /// <summary>Lets go of a component that <see cref="Load{T}()"/> gave, after its closing movement.</summary>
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

    /// <summary>Lets go of what was loaded since it was built.</summary>
    public virtual void OnComponentExit()
    {
        UnloadComponents(_loadedComponents);
        UnloadObjects(_loadedObjects);
    }

    /// <summary>The longest of its closing movements and of those below, in seconds.</summary>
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

    /// <summary>Runs steps, one a frame, and tells the handler when they fail.</summary>
    public FrameCoroutine StartRoutine(IEnumerator routine, Action<Exception>? onError = null) =>
        StartTask(onError == null ? routine : CatchErrors(routine, onError));

    /// <summary>Lets go of the object when this component exits.</summary>
    protected void UnloadOnExit(SceneObject thing) => (mStart ? _loadedObjects : _permanentObjects).Add((thing, false));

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

    /// <summary>Also when its object went with its parent: the bundle still counts it.</summary>
    private static void Unload(BaseComponent component)
    {
        if (component.Exists())
            SafeInvoke.Run(component.OnComponentExit);
        GameLoader.Instance.UnLoad(component.Host);
    }

    private static void UnloadObjects(List<(SceneObject Thing, bool Stays)> things)
    {
        foreach (var (thing, stays) in things)
            if (!stays)
                GameLoader.Instance.UnLoad(thing);
        things.Clear();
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
