using System.Collections;

namespace Dawnmere.Game;

/// <summary>One animation of the interface: frames of an atlas, or a template that moves by itself. It may give back what it
/// needs while it is hidden for long.</summary>
public class CAnimation : BaseComponent
{
    public enum CAnimationTypes { None, SpriteAnimation, EngineAnimation, EngineAnimator, Other }

    private const int UnloadCheckInterval = 10;

    public UISpriteAnimation? _Anim;
    public UISprite? _Sprite;

    /// <summary>What is animated: the own object, or a copy of the template.</summary>
    public SceneObject? ContentNode;

    /// <summary>Asked to give back what an animation of another kind needs.</summary>
    [NotSerialized] public EventHandler? TimeOutHandler;
    public CAnimationTypes AnimationType;
    public bool AutoUnload;

    /// <summary>The atlas of the frames, or the name of the template.</summary>
    public string AtlasName = "";

    /// <summary>Seconds that it may stay hidden before it lets go.</summary>
    public int KeepIfHide = 15;

    private float _hiddenSeconds;

    /// <summary>What the content is a copy of, on loan from its bundle.</summary>
    private SceneObject? _template;

    /// <summary>The atlas that was given back, for one that belongs to the panel's own bundle and cannot be loaded by name.</summary>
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

    /// <summary>Makes an animation from its template in place of an older one; null when the template has none.</summary>
    public static CAnimation? Attach(SceneObject parent, CAnimation? old, string name)
    {
        if (old.Exists())
            UITools.Destroy(old.Host);
        if (EngineUtils.NEW<CAnimation>(name, false) is not { } made)
            return null;
        EngineUtils.AddChild(parent, made.Host, takeOldTransform: true);
        return made;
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

    /// <summary>Shows a picture of an atlas, which goes by its name or by its whole path.</summary>
    public void SetSprite(string atlas, string name)
    {
        if (!_Sprite.Exists())
            return;
        _Sprite.atlas = EngineUtils.LoadAtlas(atlas.StartsWith("Prefabs/", StringComparison.Ordinal)
            ? atlas : Global.GetPrefabString(atlas, true)) ??
            (atlas == _unloadedAtlas.OrNull()?.Name ? _unloadedAtlas : null);
        _Sprite.spriteName = name;
    }

    public void Reset() => _Anim.OrNull()?.ResetToBeginning();

    /// <summary>Hides it after so many seconds.</summary>
    public void SetAutoHide(float seconds) => StartTask(HideAfter(seconds));

    /// <summary>Every ten seconds, also while it is hidden.</summary>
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
