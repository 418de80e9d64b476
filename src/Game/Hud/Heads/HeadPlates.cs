namespace Dawnmere.Game;

/// <summary>All plates over heads, each by whom it belongs to. They lie behind the windows and are used again and again.</summary>
public sealed class HeadPlates : Behaviour
{
    private const string Template = "UIResources/Prefabs/UI/Heads/HeadPlate.prefab";
    private const int Behind = -100;

    private readonly Dictionary<object, HeadPlate> _shown = [];
    private readonly Stack<HeadPlate> _free = [];

    private static HeadPlates? _instance;

    /// <summary>Comes with the first plate; null while there is no interface.</summary>
    public static HeadPlates? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
            {
                var thing = new SceneObject("Heads", root.Host) { Layer = root.Host.Layer };
                thing.AddComponent(new UIPanel { depth = Behind });
                _instance = thing.AddComponent<HeadPlates>();
            }
            return _instance.OrNull();
        }
    }

    /// <summary>The plate that somebody has already.</summary>
    public HeadPlate? Find(object owner) => _shown.GetValueOrDefault(owner);

    /// <summary>The plate of somebody: the one he has, or a new one.</summary>
    public HeadPlate? Get(object owner, Transform anchor, float height)
    {
        if (!_shown.TryGetValue(owner, out var plate) && (plate = Take()) != null)
            _shown[owner] = plate;
        if (plate != null)
            (plate.Anchor, plate.Height) = (anchor, height);
        return plate;
    }

    public void Release(object owner)
    {
        if (!_shown.Remove(owner, out var plate))
            return;
        plate.Forget();
        plate.Host.SetActive(false);
        _free.Push(plate);
    }

    /// <summary>Somebody may have gone without a word: his plate goes too.</summary>
    protected override void OnLateUpdate()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        List<object>? gone = null;
        foreach (var (owner, plate) in _shown)
            if (plate.Anchor.Exists())
                plate.Follow(Global.MainCamera, Global.UICamera);
            else
                (gone ??= []).Add(owner);
        gone?.ForEach(Release);
    }

    protected override void OnDestroyed()
    {
        foreach (var plate in _shown.Values.Concat(_free))
            GameLoader.Instance.UnLoad(plate.Host);
    }

    private HeadPlate? Take()
    {
        if (_free.TryPop(out var free))
            return free;
        if (GameLoader.Instance.LoadAssetSync(Template) is not SceneObject made)
            return null;
        made.Transform.SetParent(Transform, keepWorld: false);
        return made.GetComponent<HeadPlate>();
    }
}
