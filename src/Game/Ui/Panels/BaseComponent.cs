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
    private readonly List<BaseComponent> _builtIn = [];
    private readonly List<BaseComponent> _loaded = [];
    private readonly List<(SceneObject Thing, bool Stays)> _things = [];
    private readonly List<(SceneObject Thing, bool Stays)> _builtThings = [];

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
        (mStart ? _things : _builtThings).Add((thing, cache));
        return thing;
    }

    /// <summary>Loads the template named like the class from "Prefabs/UI".</summary>
    public virtual T? Load<T>() where T : BaseComponent =>
        Keep<T>(GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/" + typeof(T).Name));

    public virtual T? Load<T>(string folder, string name) where T : BaseComponent =>
        Keep<T>(GameLoader.Instance.LoadUIFullPathSync($"Prefabs/UI/{folder}/{name}"));

    public virtual T? Load<T>(string folder) where T : BaseComponent =>
        Keep<T>(GameLoader.Instance.LoadAssetSync(string.Format(UIData.UI_PRE_MODELE_PATH, folder, typeof(T).Name)));

    /// <summary>Lets go of a component that <see cref="Load{T}()"/> gave, after its closing movement.</summary>
    public virtual void UnLoadComponent(BaseComponent component)
    {
        if (!_loaded.Remove(component) && !_builtIn.Remove(component))
            return;
        var wait = component._closeTweens.Count > 0 ? component.GetAnimationTime() : 0;
        if (wait > 0)
            Matrix.TaskManager.DelayTime(() => Release(component), wait);
        else
            Release(component);
    }

    /// <summary>Lets go of what was loaded since it was built.</summary>
    public virtual void OnComponentExit()
    {
        ReleaseAll(_loaded);
        ReleaseThings(_things);
    }

    /// <summary>The longest of its closing movements and of those below, in seconds.</summary>
    public float GetAnimationTime()
    {
        var longest = 0f;
        foreach (var tween in _closeTweens)
            if (tween.Exists())
                longest = MathF.Max(longest, tween.PlayCloseTween());
        foreach (var component in _loaded)
            if (component.Exists())
                longest = MathF.Max(longest, component.GetAnimationTime());
        return longest;
    }

    /// <summary>Runs steps, one a frame, and tells the handler when they fail.</summary>
    public FrameCoroutine StartRoutine(IEnumerator routine, Action<Exception>? onError = null) =>
        StartTask(onError == null ? routine : Watch(routine, onError));

    /// <summary>Lets go of the object when this component exits.</summary>
    protected void KeepUntilExit(SceneObject thing) => (mStart ? _things : _builtThings).Add((thing, false));

    protected bool HasCloseTweens => _closeTweens.Count > 0;

    protected void AddCloseTween(AutomaticResetTweenToBeginning tween) => _closeTweens.Add(tween);

    protected override void OnCreated()
    {
        InitializeComponent();
        mStart = true;
    }

    protected override void OnDestroyed()
    {
        ReleaseAll(_builtIn);
        ReleaseAll(_loaded);
        ReleaseThings(_things);
        ReleaseThings(_builtThings);
    }

    private T? Keep<T>(EngineObject? loaded) where T : BaseComponent
    {
        if ((loaded as SceneObject)?.GetComponent<T>() is not { } component)
        {
            GameLoader.Instance.UnLoad(loaded);
            return null;
        }
        (mStart ? _loaded : _builtIn).Add(component);
        return component;
    }

    private static void ReleaseAll(List<BaseComponent> components)
    {
        foreach (var component in components.ToArray())
            Release(component);
        components.Clear();
    }

    /// <summary>Also when its object went with its parent: the bundle still counts it.</summary>
    private static void Release(BaseComponent component)
    {
        if (component.Exists())
            SafeInvoke.Run(component.OnComponentExit);
        GameLoader.Instance.UnLoad(component.Host);
    }

    private static void ReleaseThings(List<(SceneObject Thing, bool Stays)> things)
    {
        foreach (var (thing, stays) in things)
            if (!stays)
                GameLoader.Instance.UnLoad(thing);
        things.Clear();
    }

    private static IEnumerator Watch(IEnumerator routine, Action<Exception> onError)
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
