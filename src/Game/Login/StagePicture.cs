namespace Dawnmere.Game;

/// <summary>A picture in place of the login's scene: it fades when that is there.</summary>
public sealed class StagePicture : Behaviour
{
    private const float Seconds = 0.5f;

    private UITexture? _picture;

    protected override void OnStarted() => _picture = GetComponent<UITexture>();

    protected override void OnUpdate()
    {
        if (_picture == null || _picture.alpha <= 0 || !RoleSceneMgr.Instance.SceneObj.Exists())
            return;
        _picture.alpha = Math.Max(0, _picture.alpha - GameTime.RealDelta / Seconds);
    }
}
