using System.Numerics;

namespace ZaVidaRideva.GameEngine.Logic;

// Animations for opening and closing windows.
public static partial class Global
{
    private static readonly Curve OpeningCurve = new(
        new CurveKey(0, -0.213f, 1.229f, 1.229f), new CurveKey(0.342f, 0.208f, 1.139f, 1.1556f), new CurveKey(0.997f, 1, 0.395f, 0.945f));

    private static readonly Curve ClosingCurve = new(
        new CurveKey(0, 0, 0.052f, 0.052f), new CurveKey(0.799f, 0.042f, 0.052f, 1.032f), new CurveKey(1, 1, 4.77f, 4.77f));

    /// <summary>Grows the window from its centre while it fades in.</summary>
    public static void PlayOpenAnim(SceneObject? Body, UISprite? ModalBakSprite = null, UIPanel? panel = null)
    {
        if (!Body.Exists())
            return;
        if (ModalBakSprite.Exists())
        {
            ModalBakSprite.alpha = 0;
            TweenAlpha.Begin(ModalBakSprite.Host, 0.1f, 1);
        }
        Body.Transform.LocalScale = new Vector3(0.2f, 0.2f, 1);
        var openingTween = TweenScale.Begin(Body, 0.15f, Vector3.One);
        openingTween.animationCurve = OpeningCurve;
        (Body.GetComponent<UIRect>() ?? Body.AddComponent<UIWidget>()).alpha = 0;
        TweenAlpha.Begin(Body, 0.2f, 1);
        if (panel.Exists())
            openingTween.SetOnFinished(() =>
            {
                openingTween.onFinished = [];
                panel.OrNull()?.Refresh();
            });
    }

    /// <summary>Shrinks and fades the window, then calls back. For a hidden window the callback runs at once, because it cannot be
    /// animated.</summary>
    public static void PlayCloseAnim(SceneObject? Body, UISprite? ModalBakSprite, Action? callBack)
    {
        if (!Body.Exists())
            return;
        if (!Body.ActiveInHierarchy)
        {
            callBack?.Invoke();
            return;
        }
        if (ModalBakSprite.Exists())
            TweenAlpha.Begin(ModalBakSprite.Host, 0.15f, 0).delay = 0.05f;
        TweenAlpha.Begin(Body, 0.1f, 0).delay = 0.05f;
        var closingTween = TweenScale.Begin(Body, 0.15f, new Vector3(0.45f, 0.45f, 1));
        closingTween.animationCurve = ClosingCurve;
        closingTween.SetOnFinished(() =>
        {
            closingTween.onFinished = [];
            callBack?.Invoke();
        });
    }
}
