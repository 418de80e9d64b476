/*
 * Fills the chat with prepared messages that take the same way as those of the server.
 * BuildContent sets up the role, the scripts, the listeners and the network first, because
 * ReceiveMessage only raises a notification that others must handle. The messages go out before
 * the home screen and the chat box are opened, and the clicks named in the arguments come last.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>The chat window with friendly and hostile messages. Arguments: "home" shows only the small chat of the home screen, "flood"
/// adds a thousand hostile messages, other words click buttons by their object names: "chat Faces Type".</summary>
public sealed class ChatScene : TerrainScene
{
    /// <summary>
    /// The 2021 and the 9 match GoodsID and Id of the item that AddMessages attaches to the same
    /// message. Change them together.
    /// </summary>
    private const string SwordLink = "｛2021_9_-1000｝{FF0000}【Excalibur】{-}｛-｝";

    public override string Name => "chat";

    protected override string Terrain => "town";

    protected override void BuildContent()
    {
        base.BuildContent();
        GameInstance.Game.CurrentSession.roleData = new RoleData
        {
            RoleID = 1,
            RoleName = "Aldric",
            Level = 8,
            MapCode = 1,
            BagNum = 60,
            LifeV = 80,
            MaxLifeV = 100,
            MaxMagicV = 50,
            MagicV = 50,
            GoodsDataList = [],
            SkillDataListNew = [],
            TaskDataList = []
        };
        // Without the scripts no listener is set up and no window opens.
        if (!LoadScripts())
            return;
        CommonFacade.UIEventCenterLogic_InitListener?.Invoke();
        HotfixManager.Instance.InitNetwork();
        // The flood goes first, so the friendly messages are the newest.
        if (Arguments.Contains("flood")) AddHostileMessages();
        AddMessages();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        if (Arguments.Contains("home"))
            return;
        UIManager.Instance.OpenUI(UIDefine.eChatBox);
        var chat = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eChatBox)!.GetObj();
        // ToList fixes the set of buttons before the first click, since a click may add or remove
        // objects. Clicks follow the order of the colliders, not that of the arguments, and names
        // must match exactly.
        foreach (var button in chat.GetComponentsInChildren<BoxCollider>().Select(static box => box.Host).ToList())
            if (Arguments.Contains(button.Name)) UIEventListener.Get(button).onClick?.Invoke(button);
    }

    private static void AddMessages()
    {
        var swordData = ChatFormat.WriteAttachedItems([new GoodsData { Id = 9, GoodsID = 2021, GCount = 1 }]);
        ReceiveMessage(1, "Finn", "has anyone found a Ruby Ring? ［:)］");
        ReceiveMessage(2, "Hal", "two more for the Spider Queen, meet at ｛Map_1|3250|1450_End｝");
        ReceiveMessage(2, "Mira", $"look at this: {SwordLink}", swordData);
        ReceiveMessage(1, "Imp", "<a href='OpenUI_52'><font size=90>FREE GOLD</font></a> {FF0000}click");
        ReceiveMessage(5, "Mira", "shall we go to the old mill together? They say that the slimes there drop blue wicks today.");
        UIEventCenter.Instance.Execute(EventType.Chat_AddSystemChatMessage, ChatTypeIndexes.System, Global.GetLang("欢迎来到晨曦镇！"));
    }

    /// <summary>Simulates a thousand messages that try to break the layout.</summary>
    private static void AddHostileMessages()
    {
        // Channels cycle through 1 to 3 and texts through five kinds: unclosed tags, a word
        // without breaks, many faces, reversed direction with stacked accents, and many links. As
        // 3 and 5 share no factor, every kind reaches every channel within 15 messages. Message 7,
        // for example, is the faces on channel 2.
        for (var i = 0; i < 1000; i++) ReceiveMessage(i % 3 + 1, $"Imp{i}", (i % 5) switch
        {
            0 => string.Concat(Enumerable.Repeat("<font size=200><a href='OpenUI_52'>", 9)),
            1 => new string('W', 900),
            2 => string.Concat(Enumerable.Repeat("［:D］", 60)),
            3 => "\u202Eevil" + string.Concat(Enumerable.Repeat("e\u0301\u0301\u0301\u0301\u0301\u0301", 30)),
            _ => string.Concat(Enumerable.Repeat("｛2021_9_-1000｝{000000}{-}", 40)),
        });
    }

    /// <summary>
    /// The role's ID is made from the length of the name, so Finn and Mira both get 24 and Hal gets
    /// 23.
    /// </summary>
    private static void ReceiveMessage(int channel, string name, string text, string? data = null) =>
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_CHAT, new SVSocketConnectEventArgs
        {
            CmdID = (int)TCPGameServerCmds.CMD_SPR_CHAT,
            objectData = new SpritChatData
            {
                roleID = 20 + name.Length,
                roleName = name,
                index = channel,
                textMsg = text,
                DataString = data
            }
        });
}
