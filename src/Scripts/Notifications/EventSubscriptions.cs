using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using static ZaVidaRideva.GameEngine.Logic.ShowGameInfoTypes;

namespace Dawnmere.Scripts.Notifications;

/// <summary>What the game tells everybody, and what opens for it.</summary>
internal static class EventSubscriptions
{
    /// <summary>The phrase that leads there, and the broadcast that it has begun.</summary>
    internal const int EveningLight = 1, LightBegins = 2;

    /// <summary>At every entry anew: the bus is empty then.</summary>
    public static void Begin()
    {
        var bus = UIEventCenter.Instance;
        RedDots.Begin();
        Tutorial.Begin();
        LootNotificationsPart.OfferSince(0);
        bus.RegisterObserver(EventType.RoleLevelUpTemp, static _ =>
            BannerQueue.Show(BannerQueue.Rank.Level, static () => UIManager.Instance.OpenUI(UIDefine.ShowLvUpEffectPart),
                static () => UIManager.Close(UIDefine.ShowLvUpEffectPart)));
        bus.RegisterObserver(EventType.Chat_HtmlLink, ChatLinks.Follow);
        bus.RegisterObserver(EventType.ChatBox_SendGoodURL, static e => Say(e, 1));
        bus.RegisterObserver(EventType.Chat_AddSystemChatMessage, static e => Say(e, 0));
        bus.RegisterObserver(EventType.AttrHint, static e => Show(UIDefine.eGetAttrHintPart, (e as DefaultEventObject)?.Read<string>()));
        GGameInfocs.NotifyGameInfoMessage -= Tell;
        GGameInfocs.NotifyGameInfoMessage += Tell;
        if (MoBaiKaoHuoLogic.Instance.IsOpen()) TellOfLight();
    }

    /// <summary>Whoever is there when it begins reads the same as who comes later. Its word leads to no dark fountain.</summary>
    internal static void TellOfLight() => ChatLog.Tell(static () => FunctionWordManager.ParseHTMLText(EveningLight, null, 0, 0, []));

    /// <summary>The game has a line for a channel.</summary>
    private static void Say(EventObject e, int first)
    {
        if ((e as DefaultEventObject)?.Read<string>(first + 1) is { Length: > 0 } text)
            ChatLog.Add(ChatLine.Of(((DefaultEventObject)e).Read<ChatTypeIndexes>(first), () => text, ((DefaultEventObject)e).Read<List<GoodsData>>()));
    }

    /// <summary>The game has kept a message: it floats by, stands in the chat, or both. What goes to the chat box beside a hint its sender writes there himself.</summary>
    private static void Tell(object? sender, EventArgs e)
    {
        var (kind, text) = GGameInfocs.GameInfoTextList is [.., var last] ? (last.ShowGameInfoType, last.TextMsg ?? "") : default;
        if (kind is OnlySysHint or OnlyErr or ErrAndBox or HintAndBox or LittleSysHint or SysHintAndChatBox) Super.HintMainText(text);
        if (kind is OnlyBox or ErrAndBox or HintAndBox or OnlyChatBox or OnlyChatBoxNoError) ChatLog.Tell(() => text);
    }

    /// <summary>The newest takes the place of an older one.</summary>
    private static void Show(UIDefine panel, params object?[] args)
    {
        UIManager.Close(panel);
        UIManager.Instance.OpenUI(panel, args);
    }
}
