namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const string BarEffect = "Sence/MapEffect2", Bar = "zudang_tianshiqiulong_0";

    /// <summary>Opens the boss barrier and restarts the map's music.</summary>
    public void ClearTianShiShenDianBaoZuDang0()
    {
        SetTempleBar(1);
        if (EngineUtils.FindChildInHierarchy(World.Find(BarEffect).OrNull()?.Transform, Bar) is not { Host: { ActiveSelf: true } bar })
            return;
        bar.SetActive(false);
        KyAudioManager.Instance.PlayBackgroundSound(ConfigSettings.GetMapMusicFileByCode(MapCode));
    }

    /// <summary>For scripts: removes the signs that guide new players.</summary>
    public static void RemoveYinDaoZhiYin() => EngineObject.Destroy(World.Find("YinDaoZhiYinRoot"));
}
