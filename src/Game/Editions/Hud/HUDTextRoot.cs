/*
 * Lends labels, images and life bars to other displays and loads title images for them. Take
 * reuses a queued widget or creates one; the Release methods hide a widget, move it under this
 * object and queue it again. Instance builds the object with its own UIPanel below
 * HUDRootPanelMgr. RequestTexture answers from the cache or joins a running download, and
 * LoadImage fills the cache and calls the waiting handlers.
 */
namespace Dawnmere.Game;

/// <summary>Pool of labels, images and bars that follow characters (<see cref="UIFollowTarget"/>). Scripts can use it for displays of their
/// own.</summary>
public sealed class HUDTextRoot : Behaviour
{
    private const int PanelDepth = -90;
    private static readonly Color OutlineColor = UITools.ParseColor("0E0A06").WithAlpha(0.9f);

    private readonly Queue<UILabel> _labelPool = [];
    private readonly Queue<UITexture> _imgPool = [];
    private readonly Queue<UILifeBar> _hpPool = [];

    /// <summary>
    /// Holds only images that loaded, so a name that failed is downloaded again on the next
    /// request.
    /// </summary>
    private readonly Dictionary<string, Texture> _chengHaoTextures = [];
    /// <summary>
    /// Has an entry for a name only while its download is pending; the delegate combines the
    /// waiting callbacks.
    /// </summary>
    private readonly Dictionary<string, Action<string, Texture?>> _chengHaoRequest = [];

    private static HUDTextRoot? _instance;

    /// <summary>Created on first use. Null while there is no interface.</summary>
    public static HUDTextRoot? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
            {
                var sceneObject = new SceneObject("Texts", root.Host) { Layer = root.Host.Layer };
                sceneObject.AddComponent(new UIPanel { depth = PanelDepth });
                _instance = sceneObject.AddComponent<HUDTextRoot>();
            }
            return _instance.OrNull();
        }
    }

    /// <summary>Parent object of the displays.</summary>
    public static SceneObject? go { get => field.OrNull() ?? Instance?.Host; set; }

    /// <summary>Folders of title images and team icons.</summary>
    public static string ChengHaoPath => PathUtils.streamingAssetsPath + "/NetImages/GameRes/Images/Goods/";
    public static string ChengHaoPathTeam => PathUtils.streamingAssetsPath + "/NetImages/GameRes/Images/ChengHaoIcon/";

    /// <summary>
    /// The style is set only when a label is created. A reused label keeps what its last user set,
    /// so callers should set text, size and colour themselves.
    /// </summary>
    public UILabel GetLabel(Transform root) => Take(_labelPool, root, static label =>
        (label.fontSize, label.overflowMethod, label.effectStyle, label.effectColor) = (16, UIOverflow.ResizeFreely, UITextEffect.Outline,
            OutlineColor));

    public UITexture GetImg(Transform root) => Take(_imgPool, root);

    public UILifeBar GetHP(Transform root) => Take(_hpPool, root, static bar =>
        (bar.atlas, bar.foregroundSpriteName, bar.backgroundSpriteName) =
            (CanvasAtlasManager.Instance.GetAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas), NameplateBarStyle.Friendly, "bar_back"));

    public void ReleaseLabel(UILabel label) => Release(_labelPool, label);

    public void ReleaseImg(UITexture imageWidget) => Release(_imgPool, imageWidget);

    public void ReleaseUIProgressBar(UILifeBar bar) => Release(_hpPool, bar);

    /// <summary>Loads an image by file name. The callback gets it at once if it is cached, and null if it does not exist. Parallel requests
    /// for an image share one download.</summary>
    public void RequestTexture(string name, Action<string, Texture?> onTextureLoaded, bool isTeamTittle = false)
    {
        if (_chengHaoTextures.TryGetValue(name, out var cached))
        {
            onTextureLoaded(name, cached);
            return;
        }
        // The callback is stored before the load starts, so it is in place however early the
        // download ends. Two requests for one uncached name give one LoadImage call and two
        // callbacks.
        var isRequested = _chengHaoRequest.TryGetValue(name, out var handlers);
        _chengHaoRequest[name] = handlers + onTextureLoaded;
        if (!isRequested) LoadImage(name);
    }

    private void LoadImage(string name)
    {
        // The file name picks the folder: the two team icons come from ChengHaoPathTeam, other
        // names from ChengHaoPath.
        var path = SafePath.Join((name is "team1.png.lm" or "team2.png.lm" ? ChengHaoPathTeam : ChengHaoPath).TrimEnd('/'), name);
        var loader = new Downloader();
        loader.Completed += (_, result) =>
        {
            // The entry is removed and the texture cached before the handlers run. A handler that
            // asks for the same name again therefore gets the cached image, or starts a new
            // download after a failure.
            _chengHaoRequest.Remove(name, out var handlers);
            if (result.target is Texture texture) _chengHaoTextures[name] = texture;
            else OBDebug.LogError($"Title image not found: {name}");
            handlers?.Invoke(name, result.target as Texture);
        };
        loader.GetResourceByVer(path == null ? "" : PathUtils.GetWWWPath(path));
    }

    private static T Take<T>(Queue<T> pool, Transform root, Action<T>? initialize = null) where T : UIWidget, new()
    {
        if (!pool.TryDequeue(out var pooled))
        {
            var created = UITools.AddChild<T>(root.Host, typeof(T).Name);
            initialize?.Invoke(created);
            return created;
        }
        pooled.Host.SetActive(true);
        pooled.Transform.SetParent(root, keepWorld: false);
        pooled.Transform.LocalPosition = default;
        return pooled;
    }

    /// <summary>
    /// The caller must give a widget back once and drop its reference, because a later Take can
    /// hand it to another owner.
    /// </summary>
    private void Release<T>(Queue<T> pool, T widget) where T : UIWidget
    {
        widget.Host.SetActive(false);
        widget.Transform.SetParent(Transform, keepWorld: false);
        pool.Enqueue(widget);
    }
}
