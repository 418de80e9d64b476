using System.Collections;

namespace Dawnmere.Game;

/// <summary>Covers the screen while a map is loaded.</summary>
public class LoadingMap : DefaultPanel
{
    public UILabel? MapName, HintUser1;
    public GImgProgressBar? ProgressCenter;

    public int MapCode { get; private set; }

    public override void Enter(object?[] args)
    {
        base.Enter(args);
        MapCode = Global.Data.roleData?.MapCode ?? 1;
        if (MapName.Exists()) MapName.text = Global.GetLang(ConfigSettings.GetMapNameByCode(MapCode));
        if (HintUser1.Exists()) HintUser1.text = Global.GetLang(Tips[Random.Shared.Next(Tips.Length)]);
        StartTask(Load(args is [LoadingType type, ..] ? type : LoadingType.EnterGame));
    }

    public override void OpenSound()
    {
    }

    private static readonly string[] Tips =
    [
        "点击地面即可前往，按住鼠标可以持续移动。", "按 W、A、S、D 也可以行走。", "滚动鼠标滚轮可以拉近镜头。", "点击村民，他们总有话说。",
    ];

    private IEnumerator Load(LoadingType type)
    {
        Show(0.1);
        Global.CurrentMapLoader.OrNull()?.Unload(withLoadedAssets: true);
        Global.CurrentMapLoader = KyAssetBundleLoader.Open($"MapConfig/MapConfig{ConfigSettings.GetMapPicCodeByCode(MapCode)}.awb");
        Global.CurrentMapSettingsLoader = Global.CurrentMapSettingsLoader.OrNull() ?? KyAssetBundleLoader.Open($"GameSite/{Global.Data.GamePingTaiID}/Map.awb");
        yield return null;
        Show(0.3);
        yield return Scenery.Load(MapCode);
        Show(0.7);
        yield return new WaitForEndOfPreload(MapCode);
        Show(0.9);
        if (type == LoadingType.EnterGame) Super.ShowGameManager();
        else PlayZone.CompleteMapConversion_Proxy();
        // The first pictures of the map take the longest: they are drawn behind this screen.
        for (var i = 0; i < 5; i++)
            yield return null;
        Show(1);
        KyAudioManager.Instance.PlayBackgroundSound(ConfigSettings.GetMapMusicFileByCode(MapCode));
        Close();
    }

    private void Show(double part)
    {
        if (ProgressCenter.Exists()) ProgressCenter.Percent = part;
    }
}
