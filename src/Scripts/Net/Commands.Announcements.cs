using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Notifications;

namespace Dawnmere.Scripts.Net;

// What the server tells many players at once.
internal static partial class Commands
{
    /// <summary>A line that somebody who looks after the realm has written.</summary>
    private const MsgWithGoodsType ScrollingText = 0;

    /// <summary>Below the life of whom he fights, and above the windows with their hints.</summary>
    private const int ScrollingTextHeight = 286;

    private const string BannerPrefab = "UIResources/Prefabs/UI/BattleBroadCast/BattleBroadCast.prefab";

    private static void Broadcast(NotifyMsgWithGoodsData news)
    {
        var kind = (MsgWithGoodsType)news.type;
        var text = news.param1;
        switch (kind)
        {
            case ScrollingText:
                // It makes way with the home screen, and ends with it.
                SystemBroadCast.ShowBroadCast(UIManager.Instance.TryGetUI<HomeUIPart>(out var home) ? home : UIRoot.list[0], text);
                if (SystemBroadCast.instance is { } line) line.Transform.LocalPosition = new(0, ScrollingTextHeight, 0);
                break;
            case MsgWithGoodsType.BroadcastInfos when Global.SafeConvertToInt32(text) == EventSubscriptions.EveningLightBroadcast:
                EventSubscriptions.AnnounceEveningLight();
                break;
            case MsgWithGoodsType.BroadcastInfos:
                // Some name who has done it.
                var row = text.Split(':');
                if (BroadcastInfosManager.GetTextLink(Global.SafeConvertToInt32(row[0])).Length > 0)
                    ChatLog.AddSystemMessage(() => TextSanitizer.FillPlaceholders(BroadcastInfosManager.GetTextLink(Global.SafeConvertToInt32(row[0])),
                        TextSanitizer.ForMarkup(row.ElementAtOrDefault(1))));
                break;
            case >= MsgWithGoodsType.JingJiChangConWin and <= MsgWithGoodsType.ZhanShenTaTenChange or MsgWithGoodsType.SkillUpByGoods:
                ISystemBroadCast.instance.AddMsgInof(kind, text);
                break;
            case MsgWithGoodsType.BattleKilling or MsgWithGoodsType.BHBattleKilling
                when BattleBroadCast.GetSprNameByKillCount(Global.SafeConvertToInt32(text.Split(':').ElementAtOrDefault(1)), out _).Length == 0:
                // Too few for a banner.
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
