/*
 * Builds four gallery scenes around windows for game masters: the command panel, the command
 * console, the graphics tools and the debug settings. Each puts into the shared game state what
 * its window needs, such as a role with GM rights or a log setting, and only then opens the
 * window. Arguments pick a page or leave the console empty. Answers of the server are made up here
 * and fed in through the parser of the panel or the notification centre.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>The GM panel. "gm panel 2" opens its second page.</summary>
public sealed class GmPanelScene : WidgetScene
{
    /// <summary>
    /// The panel and the console both show this list. The console joins it with '#', so no entry
    /// may contain that character.
    /// </summary>
    internal static readonly string[] Commands =
    [
        "moveto MAP X Y", "summon MONSTER COUNT", "additem NAME GOODS COUNT", "addmoney NAME COINS", "adddj NAME DIAMONDS",
        "addexp NAME EXPERIENCE", "setlev NAME LEVEL", "quest NAME QUEST", "recover NAME"
    ];

    public override string Name => "gm panel";

    protected override void BuildContent()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleName = "Anna", GMAuth = 1, VIPLevel = 3, RoleID = 200_011 };
        GmTools.Commands = [.. Commands];
        // The text stands in for an answer of the server: fields split by '#', with the numbers 0
        // to 49 as levels and the even numbers 0 to 98 as equipment.
        TestGUIData.ParsePropsResult(TestGUIData.Server,
            $"角色属性信息详表#Anna#等级#{string.Join(',', Enumerable.Range(0, 50))}"
                + $"#装备#{string.Join(',', Enumerable.Range(0, 50).Select(static i => i * 2))}");
        UIManager.Instance.OpenUI(UIDefine.TestCodePart);
        // Only a single argument picks a page; with none or several the panel stays as it opened.
        if (Arguments is not [var page] || !UIManager.Instance.TryGetUI<TestCodePart>(out var panel))
            return;
        // Pages count from 1 in the argument and from 0 in the panel: "2" becomes 1.
        panel.m_IntPage = int.Parse(page) - 1;
        panel.NowPosition();
        panel.AddLab3();
    }
}

/// <summary>The console for GM commands, with some answers of the server. "gm console new" shows it empty.</summary>
public sealed class GmConsoleScene : GameWindowScene
{
    public override string Name => "gm console";

    public override void TryOut()
    {
        var window = UIManager.Instance.GetIPanelByUIDefine(UIDefine.GMCommand)!.GetObj();
        foreach (var name in new[] { "Order", "Checks" })
            window.GetComponentsInChildren<GButton>().First(button => button.Host.Name == name).Press();
        if (!UIManager.Instance.UIIsOpen(UIDefine.AndroidMobileSetting))
            throw new InvalidOperationException("the button \"Checks\" does not open the debug settings");
    }

    protected override void OpenWindows()
    {
        GameInstance.Game.CurrentSession.roleData!.GMAuth = 1;
        HotfixManager.Instance.InitNetwork();
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        UIManager.Instance.OpenUI(UIDefine.GMCommand);
        if (Arguments.Contains("new"))
            return;
        Answer([GmProtocol.ListMark, .. GmPanelScene.Commands]);
        Answer(GmProtocol.AnswerMark, "", "-setlev Aldric 30");
        Answer(GmProtocol.AnswerMark, "GOODS", "-additem Isolde_of_the_Long_Jetty 99999 1");
        Answer(GmProtocol.AnswerMark, GmProtocol.Unknown, "-fly");
        Answer(GmProtocol.AnswerMark, "", "-moveto 3 4050 3250");

        // Joins the parts with '#' into one chat message and raises it as if the server had sent
        // it. An empty part still counts as a field, so an answer with "" in the middle has two
        // '#' in a row.
        static void Answer(params string[] parts) => NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_CHAT,
            new SVSocketConnectEventArgs
            {
                CmdID = (int)TCPGameServerCmds.CMD_SPR_CHAT,
                objectData = new SpritChatData { roleID = TestGUIData.Server, textMsg = string.Join('#', parts) }
            });
    }
}

/// <summary>GM tools for graphics settings. "gm tools light" opens the page for lights, "gm tools video" the one for video
/// cameras.</summary>
public sealed class GmToolScene : GameWindowScene
{
    public override string Name => "gm tools";

    public override void TryOut()
    {
        GmToolWindow.Toggle("VideoCameras");
        GmToolWindow.Toggle("VideoCameras");
    }

    protected override void OpenWindows()
    {
        GameInstance.Game.CurrentSession.roleData!.GMAuth = 1;
        if (Arguments is ["video"])
        {
            GmToolWindow.Toggle("VideoCameras");
            return;
        }
        GmToolWindow.Toggle(nameof(QualityControlGUI));
        var tool = World.FindAll<QualityControlGUI>()[0];
        // "light" goes two pages on from where the tool opens, and everything else goes one.
        for (var page = Arguments is ["light"] ? 2 : 1; page > 0; page--) tool.ShowNextPage();
    }
}

/// <summary>The panel with debug settings, and some log messages in it.</summary>
public sealed class DebugSettingsScene : WidgetScene
{
    public override string Name => "debug settings";

    protected override void BuildContent()
    {
        SettingsStore.SetInt("RemberLog", 1);
        UIManager.Instance.OpenUI(UIDefine.AndroidMobileSetting);
        if (!UIManager.Instance.TryGetUI<AndroidMobileSettingPart>(out var panel))
            return;
        // The handler is set up before the messages, which go straight to HandleLog, so nothing
        // has to fail for them to appear.
        panel.InitDebugHandler();
        AndroidMobileSettingPart.HandleLog("The land was loaded in 0.8 s", "", LogType.Log);
        AndroidMobileSettingPart.HandleLog("a sound is missing: bell", "Sounds.Play", LogType.Error);
        AndroidMobileSettingPart.HandleLog("InvalidOperationException: there is no role", "Reports.Send", LogType.Exception);
    }
}
