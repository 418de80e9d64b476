using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using static ZaVidaRideva.GameEngine.Logic.ShowGameInfoTypes;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Subscribes the scripts to events of the program.</summary>
internal static class EventSubscriptions
{
    /// <summary>ID of the link that leads to the evening light at the fountain.</summary>
    internal const int EveningLightLink = 1;

    /// <summary>ID of the broadcast that the evening light has begun.</summary>
    internal const int EveningLightBroadcast = 2;

    /// <summary>Called each time the player enters the world, because the event centre is empty then.</summary>
    public static void Subscribe()
    {
        var bus = UIEventCenter.Instance;
        RedDots.Subscribe();
        Tutorial.Start();
        LootNotificationsPart.OfferUnlockedGear(0);
        bus.RegisterObserver(EventType.RoleLevelUpTemp, static _ =>
            BannerQueue.ShowPanel(BannerQueue.Rank.LevelUp, static () => UIManager.Instance.OpenUI(UIDefine.ShowLvUpEffectPart),
                static () => UIManager.Close(UIDefine.ShowLvUpEffectPart)));
        bus.RegisterObserver(EventType.Chat_HtmlLink, ChatLinks.OnLinkClicked);
        bus.RegisterObserver(EventType.ChatBox_SendGoodURL, static e => AddChatEntry(e, 1));
        bus.RegisterObserver(EventType.Chat_AddSystemChatMessage, static e => AddChatEntry(e, 0));
        bus.RegisterObserver(EventType.AttrHint,
            static e => ReopenPanel(UIDefine.eGetAttrHintPart, (e as DefaultEventObject)?.Read<string>()));
        GGameInfocs.NotifyGameInfoMessage -= OnGameMessage;
        GGameInfocs.NotifyGameInfoMessage += OnGameMessage;
        if (MoBaiKaoHuoLogic.Instance.IsOpen()) AnnounceEveningLight();
    }

    /// <summary>Announces the evening light in the chat: to players who are online when it begins, and to those who log in during
    /// it.</summary>
    internal static void AnnounceEveningLight() =>
        ChatLog.AddSystemMessage(static () => FunctionWordManager.ParseHTMLText(EveningLightLink, null, 0, 0, []));

    /// <summary>Adds a message of the program to a chat channel.</summary>
    /// <param name="channelIndex">Index of the channel among the event's parameters; the text follows it.</param>
    private static void AddChatEntry(EventObject e, int channelIndex)
    {
        if ((e as DefaultEventObject)?.Read<string>(channelIndex + 1) is { Length: > 0 } text)
            ChatLog.Add(ChatEntry.Create(((DefaultEventObject)e).Read<ChatTypeIndexes>(channelIndex), () => text,
                ((DefaultEventObject)e).Read<List<GoodsData>>()));
    }

    /// <summary>Shows a message of the program as a hint, in the chat, or both. For SysHintAndChatBox only the hint, because the sender
    /// adds the chat message itself.</summary>
    private static void OnGameMessage(object? sender, EventArgs e)
    {
        var (kind, text) = GGameInfocs.GameInfoTextList is [.., var last] ? (last.ShowGameInfoType, last.TextMsg ?? "") : default;
        if (kind is OnlySysHint or OnlyErr or ErrAndBox or HintAndBox or LittleSysHint or SysHintAndChatBox) Super.HintMainText(text);
        if (kind is OnlyBox or ErrAndBox or HintAndBox or OnlyChatBox or OnlyChatBoxNoError) ChatLog.AddSystemMessage(() => text);
    }

    /// <summary>Replaces an open panel, so that only the newest message is shown.</summary>
    private static void ReopenPanel(UIDefine panel, params object?[] args)
    {
        UIManager.Close(panel);
        UIManager.Instance.OpenUI(panel, args);
    }
}
