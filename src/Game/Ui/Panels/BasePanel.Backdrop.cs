using System.Numerics;

namespace UI;

// The background of a panel: a blurred screenshot, and a backdrop that dims the scene and catches clicks beside the panel.
public partial class BasePanel
{
    /// <summary>Size of the backdrop. Larger than any window.</summary>
    internal const int BackgroundSize = 4000;

    private const int BlurDepth = -5;
    private const int BlurMargin = 5;

    /// <summary>Seconds after opening in which clicks on the backdrop are ignored. Otherwise the second click of a double click would close
    /// the panel.</summary>
    private const double MinTimeBeforeClick = 0.4;

    private double _enteredAt;
    private double _acceptsKeysFrom;
    private bool _hasBlurredBackground;

    /// <summary>The backdrop that dims the scene behind the panel.</summary>
    [NotSerialized] public UIColor? mBackgroundSprite;

    /// <summary>The blurred screenshot behind the panel.</summary>
    [NotSerialized] public UITexture? BlurBak;

    /// <summary>Whether a click on the backdrop closes the panel.</summary>
    public bool bakClose = true;

    public virtual bool IsBlurBak() => _hasBlurredBackground;

    public virtual void SetBlurBak(Texture? texture, SceneObject parent)
    {
        if (texture != null)
        {
            ReleaseBlur();
            InitBlurBak(texture, parent);
        }
        _hasBlurredBackground = texture != null;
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

    /// <summary>Releases the blurred screenshot, so that the scene is drawn again.</summary>
    public void ReleaseBlur()
    {
        if (!BlurBak.Exists() || BlurBak.mainTexture is not RenderTexture texture)
            return;
        BlurBak.mainTexture = null;
        _hasBlurredBackground = false;
        BlurBak.Transform.LocalPosition = Vector3.Zero;
        UIManager.Instance.ReleaseBlurSceneBackground(texture);
    }

    /// <summary>Sets the backdrop. A click on it closes the panel, unless <see cref="bakClose"/> is false. A full-screen panel ignores the
    /// click and gets a mask around its edges.</summary>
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

    /// <summary>Adjusts the blurred screenshot to the window size.</summary>
    internal void FitBlurBak()
    {
        var size = UIManager.Instance.mUISize;
        BlurBak.OrNull()?.Resize((int)size.X + BlurMargin, (int)size.Y + BlurMargin);
    }

    private bool ClosesOnBackdropClick => bakClose && !_isFullScreen && mBackgroundSprite.Exists();

    /// <summary>Closes the panel like Escape does, so that a callback waiting for an answer is called.</summary>
    private void OnBackdropClick()
    {
        if (!AcceptsClicks)
            return;
        if (EscapeButton.Exists()) EscapeButton.Press();
        else Close();
    }
}
