namespace UI;

/// <summary>Drawing order of an open window. Later windows are in front.</summary>
public readonly record struct DepthData(int depth, int z, IPanel ui);

/// <summary>The open panels of one layer. It creates panels and their windows, sets their depth, and caches closed ones.</summary>
public sealed partial class PanelStack(UIDataSetting setting, int startDepth, int startZ, SceneObject root)
{
    /// <summary>Trigger number of "panel opened" in the tutorial.</summary>
    private const int PanelOpenedTrigger = 17;

    private readonly Dictionary<int, ILogic> _logics = [];
    private readonly Dictionary<int, Queue<IPanel>> _cache = [];
    private readonly List<DepthData> _depths = [];
    private int _depthStep;
    private int _zStep;

    private static UIManager Manager => UIManager.Instance;

    public List<DepthData> Depths => _depths;

    /// <summary>Opens a panel, optionally with a blurred screenshot behind it. Returns null if it could not be opened; the screenshot is
    /// then released.</summary>
    public IPanel? OpenUI(RenderTexture? blurred, int id, object?[] args)
    {
        if (!setting.TryGetUIData(id, out var data))
        {
            OBDebug.LogError($"Cannot open panel {id}: it is not registered");
            Manager.ReleaseBlurSceneBackground(blurred);
            return null;
        }
        if (!_logics.TryGetValue(id, out var logic))
            _logics[id] = logic = (ILogic)Activator.CreateInstance(data.logicType)!;
        if (data.Has(UIData.UI_MASK_EVENT_3DUI))
            UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
        var cachedPanel = TakeCached(data, id);
        if (cachedPanel == null && data.Has(UIData.UI_MASK_SINGLE) && logic.GetCurrentPanel() is { } open)
        {
            Manager.ReleaseBlurSceneBackground(blurred);
            NotifyTutorial(data);
            return open;
        }
        var panel = cachedPanel ?? LoadPanel(data);
        // The panel may have been closed while it was loading.
        if (panel != null && _logics.GetValueOrDefault(id) != logic)
        {
            GameLoader.Instance.UnLoad(panel.GetObj());
            panel = null;
        }
        if (panel == null)
        {
            CancelOpening(blurred, id, data);
            return null;
        }
        if (cachedPanel == null)
            AddWindow(blurred, panel, panel.GetObj(), data);
        else
            ShowWindow(blurred, cachedPanel);
        AddPanel(id, args, data, panel, logic);
        // The panel may have closed itself in Enter.
        if (!logic.GetPanels().Contains(panel))
            return null;
        if (data.Has(UIData.UI_MASK_FULLSCREEN))
            Manager.Suppression.Cover(panel);
        Manager.Suppression.Refresh();
        NotifyTutorial(data);
        return panel;
    }

    private static void CancelOpening(RenderTexture? blurred, int id, UIData data)
    {
        Manager.ReleaseBlurSceneBackground(blurred);
        if (data.Has(UIData.UI_MASK_EVENT_3DUI))
            UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, true);
        Manager.RemoveRequest(id);
    }

    /// <summary>Calls the action with the latest open panel of this number. Returns false if none is open.</summary>
    public bool Execute<T>(int id, Action<T?>? action) where T : class
    {
        if (_logics.GetValueOrDefault(id)?.GetCurrentPanel() is not { } panel)
            return false;
        action?.Invoke(panel as T);
        return true;
    }

    public bool HotFixExecute<T>(int id, Action<T?>? action) where T : class => Execute(id, action);

    public T? GetPanel<T>(int id) where T : class => _logics.GetValueOrDefault(id)?.GetCurrentPanel() as T;

    private IPanel? TakeCached(UIData data, int id)
    {
        if (!data.Has(UIData.UI_MASK_CACHE) || !_cache.TryGetValue(id, out var cachedPanels))
            return null;
        while (cachedPanels.TryDequeue(out var panel))
            if (panel.GetObj().Exists() && panel.GetWindowPanel().Exists())
                return panel;
        return null;
    }

    private static IPanel? LoadPanel(UIData data)
    {
        if (GameLoader.Instance.LoadAssetSync(data.path, true, data.Has(UIData.UI_MASK_FORCE_LOCAL)) is not SceneObject sceneObject)
        {
            OBDebug.LogError($"Cannot open panel {data.define}: template {data.path} not found");
            return null;
        }
        if (sceneObject.GetComponent<BasePanel>() is not { } panel)
        {
            OBDebug.LogError($"Cannot open panel {data.define}: {data.path} has no component {data.panelType.Name}");
            GameLoader.Instance.UnLoad(sceneObject);
            return null;
        }
        panel.SetObj(sceneObject);
        return panel;
    }

    /// <summary>Adds a panel to its logic and enters it. Exceptions in Enter are logged, so that the panel is not left half open.</summary>
    public void AddPanel(int id, object?[] args, UIData data, IPanel panel, ILogic logic)
    {
        panel.SetLogic(logic);
        logic.InsertPanel(panel);
        panel.SetModuleName(data.resFolder);
        panel.SetPanelId((UIDefine)id);
        Manager.AllPanels.Add(panel);
        // Set before Enter, because Enter may open further panels in front of this one.
        _depthStep = data.depthOffset;
        _zStep = data.zOffset;
        SafeInvoke.Run(() => panel.Enter(args));
    }

    /// <summary>Tutorial tables list the game's own panels by their class name, and script panels by their full name.</summary>
    private static void NotifyTutorial(UIData data) =>
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, PanelOpenedTrigger, data.define,
        data.panelType.Namespace == typeof(PackageTables).Namespace ? data.panelType.Name : data.panelType.FullName);
}
