using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Tutorials;
using static ZaVidaRideva.GameEngine.Logic.ShowGameInfoTypes;

namespace Dawnmere.Scripts.Notifications;

/// <summary>What the game tells everybody, and what opens for it.</summary>
internal static class EventSubscriptions
{
    /// <summary>The phrase that leads there, and the broadcast that it has begun.</summary>
    internal const int EveningLightLink = 1, EveningLightBroadcast = 2;

    /// <summary>At every entry anew: the bus is empty then.</summary>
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
        bus.RegisterObserver(EventType.AttrHint, static e => ReopenPanel(UIDefine.eGetAttrHintPart, (e as DefaultEventObject)?.Read<string>()));
        GGameInfocs.NotifyGameInfoMessage -= OnGameMessage;
        GGameInfocs.NotifyGameInfoMessage += OnGameMessage;
        if (MoBaiKaoHuoLogic.Instance.IsOpen()) AnnounceEveningLight();
    }

    /// <summary>Whoever is there when it begins reads the same as who comes later. Its word leads to no dark fountain.</summary>
    internal static void AnnounceEveningLight() => ChatLog.AddSystemMessage(static () => FunctionWordManager.ParseHTMLText(EveningLightLink, null, 0, 0, []));

    /// <summary>The game has a line for a channel.</summary>
    private static void AddChatEntry(EventObject e, int first)
    {
        if ((e as DefaultEventObject)?.Read<string>(first + 1) is { Length: > 0 } text)
            ChatLog.Add(ChatEntry.Create(((DefaultEventObject)e).Read<ChatTypeIndexes>(first), () => text, ((DefaultEventObject)e).Read<List<GoodsData>>()));
    }

    /// <summary>The game has kept a message: it floats by, stands in the chat, or both. What goes to the chat box beside a hint its sender writes there himself.</summary>
    private static void OnGameMessage(object? sender, EventArgs e)
    {
        var (kind, text) = GGameInfocs.GameInfoTextList is [.., var last] ? (last.ShowGameInfoType, last.TextMsg ?? "") : default;
        if (kind is OnlySysHint or OnlyErr or ErrAndBox or HintAndBox or LittleSysHint or SysHintAndChatBox) Super.HintMainText(text);
        if (kind is OnlyBox or ErrAndBox or HintAndBox or OnlyChatBox or OnlyChatBoxNoError) ChatLog.AddSystemMessage(() => text);
    }

    /// <summary>The newest takes the place of an older one.</summary>
    private static void ReopenPanel(UIDefine panel, params object?[] args)
    {
        UIManager.Close(panel);
        UIManager.Instance.OpenUI(panel, args);
    }
}
