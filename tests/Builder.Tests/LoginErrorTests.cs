using System.Net;
using System.Net.Sockets;
using System.Numerics;
using Dawnmere.Engine;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;
using Dawnmere.Widgets;
using UI;
using Xunit;

namespace Dawnmere.Builder.Tests;

/// <summary>Errors and impatient players between the start of the game and the world. Each problem shows a message, after which the player
/// can go on.</summary>
public sealed class LoginErrorTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _savedDataPath = Device.PersistentDataPath,
        _savedSettingsPath = SettingsStore.FilePath;
    private readonly Dictionary<string, string> _savedParameters = Global.RootParams;
    private readonly TimeSpan _savedTimeout = LoginFlow.ResponseTimeout;
    private readonly Realm _realm;

    private string DatabaseFile => Path.Combine(_folder, "realm", "world.db");

    public LoginErrorTests(GamePackage package)
    {
        Assert.Empty(package.Report.Errors);
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        PathUtils.PersistentPathDict.Clear();
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        // A second player has to wait in the queue.
        _realm =
            Realm.Start(new RealmOptions
            {
                PackageFolder = Device.StreamingAssetsPath,
                MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
                DatabaseFile = DatabaseFile,
                MaxPlayers = 1
            });
        UpdateGame.OwnServer = _realm.FilesAddress;
        Global.Data.ServerData = new XuanFuServerData();
        MainGame._current!.StartGame();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
    }

    public void Dispose()
    {
        LoginFlow.ResponseTimeout = _savedTimeout;
        Super.BackToLogin();
        GameHost.End();
        _realm.Dispose();
        Global.RootParams = _savedParameters;
        Global.NetVersionXML = null;
        (Device.PersistentDataPath, SettingsStore.FilePath) = (_savedDataPath, _savedSettingsPath);
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Two servers are in one list: the first is full, the other has free places.</summary>
    [Fact]
    public void Queue_offers_a_server_with_free_places()
    {
        using var other = Realm.Start(new RealmOptions
        {
            PackageFolder = Device.StreamingAssetsPath,
            MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb")
        });
        using var guest = new TestPlayer(_realm.Address);
        guest.LogIn("guest", "secret");
        guest.JoinGameServer();
        guest.ListRoles();
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<WaitingQueue>(out var queue) && queue.textField_2.text.Contains('1'));
        Assert.Empty(Panel<WaitingQueue>().ServerData);
        Global.ServerListURL = Global.ServerListURL.Replace(_realm.FilesAddress!, other.FilesAddress);
        Panel<WaitingQueue>().StartTask(Panel<WaitingQueue>().RequestRecommendAndLastServerData());
        Until(static () => Panel<WaitingQueue>().ServerData.Count == 2);
        Panel<WaitingQueue>().RecommandBtn.Press();
        Until(static () => Panel<PlatformUserLogin>().m_RequestRecommendAndLastSeverData is { IsDone: true });
        Assert.Equal((2, other.Address.Port), Panel<PlatformUserLogin>().CurServerInfoVO is { } chosen
            ? (chosen.nServerID, chosen.nServerPort)
            : default);
    }

    /// <summary>Regression: the next screen opened over the question whether to quit, and then disappeared behind the dark background of
    /// that question.</summary>
    [Fact]
    public void Next_screen_of_the_start_waits_for_an_open_question()
    {
        GameHost.End();
        World.Clear(survivorsToo: true);
        GameHost.Start("en");
        UserLogin.AskToQuit();
        Super.ShowLoadingGame(Global.MainStage);
        AnswerQuestion(UIDefine.eLoadingGame);
        UserLogin.AskToQuit();
        AnswerQuestion(UIDefine.UserLogin);

        static void AnswerQuestion(UIDefine next)
        {
            Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _)
                && (!UIManager.Instance.TryGetUI<LoadingGame>(out var loading) || loading.slider.Percent == 1));
            Step();
            Assert.False(UIManager.Instance.UIIsOpen(next));
            Panel<MyMessageBoxPart>().CancelBtn.Press();
            Until(() => UIManager.Instance.UIIsOpen(next));
        }
    }

    /// <summary>While the camera moves, the player only sees statues, and many players press Enter again. On a slow machine the scenery is
    /// loaded after the buttons appear.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void Enter_pressed_again_does_not_create_a_character(bool isSceneryLoaded, bool isReady)
    {
        Until(static () => RoleSceneMgr.Instance.SceneObj.Exists());
        OpenCharacterScreen();
        PlatSDKMgr._lastCreateRole = "";
        if (!isSceneryLoaded)
        {
            Super.UnloadLoginMap();
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
            PressEnter();
            Super.ShowLoginMap();
        }
        Until(() => UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator) && RoleSceneMgr.Instance.StartCreater is { } turntable
            && turntable.IsEnable == isReady);
        PressEnter();
        Assert.Equal("", PlatSDKMgr._lastCreateRole);
        Until(static () => RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        for (var left = 60; left > 0; left--) Step();
        PressEnter();
        Until(static () => PlatSDKMgr._lastCreateRole.Length > 0);

        static void PressEnter()
        {
            foreach (var isDown in new[] { true, false }) Input.FeedKey(Key.Enter, isDown);
            for (var left = 60; left > 0; left--) Step();
        }
    }

    /// <summary>Regression: the camera movement was started again in the background, and ended while the pillars were still
    /// rising.</summary>
    [Fact]
    public void Pillars_are_up_after_going_back_and_forth()
    {
        OpenCharacterScreen();
        var first = GetPillarHeight();
        Panel<RoleCreator>().GoBackBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlatformUserLogin));
        Step();
        // The scenery is still there, so the page needs no other background.
        Assert.Equal(0, Panel<PlatformUserLogin>().GetComponentInChildren<LoginBackdrop>()!.GetComponent<UITexture>()!.alpha);
        Until(static () => UIManager.Instance.TryGetUI<PlatformUserLogin>(out var serverPage) && serverPage.CurServerInfoVO != null);
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Assert.Equal(first, GetPillarHeight(), 0.01f);

        static float GetPillarHeight()
        {
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
                && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
            return RoleSceneMgr.Instance.StartCreater!.creaters[0].Position.Y;
        }
    }

    /// <summary>Regression: the player had selected the server of a friend, but the first one was selected again, and he created his
    /// character there. If he has a character elsewhere, he has probably selected the wrong server.</summary>
    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Server_stays_selected_if_the_player_has_no_characters(bool hasHeroElsewhere, int expected)
    {
        if (hasHeroElsewhere) CreateHeroes("Anna");
        LogIn(isNew: !hasHeroElsewhere);
        Until(static () => Panel<PlatformUserLogin>() is { CurServerInfoVO: not null, m_RequestRecommendAndLastSeverData.IsDone: true });
        Panel<PlatformUserLogin>().UpdateSelectedServerInfo(
            Global.Data.ServerData.RecommendServerInfos!.Find(static server => server.nServerID == 2));
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.GoBackBtn.IsActiveAndEnabled);
        Panel<RoleCreator>().GoBackBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<PlatformUserLogin>(out var serverPage)
            && serverPage.m_RequestRecommendAndLastSeverData is { IsDone: true });
        Assert.Equal(expected, Panel<PlatformUserLogin>().CurServerInfoVO?.nServerID);
    }

    /// <summary>Regression: text typed after the message "Please enter the number of a server" was lost, or appended to the wrong
    /// number.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("9")]
    public void Server_number_can_be_typed_after_the_message_that_asks_for_it(string firstInput)
    {
        LogIn();
        // The page first requests the server list by itself, and cannot open it meanwhile.
        Until(static () => Panel<PlatformUserLogin>() is { CurServerInfoVO: not null, mAllServerDataReqeust: null });
        Panel<PlatformUserLogin>().SpriteChangeServer.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eXuanFuPart));
        Panel<XuanFuPart>().ServerTextBox.Text = firstInput;
        Panel<XuanFuPart>().m_EnterServer.Press();
        Until(static () => IsMessageShown("number"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Input.FeedText("2");
        Step();
        Assert.Equal("2", Panel<XuanFuPart>().ServerTextBox.Text);
        Panel<XuanFuPart>().m_EnterServer.Press();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO!.nServerID == 2);
    }

    [Fact]
    public void Buttons_come_back_if_the_new_character_cannot_enter()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
        var creator = Panel<RoleCreator>();
        PlatSDKMgr._lastCreateRole = "";
        creator.CreateRoleBtn.Press();
        Until(static () => PlatSDKMgr._lastCreateRole.Length > 0);
        // The character is created, but the server takes it for another player's.
        GameInstance.Game.CurrentSession.UserID = "somebody else";
        Until(static () => IsMessageShown("could not enter"));
        Until(() => creator.GoBackBtn.IsActiveAndEnabled);
    }

    [Fact]
    public void Statue_loaded_after_the_character_is_alive_stays_hidden()
    {
        var statue = new SceneObject("pillar").AddComponent(new ClassPreview { IsStatue = true, IsAlive = true });
        Until(() => statue.GetComponentInChildren<Animator>(includeInactive: true) != null);
        Assert.False(statue.GetComponentInChildren<Animator>(includeInactive: true)!.Host.ActiveInHierarchy);
        statue.IsAlive = false;
        Assert.True(statue.GetComponentInChildren<Animator>(includeInactive: true)!.Host.ActiveInHierarchy);
    }

    /// <summary>Some players look at the other classes only after a while. The weapons must still be loaded then.</summary>
    [Fact]
    public void Character_has_its_weapon_at_once_after_a_long_wait()
    {
        new SceneObject("pillar").AddComponent(new ClassPreview { Occupation = 2, IsStatue = true });
        Until(static () => QdResourceManager.CachedPools.ContainsKey("Equip/bow"));
        for (var left = 1200; left > 0; left--) GameLoop.Step(1 / 30.0);
        var hero = new SceneObject("pillar").AddComponent(new ClassPreview { Occupation = 2 });
        Until(() => hero.GetComponentInChildren<Animator>() != null);
        Assert.NotNull(hero.GetComponentInChildren<FxBowString>());
    }

    [Fact]
    public void Reused_character_model_plays_its_idle_animation()
    {
        for (var visit = 0; visit < 2; visit++)
        {
            SceneObject? body = null;
            _ = new RoleResLoader(new RoleLoaderData { goodsDataList = [], skeletonName = Global.GetSkeletonNameByOccupation(0, 0) },
                (data, creator) => ClassPreview.Dress(body = creator!, data));
            Until(() => body != null);
            for (var left = 5; left > 0; left--) Step();
            Assert.Equal("M_D_UIStand", body!.GetComponentInChildren<Animator>()!.CurrentClip?.Name);
            ManagedObject.RemoveObject(body);
            Step();
        }
    }

    [Fact]
    public void Failed_account_check_shows_a_message()
    {
        Global.VerifyAccountServerURL = "http://127.0.0.1:1/";
        LogIn();
        Until(static () => IsMessageShown("cannot be reached"));
        UIManager.Instance.CloseUIById(UIDefine.eMessageBox);
        PlatSDKMgr.PlatVerifyResult("-3:600");
        Until(static () => IsMessageShown("in 13m"));
    }

    [Fact]
    public void Link_to_the_agreement_follows_the_language()
    {
        var platforms = UIGlobalPlat.PlatPathDic;
        platforms[PlatSDKMgr.GetServiceId()] = new UIGlobalPlat.PlatPathData { AgreementShow = true, AgreementTxt1 = "公告" };
        Super.BackToLogin();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlatformUserLogin));
        var link = Panel<PlatformUserLogin>().Agreements[0];
        Assert.Equal("News", link.Text);
        Global.Language = "zh";
        Assert.Equal("公告", link.Text);
        platforms.Clear();
    }

    [Fact]
    public void Text_page_shows_an_error_only_after_the_download_has_failed()
    {
        UIManager.Instance.OpenUI(UIDefine.AgeTip, "", "http://127.0.0.1:1/");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.AgeTip));
        var text = Panel<AgeTip>().lblContent!;
        Assert.Equal(0, text.alpha);
        Until(() => text.alpha == 1);
        Assert.Contains("cannot be read", text.text);
    }

    /// <summary>Regression: a notice with the font size 2,000,000,000 froze the game after the login.</summary>
    [Fact]
    public void Notice_board_limits_what_a_server_sends()
    {
        var board = ConfigGongGaoTab.Instance;
        board.ParseGongGaoTabVO1XML(Repeat("<GongGao ID='1' ToDate='9999-1-1 0:0:0' />"));
        board.ParseGonggaoVO1XML(Repeat("<content TypeID='1' Title='1' Size='2000000000' Text='Hello' />"));
        UIManager.Instance.OpenUI(UIDefine.eGonggaoPart);
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eGonggaoPart));
        var panel = Panel<GonggaoPart>();
        Assert.Equal((20, 100), (panel.grid.Transform.ChildCount, panel.itemsLst.Count));
        Assert.All(panel.itemsLst, static notice => Assert.Equal(40, notice.lblTitle.fontSize));
        UIManager.Close(UIDefine.eGonggaoPart);
        board.ListGongGaoTabVOCfg.Clear();
        board.ListGonggaoVOCfg.Clear();

        static XElement Repeat(string element) => XElement.Parse($"<List>{string.Concat(Enumerable.Repeat(element, 1000))}</List>");
    }

    /// <summary>A second attempt to close the window closes it without an answer.</summary>
    [Fact]
    public void Closing_the_window_asks_once_if_guests_play_or_the_world_is_unsaved()
    {
        var guests = UserLogin.GetGuests;
        Assert.True(UserLogin.ConfirmClose());
        UserLogin.GetGuests = static () => new Dictionary<int, string> { [7] = "Bert" };
        var invitation = HostStatus.GetInvitation;
        foreach (var isOpen in new[] { false, true })
        {
            HostStatus.GetInvitation = () => isOpen ? "" : null;
            Assert.False(UserLogin.ConfirmClose());
            GameLoop.Step(0.7);
            Assert.False(UserLogin.ConfirmClose()); // the second half of a double click after a long frame
            Until(static () => IsMessageShown("Bert"));
            Assert.Equal(isOpen, IsMessageShown("./play --open"));
            Until(UserLogin.ConfirmClose);
            Panel<MyMessageBoxPart>().CancelBtn.Press();
            Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        }
        UserLogin.GetGuests = guests;
        HostStatus.GetInvitation = invitation;

        // The game also asks if the world could not be saved.
        UserLogin.IsWorldUnsaved = static () => true;
        Assert.False(UserLogin.ConfirmClose());
        Until(static () => IsMessageShown("cannot be saved"));
        Panel<MyMessageBoxPart>().CancelBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        UserLogin.IsWorldUnsaved = static () => false;
    }

    /// <summary>Regression: the player read that no new characters were possible at the moment and that he should try again
    /// later.</summary>
    [Fact]
    public void Full_disk_message_says_what_to_do()
    {
        UserLogin.IsWorldUnsaved = () => _realm.IsUnsaved;
        var fullDisk = WorldFile.Block(DatabaseFile);
        (Panel<UserLogin>().UserName.Text, Panel<UserLogin>().UserPassword.Text) = ("newcomer", "secret");
        Panel<UserLogin>().LoginBtn.Press();
        Until(static () => IsMessageShown("newcomer"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => IsMessageShown("Make room"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        fullDisk.Dispose();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));

        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
        using var fullAgain = WorldFile.Block(DatabaseFile);
        Panel<RoleCreator>().CreateRoleBtn.Press();
        Until(static () => IsMessageShown("Make room"));
        UserLogin.IsWorldUnsaved = static () => false;
    }

    /// <summary>Regression: the page kept the name of the last account and asked for its password.</summary>
    [Fact]
    public void Change_of_account_selects_the_name()
    {
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Panel<PlatformUserLogin>().ChangeIDBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
        Step();
        var name = Panel<UserLogin>().UserName;
        Assert.Equal((name, "newcomer"), (UITextInput.selection, name.selectedText));
    }

    /// <summary>The player has left the game open for a day and now wants to play another character.</summary>
    [Fact]
    public void Expired_login_returns_to_the_password()
    {
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Global.RootParams["token"] = "old";
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => IsMessageShown("expired"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Step();
        Assert.Same(Panel<UserLogin>().UserPassword, UITextInput.selection);
    }

    /// <summary>After a lost connection both requests for server lists fail. Closing the question in any way must not quit the
    /// game.</summary>
    [Theory]
    [InlineData("try again")]
    [InlineData("Escape")]
    [InlineData("closed")]
    public void Unreachable_servers_cause_a_single_question(string closedBy)
    {
        var hasQuit = false;
        Device.Quitting += OnQuitting;
        LogIn();
        // The page first requests the server list by itself.
        Until(static () => Panel<PlatformUserLogin>() is { CurServerInfoVO: not null, mAllServerDataReqeust: null });
        var serverPage = Panel<PlatformUserLogin>();
        var address = Global.ServerListURL;
        UIMessageBoxMgr.ShowMessageBox(0, "", "lost", null);
        Global.ServerListURL = "http://127.0.0.1:1/";
        RequestServerLists();
        // The game takes a screenshot before it shows a question, so a second question would appear some frames later.
        Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _) && !IsMessageShown("lost"));
        for (var left = 10; left > 0; left--) Step();
        Assert.Single(UIManager.Instance.AllPanels.OfType<MyMessageBoxPart>());
        Global.ServerListURL = address;
        if (closedBy == "try again") Panel<MyMessageBoxPart>().OkBtn.Press();
        else
        {
            if (closedBy == "closed") UIManager.Instance.CloseUIById(UIDefine.eMessageBox);
            else Panel<MyMessageBoxPart>().OnEscape();
            Until(static () => IsMessageShown("leave Dawnmere"));
            Panel<MyMessageBoxPart>().CancelBtn.Press();
        }
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Until(() => serverPage is { mAllServerDataReqeust: null, m_RequestRecommendAndLastSeverData.IsDone: true });
        Assert.Equal((false, false), (UIManager.Instance.UIIsOpen(UIDefine.eMessageBox), hasQuit));
        Device.Quitting -= OnQuitting;

        void OnQuitting() => hasQuit = true;

        void RequestServerLists()
        {
            serverPage.RequestRecommendAndLastSeverData();
            serverPage.InitAllServersData();
            Until(() => serverPage is { mAllServerDataReqeust: null, m_RequestRecommendAndLastSeverData.IsDone: true });
        }
    }

    /// <summary>The server's machine hangs, so its list of servers does not answer either.</summary>
    [Theory]
    [InlineData("loginport")]
    [InlineData("gameport")]
    public void Silent_server_causes_a_message_and_the_next_attempt_works(string server)
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        LoginFlow.ResponseTimeout = TimeSpan.FromSeconds(2);
        var savedPort = Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort;
        var port = ((IPEndPoint)silent.LocalEndpoint).Port;
        if (server == "loginport") Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort = port;
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        if (server == "gameport") Global.RootParams["gameport"] = $"{port}";
        var savedListUrl = Global.ServerListURL;
        Global.ServerListURL = $"http://127.0.0.1:{port}/";
        // A client that was busy itself must not take the delay for a silent server.
        Thread.Sleep(LoginFlow.ResponseTimeout);
        Step();
        Step();
        Assert.False(IsMessageShown("does not answer"));
        Until(static () => IsMessageShown("does not answer"));
        Assert.False(Super.IsWaiting);
        LoginFlow.ResponseTimeout = _savedTimeout;
        Global.ServerListURL = savedListUrl;
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Panel<PlatformUserLogin>().RequestRecommendAndLastSeverData();
        Until(static () => Panel<PlatformUserLogin>().m_RequestRecommendAndLastSeverData is { IsDone: true });
        Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort = savedPort;
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
    }

    [Fact]
    public void New_character_has_the_selected_class_and_the_typed_name()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        // The typed name replaces the suggested one. A name that is too long is rejected, not cut off.
        creator.SetRoleName("Ruola");
        creator.textBox1.isSelected = true;
        Step();
        creator.textBox1.Insert("Bertilda");
        Assert.Equal("Bertilda", creator.textBox1.Text);
        creator.CreateRoleBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        creator.textBox1.Text = "W'ren";
        Assert.Equal("Wren", creator.textBox1.Text);
        creator.SexButtons[1].Press();
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        creator.CreateRoleBtn.Press();
        creator.mOccButtons[1].Button.Press();
        Until(static () => GameInstance.Game.CurrentSession.roleData != null);
        Assert.Equal(("Wren", 1, 0), GameInstance.Game.CurrentSession.roleData is { } role
            ? (role.RoleName, role.RoleSex, role.Occupation)
            : default);
    }

    /// <summary>Regression: the typed letters were lost, and the character got the suggested name.</summary>
    [Fact]
    public void Name_can_be_typed_without_a_click_on_its_input()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        Input.FeedText("W");
        Step();
        Input.FeedText("r");
        Step();
        // The player goes on typing after a look at another character.
        creator.SexButtons[1].Press();
        Until(() => !creator.textBox1.IsActiveAndEnabled);
        Until(() => creator.textBox1.IsActiveAndEnabled);
        Input.FeedText("en");
        Step();
        Assert.Equal("Wren", creator.textBox1.Text);
    }

    /// <summary>Regression: on a slow machine the hero got the suggested name, because letters were lost while the form was
    /// hidden.</summary>
    [Fact]
    public void Name_typed_before_the_form_appears_and_the_selected_sex_are_kept()
    {
        Until(static () => RoleSceneMgr.Instance.SceneObj.Exists());
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
        var creator = Panel<RoleCreator>();
        Assert.False(creator.textBox1.IsActiveAndEnabled);
        foreach (var letter in "Wren") Input.FeedText($"{letter}");
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        creator.SexButtons[1].Press();
        Until(() => creator.CreateRoleBtn.IsActiveAndEnabled);
        // The server may send the list of characters again.
        Super.roleManager!.ShowCreateRolePanel(1);
        Assert.Equal(("Wren", 1), (creator.textBox1.Text, creator.mCurSex));
    }

    /// <summary>Regression: the buttons disappeared when the scenery was loaded, until the camera had arrived.</summary>
    [Fact]
    public void Buttons_stay_while_the_scenery_is_loaded()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        Super.UnloadLoginMap();
        creator.Show3DObjects();
        Super.ShowLoginMap();
        Until(() =>
        {
            Assert.True(creator.CreateRoleBtn.IsActiveAndEnabled && creator.SexButtons[1].IsActiveAndEnabled);
            return RoleSceneMgr.Instance.StartCreater is { IsEnable: true };
        });
    }

    /// <summary>The hair of a character depends on its name. After a change of the name, "Begin" first shows the new hair for a moment. If
    /// the player selects another class in this moment, the character is not created until he presses "Begin" again.</summary>
    [Fact]
    public void Class_selected_right_after_Begin_is_used()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        creator.textBox1.Text = Hair.LookOf(creator.textBox1.Text) == Hair.LookOf("Wren") ? "Hilda" : "Wren";
        creator.CreateRoleBtn.Press();
        creator.mOccButtons[1].Button.Press();
        for (var left = 60; left > 0; left--) Step();
        Assert.Null(GameInstance.Game.CurrentSession.roleData);
        creator.CreateRoleBtn.Press();
        Until(static () => GameInstance.Game.CurrentSession.roleData != null);
        Assert.Equal(1, GameInstance.Game.CurrentSession.roleData!.Occupation);
    }

    /// <summary>Regression: the letters were lost, or the rest of the name went into the password and the password into the name.</summary>
    [Fact]
    public void Click_on_another_control_does_not_interrupt_typing()
    {
        var page = Panel<UserLogin>();
        Step();
        Input.FeedText("a");
        Click(ToPixel(Panel<PlatformUserLogin>().ChangeMusicBG));
        Input.FeedText("n");
        var options = page.OptionsBtn;
        var age = Panel<PlatformUserLogin>().ShiLingBtn;
        foreach (var (button, window, key) in new[] { (options, UIDefine.eSystemSettingPart, Key.Escape),
            (age, UIDefine.AgeTip, Key.Enter) })
        {
            Click(ToPixel(button));
            Until(() => UIManager.Instance.UIIsOpen(window));
            Step();
            foreach (var isDown in new[] { true, false }) Input.FeedKey(key, isDown);
            Until(() => !UIManager.Instance.UIIsOpen(window));
            Step();
        }
        Input.FeedText("na");
        foreach (var isDown in new[] { true, false }) Input.FeedKey(Key.Tab, isDown);
        Input.FeedText("sec");
        Click(ToPixel(page.Remember));
        Input.FeedText("ret");
        Step();
        Assert.Equal(("anna", "secret", false), (page.UserName.Text, page.UserPassword.Text, page.Remember.Check));
        // If the name is taken, the player clicks on it and types another one.
        Click(ToPixel(page.UserName));
        Step();
        Input.FeedText("ben");
        Step();
        Assert.Equal("ben", page.UserName.Text);

        static Vector3 ToPixel(Behaviour control) => Global.UICamera!.WorldToScreen(control.Transform.Position);
    }

    /// <summary>Regression: the account was created with a password that the player had never seen.</summary>
    [Fact]
    public void Text_typed_during_a_request_does_not_change_the_password()
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.UserPassword.isSelected = true;
        page.LoginBtn.Press();
        Assert.True(Super.IsWaiting);
        Input.FeedText("w");
        Step();
        Assert.Equal("secret", page.UserPassword.Text);
    }

    /// <summary>Regression: a second question was waiting behind the first, and appeared after the account had been created.</summary>
    [Fact]
    public void Enter_pressed_again_during_the_request_opens_no_second_question()
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.UserPassword.isSelected = true;
        while (!IsMessageShown("newcomer"))
        {
            foreach (var isDown in new[] { true, false }) Input.FeedKey(Key.Enter, isDown);
            Step();
        }
        Until(static () => !Super.IsWaiting);
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
        for (var left = 60; left > 0; left--) Step();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
    }

    /// <summary>Regression: with high latency the player could still turn to another class, but the character was created with the first
    /// one.</summary>
    [Theory]
    [InlineData("an arrow key")]
    [InlineData("a drag under way")]
    public void Selection_is_locked_while_the_character_is_created(string input)
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var turntable = RoleSceneMgr.Instance.StartCreater!;
        var nextPixel = turntable.Camera!.WorldToScreen(turntable.creaters[1].Position + Vector3.UnitY);
        if (input == "a drag under way")
        {
            Input.FeedPointer(new Vector2(nextPixel.X, nextPixel.Y));
            Input.FeedButton(0, true);
            Step();
            Input.FeedPointer(new Vector2(nextPixel.X - 6, nextPixel.Y));
            Step();
        }
        Super.ShowNetWaiting();
        Input.FeedPointer(new Vector2(nextPixel.X - 200, nextPixel.Y));
        Input.FeedKey(Key.Right, input == "an arrow key");
        Step();
        Input.FeedButton(0, false);
        Input.FeedKey(Key.Right, false);
        Step();
        Assert.Equal(0, turntable.CenterIndex);
    }

    /// <summary>The player must not get an error message for a name that the game has suggested.</summary>
    [Fact]
    public void Suggested_name_that_is_taken_is_replaced_automatically()
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
        var creator = Panel<RoleCreator>();
        creator.SetRoleName("Bella");
        creator.CreateRoleBtn.Press();
        Until(static () => GameInstance.Game.CurrentSession.roleData != null);
        Assert.NotEqual("Bella", GameInstance.Game.CurrentSession.roleData!.RoleName);
    }

    /// <summary>The name belongs to an NPC or is not allowed. The player may type another one at once, and it replaces the first.</summary>
    [Theory]
    [InlineData("Bella")]
    [InlineData("moron")]
    [InlineData("Annabell")]
    [InlineData("Ann[a]")]
    public void Rejected_name_is_replaced_by_typing_another(string name)
    {
        OpenCharacterScreen();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        creator.textBox1.Text = name;
        creator.CreateRoleBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Input.FeedText("Wren");
        Step();
        Assert.Equal("Wren", creator.textBox1.Text);
        creator.CreateRoleBtn.Press();
        Until(static () => GameInstance.Game.CurrentSession.roleData != null);
        Assert.Equal("Wren", GameInstance.Game.CurrentSession.roleData!.RoleName);
    }

    [Theory]
    [InlineData("Bella")]
    [InlineData("moron")]
    [InlineData("Annabell")]
    [InlineData("Ann[a]")]
    public void Rejected_name_in_the_rename_dialog_is_replaced_by_typing_another(string name)
    {
        CreateHeroes("Anna");
        OpenCharacterScreen(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled);
        Panel<RoleSelector>().EditBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<RoleChangeNamePart>(out _));
        var question = Panel<RoleChangeNamePart>();
        question.NameTxt.Text = name;
        question.ChangeBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Input.FeedText("Wren");
        Step();
        Assert.Equal("Wren", question.NameTxt.Text);
    }

    /// <summary>The answer of the server is lost. The character is in the list all the same, and is selected after it has been
    /// played.</summary>
    [Fact]
    public void Character_created_without_an_answer_appears_in_the_list()
    {
        CreateHeroes("Anna");
        OpenCharacterScreen(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled);
        Panel<RoleSelector>().CreateRoleBtn_MouseLeftButtonUp();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
        var game = GameInstance.Game;
        var manager = Super.roleManager!;
        var isMade = false;
        game.SocketCommand -= manager.GameSocketCommand;
        game.SocketCommand += (_, e) => isMade |= e.CmdID == (int)TCPGameServerCmds.CMD_CREATE_ROLE;
        Panel<RoleCreator>().textBox1.Text = "Wren";
        Panel<RoleCreator>().CreateRoleBtn.Press();
        Until(() => isMade);
        game.SocketCommand += manager.GameSocketCommand;
        manager.GameSocketCommand(null, new SVSocketConnectEventArgs { CmdID = (int)TCPGameServerCmds.CMD_CREATE_ROLE });
        Until(static () => Panel<RoleSelector>().GetRolesCount() == 2 && !UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
        var selector = Panel<RoleSelector>();
        Until(() => selector.EnterGameBtn.IsActiveAndEnabled);
        Assert.Equal("Anna", selector.RoleNameTextBlock.text);
        selector.m_ListItems[1].Button.Press();
        Until(() => selector.EnterGameBtn.IsActiveAndEnabled && selector.RoleNameTextBlock.text == "Wren");
        selector.EnterGameBtn.Press();
        selector.OnRoleListChange(true);
        Assert.Equal("Wren", selector.RoleNameTextBlock.text);
    }

    /// <summary>The second click comes while the characters are still turning.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void Second_of_two_quick_clicks_selects_the_character(int frames)
    {
        CreateHeroes("Anna", "Berta", "Clara");
        OpenCharacterScreen(isNew: false);
        // Wait until the turntable has stopped.
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var selector = Panel<RoleSelector>();
        selector.m_ListItems[1].Button.Press();
        for (var left = frames; left > 0; left--) Step();
        selector.m_ListItems[2].Button.Press();
        for (var left = 60; left > 0; left--) Step();
        Assert.Equal("Clara", selector.RoleNameTextBlock.text);
        selector.EnterGameBtn.Press();
        Assert.Equal("Clara", GameInstance.Game.CurrentSession.RoleName);
    }

    [Fact]
    public void Enter_creates_a_character_only_at_an_empty_place()
    {
        CreateHeroes("Anna");
        OpenCharacterScreen(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var selector = Panel<RoleSelector>();
        var turntable = RoleSceneMgr.Instance.StartCreater!;
        turntable.TurnTo(1);
        Until(() => !selector.EnterGameBtn.IsActiveAndEnabled);
        for (var left = 60; left > 0; left--) Step();
        turntable.TurnTo(0);
        Step();
        selector.OnConfirm();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
        turntable.TurnTo(1);
        for (var left = 60; left > 0; left--) Step();
        selector.OnConfirm();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
    }

    [Fact]
    public void Click_released_outside_a_button_selects_no_character()
    {
        CreateHeroes("Anna", "Berta");
        OpenCharacterScreen(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        for (var left = 60; left > 0; left--) Step();
        // The news page must not open by itself here.
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eGonggaoPart));
        var turntable = RoleSceneMgr.Instance.StartCreater!;
        var berta = turntable.Camera!.WorldToScreen(turntable.creaters[1].Position + Vector3.UnitY);
        var button = UIPointer.currentCamera!.WorldToScreen(Panel<RoleSelector>().EnterGameBtn.Transform.Position);
        Click(button, berta);
        Assert.Equal(0, turntable.CenterIndex);
        Click(berta);
        Assert.Equal(1, turntable.CenterIndex);
    }

    /// <summary>The next character stands on the right, where the arrow button points. A click selects the character that stands there at
    /// that moment.</summary>
    [Fact]
    public void Click_on_the_right_selects_the_next_character()
    {
        CreateHeroes("Anna");
        OpenCharacterScreen(isNew: false);
        for (var times = 0; times < 2; times++)
        {
            Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var selector) && selector.EnterGameBtn.IsActiveAndEnabled
                && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
            // A drag on a character turns the character, a drag on an empty place turns the table.
            Until(static () => RoleSceneMgr.Instance.StartCreater!.creaters[0].Host.GetComponentInChildren<Animator>() != null);
            Assert.Equal((CursorKind.Arrow, CursorKind.Hand), (CursorAt(FrontPosition()), CursorAt(NextPosition())));
            Drag(FrontPosition(), -200);
            Assert.Equal(0, RoleSceneMgr.Instance.StartCreater!.CenterIndex);
            Click(NextPosition());
            Drag(FrontPosition(), 200);
            Assert.Equal(0, RoleSceneMgr.Instance.StartCreater!.CenterIndex);
            Click(NextPosition());
            Click(FrontPosition());
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled);
            Assert.Equal((0, 0), (Panel<RoleCreator>().mCurOcc, Panel<RoleCreator>().mCurSex));
            // The second click of a double click does not select the character that is just passing.
            var next = NextPosition();
            Click(next);
            for (var left = 6; left > 0; left--) Step();
            Click(next);
            Assert.Equal((0, 1), (Panel<RoleCreator>().mCurOcc, Panel<RoleCreator>().mCurSex));
            Until(static () => Panel<RoleCreator>().GoBackBtn.IsActiveAndEnabled);
            Panel<RoleCreator>().GoBackBtn.Press();
        }

        static void Drag(Vector3 from, float distance)
        {
            Input.FeedPointer(new Vector2(from.X, from.Y));
            Input.FeedButton(0, true);
            Step();
            Input.FeedPointer(new Vector2(from.X + MathF.Sign(distance) * 6, from.Y));
            Step();
            Input.FeedPointer(new Vector2(from.X + distance, from.Y));
            Step();
            Input.FeedButton(0, false);
            Step();
        }

        static CursorKind CursorAt(Vector3 place)
        {
            Input.FeedPointer(new Vector2(place.X, place.Y));
            Step();
            return CursorPicker.Current;
        }

        static Vector3 FrontPosition() => PillarPosition(RoleSceneMgr.Instance.StartCreater!.CenterIndex);

        static Vector3 NextPosition()
        {
            var next = PillarPosition(RoleSceneMgr.Instance.StartCreater!.CenterIndex + 1);
            Assert.True(next.X > FrontPosition().X);
            return next;
        }

        static Vector3 PillarPosition(int pillar)
        {
            // Wait until the camera has arrived, too.
            for (var left = 60; left > 0; left--) Step();
            var turntable = RoleSceneMgr.Instance.StartCreater!;
            return turntable.Camera!.WorldToScreen(turntable.creaters[pillar].Position + Vector3.UnitY);
        }
    }

    /// <param name="to">Where the button is released. By default at the same place.</param>
    private static void Click(Vector3 from, Vector3? to = null)
    {
        var end = to ?? from;
        Input.FeedPointer(new Vector2(from.X, from.Y));
        Step();
        Input.FeedButton(0, true);
        Step();
        Input.FeedPointer(new Vector2(end.X, end.Y));
        Step();
        Input.FeedButton(0, false);
        Step();
    }

    private static T Panel<T>() where T : class =>
        UIManager.Instance.TryGetUI<T>(out var panel) ? panel : throw new InvalidOperationException($"there is no {typeof(T).Name}");

    private static bool IsMessageShown(string text) =>
        UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box.HintText_Label.Text.Contains(text);

    private static void LogIn(bool isNew = true)
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.LoginBtn.Press();
        if (isNew)
        {
            Until(static () => IsMessageShown("newcomer"));
            Panel<MyMessageBoxPart>().OkBtn.Press();
        }
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
    }

    /// <summary>Creates characters for the account in advance.</summary>
    private void CreateHeroes(params string[] names)
    {
        using var player = new TestPlayer(_realm.Address);
        player.LogIn("newcomer", "secret");
        player.JoinGameServer();
        player.ListRoles();
        foreach (var name in names) player.CreateRole(name);
    }

    private static void OpenCharacterScreen(bool isNew = true)
    {
        LogIn(isNew);
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
    }

    private static void Until(Func<bool> condition)
    {
        for (var tries = 0; !condition(); tries++)
        {
            Assert.True(tries < 30000, "timeout");
            Step();
        }
    }

    private static void Step()
    {
        // Requests fail after three seconds of game time, so meanwhile game time must not pass faster than real time.
        Thread.Sleep(HttpHelper.ActiveHttpRequests.Count > 0 ? 16 : 1);
        GameLoop.Step(1 / 60.0);
        Input.BeginFrame();
    }
}
