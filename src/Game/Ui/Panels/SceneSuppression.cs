namespace UI;

/// <summary>Parts of the screen and controls that can be switched off for a while, for example during a cutscene.</summary>
[Flags]
public enum SuppressedParts
{
    /// <summary>The scene is not drawn.</summary>
    Scene = 1,

    /// <summary>The scene is not drawn because another camera draws in its place.</summary>
    View = 2 | Scene,

    /// <summary>The home screen and open panels are hidden.</summary>
    Panels = 4,

    /// <summary>Nameplates are hidden.</summary>
    Nameplates = 8,

    /// <summary>The player cannot control the character.</summary>
    Joystick = 16,

    /// <summary>The sounds of the game world are muffled.</summary>
    Sound = 32,

    /// <summary>Viewpoints on the map do not start, because the player reads a window.</summary>
    Viewpoints = 64,

    /// <summary>Only the skip button is shown over a cutscene.</summary>
    Cutscene = Panels | Nameplates | Joystick,
}

/// <summary>Tracks which parts of the scene are suppressed, and by which holders, for example cutscenes, script windows and blurred
/// screenshots. A part comes back when its last holder has released it.</summary>
public sealed class SceneSuppression
{
    private static readonly Color NoSceneColor = new(0.5f, 0.5f, 0.5f);

    private readonly Dictionary<object, SuppressedParts> _holders = [];

    /// <summary>Panels that are covered by a full-screen panel, and panels that are hidden by a holder.</summary>
    private readonly HashSet<IPanel> _coveredPanels = [];
    private readonly HashSet<IPanel> _suppressedPanels = [];

    private static List<IPanel> OpenPanels => UIManager.Instance.AllPanels;

    public bool Has(SuppressedParts parts)
    {
        foreach (var suppressed in _holders.Values)
            if ((suppressed & parts) != 0) return true;
        return false;
    }

    /// <param name="holder">Must release the parts later.</param>
    /// <param name="parts">Added to the parts that the holder already suppresses.</param>
    /// <param name="spared">A panel that stays visible.</param>
    public void Suppress(object holder, SuppressedParts parts, UIDefine spared = UIDefine.eNone)
    {
        _holders[holder] = _holders.GetValueOrDefault(holder) | parts;
        if ((parts & SuppressedParts.Panels) != 0)
            foreach (var panel in OpenPanels.ToArray())
                if (panel.GetPanelId() != spared && !StaysVisible(panel.GetPanelId()) && _suppressedPanels.Add(panel))
                    UpdateVisibility(panel);
        Apply(parts);
    }

    private static bool StaysVisible(UIDefine id) =>
        id is UIDefine.eGetGoodsHintPart or UIDefine.ShowLvUpEffectPart or UIDefine.eLoadingMap;

    public void Release(object holder, SuppressedParts parts = (SuppressedParts)~0)
    {
        if (!_holders.Remove(holder, out var suppressed))
            return;
        if ((suppressed & ~parts) is not 0 and var remaining) _holders[holder] = remaining;
        Restore(suppressed & parts);
    }

    /// <summary>Suppresses or releases the parts.</summary>
    public void Set(object holder, SuppressedParts parts, bool isTaken)
    {
        if (!isTaken) Release(holder, parts);
        else if ((_holders.GetValueOrDefault(holder) & parts) != parts) Suppress(holder, parts);
    }

    /// <summary>Whether a full-screen panel covers this panel.</summary>
    public bool IsCovered(IPanel panel) => _coveredPanels.Contains(panel);

    /// <summary>Called for a new map or character. Releases all holders except those that suppress only the sound or the viewpoints: open
    /// windows do that, and release them when they close.</summary>
    internal void Clear()
    {
        var suppressed = default(SuppressedParts);
        foreach (var (holder, parts) in _holders)
        {
            if ((parts & ~(SuppressedParts.Sound | SuppressedParts.Viewpoints)) == 0) continue;
            suppressed |= parts;
            _holders.Remove(holder);
        }
        Restore(suppressed);
    }

