using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>What happens when somebody who fights by himself has nothing left to drink.</summary>
internal static class Supplies
{
    private const int Life = 0, ReturnScroll = 30801201;

    /// <summary>Told once in a fight. From then on the hero rests between his foes, or he goes home if the settings want it.</summary>
    public static void RunOut(GScene scene, AutoFightingNoDrugEventArgs news)
    {
        // Without magic he still has his weapon.
        if (!news.isAutoFight || news.DrugType != Life)
            return;
        scene.SetNoHintNoDrugGoBack();
        Super.HintMainText(Global.GetLang("没有生命药水了，受伤时会先休息再战斗。"));
        if (!news.autoGoBack || GoodsKind.Find(ReturnScroll) == null)
            return;
        scene.CancelAutoFight(0, true);
        GoodsKind.Use(ReturnScroll);
    }
}
