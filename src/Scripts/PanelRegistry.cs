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

/// <summary>The panels of this module.</summary>
internal static class PanelRegistry
{
    /// <summary>The world goes on behind them, and a click beside them plays.</summary>
    private const int DefaultMask = UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND;

    /// <summary>Behind questions that nobody may pass by.</summary>
    private static readonly Color DimColor = new(0, 0, 0, 0.5f);

    public static UIDataSetting Create()
    {
        var setting = new UIDataSetting();
        // The program has its own ones already, and one of them is open.
        setting.UIDatas.Clear();
        Add<HomeUIPart>(UIDefine.eHomeUI, "Home", DefaultMask | UIData.UI_MASK_FULLSCREEN);
        Add<RouteHintPart>(UIDefine.eAutoFindRoadHint, "Home");
        Add<RevivePart>(UIDefine.Die, "Home");
        Add<ReconnectionPart>(UIDefine.eReconnection, "Home", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<ChoiceDialogPart>(UIDefine.eMyMessageBoxExPart, "Home", UIData.UI_MASK_BlurBak);
        Add<LootNotificationsPart>(UIDefine.eGetGoodsHintPart, "Notifications");
        Add<StatChangesPart>(UIDefine.eGetAttrHintPart, "Notifications");
        Add<LevelUpPart>(UIDefine.ShowLvUpEffectPart, "Notifications");
        Add<LowLifePart>(UIDefine.eRoleLowLifePart, "Notifications");
        Add<GBuffTips>(UIDefine.eBuffMiniAttribPart, "Notifications");
        Add<GuidePart>(UIDefine.ePlayGameGuide, "Tutorials");
        Add<SkipPart>(UIDefine.SkipPart, "Home");
        Add<ArrowPart>(UIDefine.eSpriteArrowTips, "Home");
        // A second cast has a picture of its own.
        Add<SkillEffectPart>(UIDefine.SkillDecorationPart, "Skills", UIData.UI_MASK_HIDE_BACKGROUND);
        Add<DungeonStatePart>(UIDefine.DungeonStatePart, "Dungeons");
        Add<DungeonResultPart>(UIDefine.CommonFuBenBattleResult, "Dungeons", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart, "Activities", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<IdlePart>(UIDefine.eLowPowerPart, "Activities");
        Add<MeditationPart>(UIDefine.eMingXiangAward, "Activities");
        Add<BonfirePart>(UIDefine.eMoBaiKaoHuo, "Activities");
        Add<RecyclePart>(UIDefine.VipRecycleTips, "Activities", UIData.UI_MASK_BlurBak);
        Add<TrainingPart>(UIDefine.NeiGongTaskJiaSuPart, "Activities");
        Add<TreasureResultPart>(UIDefine.eRaidersLostVaultPassPart, "Activities");
        Add<TreasureHuntPart>(UIDefine.eRaidersLostVaultPart, "Activities");
        AddWindow<NPCDialogPart>(UIDefine.eNPCDialogPart, WindowDock.Side.Left, "Npcs");
        AddWindow<NPCDoingTaskPart>(UIDefine.eNPCDoingTaskPart, WindowDock.Side.Left, "Npcs");
        AddWindow<ShopPart>(UIDefine.eNPCSalePart, WindowDock.Side.Left, "Npcs");
        AddWindow<StoragePart>(UIDefine.ePortableBag, WindowDock.Side.Left, "Npcs");
        AddWindow<CraftingPart>(UIDefine.eHeChengPart, WindowDock.Side.Left, "Npcs");
        AddWindow<WheelPart>(UIDefine.eChouJiangPart, WindowDock.Side.Left, "Activities");
        AddWindow<GiftPart>(UIDefine.eSevenDayActivity, WindowDock.Side.Left, "Activities");
        AddWindow<MedalPart>(UIDefine.SvXunZhang, WindowDock.Side.Left, "Activities");
        AddWindow<DiamondPart>(UIDefine.eChongZhiPart, WindowDock.Side.Left);
        AddWindow<SkillPart>(UIDefine.eSkillPart, WindowDock.Side.Left);
        AddWindow<QuestPart>(UIDefine.eTaskPart, WindowDock.Side.Left);
        AddWindow<TeamPart>(UIDefine.eTeamPart, WindowDock.Side.Left, "Teams");
        AddWindow<ChatPart>(UIDefine.eChatBox, WindowDock.Side.Left, "Chat");
        AddWindow<GmConsolePart>(UIDefine.GMCommand, WindowDock.Side.Left, "GameMaster");
        AddWindow<HeroPart>(UIDefine.eCharactor, WindowDock.Side.Left);
        AddWindow<StatsPart>(UIDefine.eShowDetailAttribPart, WindowDock.Side.Right);
        AddWindow<BagPart>(UIDefine.eBackPack, WindowDock.Side.Right);
        AddWindow<MapPart>(UIDefine.eWorldNavigationPart, WindowDock.Side.Both, "Maps");
        Add<CommonEditBox>(UIDefine.eCommonEditBox, "Common", UIData.UI_MASK_BlurBak);
        Add<PickUpPart>(UIDefine.SVOtherShiQuSetting, "Windows", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<MapPlacePart>(UIDefine.eWorldNavigationInfoPart, "Maps");
        return setting;

        void Add<T>(UIDefine id, string folder, int mask = DefaultMask) where T : BasePanel
        {
            var panel = new UIData(folder, typeof(T), typeof(DefaultLogic), mask);
            if ((mask & UIData.UI_MASK_BlurBak) != 0) panel.color = DimColor;
            setting.Add((int)id, panel);
        }

        void AddWindow<T>(UIDefine id, WindowDock.Side side, string folder = "Windows") where T : BasePanel
        {
            WindowDock.Register(id, side);
            Add<T>(id, folder);
        }
    }
}
