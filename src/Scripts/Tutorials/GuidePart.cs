using System.Numerics;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>Tutorial step: a finger and a text point at an element of the home screen. The rest is darkened for a moment, unless the player
/// has a target. Everything stays clickable.</summary>
public sealed class GuidePart : NewerGuidePart
{
    internal const int PointsRight = 1, PointsDown = 2;
    private const float Darkness = 0.6f, TextDistance = 10, Margin = 12, FingerSwing = 5, SideGap = 6;
    private const double DarkTime = 2.5, FadeTime = 0.4, SwingTime = 3, MaxDuration = 25;

    public Guide Highlight = null!;
    public UITexture DarkOverlay = null!;
    public UIWidget Content = null!, FingerAnchor = null!;
    public UISprite Finger = null!, Background = null!;
    public UILabel Text = null!;

    private NewerGuideVo? _step;
    private Transform? _target;
    private LabelPlacement _placement = null!;

    /// <summary>In seconds: how long the step was visible.</summary>
    private double _seenTime;

    private float _darkness;
    private double _nextUpdate;
    private bool _isInDungeon;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _step = args.ElementAtOrDefault(0) as NewerGuideVo;
        _seenTime = 0;
        _nextUpdate = 0;
        _darkness = Global.Data.GameScene?.SelectedSprite == null ? Darkness : 0;
        UpdateText();
        FingerAnchor.Transform.LocalEulerAngles = new Vector3(0, 0,
            _step?.FingerTowards switch { PointsRight => -90, PointsDown => 180, _ => 0 });
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += UpdateText;
        _placement = Background.Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Speech });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= UpdateText;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_step == null || !HasTarget || _seenTime > MaxDuration || IsDone(_step))
        {
            if (_step != null) Tutorial.MarkSeen(_step);
            Close();
            return;
        }
        if (UpdateThrottle.IsDue(ref _nextUpdate)) _isInDungeon = DungeonStatePart.Current != null;
        Content.alpha = !_isInDungeon && IsSceneCalm && !IsFollowed ? 1 : 0;
        if (Content.alpha > 0) _seenTime += GameTime.RealDelta;
        DarkOverlay.alpha = Content.alpha * _darkness * (float)Math.Clamp((DarkTime - _seenTime) / FadeTime, 0, 1);
        PlaceFinger();
    }

    /// <summary>Whether a step can be shown now. Not in a fight or dungeon, while a window or question is open, or the hero is
    /// dead.</summary>
    internal static bool HasRoom => DungeonStatePart.Current == null && IsSceneCalm;

    private static bool IsSceneCalm =>
        !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && !IsFighting && Global.Data.GameScene is not { IsDead: true };

    private static bool IsFighting => Global.Data.GameScene is { Targets.IsInCombat: true } or { Targets.FoughtBoss: not null }
        or { AutoFight.PendingTargetKind: not null };

    private bool IsDone(NewerGuideVo step) => Tutorial.IsUnneeded(step) || UIManager.Instance.UIIsOpen(step.MeiJuZhi)
        || Input.IsButtonDown(0) && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(_target!) == true;

    /// <summary>Whether the player already follows the step: it asks him to visit an NPC, and the hero is on his way.</summary>
    private bool IsFollowed => _step!.MeiJuZhi == UIDefine.eNPCDoingTaskPart
        && Global.Data.AutoTravel.ArrivalAction.Action == ExtActionTypes.EXTACTION_NPCDLG;

    private void UpdateText()
    {
        Text.text = Global.GetLang(_step?.GuideText);
        Background.Resize(Math.Max(120, Text.width + 32), Background.height);
    }

    /// <summary>Finds the element that the step points at, and returns whether it exists. Repeated until it is found, because the home
    /// screen may still be loading.</summary>
    private bool HasTarget
    {
        get
        {
            if (_target != null)
                return _target.Exists() && Highlight.target.Exists();
            var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj();
            _target = _step!.ButtonName.Length > 0 ? home?.Transform.Find(_step.ButtonName)
                : home?.GetComponentsInChildren<Menu>().FirstOrDefault(menu => menu.Has(_step.MeiJuZhi))?.ButtonOf(_step.MeiJuZhi);
            if (_target?.Host.GetComponentInChildren<UIWidget>() is not { } widget)
                return false;
            Highlight.target = widget;
            Content.Host.SetActive(true);
            return true;
        }
    }

    /// <summary>Places the finger at the edge of the element, and the text behind or beside it, inside the screen.</summary>
    private void PlaceFinger()
    {
        var edges = Highlight.target.drawingDimensions;
        var targetTransform = Highlight.target.Transform;
        var min = ToLocal(edges.X, edges.Y);
        var max = ToLocal(edges.Z, edges.W);
        var center = (min + max) / 2;
        var size = max - min;
        var direction = _step!.FingerTowards switch
        {
            PointsRight => new Vector2(-1, 0),
            PointsDown => new Vector2(0, 1),
            _ => new Vector2(0, -1),
        };
        FingerAnchor.Transform.LocalPosition = new Vector3(center + direction * (size + new Vector2(FingerAnchor.height)) / 2, 0);
        var swing = _seenTime < SwingTime ? -FingerSwing * MathF.Sin((float)_seenTime * 7) : FingerSwing;
        Finger.Transform.LocalPosition = new Vector3(0, swing, 0);
        var maxTextPosition = UIManager.Instance.mUISize / 2 - new Vector2(Background.width, Background.height) / 2 - new Vector2(Margin);
        // If the finger points down at the menu, the text stands beside it, because loot notifications appear above.
        var textSize = new Vector2(Background.width, Background.height);
        var textPosition = center + direction * (size / 2 + new Vector2(Finger.height + TextDistance) + textSize / 2);
        if (_step.FingerTowards == PointsDown)
        {
            textPosition = center + direction * (size + new Vector2(Finger.height)) / 2;
            textPosition.X -= (Finger.width + Background.width) / 2 + SideGap;
        }
        textPosition = Vector2.Clamp(textPosition + new Vector2(_step.Offset.X, _step.Offset.Y), -maxTextPosition, maxTextPosition);
        Background.Transform.LocalPosition = new Vector3(textPosition, 0);
        if (Content.alpha > 0) _placement.Reserve(textPosition, new Vector2(Background.width, Background.height));

        Vector2 ToLocal(float x, float y)
        {
            var position = Transform.InverseTransformPoint(targetTransform.TransformPoint(new Vector3(x, y, 0)));
            return new Vector2(position.X, position.Y);
        }
    }
}
