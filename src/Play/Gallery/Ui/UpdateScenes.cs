namespace Dawnmere.Play.Gallery;

/// <summary>What a player sees first.</summary>
public sealed class CheckingUpdateScene : GalleryScene
{
    public override string Name => "looking for updates";

    public override void Build() => UIManager.Instance.OpenUI(UIDefine.eCheckingUpdateGame);
}

/// <summary>An update of 64 MB that comes within twenty seconds, again and again.</summary>
public sealed class UpdateScene : GalleryScene
{
    private const double Seconds = 20;

    private double _begun;

    public override string Name => "update";

    public override void Build()
    {
        _begun = GameTime.Time;
        UIManager.Instance.OpenUI(UIDefine.eUpdateGame);
    }

    public override void Update()
    {
        if (!UIManager.Instance.TryGetUI<UpdateGame>(out var screen))
            return;
        const int megabyte = 1 << 20;
        var part = (GameTime.Time - _begun) / Seconds % 1;
        screen.NeedDownloadTotalSize = 64 * megabyte;
        screen.TotalFileCount = 6;
        screen.UnitSize = 64 * megabyte / 6;
        screen.DownloadedSize = part * screen.NeedDownloadTotalSize;
        screen.UpdateFileProgress();
        screen.HintUser1.Text = Global.GetLang("提示：建议您在WIFI网络环境下载更新文件");
        screen.ShowDownloadedSize();
    }
}
