using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const string BarEffect = "Sence/MapEffect2", Bar = "zudang_tianshiqiulong_0";

    /// <summary>Opens it, and lets the music of the map begin again.</summary>
    public void ClearTianShiShenDianBaoZuDang0()
    {
        SetTempleBar(1);
        if (EngineUtils.FindChildInHierarchy(World.Find(BarEffect).OrNull()?.Transform, Bar) is not { Host: { ActiveSelf: true } bar })
            return;
        bar.SetActive(false);
        KyAudioManager.Instance.PlayBackgroundSound(ConfigSettings.GetMapMusicFileByCode(MapCode));
    }

    /// <summary>For the scripts: takes away the signs that show a newcomer the way.</summary>
    public static void RemoveYinDaoZhiYin() => EngineObject.Destroy(World.Find("YinDaoZhiYinRoot"));
}
