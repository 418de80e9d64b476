namespace UI;

/// <summary>The place of an open window: the later ones lie before the earlier ones.</summary>
public readonly record struct DepthData(int depth, int z, IPanel ui);

/// <summary>The open panels of one layer. It makes them, gives each its window and its place, and keeps closed ones for later.</summary>
public sealed partial class PanelStack(UIDataSetting setting, int startDepth, int startZ, SceneObject root)
{
    /// <summary>What the guide for new players knows an opened panel by.</summary>
    private const int PanelOpenedTrigger = 17;

    private readonly Dictionary<int, ILogic> _logics = [];
    private readonly Dictionary<int, Queue<IPanel>> _cache = [];
    private readonly List<DepthData> _depths = [];
    private int _depthStep;
    private int _zStep;

    private static UIManager Manager => UIManager.Instance;

    public List<DepthData> Depths => _depths;

    /// <summary>Opens a panel, with a blurred picture of the screen or without. Null when it could not be opened; a picture
    /// that nobody took is given back.</summary>
    public IPanel? OpenUI(RenderTexture? blurred, int id, object?[] args)
    {
        if (!setting.TryGetUIData(id, out var data))
        {
            OBDebug.LogError("Can't find panelId : " + id);
            Manager.ReleaseBlurSceneBackground(blurred);
            return null;
        }
        if (!_logics.TryGetValue(id, out var logic))
            _logics[id] = logic = (ILogic)Activator.CreateInstance(data.logicType)!;
        if (data.Has(UIData.UI_MASK_EVENT_3DUI))
            UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, false);
        var kept = TakeCached(data, id);
        if (kept == null && data.Has(UIData.UI_MASK_SINGLE) && logic.GetCurrentPanel() is { } open)
        {
            Manager.ReleaseBlurSceneBackground(blurred);
            NotifyTutorial(data);
            return open;
        }
        var panel = kept ?? LoadPanel(data);
        // It may have closed itself while it was made.
        if (panel != null && _logics.GetValueOrDefault(id) != logic)
        {
            GameLoader.Instance.UnLoad(panel.GetObj());
            panel = null;
        }
        if (panel == null)
        {
            Manager.ReleaseBlurSceneBackground(blurred);
            if (data.Has(UIData.UI_MASK_EVENT_3DUI))
                UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, true);
            Manager.RemoveRequest(id);
            return null;
        }
        if (kept == null)
            AddWindow(blurred, panel, panel.GetObj(), data);
        else
            ShowWindow(blurred, kept);
        AddPanel(id, args, data, panel, logic);
        // It may have closed itself as soon as it was entered.
        if (!logic.GetPanels().Contains(panel))
            return null;
        if (data.Has(UIData.UI_MASK_FULLSCREEN))
            Manager.Suppression.Cover(panel);
        Manager.Suppression.Refresh();
        NotifyTutorial(data);
        return panel;
    }

    /// <summary>Calls the action with the newest panel of the number; false when none is open.</summary>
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
        if (!data.Has(UIData.UI_MASK_CACHE) || !_cache.TryGetValue(id, out var waiting))
            return null;
        while (waiting.TryDequeue(out var panel))
            if (panel.GetObj().Exists() && panel.GetWindowPanel().Exists())
                return panel;
        return null;
    }

    private static IPanel? LoadPanel(UIData data)
    {
        if (GameLoader.Instance.LoadAssetSync(data.path, true, data.Has(UIData.UI_MASK_FORCE_LOCAL)) is not SceneObject thing)
        {
            OBDebug.LogError("Can't load path:" + data.path);
            return null;
        }
        if (thing.GetComponent<BasePanel>() is not { } panel)
        {
            OBDebug.LogError("Can't GetComponent class:" + data.panelType.Name);
            GameLoader.Instance.UnLoad(thing);
            return null;
        }
        panel.SetObj(thing);
        return panel;
    }

    /// <summary>Hands the panel to its logic and enters it. What a panel throws there must not leave it half open.</summary>
    public void AddPanel(int id, object?[] args, UIData data, IPanel panel, ILogic logic)
    {
        panel.SetLogic(logic);
        logic.InsertPanel(panel);
        panel.SetModuleName(data.resFolder);
        panel.SetPanelId((UIDefine)id);
        Manager.AllPanels.Add(panel);
        // What it opens while it is entered lies before it.
        _depthStep = data.depthOffset;
        _zStep = data.zOffset;
        SafeInvoke.Run(() => panel.Enter(args));
    }

    /// <summary>Its tables name the game's own panels by their class alone.</summary>
    private static void NotifyTutorial(UIData data) =>
        UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, PanelOpenedTrigger, data.define,
        data.panelType.Namespace == typeof(PackageTables).Namespace ? data.panelType.Name : data.panelType.FullName);
}
