using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The screen of the world: it only holds the pieces, each of which knows its own business.</summary>
public sealed class HomeUIPart : DefaultPanel
{
    private const float FadeTime = 0.15f, GreyTime = 0.6f;

    /// <summary>What fades out while a work window is open, and what only the living need. A film hides both.</summary>
    public List<UIWidget> HiddenByWindows = [], HiddenWhenDead = [];

    public ActionBar ActionBar = null!;

    private FxGrey? _greyEffect;

    /// <summary>A film has hidden all of it, or some. At other times masters may.</summary>
    private bool _isFaded;

    /// <summary>Who wants to skip a film presses Escape more than once.</summary>
    private readonly InputGrace _cutsceneGrace = new(InputGrace.PageTurnTime);

    private FxGrey GreyEffect => _greyEffect.Exists() ? _greyEffect : _greyEffect = Global.MainCamera!.Host.GetOrAddComponent<FxGrey>();

    /// <summary>The last step back: from an aim, from the target, then to the options.</summary>
    public override bool HandlesEscape => true;

    public override void OpenSound()
    {
    }

    /// <summary>A panel that fills the screen hides it, with its keys. For a film it fades out by itself.</summary>
    public override void OnEnter(object?[] args)
    {
        base.OnEnter(args);
        RegisterUIEvent(EventType.HomeUIActive, _ => Host.SetActive(!UIManager.Instance.Suppression.IsCovered(this)));
    }

    /// <summary>Nobody who clicks on a piece means the ground behind it.</summary>
    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        foreach (var piece in HiddenByWindows.Concat(HiddenWhenDead)) piece.Host.AddComponent<ClickBlocker>();
        Global.LanguageChanged += WindowDock.CloseAll;
    }

    public override void OnEscape()
    {
        if (GoodsTooltip.Pinned is { } tip)
        {
            tip.Hide();
            return;
        }
        if (ActionBar.CancelAim() || UIManager.Instance.HasJustClosed || _cutsceneGrace.IsActive)
            return;
        // The automatic fight would choose the next one at once, again and again.
        if (Global.Data.GameScene is { SelectedSprite: not null } scene && !Global.IsAutoFighting()) scene.SelectedSprite = null;
        else UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        WindowDock.CloseCoveredWindows();
        DungeonStatePart.UpdateVisibility();
        Tutorial.Update();
        var hasFallen = Global.Data.GameScene?.Leader is { VLife: <= 0 };
        var isAlone = UIManager.Instance.HidesPanels;
        if (isAlone) _cutsceneGrace.Start(null);
        var isAway = hasFallen || isAlone;
        if (isAlone || _isFaded) FadeAll(!isAlone);
        Fade(HiddenByWindows, !isAway && !WindowDock.AnyOpen);
        Fade(HiddenWhenDead, !isAway);
        if (hasFallen || _greyEffect.Exists()) GreyEffect.Strength += (hasFallen ? 1 : -1) * GameTime.RealDelta / GreyTime;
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

    private void FadeAll(bool isThere)
    {
        var all = GetComponent<UIPanel>()!;
        all.alpha += (isThere ? 1 : -1) * GameTime.RealDelta / FadeTime;
        _isFaded = all.alpha < 1;
    }

    private static void Fade(List<UIWidget> pieces, bool isThere)
    {
        var step = (isThere ? 1 : -1) * GameTime.RealDelta / FadeTime;
        foreach (var piece in pieces)
        {
            if (piece.alpha == (isThere ? 1 : 0))
                continue;
            piece.alpha = Math.Clamp(piece.alpha + step, 0, 1);
            // What cannot be seen takes no clicks.
            piece.Host.SetActive(piece.alpha > 0);
        }
    }
}
