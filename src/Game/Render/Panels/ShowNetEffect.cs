using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows an effect in a panel, a few frames after the panel itself.</summary>
public sealed class ShowNetEffect : Behaviour
{
    public enum Type : byte
    {
        Res,    // a UI resource
        Bundle, // an effect bundle
    }

    private const int NotPending = -1;

    [NotSerialized] public Action<SceneObject>? loadFinish;

    public Type m_Type;

    /// <summary>For example "Decoration/fire.awb". The extension is optional.</summary>
    public string m_LoadPath = "";

    /// <summary>Name of the effect in its bundle. "" if it is the name of the file.</summary>
    public string m_BundleName = "";

    /// <summary>In frames.</summary>
    public int m_Delay = 3;

    /// <summary>Whether the effect is drawn between the widgets and clipped to the panel.</summary>
    public bool m_AutoKyWidget;

    /// <summary>The widget that the effect is in front of or behind.</summary>
    public UIWidget? m_Target;

    public KyUIRendererQueue m_Queue = KyUIRendererQueue.Overlay;

    public bool IsForceRefresh;

    /// <summary>Whether to use <see cref="localPos"/> instead of the centre.</summary>
    public bool SetPos;

    public Vector3 localPos;

    /// <summary>Frames until the effect is loaded. Negative if none is pending.</summary>
    [NotSerialized] public int countdown = NotPending;

    /// <summary>Whether the effect was requested and has not failed.</summary>
    [NotSerialized] public bool IsLoad;

    private ChildResLoader? _resLoader;

    public void SetLoadPath(string loadPath) => m_LoadPath = loadPath;

    /// <summary>Loads the effect again in the next frame.</summary>
    public void ReLoad() => countdown = 0;

    public void Load()
    {
        ClearHierarchy();
        if (m_LoadPath.Length == 0)
            return;
        if (m_Type == Type.Res)
            ShowEffect(EngineUtils.UIResources(m_LoadPath, false));
        else
            _resLoader = EngineUtils.LoadChildRes(AssetName, m_LoadPath.Replace(".awb", "", StringComparison.Ordinal), Host, Vector3.Zero,
                CacheType.NotCache, 1, -1, OnLoadFinish, false);
    }

    /// <summary>Loads the effect at once, without sharing its bundle with other effects.</summary>
    public void LoadNoPlaying()
    {
        if (m_Type == Type.Res || m_LoadPath.Length == 0)
        {
            Load();
            return;
        }
        ClearHierarchy();
        var bundle = Bundle.Open($"{Device.StreamingAssetsPath}/{Path.ChangeExtension(m_LoadPath, ".awb")}");
        ShowEffect(bundle?.Load<SceneObject>(AssetName));
        bundle?.Unload(withLoadedAssets: false);
    }

    public void ClearHierarchy()
    {
        _resLoader?.Stop();
        for (var i = Transform.ChildCount - 1; i >= 0; i--)
            DestroyNow(Transform.GetChild(i).Host);
    }

    public void AddRenderWidget(UIWidget? target, KyUIRendererQueue queue)
    {
        foreach (var renderer in Host.GetComponentsInChildren<Renderer>())
        {
            var mark = renderer.Host.GetOrAddComponent<KyUIRendererWidget>();
            mark.queue = queue;
            mark.backWidget = target;
            mark.IsForceRefresh = IsForceRefresh;
        }
    }

    public void OnLoadFinish(ChildResLoaderData data, SceneObject? effect)
    {
        if (!effect.Exists())
        {
            OBDebug.Log($"Effect not found: {m_LoadPath}");
            IsLoad = false;
            return;
        }
        if (m_AutoKyWidget)
            AddRenderWidget(m_Target, m_Queue);
        if (SetPos)
            effect.Transform.LocalPosition = localPos;
        loadFinish?.Invoke(effect);
    }

    protected override void OnEnabled()
    {
        if (!IsLoad)
            (IsLoad, countdown) = (true, m_Delay);
    }

    protected override void OnUpdate()
    {
        if (countdown < 0)
            return;
        if (countdown-- == 0)
            Load();
    }

    protected override void OnDestroyed() => _resLoader?.Stop();

    private string AssetName => m_BundleName.Length > 0 ? m_BundleName : Path.GetFileNameWithoutExtension(m_LoadPath).ToLowerInvariant();

    private void ShowEffect(SceneObject? template)
    {
        var effect = template.Exists() ? SceneObject.Instantiate(template, Host) : null;
        if (effect != null)
            EngineUtils.ReplaceLayerInChildren(effect, Host.Layer);
        OnLoadFinish(new ChildResLoaderData(), effect);
    }
}
