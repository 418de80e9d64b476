using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Scales an element from the design size to the size of the window.</summary>
public sealed class ResetSizeByUI : Behaviour
{
    /// <summary>Additional size that avoids gaps at the edges.</summary>
    private const int Margin = 10;

    public bool isResetAllWeightAndHeight = true;

    /// <summary>Does not scale the element if the window is higher than the design.</summary>
    public bool isNoScaleIfPad = true;

    private (int Width, int Height)? _design;
    private (int, int, float) _last;

    private static MyAnchorCamera? View => Global.UICamera.OrNull()?.GetComponent<MyAnchorCamera>();

    /// <summary>Returns the horizontal and vertical scale.</summary>
    public void GetScale(out float wScale, out float hScale)
    {
        wScale = 1;
        hScale = 1;
        if (View is not { resolutionScale: var pixels } view)
            return;
        if (pixels < Screen.WindowHeight / view.suitableUI_height)
        {
            if (isNoScaleIfPad)
                return;
            hScale = Screen.WindowHeight / (pixels * view.suitableUI_height);
            wScale = isResetAllWeightAndHeight ? hScale : 1;
        }
        else
        {
            wScale = Screen.WindowWidth / (pixels * view.suitableUI_width);
            hScale = isResetAllWeightAndHeight ? wScale : 1;
        }
    }

    public void ResetScale()
    {
        GetScale(out var wScale, out var hScale);
        if (GetComponent<UIWidget>() is not { } widget)
        {
            Transform.LocalScale = new Vector3(wScale, hScale, 1);
            return;
        }
        _design ??= (widget.width, widget.height);
        widget.Resize((int)(wScale * _design.Value.Width) + Margin, (int)(hScale * _design.Value.Height) + Margin);
    }

    protected override void OnStarted()
    {
        _last = GetCurrentSizes();
        ResetScale();
    }

    /// <summary>Checks the window size in each frame, because it can change at any time.</summary>
    protected override void OnLateUpdate()
    {
        if (GetCurrentSizes() is var now && now == _last)
            return;
        _last = now;
        ResetScale();
    }

    private static (int, int, float) GetCurrentSizes() => (Screen.WindowWidth, Screen.WindowHeight, View?.resolutionScale ?? 0);
}
