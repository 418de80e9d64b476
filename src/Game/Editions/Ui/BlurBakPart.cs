namespace Dawnmere.Game;

/// <summary>A panel that can show a blurred screenshot behind itself at any time.</summary>
public class BlurBakPart : BasePanel
{
    public void BlurBakCallBack(Action? action)
    {
        RenderTexture? picture = null;
        picture = UIManager.Instance.GetBlurUIBackground(() =>
        {
            if (!IsActiveAndEnabled)
            {
                UIManager.Instance.ReleaseBlurSceneBackground(picture);
                return;
            }
            UIManager.Instance.OnBlurBackgroundGrabed();
            SetBlurBak(picture, Host);
            action?.Invoke();
        });
    }

    protected override void OnDisabled() => ReleaseBlur();
}
