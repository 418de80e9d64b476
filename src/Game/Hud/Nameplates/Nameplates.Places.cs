using System.Numerics;

namespace Dawnmere.Game;

// Creates, pools and positions the nameplates. They are drawn behind all windows.
public sealed partial class Nameplates
{
    private const string TemplateFolder = "UIResources/Prefabs/UI/Nameplates/";

    /// <summary>In pixels: nameplates whose distances differ by less keep their order, so that names do not jump.</summary>
    private const float OrderMargin = 30;

    private readonly Dictionary<object, Nameplate> _byOwner = [];
    private readonly List<Nameplate> _shown = [];
    private readonly List<Nameplate> _free = [];

    private static Nameplates? _instance;

    /// <summary>Created on first use. Null while there is no interface.</summary>
    public static Nameplates? Instance
    {
        get
        {
            if (!_instance.Exists() && HUDRootPanelMgr.Instance is { } root)
                _instance = new SceneObject("Nameplates", root.Host) { Layer = root.Host.Layer }.AddComponent<Nameplates>();
            return _instance.OrNull();
        }
    }

    /// <summary>The most important nameplate first.</summary>
    public IReadOnlyList<Nameplate> Shown => _shown;

    /// <summary>Returns the nameplate of an owner, or null.</summary>
    public Nameplate? Find(object owner) => _byOwner.GetValueOrDefault(owner);

    /// <summary>Returns the NPC or gate with its name or quest icon at this pixel, or null.</summary>
    public IObject? FindNpcOrGateAt(Vector2 pixel)
    {
        foreach (var plate in _shown)
            if (plate is HUDNpcInfo { Owner: IObject owner } nameplate && nameplate.IsAt(pixel)) return owner;
        return null;
    }

    /// <summary>Returns the nameplate of an owner, and creates it if there is none of this type.</summary>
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

    // Moves the visible nameplates with their owners, and releases those whose owner was destroyed.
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
            if (_shown[i].lookAtCamera is not { IsOnScreen: true } placement)
                continue;
            _shown[i].UpdateLayout();
            placement.ChoosePosition(_shown, i, BatchesUtil.PixelsPerUnit);
            placement.ApplyPosition(Global.UICamera, i);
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

    /// <summary>Insertion sort, which is fast because the order hardly changes between two frames.</summary>
    private void SortPlates()
    {
        for (var i = 1; i < _shown.Count; i++)
        {
            var plate = _shown[i];
            var index = i;
            for (; index > 0 && IsBefore(plate.lookAtCamera!, _shown[index - 1].lookAtCamera!); index--) _shown[index] = _shown[index - 1];
            _shown[index] = plate;
        }

        static bool IsBefore(HUDLookAtCamera one, HUDLookAtCamera other) =>
            one.Weight != other.Weight ? one.Weight > other.Weight : one.Distance < other.Distance - OrderMargin;
    }

    private T? Take<T>() where T : Nameplate
    {
        for (var i = _free.Count - 1; i >= 0; i--)
            if (_free[i] is T pooled)
            {
                _free.RemoveAt(i);
                return pooled;
            }
        if (GameLoader.Instance.LoadAssetSync($"{TemplateFolder}{typeof(T).Name}.prefab") is not SceneObject created)
            return null;
        created.Transform.SetParent(Transform, keepWorld: false);
        return created.GetComponent<T>();
    }
}
