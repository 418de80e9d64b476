using System.Numerics;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>A finger and a sentence at one part of the home screen. Unless a foe needs to be seen, the rest of it darkens for a moment; everything can be
/// clicked all the time.</summary>
public sealed class GuidePart : NewerGuidePart
{
    internal const int PointsRight = 1, PointsDown = 2;
    private const float Darkness = 0.6f, TextDistance = 30, Margin = 12, FingerSwing = 5, SideGap = 6;
    private const double DarkTime = 2.5, FadeTime = 0.4, SwingTime = 3, MaxDuration = 25;

    public Guide Highlight = null!;
    public UITexture DarkOverlay = null!;
    public UIWidget Content = null!, FingerAnchor = null!;
    public UISprite Finger = null!, Background = null!;
    public UILabel Text = null!;

    private NewerGuideVo? _step;
    private Transform? _target;
    private LabelPlacement _placement = null!;

    /// <summary>For how long the player has seen it.</summary>
    private double _seenTime;

    private float _darkness;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _step = args.ElementAtOrDefault(0) as NewerGuideVo;
        _seenTime = 0;
        _darkness = Global.Data.GameScene?.SelectedSprite == null ? Darkness : 0;
        UpdateText();
        FingerAnchor.Transform.LocalEulerAngles = new Vector3(0, 0, _step?.FingerTowards switch { PointsRight => -90, PointsDown => 180, _ => 0 });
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
        Content.alpha = HasRoom && !IsFollowed ? 1 : 0;
        if (Content.alpha > 0) _seenTime += GameTime.RealDelta;
        DarkOverlay.alpha = _darkness * (float)Math.Clamp((DarkTime - _seenTime) / FadeTime, 0, 1);
        PlaceFinger();
    }

    /// <summary>What it speaks of may have made room for a window, a fallen hero goes nowhere, and who fights a great foe has to see himself and the ground.</summary>
    internal static bool HasRoom => !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && Global.Data.GameScene is not ({ IsDead: true } or { Targets.FoughtBoss: not null });

    private bool IsDone(NewerGuideVo step) => Tutorial.IsUnneeded(step) || UIManager.Instance.UIIsOpen(step.MeiJuZhi)
        || Input.IsButtonDown(0) && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(_target!) == true;

    /// <summary>It sends him to somebody, and he is on his way, by whatever key.</summary>
    private bool IsFollowed => _step!.MeiJuZhi == UIDefine.eNPCDoingTaskPart && Global.Data.AutoTravel.ArrivalAction.Action == ExtActionTypes.EXTACTION_NPCDLG;

    private void UpdateText()
    {
        Text.text = Global.GetLang(_step?.GuideText);
        Background.Resize(Math.Max(120, Text.width + 32), Background.height);
    }

    /// <summary>Looks for what it shows at first: the home screen may have opened just before.</summary>
    private bool HasTarget
    {
        get
        {
            if (_target != null)
                return _target.Exists() && Highlight.target.Exists();
            var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj();
            _target = _step!.ButtonName.Length > 0 ? home?.Transform.Find(_step.ButtonName)
                : home?.GetComponentsInChildren<Menu>().FirstOrDefault(menu => menu.Has(_step.MeiJuZhi))?.ButtonOf(_step.MeiJuZhi);
            if (_target?.Host.GetComponentInChildren<UIWidget>() is not { } seen)
                return false;
            Highlight.target = seen;
            Content.Host.SetActive(true);
            return true;
        }
    }

    /// <summary>The finger touches the edge of what it shows; the words stand behind or beside it, inside the window.</summary>
    private void PlaceFinger()
    {
        var edges = Highlight.target.drawingDimensions;
        var goal = Highlight.target.Transform;
        var low = PlaceOf(edges.X, edges.Y);
        var high = PlaceOf(edges.Z, edges.W);
        var middle = (low + high) / 2;
        var size = high - low;
        var way = _step!.FingerTowards switch { PointsRight => new Vector2(-1, 0), PointsDown => new Vector2(0, 1), _ => new Vector2(0, -1) };
        FingerAnchor.Transform.LocalPosition = new Vector3(middle + way * (size + new Vector2(FingerAnchor.height)) / 2, 0);
        Finger.Transform.LocalPosition = new Vector3(0, _seenTime < SwingTime ? -FingerSwing * MathF.Sin((float)_seenTime * 7) : FingerSwing, 0);
        var room = UIManager.Instance.mUISize / 2 - new Vector2(Background.width, Background.height) / 2 - new Vector2(Margin);
        // Above the menu there is no room behind the finger: gains stand there.
        var words = _step.FingerTowards == PointsDown
            ? middle + way * (size + new Vector2(Finger.height)) / 2 - new Vector2((Finger.width + Background.width) / 2 + SideGap, 0)
            : middle + way * (size / 2 + new Vector2(Finger.height + TextDistance)) + way * new Vector2(Background.width, Background.height) / 2 - way * 20;
        words = Vector2.Clamp(words + new Vector2(_step.Offset.X, _step.Offset.Y), -room, room);
        Background.Transform.LocalPosition = new Vector3(words, 0);
        if (Content.alpha > 0) _placement.Reserve(words, new Vector2(Background.width, Background.height));

        Vector2 PlaceOf(float x, float y)
        {
            var at = Transform.InverseTransformPoint(goal.TransformPoint(new Vector3(x, y, 0)));
            return new Vector2(at.X, at.Y);
        }
    }
}
