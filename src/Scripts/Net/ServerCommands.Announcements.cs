using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Net;

// Announcements to many players at once.
internal static partial class ServerCommands
{
    /// <summary>A text that a game master has written, shown as a scrolling line.</summary>
    private const MsgWithGoodsType ScrollingText = 0;

    /// <summary>Vertical position: below the target frame and above the windows.</summary>
    private const int ScrollingTextHeight = 286;

    private const string BannerPrefab = "UIResources/Prefabs/UI/BattleBroadCast/BattleBroadCast.prefab";

    private static void Broadcast(NotifyMsgWithGoodsData announcement)
    {
        var kind = (MsgWithGoodsType)announcement.type;
        var text = announcement.param1;
        switch (kind)
        {
            case ScrollingText:
                // Placed inside the home screen, so that it is hidden with it.
                SystemBroadCast.ShowBroadCast(UIManager.Instance.TryGetUI<HomeUIPart>(out var home) ? home : UIRoot.list[0], text);
                if (SystemBroadCast.instance is { } broadcast) broadcast.Transform.LocalPosition = new(0, ScrollingTextHeight, 0);
                break;
            case MsgWithGoodsType.BroadcastInfos when Global.SafeConvertToInt32(text) == EventSubscriptions.EveningLightBroadcast:
                EventSubscriptions.AnnounceEveningLight();
                break;
            case MsgWithGoodsType.BroadcastInfos:
                // Some announcements name a player after the colon.
                var parts = text.Split(':');
                var id = Global.SafeConvertToInt32(parts[0]);
                var name = TextSanitizer.ForMarkup(parts.ElementAtOrDefault(1));
                if (BroadcastInfosManager.GetTextLink(id).Length > 0)
                    ChatLog.AddSystemMessage(() => TextSanitizer.FillPlaceholders(BroadcastInfosManager.GetTextLink(id), name));
                break;
            case >= MsgWithGoodsType.JingJiChangConWin and <= MsgWithGoodsType.ZhanShenTaTenChange or MsgWithGoodsType.SkillUpByGoods:
                ISystemBroadCast.instance.AddMsgInof(kind, text);
                break;
            case MsgWithGoodsType.BattleKilling or MsgWithGoodsType.BHBattleKilling
                when BattleBroadCast.GetSprNameByKillCount(Global.SafeConvertToInt32(text.Split(':').ElementAtOrDefault(1)),
                    out _).Length == 0:
                // Too few kills for a banner.
                break;
            case var _ when Enum.IsDefined(kind):
                BannerQueue.ShowPanel(BannerQueue.Rank.Victory, () => ShowBanner(kind, text), BattleBroadCast.Close);
                break;
        }
    }

    private static void ShowBanner(MsgWithGoodsType kind, string text)
    {
        if ((GameLoader.Instance.LoadAssetSync(BannerPrefab) as SceneObject)?.GetComponent<BattleBroadCast>() is not { } banner)
            return;
        BattleBroadCast.instance = banner;
        BattleBroadCast.ShowBattleBroadCast(UIRoot.list[0], kind, text);
    }
}
