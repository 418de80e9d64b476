using System.Numerics;
using Dawnmere.Scripts.Home;

namespace Dawnmere.Scripts.Tutorials;

/// <summary>A finger and a sentence at one part of the home screen. Unless a foe needs to be seen, the rest of it darkens for a moment; everything can be
/// clicked all the time.</summary>
public sealed class GuidePart : NewerGuidePart
{
    internal const int Right = 1, Down = 2;
    private const float Darkness = 0.6f, FromFinger = 30, Margin = 12, Swing = 5, Beside = 6;
    private const double Dark = 2.5, Fade = 0.4, Swings = 3, Stay = 25;

    public Guide Mask = null!;
    public UITexture Shade = null!;
    public UIWidget All = null!, Reach = null!;
    public UISprite Finger = null!, Ground = null!;
    public UILabel Words = null!;

    private NewerGuideVo? _step;
    private Transform? _goal;
    private LabelPlacement _place = null!;

    /// <summary>For how long the player has seen it.</summary>
    private double _seen;

    private float _darkness;

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _step = args.ElementAtOrDefault(0) as NewerGuideVo;
        _seen = 0;
        _darkness = Global.Data.GameScene?.SelectedSprite == null ? Darkness : 0;
        Write();
        Reach.Transform.LocalEulerAngles = new Vector3(0, 0, _step?.FingerTowards switch { Right => -90, Down => 180, _ => 0 });
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        Global.LanguageChanged += Write;
        _place = Ground.Host.AddComponent(new LabelPlacement { Priority = LabelPlacement.LabelPriority.Speech });
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Global.LanguageChanged -= Write;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_step == null || !HasGoal || _seen > Stay || IsDone(_step))
        {
            if (_step != null) Tutorial.See(_step);
            Close();
            return;
        }
        All.alpha = HasRoom && !IsFollowed ? 1 : 0;
        if (All.alpha > 0) _seen += GameTime.RealDelta;
        Shade.alpha = _darkness * (float)Math.Clamp((Dark - _seen) / Fade, 0, 1);
        Place();
    }

    /// <summary>What it speaks of may have made room for a window, a fallen hero goes nowhere, and who fights a great foe has to see himself and the ground.</summary>
    internal static bool HasRoom => !WindowDock.AnyOpen && !UIManager.Instance.HasOpenQuestion && Global.Data.GameScene is not ({ IsDead: true } or { Targets.FoughtBoss: not null });

    private bool IsDone(NewerGuideVo step) => Tutorial.IsOver(step) || UIManager.Instance.UIIsOpen(step.MeiJuZhi)
        || Input.IsButtonDown(0) && UIPointer.hoveredObject.OrNull()?.Transform.IsBelow(_goal!) == true;

    /// <summary>It sends him to somebody, and he is on his way, by whatever key.</summary>
    private bool IsFollowed => _step!.MeiJuZhi == UIDefine.eNPCDoingTaskPart && Global.Data.AutoTravel.ArrivalAction.Action == ExtActionTypes.EXTACTION_NPCDLG;

    private void Write()
    {
        Words.text = Global.GetLang(_step?.GuideText);
        Ground.Resize(Math.Max(120, Words.width + 32), Ground.height);
    }

    /// <summary>Looks for what it shows at first: the home screen may have opened just before.</summary>
    private bool HasGoal
    {
        get
        {
            if (_goal != null)
                return _goal.Exists() && Mask.target.Exists();
            var home = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eHomeUI)?.GetObj();
            _goal = _step!.ButtonName.Length > 0 ? home?.Transform.Find(_step.ButtonName)
                : home?.GetComponentsInChildren<Menu>().FirstOrDefault(menu => menu.Has(_step.MeiJuZhi))?.ButtonOf(_step.MeiJuZhi);
            if (_goal?.Host.GetComponentInChildren<UIWidget>() is not { } seen)
                return false;
            Mask.target = seen;
            All.Host.SetActive(true);
            return true;
        }
    }

    /// <summary>The finger touches the edge of what it shows; the words stand behind or beside it, inside the window.</summary>
    private void Place()
    {
        var edges = Mask.target.drawingDimensions;
        var goal = Mask.target.Transform;
        var low = PlaceOf(edges.X, edges.Y);
        var high = PlaceOf(edges.Z, edges.W);
        var middle = (low + high) / 2;
        var size = high - low;
        var way = _step!.FingerTowards switch { Right => new Vector2(-1, 0), Down => new Vector2(0, 1), _ => new Vector2(0, -1) };
        Reach.Transform.LocalPosition = new Vector3(middle + way * (size + new Vector2(Reach.height)) / 2, 0);
        Finger.Transform.LocalPosition = new Vector3(0, _seen < Swings ? -Swing * MathF.Sin((float)_seen * 7) : Swing, 0);
        var room = UIManager.Instance.mUISize / 2 - new Vector2(Ground.width, Ground.height) / 2 - new Vector2(Margin);
        // Above the menu there is no room behind the finger: gains stand there.
        var words = _step.FingerTowards == Down
            ? middle + way * (size + new Vector2(Finger.height)) / 2 - new Vector2((Finger.width + Ground.width) / 2 + Beside, 0)
            : middle + way * (size / 2 + new Vector2(Finger.height + FromFinger)) + way * new Vector2(Ground.width, Ground.height) / 2 - way * 20;
        words = Vector2.Clamp(words + new Vector2(_step.Offset.X, _step.Offset.Y), -room, room);
        Ground.Transform.LocalPosition = new Vector3(words, 0);
        if (All.alpha > 0) _place.Reserve(words, new Vector2(Ground.width, Ground.height));

        Vector2 PlaceOf(float x, float y)
        {
            var at = Transform.InverseTransformPoint(goal.TransformPoint(new Vector3(x, y, 0)));
            return new Vector2(at.X, at.Y);
        }
    }
}
