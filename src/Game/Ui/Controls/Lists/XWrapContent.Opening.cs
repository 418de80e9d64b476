using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

// Opening animation of a list that grows downwards: row by row slides up and fades in.
public partial class XWrapContent
{
    /// <summary>How far the cells slide, as a part of the view height.</summary>
    public float tweenDistance = 0.75f;
    public float tweenDuration = 0.2f;

    /// <summary>Seconds between two rows, and before the first row.</summary>
    public float tweenOffsetDelay = 0.05f, tweenAllDelay = 0.1f;
    public Curve animationCurve = Curve.EaseInOut;
    public bool startWithAnimation;

    /// <summary>Number of cells whose animation has ended.</summary>
    private int _animatedCells;

    public bool CanStartWithAnimation() => movement == Movement.VerticalUp && startWithAnimation;

    /// <summary>Starts the opening animation. Cells are not recycled until it ends.</summary>
    public IEnumerator SetTweenAnimation()
    {
        PlaceCells();
        _canRecycle = false;
        _animatedCells = 0;
        var region = _panel.OrNull()?.finalClipRegion ?? default;
        for (var i = 0; i < _children.Count && i < _itemCount; i++)
        {
            var cell = _children[i].Host;
            var home = GetCellPosition(i);
            var delay = i / CellsPerRow * tweenOffsetDelay + tweenAllDelay;
            if (cell.GetComponent<UIRect>() == null)
                cell.AddComponent<UIWidget>().Resize(2, 2);
            var fade = cell.GetOrAddComponent<TweenAlpha>();
            fade.from = 0;
            fade.to = 1;
            var slide = cell.GetOrAddComponent<TweenPosition>();
            slide.from = home - new Vector3(0, region.W * tweenDistance, 0);
            slide.to = home;
            slide.SetOnFinished(() => OnTweenComplete(cell));
            foreach (var tween in new UITween[] { fade, slide })
            {
                tween.duration = tweenDuration;
                tween.delay = delay;
                tween.animationCurve = animationCurve;
                tween.style = UITweenStyle.Once;
                tween.PlayForward();
                tween.ResetToBeginning();
            }
        }
        if (_scroll.Exists())
            _scroll.restrictWithinPanel = true;
        yield return null;
    }

    public void OnTweenComplete(SceneObject obj)
    {
        if (obj.GetComponent<TweenPosition>() is not { } slide)
            return;
        foreach (var tween in new UITween?[] { slide, obj.GetComponent<TweenAlpha>() })
            if (tween != null)
            {
                tween.ResetToEnd();
                Component.Destroy(tween);
            }
        if (++_animatedCells != _children.Count)
            return;
        _canRecycle = true;
        // The player may have scrolled during the animation.
        WrapContent();
    }

    /// <summary>Ends the opening animation at once, so that new data finds all cells in place.</summary>
    private void FinishOpeningAnimation()
    {
        foreach (var cell in _children)
            if (cell.Exists())
                OnTweenComplete(cell.Host);
    }
}
