namespace Dawnmere.Game;

/// <summary>A picture in place of the login's scene: it fades when that is there.</summary>
public sealed class LoginBackdrop : Behaviour
{
    private const float FadeTime = 0.5f;

    /// <summary>The scene's first frames may take longer than all of the fading, which would be a cut.</summary>
    private const float MaxFadeStep = 0.07f;

    private UITexture? _image;

    protected override void OnStarted()
    {
        _image = GetComponent<UITexture>();
        // Whoever comes back from his heroes has the scene before him all the time.
        if (_image != null && RoleSceneMgr.Instance.SceneObj.Exists()) _image.alpha = 0;
    }

    protected override void OnUpdate()
    {
        if (_image == null || _image.alpha <= 0 || !RoleSceneMgr.Instance.SceneObj.Exists())
            return;
        _image.alpha = Math.Max(0, _image.alpha - Math.Min(GameTime.RealDelta, MaxFadeStep) / FadeTime);
    }
}
