using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The red notification dot of a menu button. It moves while the button is highlighted.</summary>
public class UITipMenu : UITip
{
    public static readonly Vector3 PRESS_POS = new(70, 15, 0), NORMAL_POS = new(52, 16, 0);

    private GButton? _btn;
    private bool _isPressed;

    public void Btn_PressedChanged(object? sender, bool pressed)
    {
        _isPressed = pressed;
        Btn_OnStatusChanged(sender, pressed ? UIButtonStatus.Press : UIButtonStatus.Normal);
    }

    public void Btn_OnStatusChanged(object? sender, UIButtonStatus status)
    {
        if (!TipObj.Exists())
            return;
        if (_isPressed || status is UIButtonStatus.Hover or UIButtonStatus.Press)
            TipObj.Transform.LocalPosition = PRESS_POS;
        else if (status == UIButtonStatus.Normal)
            TipObj.Transform.LocalPosition = NORMAL_POS;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (TipObj.Exists())
            TipObj.Transform.LocalPosition = NORMAL_POS;
        _btn = GetComponent<GButton>();
        if (_btn == null)
            return;
        _btn.OnPressedChanged += Btn_PressedChanged;
        _btn.OnStatusChanged += Btn_OnStatusChanged;
    }
}
