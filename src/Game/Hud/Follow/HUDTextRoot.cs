namespace Dawnmere.Game;

/// <summary>Where scripts hang labels, pictures and bars of their own that follow heads (<see cref="UIFollowTarget"/>). What is given
/// back is used again.</summary>
public sealed class HUDTextRoot : Behaviour
{
    private const int PanelDepth = -90;
    private static readonly Color OutlineColor = UITools.ParseColor("0E0A06").WithAlpha(0.9f);

    private readonly Queue<UILabel> _labelPool = [];
    private readonly Queue<UITexture> _imgPool = [];
    private readonly Queue<UILifeBar> _hpPool = [];

    private readonly Dictionary<string, Texture> _chengHaoTextures = [];
    private readonly Dictionary<string, Action<string, Texture?>> _chengHaoRequest = [];

    private static HUDTextRoot? _instance;

    /// <summary>Comes with the first one who asks; null while there is no interface.</summary>
    public static HUDTextRoot? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
            {
                var thing = new SceneObject("Texts", root.Host) { Layer = root.Host.Layer };
                thing.AddComponent(new UIPanel { depth = PanelDepth });
                _instance = thing.AddComponent<HUDTextRoot>();
            }
            return _instance.OrNull();
        }
    }

    /// <summary>The object below which displays stand.</summary>
    public static SceneObject? go { get => field.OrNull() ?? Instance?.Host; set; }

    /// <summary>The folders of titles and of signs of teams.</summary>
    public static string ChengHaoPath => PathUtils.streamingAssetsPath + "/NetImages/GameRes/Images/Goods/";
    public static string ChengHaoPathTeam => PathUtils.streamingAssetsPath + "/NetImages/GameRes/Images/ChengHaoIcon/";

    public UILabel GetLabel(Transform root) => Take(_labelPool, root, static label =>
        (label.fontSize, label.overflowMethod, label.effectStyle, label.effectColor) = (16, UIOverflow.ResizeFreely, UITextEffect.Outline,
            OutlineColor));

    public UITexture GetImg(Transform root) => Take(_imgPool, root);

    public UILifeBar GetHP(Transform root) => Take(_hpPool, root, static bar =>
        (bar.atlas, bar.foregroundSpriteName, bar.backgroundSpriteName) =
            (CanvasAtlasManager.Instance.GetAtlas(CanvasAtlasManager.Sprite_HeadBoxAtlas), NameplateBarStyle.Friendly, "bar_back"));

    public void ReleaseLabel(UILabel label) => Release(_labelPool, label);

    public void ReleaseImg(UITexture picture) => Release(_imgPool, picture);

    public void ReleaseUIProgressBar(UILifeBar bar) => Release(_hpPool, bar);

    /// <summary>Hands over a picture by the name of its file, at once if it is known; null when there is none. It is fetched once, however many ask.</summary>
    public void RequestTexture(string name, Action<string, Texture?> onTextureLoaded, bool isTeamTittle = false)
    {
        if (_chengHaoTextures.TryGetValue(name, out var known))
        {
            onTextureLoaded(name, known);
            return;
        }
        var isAsked = _chengHaoRequest.TryGetValue(name, out var waiting);
        _chengHaoRequest[name] = waiting + onTextureLoaded;
        if (!isAsked) LoadImage(name);
    }

    private void LoadImage(string name)
    {
        var path = SafePath.Join((name is "team1.png.lm" or "team2.png.lm" ? ChengHaoPathTeam : ChengHaoPath).TrimEnd('/'), name);
        var loader = new Downloader();
        loader.Completed += (_, result) =>
        {
            _chengHaoRequest.Remove(name, out var waiting);
            if (result.target is Texture picture) _chengHaoTextures[name] = picture;
            else OBDebug.LogError("there is no picture ", name);
            waiting?.Invoke(name, result.target as Texture);
        };
        loader.GetResourceByVer(path == null ? "" : PathUtils.GetWWWPath(path));
    }

    private static T Take<T>(Queue<T> pool, Transform root, Action<T>? dress = null) where T : UIWidget, new()
    {
        if (!pool.TryDequeue(out var free))
        {
            var made = UITools.AddChild<T>(root.Host, typeof(T).Name);
            dress?.Invoke(made);
            return made;
        }
        free.Host.SetActive(true);
        free.Transform.SetParent(root, keepWorld: false);
        free.Transform.LocalPosition = default;
        return free;
    }

    private void Release<T>(Queue<T> pool, T widget) where T : UIWidget
    {
        widget.Host.SetActive(false);
        widget.Transform.SetParent(Transform, keepWorld: false);
        pool.Enqueue(widget);
    }
}
