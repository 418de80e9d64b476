namespace Dawnmere.Game;

/// <summary>An image in place of the login scene. It fades out when the scene is loaded.</summary>
public sealed class LoginBackdrop : Behaviour
{
    private const float FadeTime = 0.5f;

    /// <summary>In seconds: the most that a single frame adds to the fade. The first frames of the scene are so slow that they would skip
    /// it.</summary>
    private const float MaxFadeStep = 0.07f;

    private UITexture? _image;

    protected override void OnStarted()
    {
        _image = GetComponent<UITexture>();
        // After the character selection the scene is already loaded.
        if (_image != null && RoleSceneMgr.Instance.SceneObj.Exists()) _image.alpha = 0;
    }

    protected override void OnUpdate()
    {
        if (_image == null || _image.alpha <= 0 || !RoleSceneMgr.Instance.SceneObj.Exists())
            return;
        _image.alpha = Math.Max(0, _image.alpha - Math.Min(GameTime.RealDelta, MaxFadeStep) / FadeTime);
    }
}
