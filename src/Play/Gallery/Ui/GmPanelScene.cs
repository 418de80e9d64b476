namespace Dawnmere.Play.Gallery;

/// <summary>The panel of the realm's masters. A number behind the name turns to another page.</summary>
public sealed class GmPanelScene : WidgetScene
{
    internal static readonly string[] Commands = ["moveto MAP X Y", "summon MONSTER COUNT", "additem NAME GOODS COUNT", "addmoney NAME COINS", "adddj NAME DIAMONDS",
        "addexp NAME EXPERIENCE", "setlev NAME LEVEL", "quest NAME QUEST", "recover NAME"];

    public override string Name => "masters";

    protected override void BuildContent()
    {
        GameInstance.Game.CurrentSession.roleData = new RoleData { RoleName = "Anna", GMAuth = 1, VIPLevel = 3, RoleID = 200_011 };
        GmTools.Commands = [.. Commands];
        TestGUIData.ParsePropsResult(TestGUIData.Server,
            $"角色属性信息详表#Anna#等级#{string.Join(',', Enumerable.Range(0, 50))}#装备#{string.Join(',', Enumerable.Range(0, 50).Select(static i => i * 2))}");
        UIManager.Instance.OpenUI(UIDefine.TestCodePart);
        if (Arguments is not [var page] || !UIManager.Instance.TryGetUI<TestCodePart>(out var panel))
            return;
        panel.m_IntPage = int.Parse(page) - 1;
        panel.NowPosition();
        panel.AddLab3();
    }
}

/// <summary>The window in which masters give orders to the realm, after some answers; "orders new" shows it before the first.</summary>
public sealed class GmConsoleScene : GameWindowScene
{
    public override string Name => "orders";

    public override void TryOut()
    {
        var window = UIManager.Instance.GetIPanelByUIDefine(UIDefine.GMCommand)!.GetObj();
        foreach (var name in new[] { "Order", "Checks" }) window.GetComponentsInChildren<GButton>().First(button => button.Host.Name == name).Press();
        if (!UIManager.Instance.UIIsOpen(UIDefine.AndroidMobileSetting)) throw new InvalidOperationException("the checks do not open");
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

        static void Answer(params string[] parts) => NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_CHAT,
            new SVSocketConnectEventArgs
            {
                CmdID = (int)TCPGameServerCmds.CMD_SPR_CHAT,
                objectData = new SpritChatData { roleID = TestGUIData.Server, textMsg = string.Join('#', parts) }
            });
    }
}

/// <summary>A tool that masters put beside the game. The word after the name chooses another page or tool: "tools light", "tools video".</summary>
public sealed class GmToolScene : GameWindowScene
{
    public override string Name => "tools";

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
        for (var page = Arguments is ["light"] ? 2 : 1; page > 0; page--) tool.ShowNextPage();
    }
}

/// <summary>The panel that checks a build, with some messages of the log.</summary>
public sealed class DebugSettingsScene : WidgetScene
{
    public override string Name => "checks";

    protected override void BuildContent()
    {
        SettingsStore.SetInt("RemberLog", 1);
        UIManager.Instance.OpenUI(UIDefine.AndroidMobileSetting);
        if (!UIManager.Instance.TryGetUI<AndroidMobileSettingPart>(out var panel))
            return;
        panel.InitDebugHandler();
        AndroidMobileSettingPart.HandleLog("The land was loaded in 0.8 s", "", LogType.Log);
        AndroidMobileSettingPart.HandleLog("a sound is missing: bell", "Sounds.Play", LogType.Error);
        AndroidMobileSettingPart.HandleLog("InvalidOperationException: there is no role", "Reports.Send", LogType.Exception);
    }
}
