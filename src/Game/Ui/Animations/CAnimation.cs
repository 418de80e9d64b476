using System.Collections;

namespace Dawnmere.Game;

/// <summary>A UI animation: sprite frames from an atlas, or a template that animates itself. With <see cref="AutoUnload"/> it frees its
/// content after being hidden for a while.</summary>
public class CAnimation : BaseComponent
{
    public enum CAnimationTypes { None, SpriteAnimation, EngineAnimation, EngineAnimator, Other }

    private const int UnloadCheckInterval = 10;

    public UISpriteAnimation? _Anim;
    public UISprite? _Sprite;

    /// <summary>The animated object: this object, or a copy of the template.</summary>
    public SceneObject? ContentNode;

    /// <summary>Called to unload content that is neither sprites nor a template.</summary>
    [NotSerialized] public EventHandler? TimeOutHandler;
    public CAnimationTypes AnimationType;
    public bool AutoUnload;

    /// <summary>Name of the atlas or of the template.</summary>
    public string AtlasName = "";

    /// <summary>Seconds that the animation may stay hidden before its content is unloaded.</summary>
    public int KeepIfHide = 15;

    private float _hiddenSeconds;

    /// <summary>The loaded template that the content is a copy of.</summary>
    private SceneObject? _template;

    /// <summary>The atlas of the unloaded sprite. It is kept, because an atlas from the panel's own bundle cannot be loaded again by its
    /// name.</summary>
    private UIAtlas? _unloadedAtlas;

    public ClipPlayer[] _Animations { get; private set; } = [];

    public Animator[] _Animators { get; private set; } = [];

    public bool Loop
    {
        get => _Anim.OrNull()?.loop == true;
        set
        {
            if (_Anim.Exists())
                _Anim.loop = value;
        }
    }

    public int FrameRate
    {
        set
        {
            if (_Anim.Exists())
                _Anim.framesPerSecond = value;
        }
    }

    /// <summary>Creates an animation from a template and destroys the old one. Returns null if there is no such template.</summary>
    public static CAnimation? Attach(SceneObject parent, CAnimation? old, string name)
    {
        if (old.Exists())
            UITools.Destroy(old.Host);
        if (EngineUtils.NEW<CAnimation>(name, false) is not { } animation)
            return null;
        EngineUtils.AddChild(parent, animation.Host, takeOldTransform: true);
        return animation;
    }

    public void ReloadContent()
    {
        switch (AnimationType)
        {
            case CAnimationTypes.SpriteAnimation:
                ContentNode = ContentNode.OrNull() ?? Host;
                _Anim = _Anim.OrNull() ?? GetComponentInChildren<UISpriteAnimation>();
                _Sprite = _Sprite.OrNull() ?? GetComponentInChildren<UISprite>();
                if (_Sprite.Exists() && AtlasName.Length == 0)
                    AtlasName = _Sprite.atlas.OrNull()?.Name ?? "";
                else if (_Sprite.Exists() && !_Sprite.atlas.Exists())
                    SetSprite(AtlasName, _Sprite.spriteName);
                break;
            case CAnimationTypes.EngineAnimation or CAnimationTypes.EngineAnimator:
                if (!ContentNode.Exists())
                {
                    ContentNode = SpawnManager.Instantiate(_template = EngineUtils.UIResources(AtlasName, false));
                    EngineUtils.AddChild(Host, ContentNode, takeOldTransform: false);
                }
                _Animations = [.. Host.GetComponentsInChildren<ClipPlayer>(includeInactive: true)];
                _Animators = [.. Host.GetComponentsInChildren<Animator>(includeInactive: true)];
                break;
        }
    }

    public void UnloadContent()
    {
        switch (AnimationType)
        {
            case CAnimationTypes.SpriteAnimation:
                ContentNode = null;
                if (_Sprite.Exists())
                    (_unloadedAtlas, _Sprite.atlas) = (_Sprite.atlas, null);
                break;
            case CAnimationTypes.EngineAnimation or CAnimationTypes.EngineAnimator:
                Destroy(ContentNode);
                GameLoader.Instance.UnLoad(_template);
                ContentNode = null;
                _template = null;
                _Animations = [];
                _Animators = [];
                break;
            default:
                TimeOutHandler?.Invoke(this, EventArgs.Empty);
                break;
        }
    }

    /// <summary>Shows a sprite of an atlas. The atlas is given by its name or by its full path.</summary>
    public void SetSprite(string atlas, string name)
    {
        if (!_Sprite.Exists())
            return;
        var path = atlas.StartsWith("Prefabs/", StringComparison.Ordinal) ? atlas : Global.GetPrefabString(atlas, true);
        var fallback = atlas == _unloadedAtlas.OrNull()?.Name ? _unloadedAtlas : null;
        _Sprite.atlas = EngineUtils.LoadAtlas(path) ?? fallback;
        _Sprite.spriteName = name;
    }

    public void Reset() => _Anim.OrNull()?.ResetToBeginning();

    /// <summary>Hides the animation after this many seconds.</summary>
    public void SetAutoHide(float seconds) => StartTask(HideAfter(seconds));

    /// <summary>Unloads the content after the animation was hidden for a while. Called every 10 s, also while it is hidden.</summary>
    public void TickProc()
    {
        if (!AutoUnload || Host.ActiveInHierarchy)
            return;
        if (_hiddenSeconds < KeepIfHide)
        {
            _hiddenSeconds += UnloadCheckInterval;
            return;
        }
        _hiddenSeconds = 0;
        UnloadContent();
    }

    protected override void InitializeComponent()
    {
        if (AutoUnload)
            ReloadContent();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        if (!AutoUnload || AtlasName.Length == 0)
            return;
        _hiddenSeconds = 0;
        if (!IsCallPending(TickProc))
            CallRepeating(TickProc, 0, UnloadCheckInterval);
        if (!ContentNode.Exists())
            ReloadContent();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        GameLoader.Instance.UnLoad(_template);
        _template = null;
    }

    private IEnumerator HideAfter(float seconds)
    {
        yield return new WaitForSeconds(seconds);
        Host.SetActive(false);
    }
}
