using System.Numerics;

namespace UI;

/// <summary>Opens and closes panels by their numbers: the one door to everything that is shown over the scene.</summary>
public sealed partial class UIManager
{
    private static UIManager? _instance;

    private readonly PanelStack[] _stacks = new PanelStack[3];

    /// <summary>The panels that were asked for and not closed since, by number. A later opening has another entry: by it one that
    /// still waits for a download or a picture sees that nobody wants it any more.</summary>
    private readonly Dictionary<int, PanelRequest> _requests = [];

    public static readonly object?[] emptyParams = [];

    public static UIManager Instance => _instance ??= new UIManager();

    public UIDataSetting Setting { get; private set; } = new();

    /// <summary>Every open panel, the oldest first.</summary>
    public List<IPanel> AllPanels { get; } = [];

    /// <summary>The layers, for the scripts.</summary>
    public PanelStack[] HotFixPanelStacks => _stacks;

    /// <summary>The size of the interface in its units: the design's size, stretched to the shape of the window.</summary>
    public Vector2 mUISize => UIRoot.list is [var first, ..] ? new Vector2(first.activeWidth, first.activeHeight) : new Vector2(1280, 720);

    /// <summary>Everything is opened below the given object.</summary>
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

    /// <summary>Whether a panel was asked for and not closed since; it may still be on its way.</summary>
    public bool UIIsOpen(UIDefine id)
    {
        if (_requests.ContainsKey((int)id))
            return true;
        if (Setting.TryGetUIData((int)id, out _))
            return false;
        OBDebug.LogError(id + " not found in UIData Settings");
        return false;
    }

    public bool UIIsActiveAndOpen(UIDefine id) =>
        UIIsOpen(id) && GetIPanelByUIDefine(id)?.GetObj() is { } obj && obj.Exists() && obj.ActiveInHierarchy;

    /// <summary>The oldest open panel of the number.</summary>
    public IPanel? GetIPanelByUIDefine(UIDefine id)
    {
        foreach (var panel in AllPanels)
            if (panel.GetPanelId() == id)
                return panel;
        return null;
    }

    /// <summary>Whether no other window lies before the panel's.</summary>
    public bool IsDepthTop(IPanel? panel) =>
        panel != null && AllPanels.Contains(panel) && !AllPanels.Exists(other => IsAbove(other, panel));

    public bool IsDepthTop(UIDefine id) => GetIPanelByUIDefine(id) is { } panel && IsDepthTop(panel);

    /// <summary>The window that a panel stands in.</summary>
    internal static SceneObject? GetWindow(IPanel panel) => panel.GetObj().OrNull()?.Transform.Parent?.Parent?.Host;

    private void ResizeBackgrounds()
    {
        foreach (var panel in AllPanels)
            (panel as BasePanel)?.FitBlurBak();
    }
}
