namespace Dawnmere.Game;

/// <summary>The first screen of the game, shown while it looks for updates.</summary>
public partial class CheckingUpdateGame : DefaultPanel
{
    private const string DefaultImage = "110";
    private const int TopDepth = 9000;
    private const float FadeTime = 1;

    /// <summary>The object with the background image.</summary>
    public Transform? _logo;

    /// <summary>The text "looking for updates".</summary>
    public SceneObject? Search;

    /// <summary>Fades out over the next screen, which gets clicks at once. Call it before that screen opens, because a new screen hides
    /// those below it.</summary>
    public void Leave()
    {
        SetDepth(TopDepth);
        // The next screen shows another text in the same place.
        Search.OrNull()?.SetActive(false);
        TweenAlpha.Begin(Host, FadeTime, 0);
        CallLater(Close, FadeTime);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (_logo.OrNull()?.Host.GetComponent<URLImage>() is not { } picture)
            return;
        var name = ConfigFlashImage.FlashImageDic.TryGetValue(PlatSDKMgr.GetServiceId(), out var own) && own.LogoBG.Length > 0
            ? own.LogoBG : DefaultImage;
        picture.URL = $"LoadGame/{name}.jpg";
    }
}
