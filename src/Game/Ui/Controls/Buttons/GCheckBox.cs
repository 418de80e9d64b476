namespace Dawnmere.Game;

/// <summary>A check box with a caption. When it is disabled it turns grey and ignores clicks.</summary>
public class GCheckBox : UIToggle, IPointerTarget
{
    private const string DisabledCaptionColor = "B5B3B0";

    public UILabel? _Lable;

    /// <summary>The box and the check mark.</summary>
    public UISprite? enabledSpr1, enabledSpr2;

    /// <summary>Visible while the pointer is over the box.</summary>
    public UIWidget? hoverFrame;

    /// <summary>Raised when the player checks or clears the box.</summary>
    public BaseEventHandler2? CheckChanged;

    private Color? _enabledColor;
    private Collider? _collider;

    /// <summary>Whether the box is checked. Setting it does not raise <see cref="CheckChanged"/>.</summary>
    public bool Check { get => value; set => this.value = value; }

    public string Text
    {
        set
        {
            if (_Lable.Exists())
                _Lable.text = value;
        }
    }

    /// <summary>Whether the box can be clicked. Always false without a collider.</summary>
    public bool IsEnabled
    {
        get => Collider?.Enabled == true;
        set
        {
            if (_Lable.Exists())
                _enabledColor ??= _Lable.color;
            if (Collider is { } collider)
                collider.Enabled = value;
            if (enabledSpr1.Exists())
                enabledSpr1.GrayScale = !value;
            if (enabledSpr2.Exists())
                enabledSpr2.GrayScale = !value;
            if (!_Lable.Exists())
                return;
            _Lable.color = value ? _enabledColor!.Value : Colors.GetWithColor(DisabledCaptionColor);
            _Lable.effectStyle = value ? UITextEffect.None : UITextEffect.Shadow;
        }
    }

    public object? Tag { get; set; }
    public bool Visibility { get; set; }
    public bool Onlydouble { get; set; }
    public bool DisableTextCheck { get; set; }
    public int Width { get; set; }
    public int Height { get; set; }
    public new string? Name { get; set; }
    public string? Content { get; set; }
    public string? HorizontalAlignment { get; set; }
    public string? TextHorizontalAlignment { get; set; }
    public SolidColorBrush? TextColor { get; set; }
    public SolidColorBrush? Foreground { get; set; }

    private Collider? Collider => _collider.OrNull() ?? (_collider = GetComponent<Collider>());

    void IPointerTarget.OnHover(bool over) => ShowHover(over);

    public override void OnClick()
    {
        KyAudioManager.Instance.PlaySound(KyAudioConst.ClickButton1);
        var before = value;
        base.OnClick();
        if (value != before)
            SafeInvoke.Run(() => CheckChanged?.Invoke(this, BaseEventArgs.Empty));
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowHover(false);
    }

    private void ShowHover(bool over)
    {
        if (hoverFrame.Exists())
            hoverFrame.Enabled = over;
    }
}
