using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The home screen: container of the HUD elements. Shows, hides and fades them.</summary>
public sealed class HomeUIPart : DefaultPanel
{
    private const float FadeTime = 0.15f, GreyTime = 0.6f;

    /// <summary>Both are hidden while the hero is dead and during cutscenes. The first are also hidden while a window is open.</summary>
    public List<UIWidget> HiddenByWindows = [], HiddenWhenDead = [];

    public ActionBar ActionBar = null!;

    private FxGrey? _greyEffect;

    /// <summary>Whether the home screen is faded out, wholly or partly, for example during a cutscene.</summary>
    private bool _isFaded;

    /// <summary>Keeps a second press of Escape, meant to skip the cutscene, from opening the options.</summary>
    private readonly InputGrace _cutsceneGrace = new(InputGrace.PageTurnTime);

    private FxGrey GreyEffect => _greyEffect.Exists() ? _greyEffect : _greyEffect = Global.MainCamera!.Host.GetOrAddComponent<FxGrey>();

    /// <summary>Escape closes a pinned tooltip, else cancels an aimed skill, else the target selection. If there is none of these, it opens
    /// the options.</summary>
    public override bool HandlesEscape => true;

    public override void OpenSound()
    {
    }

    /// <summary>Hides the home screen, and disables its keys, while a full-screen panel covers it. For a cutscene it fades out in
    /// <see cref="OnUpdate"/>.</summary>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        RegisterUIEvent(EventType.HomeUIActive, _ => Host.SetActive(!UIManager.Instance.Suppression.IsCovered(this)));
    }

    /// <summary>Blocks clicks on HUD elements, so that they do not reach the ground behind.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        foreach (var element in HiddenByWindows.Concat(HiddenWhenDead)) element.Host.AddComponent<ClickBlocker>();
        Global.LanguageChanged += WindowDock.CloseAll;
    }

    public override void OnEscape()
    {
        if (GoodsTooltip.Pinned is { } tooltip)
        {
            tooltip.Hide();
            return;
        }
        if (ActionBar.CancelAim() || UIManager.Instance.HasJustClosed || _cutsceneGrace.IsActive)
            return;
        // Auto-fight would select the next target at once, so Escape opens the options instead.
        if (Global.Data.GameScene is { SelectedSprite: not null } scene && !Global.IsAutoFighting()) scene.SelectedSprite = null;
        else UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        WindowDock.CloseCoveredWindows();
        DungeonStatePart.UpdateVisibility();
        Tutorial.Update();
        var isDead = Global.Data.GameScene?.Leader is { VLife: <= 0 };
        var showsSceneOnly = UIManager.Instance.HidesPanels;
        if (showsSceneOnly) _cutsceneGrace.Start(null);
        var isHidden = isDead || showsSceneOnly;
        if (showsSceneOnly || _isFaded) FadeAll(!showsSceneOnly);
        Fade(HiddenByWindows, !isHidden && !WindowDock.AnyOpen);
        Fade(HiddenWhenDead, !isHidden);
        if (isDead || _greyEffect.Exists()) GreyEffect.Strength += (isDead ? 1 : -1) * GameTime.RealDelta / GreyTime;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UIManager.Instance.WorldKeyHandler = KeyBindings.Press;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        UIManager.Instance.WorldKeyHandler = null;
        WindowDock.OnHomeScreenHidden();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= WindowDock.CloseAll;
        KeyBindings.Clear();
        if (_greyEffect.Exists()) _greyEffect.Strength = 0;
    }

    private void FadeAll(bool isVisible)
    {
        var panel = GetComponent<UIPanel>()!;
        panel.alpha += (isVisible ? 1 : -1) * GameTime.RealDelta / FadeTime;
        _isFaded = panel.alpha < 1;
    }

    private static void Fade(List<UIWidget> elements, bool isVisible)
    {
        var step = (isVisible ? 1 : -1) * GameTime.RealDelta / FadeTime;
        foreach (var element in elements)
        {
            if (element.alpha == (isVisible ? 1 : 0))
                continue;
            element.alpha = Math.Clamp(element.alpha + step, 0, 1);
            // Invisible elements must not take clicks.
            element.Host.SetActive(element.alpha > 0);
        }
    }
}
