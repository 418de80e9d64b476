using System.Numerics;

namespace Dawnmere.Game;

public delegate void GButtonPressedChangedHandler(object? sender, bool value);

/// <summary>The push button of all panels: four pictures, a caption, and a latch for tabs and items of which one is chosen.</summary>
public class GButton : UIImageButton
{
    private const string EnabledCaptionColor = "FFFFFF";
    private const string DisabledCaptionColor = "B5B3B0";

    /// <summary>Called after every click of every button.</summary>
    public static Action<SceneObject>? OnClickGlobal;

    /// <summary>The caption.</summary>
    public UILabel? Label;

    // Parts that the owner keeps here; the button does not touch them.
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

    /// <summary>Raised whenever <see cref="Pressed"/> is written.</summary>
    public GButtonPressedChangedHandler? OnPressedChanged;

    /// <summary>A sound of its own for each click.</summary>
    public string explicitAudioName = "";
    public UIAudioName AudioName;

    /// <summary>Gives the caption the usual size, shadow and colours.</summary>
    public bool isSVNormal;

    /// <summary>With the usual caption: brings it to the button's middle line.</summary>
    public bool isSVLabelAdapt = true;

    /// <summary>Gives way under the pointer.</summary>
    public bool addButtonScale;

    /// <summary>The normal picture while the button is latched, else null. The copy of a latched button is latched, too, and can be let go.</summary>
    public string? OldNormalSprite;

    /// <summary>The caption's colour before it was greyed.</summary>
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

    /// <summary>Latched: the pressed picture stands for the normal one, and for the one under the pointer.</summary>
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

    /// <summary>Without a name of its own a pressed button looks normal, and a disabled one pressed.</summary>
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

    /// <summary>Does what a click does, sound and all, if one could meet the button.</summary>
    public void Press()
    {
        if (isEnabled && IsActiveAndEnabled)
            ((IPointerTarget)UIEventListener.Get(Host)).OnClick();
    }

    public void Btn_Click(SceneObject thing)
    {
        SafeInvoke.Run(() => MouseLeftButtonUp?.Invoke(thing, new MouseEvent(MouseEvent.MOUSE_UP, null)));
        SafeInvoke.Run(() => OnClick?.Invoke(thing));
        SafeInvoke.Run(() => OnClickGlobal?.Invoke(Host));
        if (explicitAudioName.Length > 0)
            KyAudioManager.Instance.PlaySound(explicitAudioName);
    }

    public void Btn_Press(SceneObject thing, bool state)
    {
        IsPressed = OnPress != null;
        SafeInvoke.Run(() => OnPress?.Invoke(thing, state));
    }

    public void Btn_3DTouch(SceneObject thing) => SafeInvoke.Run(() => On3Dtouch?.Invoke(thing));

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
