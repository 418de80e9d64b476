using System.Numerics;

namespace UI;

/// <summary>Opens and closes all panels by their numbers.</summary>
public sealed partial class UIManager
{
    private static UIManager? _instance;

    private readonly PanelStack[] _stacks = new PanelStack[3];

    /// <summary>Requests for panels, by number, from opening to closing. After closing, the next request gets a new entry, so that an older
    /// one that still waits for a download or screenshot knows that it was cancelled.</summary>
    private readonly Dictionary<int, PanelRequest> _requests = [];

    public static readonly object?[] emptyParams = [];

    public static UIManager Instance => _instance ??= new UIManager();

    public UIDataSetting Setting { get; private set; } = new();

    /// <summary>All open panels, the oldest first.</summary>
    public List<IPanel> AllPanels { get; } = [];

    /// <summary>The layers, for scripts.</summary>
    public PanelStack[] HotFixPanelStacks => _stacks;

    /// <summary>Size of the interface in units: the layout size, adjusted to the proportions of the window.</summary>
    public Vector2 mUISize => UIRoot.list is [var first, ..] ? new Vector2(first.activeWidth, first.activeHeight) : new Vector2(1280, 720);

    /// <summary>Initializes the interface. All windows become children of the root object.</summary>
    public void Init(SceneObject root)
    {
        Screen.Resized -= ResizeBackgrounds;
        Screen.Resized += ResizeBackgrounds;
        Setting = new UIDataSetting();
        Setting.AddGamePanels();
        AllPanels.Clear();
        _requests.Clear();
        Suppression = new SceneSuppression();
        _interruptedInputs.Clear();
        _keyPanel = null;
        _lastInput = null;
        _stacks[0] = new PanelStack(Setting, 500, 0, root);
        _stacks[1] = new PanelStack(Setting, 1500, -2000, root);
        _stacks[2] = new PanelStack(Setting, 2500, -4000, root);
        DownloadedAssetManifest.Instance.LoadCrcRecords(PathUtils.persistentDataPath, "downloaded");
    }

    /// <summary>Whether a panel is open or loading.</summary>
    public bool UIIsOpen(UIDefine id)
    {
        if (_requests.ContainsKey((int)id))
            return true;
        if (Setting.TryGetUIData((int)id, out _))
            return false;
        OBDebug.LogError($"Panel {id} is not registered");
        return false;
    }

    public bool UIIsActiveAndOpen(UIDefine id) =>
        UIIsOpen(id) && GetIPanelByUIDefine(id)?.GetObj() is { } obj && obj.Exists() && obj.ActiveInHierarchy;

    /// <summary>Returns the oldest open panel with this number, or null.</summary>
    public IPanel? GetIPanelByUIDefine(UIDefine id)
    {
        foreach (var panel in AllPanels)
            if (panel.GetPanelId() == id)
                return panel;
        return null;
    }

    /// <summary>Whether no other visible panel is in front of this one.</summary>
    public bool IsDepthTop(IPanel? panel) =>
        panel != null && AllPanels.Contains(panel) && !AllPanels.Exists(other => IsAbove(other, panel));

    public bool IsDepthTop(UIDefine id) => GetIPanelByUIDefine(id) is { } panel && IsDepthTop(panel);

    /// <summary>Returns the window that contains a panel, or null.</summary>
    internal static SceneObject? GetWindow(IPanel panel) => panel.GetObj().OrNull()?.Transform.Parent?.Parent?.Host;

    private void ResizeBackgrounds()
    {
        foreach (var panel in AllPanels)
            (panel as BasePanel)?.FitBlurBak();
    }
}
