using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Home;

/// <summary>The panels of this module.</summary>
internal static class Panels
{
    public static UIDataSetting Make()
    {
        var setting = new UIDataSetting();
        // The program has its own ones already, and one of them is open.
        setting.UIDatas.Clear();
        setting.Add((int)UIDefine.eHomeUI, new UIData("Home", typeof(HomeUIPart), typeof(DefaultLogic),
            UIData.UI_MASK_FULLSCREEN | UIData.UI_MASK_HIDE_BACKGROUND | UIData.UI_MASK_SINGLE));
        setting.Add((int)UIDefine.eAutoFindRoadHint, new UIData("Home", typeof(RouteHintPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        setting.Add((int)UIDefine.eNPCDialogPart, new UIData("Home", typeof(NPCDialogPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        setting.Add((int)UIDefine.eBackPack, new UIData("Windows", typeof(BagPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        setting.Add((int)UIDefine.eCharactor, new UIData("Windows", typeof(HeroPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        setting.Add((int)UIDefine.Die, new UIData("Home", typeof(DefeatedPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        setting.Add((int)UIDefine.eReconnection, new UIData("Home", typeof(ReconnectionPart), typeof(DefaultLogic),
            UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND));
        return setting;
    }
}
