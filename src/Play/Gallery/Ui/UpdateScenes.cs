namespace Dawnmere.Play.Gallery;

/// <summary>The first screen of the game, while it checks for updates.</summary>
public sealed class CheckingUpdateScene : GalleryScene
{
    public override string Name => "update check";

    public override void Build() => UIManager.Instance.OpenUI(UIDefine.eCheckingUpdateGame);
}

/// <summary>The progress of a simulated 64 MB download. It takes 20 seconds and then starts again.</summary>
public sealed class UpdateDownloadScene : GalleryScene
{
    private const double Duration = 20;

    private double _startTime;

    public override string Name => "update download";

    public override void Build()
    {
        _startTime = GameTime.Time;
        UIManager.Instance.OpenUI(UIDefine.eUpdateGame);
    }

    public override void Update()
    {
        if (!UIManager.Instance.TryGetUI<UpdateGame>(out var screen))
            return;
        const int megabyte = 1 << 20;
        var part = (GameTime.Time - _startTime) / Duration % 1;
        screen.NeedDownloadTotalSize = 64 * megabyte;
        screen.TotalFileCount = 6;
        screen.UnitSize = 64 * megabyte / 6;
        screen.DownloadedSize = part * screen.NeedDownloadTotalSize;
        screen.UpdateFileProgress();
        screen.HintUser1.Text = Global.GetLang("提示：建议您在WIFI网络环境下载更新文件");
        screen.ShowDownloadedSize();
    }
}
