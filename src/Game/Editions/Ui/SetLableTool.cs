/*
 * Gives a label a font size and one of several fixed colour styles. OnStarted brings the label to
 * a plain state and applies the style; after that, OnUpdate acts only when one of the two flags is
 * set. To change the style at run time, set fontSize or fontColor and then refreshLblNow.
 */
namespace Dawnmere.Game;

public enum EFontSize
{
    /// <summary>
    /// The members count up from 14, so each value is the font size itself: ESize18 is 18.
    /// SetFontSize relies on this when it casts.
    /// </summary>
    ESize14 = 14, ESize15, ESize16, ESize17, ESize18, ESize19, ESize20, ESize21, ESize22, ESize23, ESize24, ESize25, ESize26,
}

public enum EFontColor { EComColor1, EComColor2, EBtnColorOne, EBtnColorTwo, ETitleColor, ETabBtnColor1, ETabBtnColor2 }

/// <summary>Applies one of the game's text styles to the label on the same object.</summary>
public class SetLableTool : Behaviour
{
    public EFontSize fontSize = EFontSize.ESize18;
    public EFontColor fontColor = EFontColor.EComColor1;

    /// <summary>Removes this component in the next frame.</summary>
    public bool DeteTool;

    /// <summary>Applies font size and colour in the next frame.</summary>
    public bool refreshLblNow = true;

    [NotSerialized] public UILabel? lbl;

    public void SetFontSize()
    {
        if (lbl.Exists())
            lbl.fontSize = (int)fontSize;
    }

    public void SetFontColor()
    {
        if (!lbl.Exists())
            return;
        switch (fontColor)
        {
            case EFontColor.EComColor1:
                lbl.color = Colors.GetWithColor("a89572");
                break;
            case EFontColor.EComColor2:
                lbl.color = Colors.GetWithColor("edddbf");
                break;
            case EFontColor.EBtnColorOne:
                // The colours are gradient top, gradient bottom and outline, in that order.
                ApplyOutlineStyle(lbl, "feefc6", "9f8632", "51190c");
                break;
            case EFontColor.EBtnColorTwo:
                lbl.color = Colors.GetWithColor("ffefc8");
                break;
            case EFontColor.ETitleColor:
                ApplyOutlineStyle(lbl, SHColor.H1Num, SHColor.H2Num, SHColor.H3Num);
                break;
            case EFontColor.ETabBtnColor1:
                lbl.color = Colors.GetWithColor("7d6653");
                break;
            case EFontColor.ETabBtnColor2:
                lbl.color = Colors.GetWithColor("feedc5");
                break;
        }
    }

    protected override void OnCreated() => lbl = GetComponent<UILabel>();

    protected override void OnStarted()
    {
        // Without a label there is nothing to style, so the component logs an error and removes
        // itself.
        if (!lbl.Exists())
        {
            OBDebug.LogError(Host.Name + ": SetLableTool needs a UILabel on the same object");
            DestroyNow(this);
            return;
        }
        // These resets must come before Apply, because the outlined styles switch gradient and
        // outline on again.
        lbl.overflowMethod = UIOverflow.ResizeFreely;
        lbl.applyGradient = false;
        lbl.effectStyle = UITextEffect.None;
        Apply();
    }

    protected override void OnUpdate()
    {
        // Apply clears the flag, so one request causes one update and not one per frame.
        if (refreshLblNow)
            Apply();
        // Checked after the refresh, so a request made in the same frame is still applied. Only
        // this component goes; the label keeps its style.
        if (DeteTool)
            DestroyNow(this);
    }

    private static void ApplyOutlineStyle(UILabel label, string top, string bottom, string edge)
    {
        (label.applyGradient, label.effectStyle, label.color) = (true, UITextEffect.Outline, Color.White);
        label.gradientTop = Colors.GetWithColor(top);
        label.gradientBottom = Colors.GetWithColor(bottom);
        label.effectColor = Colors.GetWithColor(edge);
    }

    private void Apply()
    {
        refreshLblNow = false;
        SetFontSize();
        SetFontColor();
    }
}
