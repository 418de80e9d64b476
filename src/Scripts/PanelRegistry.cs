using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.GameMaster;
using Dawnmere.Scripts.Notifications;
using Dawnmere.Scripts.Activities;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts;

/// <summary>Registers all panels of the scripts: the folder of their template, the side where they dock, and how they open.</summary>
internal static partial class PanelRegistry
{
    /// <summary>By default a panel is open at most once, and the scene behind it stays visible and takes clicks.</summary>
    private const int DefaultMask = UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND;

    /// <summary>Colour over the scene behind panels with a blurred background.</summary>
    private static readonly Color DimColor = new(0, 0, 0, 0.5f);

    public static UIDataSetting Create()
    {
        var setting = new UIDataSetting();
        // The constructor has already added the program's own panels. Drop them: the program has registered them itself, and one of them is
        // open.
        setting.UIDatas.Clear();
        AddHomeScreen(setting);
        AddActivities(setting);
        AddWindows(setting);
        AddOtherEditions(setting);
        return setting;
    }

    private static void AddHomeScreen(UIDataSetting setting)
    {
        Add<HomeUIPart>(setting, UIDefine.eHomeUI, "Home", DefaultMask | UIData.UI_MASK_FULLSCREEN);
        Add<RouteHintPart>(setting, UIDefine.eAutoFindRoadHint, "Home");
        Add<RevivePart>(setting, UIDefine.Die, "Home");
        Add<ReconnectionPart>(setting, UIDefine.eReconnection, "Home", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<ChoiceDialogPart>(setting, UIDefine.eMyMessageBoxExPart, "Home", UIData.UI_MASK_BlurBak);
        Add<LootNotificationsPart>(setting, UIDefine.eGetGoodsHintPart, "Notifications");
        Add<StatChangesPart>(setting, UIDefine.eGetAttrHintPart, "Notifications");
        Add<LevelUpPart>(setting, UIDefine.ShowLvUpEffectPart, "Notifications");
        Add<LowLifePart>(setting, UIDefine.eRoleLowLifePart, "Notifications");
        Add<GBuffTips>(setting, UIDefine.eBuffMiniAttribPart, "Notifications");
        Add<GuidePart>(setting, UIDefine.ePlayGameGuide, "Tutorials");
        Add<SkipPart>(setting, UIDefine.SkipPart, "Home");
        Add<ArrowPart>(setting, UIDefine.eSpriteArrowTips, "Home");
        // Without UI_MASK_SINGLE, because each cast opens a panel of its own.
        Add<SkillEffectPart>(setting, UIDefine.SkillDecorationPart, "Skills", UIData.UI_MASK_HIDE_BACKGROUND);
        Add<DungeonStatePart>(setting, UIDefine.DungeonStatePart, "Dungeons");
        Add<DungeonResultPart>(setting, UIDefine.CommonFuBenBattleResult, "Dungeons", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
    }

    private static void AddActivities(UIDataSetting setting)
    {
        Add<RedEnvelopePart>(setting, UIDefine.eSendRedEnvelopPart, "Activities", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<IdlePart>(setting, UIDefine.eLowPowerPart, "Activities");
        Add<MeditationPart>(setting, UIDefine.eMingXiangAward, "Activities");
        Add<EveningLightPart>(setting, UIDefine.eMoBaiKaoHuo, "Activities");
        Add<RecyclePart>(setting, UIDefine.VipRecycleTips, "Activities", UIData.UI_MASK_BlurBak);
    }

    private static void AddWindows(UIDataSetting setting)
    {
        AddWindow<NPCDialogPart>(setting, UIDefine.eNPCDialogPart, WindowDock.Side.Left, "Npcs");
        AddWindow<NPCDoingTaskPart>(setting, UIDefine.eNPCDoingTaskPart, WindowDock.Side.Left, "Npcs");
        AddWindow<ShopPart>(setting, UIDefine.eNPCSalePart, WindowDock.Side.Left, "Npcs");
        AddWindow<StoragePart>(setting, UIDefine.ePortableBag, WindowDock.Side.Left, "Npcs");
        AddWindow<CraftingPart>(setting, UIDefine.eHeChengPart, WindowDock.Side.Left, "Npcs");
        AddWindow<WheelPart>(setting, UIDefine.eChouJiangPart, WindowDock.Side.Left, "Activities");
        AddWindow<GiftPart>(setting, UIDefine.eSevenDayActivity, WindowDock.Side.Left, "Activities");
        AddWindow<MedalPart>(setting, UIDefine.SvXunZhang, WindowDock.Side.Left, "Activities");
        AddWindow<SkillPart>(setting, UIDefine.eSkillPart, WindowDock.Side.Left);
        AddWindow<QuestPart>(setting, UIDefine.eTaskPart, WindowDock.Side.Left);
        AddWindow<TeamPart>(setting, UIDefine.eTeamPart, WindowDock.Side.Left, "Teams");
        AddWindow<ChatPart>(setting, UIDefine.eChatBox, WindowDock.Side.Left, "Chat");
        AddWindow<GmConsolePart>(setting, UIDefine.GMCommand, WindowDock.Side.Left, "GameMaster");
        AddWindow<HeroPart>(setting, UIDefine.eCharactor, WindowDock.Side.Left);
        AddWindow<StatsPart>(setting, UIDefine.eShowDetailAttribPart, WindowDock.Side.Right);
        AddWindow<BagPart>(setting, UIDefine.eBackPack, WindowDock.Side.Right);
        AddWindow<MapPart>(setting, UIDefine.eWorldNavigationPart, WindowDock.Side.Both, "Maps");
        Add<CommonEditBox>(setting, UIDefine.eCommonEditBox, "Common", UIData.UI_MASK_BlurBak);
        Add<LootFilterPart>(setting, UIDefine.SVOtherShiQuSetting, "Windows", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<MapPlacePart>(setting, UIDefine.eWorldNavigationInfoPart, "Maps");
    }

    private static void Add<T>(UIDataSetting setting, UIDefine id, string folder, int mask = DefaultMask) where T : BasePanel
    {
        var panel = new UIData(folder, typeof(T), typeof(DefaultLogic), mask);
        if ((mask & UIData.UI_MASK_BlurBak) != 0) panel.color = DimColor;
        setting.Add((int)id, panel);
    }

    private static void AddWindow<T>(UIDataSetting setting, UIDefine id, WindowDock.Side side, string folder = "Windows")
        where T : BasePanel
    {
        WindowDock.Register(id, side);
        Add<T>(setting, id, folder);
    }
}
