using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The red dot of a menu button, which moves with the button's picture.</summary>
public class UITipMenu : UITip
{
    public static readonly Vector3 PRESS_POS = new(70, 15, 0), NORMAL_POS = new(52, 16, 0);

    private GButton? _m_Btn;
    private bool _m_IsPressed;

    public void Btn_PressedChanged(object? sender, bool pressed)
    {
        _m_IsPressed = pressed;
        Btn_OnStatusChanged(sender, pressed ? UIButtonStatus.Press : UIButtonStatus.Normal);
    }

    public void Btn_OnStatusChanged(object? sender, UIButtonStatus status)
    {
        if (!TipObj.Exists())
            return;
        if (_m_IsPressed || status is UIButtonStatus.Hover or UIButtonStatus.Press)
            TipObj.Transform.LocalPosition = PRESS_POS;
        else if (status == UIButtonStatus.Normal)
            TipObj.Transform.LocalPosition = NORMAL_POS;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (TipObj.Exists())
            TipObj.Transform.LocalPosition = NORMAL_POS;
        _m_Btn = GetComponent<GButton>();
        if (_m_Btn == null)
            return;
        _m_Btn.OnPressedChanged += Btn_PressedChanged;
        _m_Btn.OnStatusChanged += Btn_OnStatusChanged;
    }
}
