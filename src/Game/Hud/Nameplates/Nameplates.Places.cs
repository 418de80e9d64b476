namespace Dawnmere.Game;

// The plates themselves, each by whom it belongs to. They lie behind the windows, make room for each other, and are used again and again.
public sealed partial class Nameplates
{
    private const string TemplateFolder = "UIResources/Prefabs/UI/Nameplates/";

    /// <summary>In pixels: two of about the same distance keep their order, so that names do not jump.</summary>
    private const float OrderMargin = 30;

    private readonly Dictionary<object, Nameplate> _byOwner = [];
    private readonly List<Nameplate> _shown = [];
    private readonly List<Nameplate> _free = [];

    private static Nameplates? _instance;

    /// <summary>Comes with the first plate; null while there is no interface.</summary>
    public static Nameplates? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
                _instance = new SceneObject("Nameplates", root.Host) { Layer = root.Host.Layer }.AddComponent<Nameplates>();
            return _instance.OrNull();
        }
    }

    /// <summary>The most important first.</summary>
    public IReadOnlyList<Nameplate> Shown => _shown;

    /// <summary>The plate that somebody has already.</summary>
    public Nameplate? Find(object owner) => _byOwner.GetValueOrDefault(owner);

    /// <summary>The plate of somebody: the one he has, or a new one.</summary>
    public T? Get<T>(object owner, Transform anchor, float height) where T : Nameplate
    {
        if (Find(owner) is not T plate)
        {
            Release(owner);
            if (Take<T>() is not { } taken)
                return null;
            (plate = taken).Owner = owner;
            _byOwner[owner] = plate;
            _shown.Add(plate);
        }
        plate.lookAtCamera!.Anchor = anchor;
        plate.lookAtCamera.baseHeight = height;
        return plate;
    }

    public void Release(object owner)
    {
        if (!_byOwner.Remove(owner, out var plate))
            return;
        _shown.Remove(plate);
        plate.Reset();
        plate.Host.SetActive(false);
        _free.Add(plate);
    }

    /// <summary>Somebody may have gone without a word: his plate goes too.</summary>
    protected override void OnLateUpdate()
    {
        if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
            return;
        for (var i = _shown.Count - 1; i >= 0; i--)
            if (_shown[i].lookAtCamera!.Anchor.Exists())
            {
                _shown[i].lookAtCamera!.UpdateHeadPosition(Global.MainCamera);
                _shown[i].PlaceEffects();
            }
            else Release(_shown[i].Owner!);
        SortPlates();
        NameplateObstacle.UpdateAll(Global.UICamera);
        for (var i = 0; i < _shown.Count; i++)
        {
            if (_shown[i].lookAtCamera is not { IsOnScreen: true } place)
                continue;
            _shown[i].UpdateLayout();
            place.ChoosePosition(_shown, i, BatchesUtil.PixelsPerUnit);
            place.ApplyPosition(Global.UICamera, i);
            _shown[i].Animate();
        }
    }

    protected override void OnCreated() => Global.LanguageChanged += UpdateAllContents;

    protected override void OnDestroyed()
    {
        Global.LanguageChanged -= UpdateAllContents;
        foreach (var plate in _shown.Concat(_free))
        {
            plate.Reset();
            GameLoader.Instance.UnLoad(plate.Host);
        }
    }

    /// <summary>There is little to do: the order was right a frame ago.</summary>
    private void SortPlates()
    {
        for (var i = 1; i < _shown.Count; i++)
        {
            var plate = _shown[i];
            var at = i;
            for (; at > 0 && IsBefore(plate.lookAtCamera!, _shown[at - 1].lookAtCamera!); at--) _shown[at] = _shown[at - 1];
            _shown[at] = plate;
        }

        static bool IsBefore(HUDLookAtCamera one, HUDLookAtCamera other) =>
            one.Weight != other.Weight ? one.Weight > other.Weight : one.Distance < other.Distance - OrderMargin;
    }

    private T? Take<T>() where T : Nameplate
    {
        for (var i = _free.Count - 1; i >= 0; i--)
            if (_free[i] is T free)
            {
                _free.RemoveAt(i);
                return free;
            }
        if (GameLoader.Instance.LoadAssetSync($"{TemplateFolder}{typeof(T).Name}.prefab") is not SceneObject made)
            return null;
        made.Transform.SetParent(Transform, keepWorld: false);
        return made.GetComponent<T>();
    }
}
