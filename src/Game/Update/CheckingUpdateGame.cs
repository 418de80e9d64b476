namespace Dawnmere.Game;

/// <summary>The first thing that a player sees: the game looks for updates.</summary>
public partial class CheckingUpdateGame : DefaultPanel
{
    private const string UsualPicture = "110";
    private const int AboveAll = 9000;
    private const float Fading = 1;

    /// <summary>Carries the picture.</summary>
    public Transform? _logo;

    /// <summary>What tells that the game looks for updates.</summary>
    public SceneObject? Search;

    /// <summary>Lets the next screen come through: there the same lake lies in the first sun. Clicks reach it at once. It has to be called before that one opens,
    /// which would hide what lies below it until it closes.</summary>
    public void Leave()
    {
        SetDepth(AboveAll);
        // The next screen has words of its own in that place.
        Search.OrNull()?.SetActive(false);
        TweenAlpha.Begin(Host, Fading, 0);
        CallLater(Close, Fading);
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (_logo.OrNull()?.Host.GetComponent<URLImage>() is not { } picture)
            return;
        var name = ConfigFlashImage.FlashImageDic.TryGetValue(PlatSDKMgr.GetServiceId(), out var own) && own.LogoBG.Length > 0 ? own.LogoBG : UsualPicture;
        picture.URL = $"LoadGame/{name}.jpg";
    }
}