    /// <summary>Called when a full-screen panel has opened.</summary>
    internal void Cover(IPanel panel)
    {
        for (var i = OpenPanels.Count - 1; i >= 0; i--)
        {
            var below = OpenPanels[i];
            if (below.GetDepth() >= panel.GetDepth() || below.GetPanelId() is UIDefine.eGetGoodsHintPart or UIDefine.eLoadingMap)
                continue;
            if (_coveredPanels.Add(below)) UpdateVisibility(below);
        }
    }

    /// <summary>Called when a panel has closed. Shows the panels that only this one has covered.</summary>
    internal void Uncover(IPanel panel)
    {
        _coveredPanels.Remove(panel);
        _suppressedPanels.Remove(panel);
        if (!panel.IsFullScreen() && !panel.IsHideOther())
            return;
        foreach (var below in _coveredPanels.ToArray())
            if (!OpenPanels.Exists(open => (open.IsFullScreen() || open.IsHideOther()) && open.GetDepth() > below.GetDepth())
                && _coveredPanels.Remove(below))
                UpdateVisibility(below);
    }

    /// <summary>Switches the scene camera on or off. Without the scene the UI camera clears the screen.</summary>
    internal void Refresh()
    {
        if (!Global.MainCamera.Exists())
            return;
        var isDrawn = !Has(SuppressedParts.Scene) && (Has(SuppressedParts.Panels) || !OpenPanels.Exists(ReplacesScene));
        Global.MainCamera.Enabled = isDrawn;
        if (!Global.UICamera.Exists())
            return;
        var camera = Global.UICamera;
        var isSeen = isDrawn || Has(SuppressedParts.View & ~SuppressedParts.Scene);
        if (isSeen && camera.Clear == ClearMode.Color)
            camera.Clear = ClearMode.Depth;
        else if (!isSeen && camera.Clear == ClearMode.Depth && UISceneManager.Instance?.IsActivieScenenCamera() != true)
            (camera.Clear, camera.Background) = (ClearMode.Color, NoSceneColor);
    }

    private void Restore(SuppressedParts parts)
    {
        if ((parts & SuppressedParts.Panels) != 0 && !Has(SuppressedParts.Panels))
        {
            var back = _suppressedPanels.ToArray();
            _suppressedPanels.Clear();
            foreach (var panel in back) UpdateVisibility(panel);
        }
        Apply(parts);
    }

    /// <summary>Shows or hides a panel. The home screen handles this itself.</summary>
    private void UpdateVisibility(IPanel panel)
    {
        var isShown = !_coveredPanels.Contains(panel) && !_suppressedPanels.Contains(panel);
        if (panel.GetPanelId() == UIDefine.eHomeUI) UIEventCenter.Instance.Execute(EventType.HomeUIActive, isShown);
        else UIManager.GetWindow(panel)?.SetActive(isShown);
    }

    private void Apply(SuppressedParts parts)
    {
        Refresh();
        if ((parts & SuppressedParts.Sound) != 0) KyAudioManager.Instance.AudioMixer.UIWindowOpen = Has(SuppressedParts.Sound);
        if ((parts & (SuppressedParts.Panels | SuppressedParts.Nameplates | SuppressedParts.Joystick)) == 0)
            return;
        // While the 3D scene behind panels shows a character, nameplates and joystick stay hidden.
        var modelScene = UISceneManager.Instance;
        var showsModels = modelScene?.GetModel() > 0 && !Has(SuppressedParts.Panels);
        modelScene?.UISceneCamera.OrNull()?.Host.SetActive(showsModels);
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, !showsModels && !Has(SuppressedParts.Nameplates));
        if (!showsModels) Global.Joystick.OrNull()?.Host.SetActive(!Has(SuppressedParts.Joystick));
    }

    /// <summary>Whether the panel replaces the scene: it fills the screen, or has a blurred screenshot behind it. The home screen does
    /// not.</summary>
    private static bool ReplacesScene(IPanel panel) => panel.IsBlurBak() ||
        UIManager.Instance.Setting.TryGetUIData((int)panel.GetPanelId(), out var data) && data.Has(UIData.UI_MASK_FULLSCREEN)
            && !data.Has(UIData.UI_MASK_HIDE_BACKGROUND);
}
