using System.Numerics;

namespace Dawnmere.Game;

public delegate void GButtonPressedChangedHandler(object? sender, bool value);

/// <summary>The standard push button of all panels. It has sprites for four states, a caption, and a latched state for tabs and selected
/// items.</summary>
public class GButton : UIImageButton
{
    private const string EnabledCaptionColor = "FFFFFF";
    private const string DisabledCaptionColor = "B5B3B0";

    /// <summary>Called after every click on any button.</summary>
    public static Action<SceneObject>? OnClickGlobal;

    /// <summary>The caption.</summary>
    public UILabel? Label;

    // References that the owning panel may store here. The button itself does not use them.
    public UILabel? LabelOther, LabelOther2;
    public UISprite? sprOther1, sprOther2;
    public ShowNetImage? img_Icon;
    public SceneObject[]? objs, objs1;
    public SceneObject? BtnState;
    public string BtnTag = "";
    public int TagIndex;

    public MouseLeftButtonUpEventHandler? MouseLeftButtonUp;
    public Action<SceneObject, bool>? OnPress;
    public Action<SceneObject>? On3Dtouch;
    public Action<SceneObject>? OnClick;

    /// <summary>Raised whenever <see cref="Pressed"/> is set.</summary>
    public GButtonPressedChangedHandler? OnPressedChanged;

    /// <summary>Name of an extra click sound, or "".</summary>
    public string explicitAudioName = "";
    public UIAudioName AudioName;

    /// <summary>Whether the caption gets the standard size, shadow and colours.</summary>
    public bool isSVNormal;

    /// <summary>Whether a standard caption is centred vertically.</summary>
    public bool isSVLabelAdapt = true;

    /// <summary>Whether the button shrinks a little while it is pressed.</summary>
    public bool addButtonScale;

    /// <summary>The normal sprite while the button is latched, else null. It is copied with the button, so that a copy of a latched button
    /// can be released.</summary>
    public string? OldNormalSprite;

    /// <summary>Caption colour while the button is enabled.</summary>
    public Color OldTextColor = Color.Clear;

    [Serialized] private string _oldHoverSprite = "";

    public bool IsPressed { get; set; }

    public string Text { get => Label!.text; set => Label!.text = value; }

    public Color TextColor
    {
        get => Label.OrNull()?.color ?? Color.Black;
        set
        {
            if (Label.Exists())
                Label.color = value;
        }
    }

    public bool EnableHint { set => _ = value; }

    public override bool isEnabled
    {
        get => base.isEnabled;
        set
        {
            base.isEnabled = value;
            UpdateCaptionColor();
        }
    }

    /// <summary>Whether the button is latched. A latched button shows its pressed sprite in the normal and hover state as well.</summary>
    public bool Pressed
    {
        get => OldNormalSprite != null;
        set
        {
            if (value && OldNormalSprite == null)
            {
                OldNormalSprite = normalSprite;
                _oldHoverSprite = hoverSprite;
                normalSprite = hoverSprite = pressedSprite;
                Refresh();
            }
            else if (!value && OldNormalSprite != null)
            {
                normalSprite = OldNormalSprite;
                hoverSprite = _oldHoverSprite;
                OldNormalSprite = null;
                Refresh();
            }
            OnPressedChanged?.Invoke(this, value);
        }
    }

    public void SetButtonEnable(bool isEnable) => TextColor = Colors.GetWithColor(isEnable ? EnabledCaptionColor : DisabledCaptionColor);

    /// <summary>Sets the sprites of all states. Without a pressed sprite the normal one is used; without a disabled sprite the pressed
    /// one.</summary>
    public void SetDisplaySpriteName(string normalStr, string pressStr = "", string disableStr = "")
    {
        var press = string.IsNullOrEmpty(pressStr) ? normalStr : pressStr;
        normalSprite = normalStr;
        hoverSprite = press;
        pressedSprite = press;
        disabledSprite = string.IsNullOrEmpty(disableStr) ? press : disableStr;
        if (target.Exists())
            target.spriteName = normalStr;
    }

    /// <summary>Triggers a click from code, with its sound. Does nothing if the button is disabled or hidden.</summary>
    public void Press()
    {
        if (isEnabled && IsActiveAndEnabled)
            ((IPointerTarget)UIEventListener.Get(Host)).OnClick();
    }

    public void Btn_Click(SceneObject sender)
    {
        SafeInvoke.Run(() => MouseLeftButtonUp?.Invoke(sender, new MouseEvent(MouseEvent.MOUSE_UP, null)));
        SafeInvoke.Run(() => OnClick?.Invoke(sender));
        SafeInvoke.Run(() => OnClickGlobal?.Invoke(Host));
        if (explicitAudioName.Length > 0)
            KyAudioManager.Instance.PlaySound(explicitAudioName);
    }

    public void Btn_Press(SceneObject sender, bool state)
    {
        IsPressed = OnPress != null;
        SafeInvoke.Run(() => OnPress?.Invoke(sender, state));
    }

    public void Btn_3DTouch(SceneObject sender) => SafeInvoke.Run(() => On3Dtouch?.Invoke(sender));

    protected override void OnCreated()
    {
        base.OnCreated();
        var listener = UIEventListener.Get(Host);
        (listener.onClick, listener.onPress, listener.on3DTouch) = (Btn_Click, Btn_Press, Btn_3DTouch);
        if (AudioName != UIAudioName.None)
            listener.audioName = AudioName;
        if (isSVNormal)
            ApplyStandardCaption();
        else if (!isEnabled)
            UpdateCaptionColor();
        if (addButtonScale)
        {
            var scale = Host.GetOrAddComponent<UIPressScale>();
            scale.pressed = new Vector3(0.9f);
            scale.hover = Vector3.One;
            scale.duration = 0.12f;
        }
    }

    private void UpdateCaptionColor()
    {
        if (ColorCode.Luminance(OldTextColor) == 0)
            OldTextColor = TextColor;
        TextColor = isEnabled ? OldTextColor : ColorCode.GetGrayColor(OldTextColor, 0.5f);
        if (isSVNormal)
            SetButtonEnable(isEnabled);
    }

    private void ApplyStandardCaption()
    {
        if (!Label.Exists())
            return;
        Label.applyGradient = false;
        Label.fontSize = 22;
        Label.effectStyle = UITextEffect.Shadow;
        Label.effectDistance = Vector2.One;
        SetButtonEnable(isEnabled);
        if (isSVLabelAdapt)
            Label.Transform.LocalPosition = new Vector3(Label.Transform.LocalPosition.X, 0, 0);
    }
}
