namespace Dawnmere.Game;

/// <summary>The first thing that a player sees: the game looks for updates.</summary>
public partial class CheckingUpdateGame : DefaultPanel
{
    private const string UsualPicture = "110";

    /// <summary>Carries the picture.</summary>
    public Transform? _logo;

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        if (_logo.OrNull()?.Host.GetComponent<URLImage>() is not { } picture)
            return;
        var name = ConfigFlashImage.FlashImageDic.TryGetValue(PlatSDKMgr.GetServiceId(), out var own) ? own.LogoBG : UsualPicture;
        picture.URL = $"LoadGame/{name}.jpg";
    }
}
