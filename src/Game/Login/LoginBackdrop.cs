namespace Dawnmere.Game;

/// <summary>A picture in place of the login's scene: it fades when that is there.</summary>
public sealed class LoginBackdrop : Behaviour
{
    private const float Seconds = 0.5f;

    /// <summary>The scene's first frames may take longer than all of the fading, which would be a cut.</summary>
    private const float LongestStep = 0.07f;

    private UITexture? _picture;

    protected override void OnStarted()
    {
        _picture = GetComponent<UITexture>();
        // Whoever comes back from his heroes has the scene before him all the time.
        if (_picture != null && RoleSceneMgr.Instance.SceneObj.Exists()) _picture.alpha = 0;
    }

    protected override void OnUpdate()
    {
        if (_picture == null || _picture.alpha <= 0 || !RoleSceneMgr.Instance.SceneObj.Exists())
            return;
        _picture.alpha = Math.Max(0, _picture.alpha - Math.Min(GameTime.RealDelta, LongestStep) / Seconds);
    }
}
