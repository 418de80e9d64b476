using System.Numerics;

namespace UI;

/// <summary>Base class for animations that show the entries of a list.</summary>
public class UIAnimationBase : Behaviour
{
    [NotSerialized] public Transform[] Childs = [];

    public virtual void StartAni()
    {
    }

    public virtual void StopAni()
    {
    }
}

/// <summary>Shows the entries of a table without an animation.</summary>
public class UIAnimationTable : UIAnimationBase;

/// <summary>Slides and fades in one entry after another. Plays once until it is reset.</summary>
public class UIAnimationList : UIAnimationBase
{
    public enum MovementType { HorizontalLeft, HorizontalRight, VerticalUp, VerticalDown }

    /// <summary>Parent of the entries.</summary>
    public Transform? ParentTrans;
    public int CellWidth = 100, CellHeight = 100;
    public MovementType Movement = MovementType.VerticalUp;

    /// <summary>Distance of the slide, relative to the width of the view.</summary>
    public float TweenDistance = 0.75f;
    public float TweenDuration = 0.2f;

    /// <summary>In seconds; delay between two entries, and before the first one.</summary>
    public float TweenOffsetDelay = 0.05f, TweenAllDelay = 0.1f;
    public Curve AnimationCurve = new(new CurveKey(0, 0, 0, 1), new CurveKey(1, 1, 1, 0));
    public bool StartWithAnimation;

    private readonly HashSet<TweenPosition> _observedTweens = [];
    private bool _firstTime = true;

    public bool FirstTime { set => _firstTime = value; }

    public bool CanStartWithAnimation() => Movement == MovementType.VerticalUp && StartWithAnimation && _firstTime;

    public override void StartAni()
    {
        Childs = !ParentTrans.Exists() ? [] :
            [.. Enumerable.Range(0, ParentTrans.ChildCount).Select(ParentTrans.GetChild)
                .Where(static child => child.Host.ActiveInHierarchy)];
        ShowAnimation();
    }

    /// <summary>Animates the entries that existed when the animation was requested.</summary>
    public void ShowAnimation()
    {
        if (Childs.Length == 0 || !CanStartWithAnimation())
            return;
        _firstTime = false;
        var panel = GetComponentInParent<UIPanel>();
        var distance = (panel?.finalClipRegion.Z ?? 0) * TweenDistance;
        var isRow = panel?.GetComponent<UIScrollView>()?.movement == UIScrollMovement.Horizontal;
        for (var i = 0; i < Childs.Length; i++)
        {
            var fade = Childs[i].Host.GetOrAddComponent<TweenAlpha>();
            fade.from = 0;
            fade.to = 1;
            var item = Childs[i].Host;
            var slide = Childs[i].Host.GetOrAddComponent<TweenPosition>();
            if (_observedTweens.Add(slide)) slide.AddOnFinished(() => OnTweenComplete(item));
            OnTweenStart(item);
            slide.to = isRow ? new Vector3(i * CellWidth, 0, 0) : new Vector3(0, -i * CellHeight, 0);
            slide.from = slide.to - (isRow ? new Vector3(distance, 0, 0) : new Vector3(0, distance, 0));
            foreach (var tween in new UITween[] { fade, slide })
            {
                tween.duration = TweenDuration;
                tween.delay = TweenAllDelay + i * TweenOffsetDelay;
                tween.animationCurve = AnimationCurve;
                tween.style = UITweenStyle.Once;
                tween.PlayForward();
                tween.ResetToBeginning();
            }
        }
    }

    /// <summary>Called when an entry starts its animation.</summary>
    public virtual void OnTweenStart(SceneObject item)
    {
    }

    /// <summary>Called when an entry has reached its position.</summary>
    public virtual void OnTweenComplete(SceneObject item)
    {
    }
}
