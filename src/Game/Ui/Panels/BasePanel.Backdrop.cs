using System.Numerics;

namespace UI;

// What lies behind a panel: a blurred picture of the screen, and what dims the scene and takes the clicks beside the panel.
public partial class BasePanel
{
    /// <summary>What dims the scene reaches beyond the edges of the widest and the tallest window.</summary>
    internal const int BackgroundSize = 4000;

    private const int BlurDepth = -5;
    private const int BlurMargin = 5;

    /// <summary>Seconds. The second click of a double click comes sooner.</summary>
    private const double MinTimeBeforeClick = 0.4;

    private double _enteredAt;
    private double _acceptsKeysFrom;
    private bool _isBlurBak;

    /// <summary>What dims the scene behind the panel's window.</summary>
    [NotSerialized] public UIColor? mBackgroundSprite;

    /// <summary>The blurred picture of the screen behind the panel.</summary>
    [NotSerialized] public UITexture? BlurBak;

    /// <summary>A click beside the panel closes it.</summary>
    public bool bakClose = true;

    public virtual bool IsBlurBak() => _isBlurBak;

    public virtual void SetBlurBak(Texture? texture, SceneObject parent)
    {
        if (texture != null)
        {
            ReleaseBlur();
            InitBlurBak(texture, parent);
        }
        _isBlurBak = texture != null;
    }

    public void InitBlurBak(Texture texture, SceneObject parent)
    {
        if (!BlurBak.Exists())
            BlurBak = UITools.AddChild<UITexture>(parent, "BlurBak");
        BlurBak.Enabled = true;
        BlurBak.depth = BlurDepth;
        BlurBak.mainTexture = texture;
        FitBlurBak();
    }

    /// <summary>Gives the blurred picture back and lets the scene be drawn again.</summary>
    public void ReleaseBlur()
    {
        if (!BlurBak.Exists() || BlurBak.mainTexture is not RenderTexture texture)
            return;
        BlurBak.mainTexture = null;
        _isBlurBak = false;
        BlurBak.Transform.LocalPosition = Vector3.Zero;
        UIManager.Instance.ReleaseBlurSceneBackground(texture);
    }

    /// <summary>Takes over what dims the scene. A click on it closes the panel, unless it fills the screen: then a frame
    /// covers what the panel leaves free.</summary>
    public virtual void SetBackgroundSprite(UIColor? sprite, int fullScreen)
    {
        if (sprite != null)
        {
            mBackgroundSprite = sprite;
            sprite.Resize(BackgroundSize, BackgroundSize);
            if (fullScreen == 0 && bakClose)
                UIEventListener.Get(sprite.Host).onClick = _ => OnBackdropClick();
        }
        _isFullScreen = fullScreen > 0;
        if (_isFullScreen && _windowPanel != null && Resources.Load<SceneObject>("RootMask/RootMask") is { } mask)
            UITools.AddChild(_windowPanel.Host, mask);
    }

    /// <summary>The window has another size.</summary>
    internal void FitBlurBak()
    {
        var size = UIManager.Instance.mUISize;
        BlurBak.OrNull()?.Resize((int)size.X + BlurMargin, (int)size.Y + BlurMargin);
    }

    private bool ClosesOnBackdropClick => bakClose && !_isFullScreen && mBackgroundSprite.Exists();

    /// <summary>It answers no question: whoever has asked hears what Escape tells him.</summary>
    private void OnBackdropClick()
    {
        if (!AcceptsClicks)
            return;
        if (EscapeButton.Exists()) EscapeButton.Press();
        else Close();
    }
}
