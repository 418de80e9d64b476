using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Guides;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Maps;
using Dawnmere.Scripts.Masters;
using Dawnmere.Scripts.News;
using Dawnmere.Scripts.Occasions;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Talks;
using Dawnmere.Scripts.Teams;
using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts;

/// <summary>The panels of this module.</summary>
internal static class Panels
{
    /// <summary>The world goes on behind them, and a click beside them plays.</summary>
    private const int Open = UIData.UI_MASK_SINGLE | UIData.UI_MASK_HIDE_BACKGROUND;

    /// <summary>Behind questions that nobody may pass by.</summary>
    private static readonly Color Dim = new(0, 0, 0, 0.5f);

    public static UIDataSetting Make()
    {
        var setting = new UIDataSetting();
        // The program has its own ones already, and one of them is open.
        setting.UIDatas.Clear();
        Add<HomeUIPart>(UIDefine.eHomeUI, "Home", Open | UIData.UI_MASK_FULLSCREEN);
        Add<RouteHintPart>(UIDefine.eAutoFindRoadHint, "Home");
        Add<RevivePart>(UIDefine.Die, "Home");
        Add<ReconnectionPart>(UIDefine.eReconnection, "Home", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<ChoiceDialogPart>(UIDefine.eMyMessageBoxExPart, "Home", UIData.UI_MASK_BlurBak);
        Add<LootNotificationsPart>(UIDefine.eGetGoodsHintPart, "News");
        Add<StatChangesPart>(UIDefine.eGetAttrHintPart, "News");
        Add<LevelPart>(UIDefine.ShowLvUpEffectPart, "News");
        Add<LowLifePart>(UIDefine.eRoleLowLifePart, "News");
        Add<GBuffTips>(UIDefine.eBuffMiniAttribPart, "News");
        Add<GuidePart>(UIDefine.ePlayGameGuide, "Guides");
        Add<SkipPart>(UIDefine.SkipPart, "Home");
        Add<ArrowPart>(UIDefine.eSpriteArrowTips, "Home");
        // A second cast has a picture of its own.
        Add<SkillPicturePart>(UIDefine.SkillDecorationPart, "Skills", UIData.UI_MASK_HIDE_BACKGROUND);
        Add<DungeonStatePart>(UIDefine.DungeonStatePart, "Dungeons");
        Add<DungeonResultPart>(UIDefine.CommonFuBenBattleResult, "Dungeons", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<RedEnvelopePart>(UIDefine.eSendRedEnvelopPart, "Occasions", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<IdlePart>(UIDefine.eLowPowerPart, "Occasions");
        Add<MeditationPart>(UIDefine.eMingXiangAward, "Occasions");
        Add<BonfirePart>(UIDefine.eMoBaiKaoHuo, "Occasions");
        Add<RecyclePart>(UIDefine.VipRecycleTips, "Occasions", UIData.UI_MASK_BlurBak);
        Add<TrainingPart>(UIDefine.NeiGongTaskJiaSuPart, "Occasions");
        Add<TreasureResultPart>(UIDefine.eRaidersLostVaultPassPart, "Occasions");
        Add<TreasureHuntPart>(UIDefine.eRaidersLostVaultPart, "Occasions");
        AddWindow<NPCDialogPart>(UIDefine.eNPCDialogPart, WindowDock.Side.Left, "Talks");
        AddWindow<NPCDoingTaskPart>(UIDefine.eNPCDoingTaskPart, WindowDock.Side.Left, "Talks");
        AddWindow<ShopPart>(UIDefine.eNPCSalePart, WindowDock.Side.Left, "Talks");
        AddWindow<StorePart>(UIDefine.ePortableBag, WindowDock.Side.Left, "Talks");
        AddWindow<MergePart>(UIDefine.eHeChengPart, WindowDock.Side.Left, "Talks");
        AddWindow<WheelPart>(UIDefine.eChouJiangPart, WindowDock.Side.Left, "Occasions");
        AddWindow<GiftPart>(UIDefine.eSevenDayActivity, WindowDock.Side.Left, "Occasions");
        AddWindow<MedalPart>(UIDefine.SvXunZhang, WindowDock.Side.Left, "Occasions");
        AddWindow<DiamondPart>(UIDefine.eChongZhiPart, WindowDock.Side.Left);
        AddWindow<SkillPart>(UIDefine.eSkillPart, WindowDock.Side.Left);
        AddWindow<QuestPart>(UIDefine.eTaskPart, WindowDock.Side.Left);
        AddWindow<TeamPart>(UIDefine.eTeamPart, WindowDock.Side.Left, "Teams");
        AddWindow<ChatPart>(UIDefine.eChatBox, WindowDock.Side.Left, "Chat");
        AddWindow<GmConsolePart>(UIDefine.GMCommand, WindowDock.Side.Left, "Masters");
        AddWindow<HeroPart>(UIDefine.eCharactor, WindowDock.Side.Left);
        AddWindow<StatsPart>(UIDefine.eShowDetailAttribPart, WindowDock.Side.Right);
        AddWindow<BagPart>(UIDefine.eBackPack, WindowDock.Side.Right);
        AddWindow<MapPart>(UIDefine.eWorldNavigationPart, WindowDock.Side.Both, "Maps");
        Add<CommonEditBox>(UIDefine.eCommonEditBox, "Common", UIData.UI_MASK_BlurBak);
        Add<PickUpPart>(UIDefine.SVOtherShiQuSetting, "Windows", UIData.UI_MASK_SINGLE | UIData.UI_MASK_BlurBak);
        Add<PlacePart>(UIDefine.eWorldNavigationInfoPart, "Maps");
        return setting;

        void Add<T>(UIDefine id, string folder, int mask = Open) where T : BasePanel
        {
            var panel = new UIData(folder, typeof(T), typeof(DefaultLogic), mask);
            if ((mask & UIData.UI_MASK_BlurBak) != 0) panel.color = Dim;
            setting.Add((int)id, panel);
        }

        void AddWindow<T>(UIDefine id, WindowDock.Side side, string folder = "Windows") where T : BasePanel
        {
            WindowDock.Add(id, side);
            Add<T>(id, folder);
        }
    }
}
