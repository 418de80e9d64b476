namespace UI;

/// <summary>What somebody takes from the player for a while, to show something else.</summary>
[Flags]
public enum SuppressedParts
{
    /// <summary>The scene is not drawn.</summary>
    Scene = 1,

    /// <summary>Another camera draws in its place.</summary>
    View = 2 | Scene,

    /// <summary>What was open makes way: home screen and panels.</summary>
    Panels = 4,

    /// <summary>No names stand over heads.</summary>
    Nameplates = 8,

    /// <summary>The hero is not led.</summary>
    Joystick = 16,

    /// <summary>The world sounds from far away.</summary>
    Sound = 32,

    /// <summary>Nothing but the way out lies over a film.</summary>
    Cutscene = Panels | Nameplates | Joystick,
}

/// <summary>Counts who covers the scene, or stands in for it: films, close views, staged talks, windows of the scripts, and panels that fill the screen.
/// Whoever takes something gives it back; as long as another one still has it, the player does not. A new land or hero begins with everything.</summary>
public sealed class SceneSuppression
{
    private static readonly Color NoSceneColor = new(0.5f, 0.5f, 0.5f);

    private readonly Dictionary<object, SuppressedParts> _holders = [];

    /// <summary>Panels that lie below one that fills the screen, and those that made way.</summary>
    private readonly HashSet<IPanel> _coveredPanels = [];
    private readonly HashSet<IPanel> _suppressedPanels = [];

    private static List<IPanel> OpenPanels => UIManager.Instance.AllPanels;

    public bool Has(SuppressedParts what)
    {
        foreach (var taken in _holders.Values)
            if ((taken & what) != 0) return true;
        return false;
    }

    /// <param name="holder">Who gives it back.</param>
    /// <param name="what">Comes to what he has already.</param>
    /// <param name="spared">The one panel that stays.</param>
    public void Suppress(object holder, SuppressedParts what, UIDefine spared = UIDefine.eNone)
    {
        _holders[holder] = _holders.GetValueOrDefault(holder) | what;
        if ((what & SuppressedParts.Panels) != 0)
            foreach (var panel in OpenPanels.ToArray())
                if (panel.GetPanelId() is var id && id != spared && id
                    is not (UIDefine.eGetGoodsHintPart or UIDefine.ShowLvUpEffectPart or UIDefine.eLoadingMap)
                        && _suppressedPanels.Add(panel)) UpdateVisibility(panel);
        Apply(what);
    }

    public void Release(object holder, SuppressedParts what = (SuppressedParts)~0)
    {
        if (!_holders.Remove(holder, out var taken))
            return;
        if ((taken & ~what) is not 0 and var rest) _holders[holder] = rest;
        Restore(taken & what);
    }

    /// <summary>Takes it or gives it back.</summary>
    public void Set(object holder, SuppressedParts what, bool isTaken)
    {
        if (!isTaken) Release(holder, what);
        else if ((_holders.GetValueOrDefault(holder) & what) != what) Suppress(holder, what);
    }

    /// <summary>Whether the panel lies below one that fills the screen.</summary>
    public bool IsCovered(IPanel panel) => _coveredPanels.Contains(panel);

    /// <summary>Everything is the player's again, but for what belongs to a window that is still open.</summary>
    internal void Clear()
    {
        var taken = default(SuppressedParts);
        foreach (var (holder, what) in _holders)
        {
            if (what == SuppressedParts.Sound) continue;
            taken |= what;
            _holders.Remove(holder);
        }
        Restore(taken);
    }

    /// <summary>A panel that fills the screen has opened.</summary>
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

    /// <summary>A panel has closed: what it alone has covered is seen again.</summary>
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

    /// <summary>Draws the scene or not; without it the interface clears the screen itself.</summary>
    internal void Refresh()
    {
        if (!Global.MainCamera.Exists())
            return;
        var isDrawn = !Has(SuppressedParts.Scene) && (Has(SuppressedParts.Panels) || !OpenPanels.Exists(ReplacesScene));
        Global.MainCamera.Enabled = isDrawn;
        if (!Global.UICamera.Exists())
            return;
        var eye = Global.UICamera;
        var isSeen = isDrawn || Has(SuppressedParts.View & ~SuppressedParts.Scene);
        if (isSeen && eye.Clear == ClearMode.Color)
            eye.Clear = ClearMode.Depth;
        else if (!isSeen && eye.Clear == ClearMode.Depth && UISceneManager.Instance?.IsActivieScenenCamera() != true)
            (eye.Clear, eye.Background) = (ClearMode.Color, NoSceneColor);
    }

    private void Restore(SuppressedParts what)
    {
        if ((what & SuppressedParts.Panels) != 0 && !Has(SuppressedParts.Panels))
        {
            var back = _suppressedPanels.ToArray();
            _suppressedPanels.Clear();
            foreach (var panel in back) UpdateVisibility(panel);
        }
        Apply(what);
    }

    /// <summary>Shows or hides a panel. The home screen does it by itself.</summary>
    private void UpdateVisibility(IPanel panel)
    {
        var isShown = !_coveredPanels.Contains(panel) && !_suppressedPanels.Contains(panel);
        if (panel.GetPanelId() == UIDefine.eHomeUI) UIEventCenter.Instance.Execute(EventType.HomeUIActive, isShown);
        else UIManager.GetWindow(panel)?.SetActive(isShown);
    }

    private void Apply(SuppressedParts what)
    {
        Refresh();
        if ((what & SuppressedParts.Sound) != 0) KyAudioManager.Instance.AudioMixer.UIWindowOpen = Has(SuppressedParts.Sound);
        if ((what & (SuppressedParts.Panels | SuppressedParts.Nameplates | SuppressedParts.Joystick)) == 0)
            return;
        // A window that shows whole characters has taken names and stick by itself.
        var models = UISceneManager.Instance;
        var showsModels = models?.GetModel() > 0 && !Has(SuppressedParts.Panels);
        models?.UISceneCamera.OrNull()?.Host.SetActive(showsModels);
        UIEventCenter.Instance.Execute(EventType.UISceneManagerChanged, !showsModels && !Has(SuppressedParts.Nameplates));
        if (!showsModels) Global.Joystick.OrNull()?.Host.SetActive(!Has(SuppressedParts.Joystick));
    }

    /// <summary>A panel that fills the screen, or one with a picture of the scene behind it. The home screen lets the scene through.</summary>
    private static bool ReplacesScene(IPanel panel) => panel.IsBlurBak() ||
        UIManager.Instance.Setting.TryGetUIData((int)panel.GetPanelId(), out var data) && data.Has(UIData.UI_MASK_FULLSCREEN)
            && !data.Has(UIData.UI_MASK_HIDE_BACKGROUND);
}
