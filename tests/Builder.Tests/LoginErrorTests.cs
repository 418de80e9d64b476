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

/// <summary>Before the gate something goes wrong: the player hears of it and can go on.</summary>
public sealed class LoginErrorTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _files = Device.PersistentDataPath, _settings = SettingsStore.FilePath;
    private readonly Dictionary<string, string> _parameters = Global.RootParams;
    private readonly TimeSpan _patience = LoginFlow.ResponseTimeout;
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
        // With room for one.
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
        LoginFlow.ResponseTimeout = _patience;
        Super.BackToLogin();
        GameHost.End();
        _realm.Dispose();
        Global.RootParams = _parameters;
        Global.NetVersionXML = null;
        (Device.PersistentDataPath, SettingsStore.FilePath) = (_files, _settings);
        PathUtils.PersistentPathDict.Clear();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Two realms answer for one platform: the first is full, the other has room.</summary>
    [Fact]
    public void Whoever_would_rather_not_wait_is_offered_what_has_room()
    {
        using var other = Realm.Start(new RealmOptions { PackageFolder = Device.StreamingAssetsPath, MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb") });
        using var guest = new TestPlayer(_realm.Address);
        guest.LogIn("guest", "secret");
        guest.JoinGameServer();
        guest.ListRoles();
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<WaitingQueue>(out var queue) && queue.textField_2.text.Contains('1'));
        Assert.Empty(Panel<WaitingQueue>().ServerData);
        Global.ServerListURL = Global.ServerListURL.Replace(_realm.FilesAddress!, other.FilesAddress);
        Panel<WaitingQueue>().StartTask(Panel<WaitingQueue>().RequestRecommendAndLastServerData());
        Until(static () => Panel<WaitingQueue>().ServerData.Count == 2);
        Panel<WaitingQueue>().RecommandBtn.Press();
        Until(static () => Panel<PlatformUserLogin>().m_RequestRecommendAndLastSeverData is { IsDone: true });
        Assert.Equal((2, other.Address.Port), Panel<PlatformUserLogin>().CurServerInfoVO is { } chosen ? (chosen.nServerID, chosen.nServerPort) : default);
    }

    /// <summary>It lay before the question whether he leaves, and the dark picture behind that one took the gate's place.</summary>
    [Fact]
    public void The_next_screen_of_the_start_waits_for_an_answer()
    {
        GameHost.End();
        World.Clear(survivorsToo: true);
        GameHost.Start("en");
        UserLogin.AskToQuit();
        Super.ShowLoadingGame(Global.MainStage);
        Answer(UIDefine.eLoadingGame);
        UserLogin.AskToQuit();
        Answer(UIDefine.UserLogin);

        static void Answer(UIDefine next)
        {
            Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _) && (!UIManager.Instance.TryGetUI<LoadingGame>(out var loading) || loading.slider.Percent == 1));
            Step();
            Assert.False(UIManager.Instance.UIIsOpen(next));
            Panel<MyMessageBoxPart>().CancelBtn.Press();
            Until(() => UIManager.Instance.UIIsOpen(next));
        }
    }

    /// <summary>Nothing but statues is there until the camera has arrived, and many a player presses once more. On a slow machine the place comes after the buttons.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void No_hero_is_made_by_an_Enter_that_was_meant_for_the_gate(bool isPlaceThere, bool isAlive)
    {
        Until(static () => RoleSceneMgr.Instance.SceneObj.Exists());
        EnterGate();
        PlatSDKMgr._lastCreateRole = "";
        if (!isPlaceThere)
        {
            Super.UnloadLoginMap();
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
            PressEnter();
            Super.ShowLoginMap();
        }
        Until(() => UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator) && RoleSceneMgr.Instance.StartCreater is { } table && table.IsEnable == isAlive);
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

    /// <summary>The way to the pillars began once more behind his back, and ended while they were still rising.</summary>
    [Fact]
    public void Whoever_goes_back_to_the_gate_and_in_again_at_once_finds_the_pillars_up()
    {
        EnterGate();
        var first = Height();
        Panel<RoleCreator>().GoBackBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlatformUserLogin));
        Step();
        // The place stands there: no picture of another one comes before it.
        Assert.Equal(0, Panel<PlatformUserLogin>().GetComponentInChildren<LoginBackdrop>()!.GetComponent<UITexture>()!.alpha);
        Until(static () => UIManager.Instance.TryGetUI<PlatformUserLogin>(out var gate) && gate.CurServerInfoVO != null);
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Assert.Equal(first, Height(), 0.01f);

        static float Height()
        {
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
                && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
            return RoleSceneMgr.Instance.StartCreater!.creaters[0].Position.Y;
        }
    }

    /// <summary>His friend plays there. The gate led to the first one again, and he made his hero in that.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Who_comes_back_without_a_hero_has_still_chosen_his_server(bool hasHeroElsewhere)
    {
        if (hasHeroElsewhere) MakeHeroes("Anna");
        LogIn(isNew: !hasHeroElsewhere);
        Until(static () => Panel<PlatformUserLogin>() is { CurServerInfoVO: not null, m_RequestRecommendAndLastSeverData.IsDone: true });
        Panel<PlatformUserLogin>().UpdateSelectedServerInfo(Global.Data.ServerData.RecommendServerInfos!.Find(static server => server.nServerID == 2));
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.GoBackBtn.IsActiveAndEnabled);
        Panel<RoleCreator>().GoBackBtn.Press();
        Until(static () => UIManager.Instance.TryGetUI<PlatformUserLogin>(out var gate) && gate.m_RequestRecommendAndLastSeverData is { IsDone: true });
        Assert.Equal(2, Panel<PlatformUserLogin>().CurServerInfoVO?.nServerID);
    }

    /// <summary>What he typed after "Please enter the number of a server" went nowhere, and after a wrong one behind that.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("9")]
    public void Who_is_asked_for_the_number_of_a_server_types_it(string before)
    {
        LogIn();
        // The page asks for the list by itself at first, and opens none meanwhile.
        Until(static () => Panel<PlatformUserLogin>() is { CurServerInfoVO: not null, mAllServerDataReqeust: null });
        Panel<PlatformUserLogin>().SpriteChangeServer.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eXuanFuPart));
        Panel<XuanFuPart>().ServerTextBox.Text = before;
        Panel<XuanFuPart>().m_EnterServer.Press();
        Until(static () => IsTold("number"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Input.FeedText("2");
        Step();
        Assert.Equal("2", Panel<XuanFuPart>().ServerTextBox.Text);
        Panel<XuanFuPart>().m_EnterServer.Press();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO!.nServerID == 2);
    }

    [Fact]
    public void Whose_new_hero_may_not_enter_has_his_buttons_again()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
        var creator = Panel<RoleCreator>();
        PlatSDKMgr._lastCreateRole = "";
        creator.CreateRoleBtn.Press();
        Until(static () => PlatSDKMgr._lastCreateRole.Length > 0);
        // The hero is made, but the server takes him for another player's.
        GameInstance.Game.CurrentSession.UserID = "somebody else";
        Until(static () => IsTold("could not enter"));
        Until(() => creator.GoBackBtn.IsActiveAndEnabled);
    }

    [Fact]
    public void A_statue_that_has_come_to_life_is_gone_though_its_body_comes_later()
    {
        var statue = new SceneObject("pillar").AddComponent(new ClassPreview { IsStatue = true, IsAlive = true });
        Until(() => statue.GetComponentInChildren<Animator>(includeInactive: true) != null);
        Assert.False(statue.GetComponentInChildren<Animator>(includeInactive: true)!.Host.ActiveInHierarchy);
        statue.IsAlive = false;
        Assert.True(statue.GetComponentInChildren<Animator>(includeInactive: true)!.Host.ActiveInHierarchy);
    }

    /// <summary>Whoever reads and thinks first turns to the others only after a while.</summary>
    [Fact]
    public void A_hero_holds_his_weapon_as_he_comes_however_long_his_statue_has_stood()
    {
        new SceneObject("pillar").AddComponent(new ClassPreview { Occupation = 2, IsStatue = true });
        Until(static () => QdResourceManager.CachedPools.ContainsKey("Equip/bow"));
        for (var left = 1200; left > 0; left--) GameLoop.Step(1 / 30.0);
        var hero = new SceneObject("pillar").AddComponent(new ClassPreview { Occupation = 2 });
        Until(() => hero.GetComponentInChildren<Animator>() != null);
        Assert.NotNull(hero.GetComponentInChildren<FxBowString>());
    }

    [Fact]
    public void A_hero_stands_as_before_when_his_player_comes_back()
    {
        for (var visit = 0; visit < 2; visit++)
        {
            SceneObject? body = null;
            _ = new RoleResLoader(new RoleLoaderData { goodsDataList = [], skeletonName = Global.GetSkeletonNameByOccupation(0, 0) },
                (data, made) => ClassPreview.Dress(body = made!, data));
            Until(() => body != null);
            for (var left = 5; left > 0; left--) Step();
            Assert.Equal("M_D_UIStand", body!.GetComponentInChildren<Animator>()!.CurrentClip?.Name);
            ManagedObject.RemoveObject(body);
            Step();
        }
    }

    [Fact]
    public void An_account_that_cannot_be_checked_or_is_refused_is_told_so()
    {
        Global.VerifyAccountServerURL = "http://127.0.0.1:1/";
        LogIn();
        Until(static () => IsTold("cannot be reached"));
        UIManager.Instance.CloseUIById(UIDefine.eMessageBox);
        PlatSDKMgr.PlatVerifyResult("-3:600");
        Until(static () => IsTold("in 13m"));
    }

    [Fact]
    public void What_a_shop_wants_accepted_is_called_in_the_players_language()
    {
        var looks = UIGlobalPlat.PlatPathDic;
        looks[PlatSDKMgr.GetServiceId()] = new UIGlobalPlat.PlatPathData { AgreementShow = true, AgreementTxt1 = "公告" };
        Super.BackToLogin();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.ePlatformUserLogin));
        var link = Panel<PlatformUserLogin>().Agreements[0];
        Assert.Equal("News", link.Text);
        Global.Language = "zh";
        Assert.Equal("公告", link.Text);
        looks.Clear();
    }

    [Fact]
    public void No_page_excuses_itself_while_its_text_is_still_on_the_way()
    {
        UIManager.Instance.OpenUI(UIDefine.AgeTip, "", "http://127.0.0.1:1/");
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.AgeTip));
        var text = Panel<AgeTip>().lblContent!;
        Assert.Equal(0, text.alpha);
        Until(() => text.alpha == 1);
        Assert.Contains("cannot be read", text.text);
    }

    /// <summary>Who has no wish to answer closes the window a second time.</summary>
    [Fact]
    public void The_window_closes_at_once_unless_somebody_else_plays_in_its_world()
    {
        var guests = UserLogin.GetGuests;
        Assert.True(UserLogin.ConfirmClose());
        UserLogin.GetGuests = static () => new Dictionary<int, string> { [7] = "Bert" };
        for (var times = 0; times < 2; times++)
        {
            Assert.False(UserLogin.ConfirmClose());
            GameLoop.Step(0.7);
            Assert.False(UserLogin.ConfirmClose()); // a double click, the first half of which has waited for a long frame
            Until(static () => IsTold("Bert"));
            Until(UserLogin.ConfirmClose);
            Panel<MyMessageBoxPart>().CancelBtn.Press();
            Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        }
        UserLogin.GetGuests = guests;

        // Nor does it before he knows that something is lost.
        UserLogin.IsWorldUnsaved = static () => true;
        Assert.False(UserLogin.ConfirmClose());
        Until(static () => IsTold("cannot be saved"));
        Panel<MyMessageBoxPart>().CancelBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        UserLogin.IsWorldUnsaved = static () => false;
    }

    /// <summary>He was told that there are no new heroes at the moment, and to try again later.</summary>
    [Fact]
    public void Who_begins_on_a_full_disk_reads_what_to_do()
    {
        UserLogin.IsWorldUnsaved = () => _realm.IsUnsaved;
        var fullDisk = WorldFile.Block(DatabaseFile);
        (Panel<UserLogin>().UserName.Text, Panel<UserLogin>().UserPassword.Text) = ("newcomer", "secret");
        Panel<UserLogin>().LoginBtn.Press();
        Until(static () => IsTold("newcomer"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => IsTold("Make room"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        fullDisk.Dispose();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));

        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
        using var fullAgain = WorldFile.Block(DatabaseFile);
        Panel<RoleCreator>().CreateRoleBtn.Press();
        Until(static () => IsTold("Make room"));
        UserLogin.IsWorldUnsaved = static () => false;
    }

    /// <summary>The page remembers another one's name, and asked him for that one's password.</summary>
    [Fact]
    public void Whoever_is_somebody_else_begins_with_his_name()
    {
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Panel<PlatformUserLogin>().ChangeIDBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
        Step();
        var name = Panel<UserLogin>().UserName;
        Assert.Equal((name, "newcomer"), (UITextInput.selection, name.selectedText));
    }

    /// <summary>He has left the game open for a day, and wants to play another hero now.</summary>
    [Fact]
    public void Whose_login_has_expired_has_the_page_for_a_new_one_before_him()
    {
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Global.RootParams["token"] = "old";
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => IsTold("expired"));
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Step();
        Assert.Same(Panel<UserLogin>().UserPassword, UITextInput.selection);
    }

    /// <summary>He comes from a lost line, and both lists of servers fail. Whatever ends the question, he has not said that he wants to go.</summary>
    [Theory]
    [InlineData("try again")]
    [InlineData("Escape")]
    [InlineData("closed")]
    public void When_all_servers_are_gone_one_question_is_asked(string end)
    {
        var hasLeft = false;
        Device.Quitting += Leave;
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        var gate = Panel<PlatformUserLogin>();
        var address = Global.ServerListURL;
        UIMessageBoxMgr.ShowMessageBox(0, "", "lost", null);
        Global.ServerListURL = "http://127.0.0.1:1/";
        Ask();
        // The picture behind a question is taken first; a second one would come as soon as this.
        Until(static () => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out _) && !IsTold("lost"));
        for (var left = 10; left > 0; left--) Step();
        Assert.Single(UIManager.Instance.AllPanels.OfType<MyMessageBoxPart>());
        Global.ServerListURL = address;
        if (end == "try again") Panel<MyMessageBoxPart>().OkBtn.Press();
        else
        {
            if (end == "closed") UIManager.Instance.CloseUIById(UIDefine.eMessageBox);
            else Panel<MyMessageBoxPart>().OnEscape();
            Until(static () => IsTold("leave Dawnmere"));
            Panel<MyMessageBoxPart>().CancelBtn.Press();
        }
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.eMessageBox));
        Until(() => gate is { mAllServerDataReqeust: null, m_RequestRecommendAndLastSeverData.IsDone: true });
        Assert.Equal((false, false), (UIManager.Instance.UIIsOpen(UIDefine.eMessageBox), hasLeft));
        Device.Quitting -= Leave;

        void Leave() => hasLeft = true;

        void Ask()
        {
            gate.RequestRecommendAndLastSeverData();
            gate.InitAllServersData();
            Until(() => gate is { mAllServerDataReqeust: null, m_RequestRecommendAndLastSeverData.IsDone: true });
        }
    }

    /// <summary>All of its machine hangs, also what knows the servers.</summary>
    [Theory]
    [InlineData("loginport")]
    [InlineData("gameport")]
    public void A_server_that_is_silent_ends_in_words_and_the_next_attempt_gets_in(string server)
    {
        using var silent = new TcpListener(IPAddress.Loopback, 0);
        silent.Start();
        LogIn();
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        LoginFlow.ResponseTimeout = TimeSpan.FromSeconds(2);
        var own = Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort;
        var port = ((IPEndPoint)silent.LocalEndpoint).Port;
        if (server == "loginport") Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort = port;
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        if (server == "gameport") Global.RootParams["gameport"] = $"{port}";
        var lists = Global.ServerListURL;
        Global.ServerListURL = $"http://127.0.0.1:{port}/";
        // A game that is busy hears nobody, which is not the server's silence.
        Thread.Sleep(LoginFlow.ResponseTimeout);
        Step();
        Step();
        Assert.False(IsTold("does not answer"));
        Until(static () => IsTold("does not answer"));
        Assert.False(Super.IsWaiting);
        LoginFlow.ResponseTimeout = _patience;
        Global.ServerListURL = lists;
        Panel<MyMessageBoxPart>().OkBtn.Press();
        Panel<PlatformUserLogin>().RequestRecommendAndLastSeverData();
        Until(static () => Panel<PlatformUserLogin>().m_RequestRecommendAndLastSeverData is { IsDone: true });
        Panel<PlatformUserLogin>().CurServerInfoVO!.nServerPort = own;
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
        Until(static () => UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
    }

    [Fact]
    public void The_hero_is_the_one_who_stood_there_when_he_was_made_and_has_the_name_that_was_typed()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        // What is typed takes the place of the name that was offered, and nobody is called by a part of it.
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
        Assert.Equal(("Wren", 1, 0), GameInstance.Game.CurrentSession.roleData is { } role ? (role.RoleName, role.RoleSex, role.Occupation) : default);
    }

    /// <summary>His letters were lost, and with Enter he was somebody else.</summary>
    [Fact]
    public void Who_writes_a_name_before_he_has_clicked_on_its_box_is_called_so()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var creator = Panel<RoleCreator>();
        Input.FeedText("W");
        Step();
        Input.FeedText("r");
        Step();
        // He writes on when he has looked at somebody else.
        creator.SexButtons[1].Press();
        Until(() => !creator.textBox1.IsActiveAndEnabled);
        Until(() => creator.textBox1.IsActiveAndEnabled);
        Input.FeedText("en");
        Step();
        Assert.Equal("Wren", creator.textBox1.Text);
    }

    /// <summary>The place took his buttons away when it came, until the camera was there.</summary>
    [Fact]
    public void Who_is_quicker_than_the_place_behind_him_keeps_his_buttons_while_it_comes()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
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

    /// <summary>"Begin" shows the new name's hair for a moment first. Who turns in that moment means the other calling, and his next press counts at once.</summary>
    [Fact]
    public void Who_turns_to_another_calling_right_after_Begin_begins_with_that_one()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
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

    /// <summary>His letters were lost, and then the rest of his name went into the password, and the password into the name.</summary>
    [Fact]
    public void Who_ticks_a_box_or_ends_the_music_writes_on()
    {
        var page = Panel<UserLogin>();
        Step();
        Input.FeedText("a");
        Click(PixelOf(Panel<PlatformUserLogin>().ChangeMusicBG));
        Input.FeedText("n");
        var options = page.OptionsBtn;
        var age = Panel<PlatformUserLogin>().ShiLingBtn;
        foreach (var (button, window, key) in new[] { (options, UIDefine.eSystemSettingPart, Key.Escape), (age, UIDefine.AgeTip, Key.Enter) })
        {
            Click(PixelOf(button));
            Until(() => UIManager.Instance.UIIsOpen(window));
            Step();
            foreach (var isDown in new[] { true, false }) Input.FeedKey(key, isDown);
            Until(() => !UIManager.Instance.UIIsOpen(window));
            Step();
        }
        Input.FeedText("na");
        foreach (var isDown in new[] { true, false }) Input.FeedKey(Key.Tab, isDown);
        Input.FeedText("sec");
        Click(PixelOf(page.Remember));
        Input.FeedText("ret");
        Step();
        Assert.Equal(("anna", "secret", false), (page.UserName.Text, page.UserPassword.Text, page.Remember.Check));
        // Whose name is taken clicks on it and types another one in its place.
        Click(PixelOf(page.UserName));
        Step();
        Input.FeedText("ben");
        Step();
        Assert.Equal("ben", page.UserName.Text);

        static Vector3 PixelOf(Behaviour thing) => Global.UICamera!.WorldToScreen(thing.Transform.Position);
    }

    /// <summary>The account was made with a password that he has never seen.</summary>
    [Fact]
    public void What_is_typed_while_the_server_thinks_goes_into_no_password()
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

    /// <summary>The same question lay behind the first one, and came up over the gate when the account had long been made.</summary>
    [Fact]
    public void Who_presses_Enter_again_before_the_question_stands_there_is_asked_once()
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.UserPassword.isSelected = true;
        while (!IsTold("newcomer"))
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

    /// <summary>The server is slow, and somebody else stood there than who came into the world.</summary>
    [Theory]
    [InlineData("an arrow key")]
    [InlineData("a drag under way")]
    public void Who_is_being_made_stays_at_the_front(string hand)
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var table = RoleSceneMgr.Instance.StartCreater!;
        var beside = table.Camera!.WorldToScreen(table.creaters[1].Position + Vector3.UnitY);
        if (hand == "a drag under way")
        {
            Input.FeedPointer(new Vector2(beside.X, beside.Y));
            Input.FeedButton(0, true);
            Step();
            Input.FeedPointer(new Vector2(beside.X - 6, beside.Y));
            Step();
        }
        Super.ShowNetWaiting();
        Input.FeedPointer(new Vector2(beside.X - 200, beside.Y));
        Input.FeedKey(Key.Right, hand == "an arrow key");
        Step();
        Input.FeedButton(0, false);
        Input.FeedKey(Key.Right, false);
        Step();
        Assert.Equal(0, table.CenterIndex);
    }

    /// <summary>Who takes the name that the game offers is not to blame for it.</summary>
    [Fact]
    public void Whom_the_game_gives_a_name_that_somebody_has_it_calls_otherwise()
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
        var creator = Panel<RoleCreator>();
        creator.SetRoleName("Bella");
        creator.CreateRoleBtn.Press();
        Until(static () => GameInstance.Game.CurrentSession.roleData != null);
        Assert.NotEqual("Bella", GameInstance.Game.CurrentSession.roleData!.RoleName);
    }

    /// <summary>A villager is called so, or nobody may be. Who reads it fast and types another name replaces the first one, and finds no dead button.</summary>
    [Theory]
    [InlineData("Bella")]
    [InlineData("moron")]
    [InlineData("Annabell")]
    [InlineData("Ann[a]")]
    public void Whose_name_cannot_be_had_begins_with_another_one_at_once(string name)
    {
        EnterGate();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled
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
    public void Whoever_wants_a_name_that_cannot_be_had_types_another_one_in_its_place(string name)
    {
        MakeHeroes("Anna");
        EnterGate(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled);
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

    /// <summary>The hero is made, and nobody hears of it. Then he is the one who was played last.</summary>
    [Fact]
    public void Whose_new_hero_was_not_announced_finds_him_in_the_list_and_the_next_time_chosen()
    {
        MakeHeroes("Anna");
        EnterGate(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled);
        Panel<RoleSelector>().CreateRoleBtn_MouseLeftButtonUp();
        Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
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

    /// <summary>The second click comes while the heroes still turn.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(10)]
    public void Of_two_quick_clicks_the_last_one_chooses(int frames)
    {
        MakeHeroes("Anna", "Berta", "Clara");
        EnterGate(isNew: false);
        // The heroes stand on their turntable, and it is free.
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled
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
    public void Enter_begins_a_hero_where_nobody_stands_but_not_on_the_way_back_to_somebody()
    {
        MakeHeroes("Anna");
        EnterGate(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        var selector = Panel<RoleSelector>();
        var table = RoleSceneMgr.Instance.StartCreater!;
        table.TurnTo(1);
        Until(() => !selector.EnterGameBtn.IsActiveAndEnabled);
        for (var left = 60; left > 0; left--) Step();
        table.TurnTo(0);
        Step();
        selector.OnConfirm();
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
        table.TurnTo(1);
        for (var left = 60; left > 0; left--) Step();
        selector.OnConfirm();
        Assert.True(UIManager.Instance.UIIsOpen(UIDefine.eRoleCreator));
    }

    [Fact]
    public void Who_lets_go_of_a_button_beside_it_chooses_nobody_who_stands_there()
    {
        MakeHeroes("Anna", "Berta");
        EnterGate(isNew: false);
        Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled
            && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
        for (var left = 60; left > 0; left--) Step();
        // The news of the day do not come after him through the gate.
        Assert.False(UIManager.Instance.UIIsOpen(UIDefine.eGonggaoPart));
        var table = RoleSceneMgr.Instance.StartCreater!;
        var berta = table.Camera!.WorldToScreen(table.creaters[1].Position + Vector3.UnitY);
        var button = UIPointer.currentCamera!.WorldToScreen(Panel<RoleSelector>().EnterGameBtn.Transform.Position);
        Click(button, berta);
        Assert.Equal(0, table.CenterIndex);
        Click(berta);
        Assert.Equal(1, table.CenterIndex);
    }

    /// <summary>Where an arrow points, and where a hand draws him from. Each click means those who stand there now.</summary>
    [Fact]
    public void The_next_hero_stands_on_the_right_and_comes_when_he_is_clicked()
    {
        MakeHeroes("Anna");
        EnterGate(isNew: false);
        for (var times = 0; times < 2; times++)
        {
            Until(static () => UIManager.Instance.TryGetUI<RoleSelector>(out var open) && open.EnterGameBtn.IsActiveAndEnabled
                && RoleSceneMgr.Instance.StartCreater is { IsEnable: true });
            // A hand on her turns her, and where nobody stands the table.
            Until(static () => RoleSceneMgr.Instance.StartCreater!.creaters[0].Host.GetComponentInChildren<Animator>() != null);
            Assert.Equal((CursorKind.Arrow, CursorKind.Hand), (SignAt(Front()), SignAt(Next())));
            Draw(Front(), -200);
            Assert.Equal(0, RoleSceneMgr.Instance.StartCreater!.CenterIndex);
            Click(Next());
            Draw(Front(), 200);
            Assert.Equal(0, RoleSceneMgr.Instance.StartCreater!.CenterIndex);
            Click(Next());
            Click(Front());
            Until(static () => UIManager.Instance.TryGetUI<RoleCreator>(out var made) && made.CreateRoleBtn.IsActiveAndEnabled);
            Assert.Equal((0, 0), (Panel<RoleCreator>().mCurOcc, Panel<RoleCreator>().mCurSex));
            // Whoever passes by at the second click of a double click is not meant.
            var next = Next();
            Click(next);
            for (var left = 6; left > 0; left--) Step();
            Click(next);
            Assert.Equal((0, 1), (Panel<RoleCreator>().mCurOcc, Panel<RoleCreator>().mCurSex));
            Until(static () => Panel<RoleCreator>().GoBackBtn.IsActiveAndEnabled);
            Panel<RoleCreator>().GoBackBtn.Press();
        }

        static void Draw(Vector3 from, float way)
        {
            Input.FeedPointer(new Vector2(from.X, from.Y));
            Input.FeedButton(0, true);
            Step();
            Input.FeedPointer(new Vector2(from.X + MathF.Sign(way) * 6, from.Y));
            Step();
            Input.FeedPointer(new Vector2(from.X + way, from.Y));
            Step();
            Input.FeedButton(0, false);
            Step();
        }

        static CursorKind SignAt(Vector3 place)
        {
            Input.FeedPointer(new Vector2(place.X, place.Y));
            Step();
            return CursorPicker.Current;
        }

        static Vector3 Front() => Place(RoleSceneMgr.Instance.StartCreater!.CenterIndex);

        static Vector3 Next()
        {
            var next = Place(RoleSceneMgr.Instance.StartCreater!.CenterIndex + 1);
            Assert.True(next.X > Front().X);
            return next;
        }

        static Vector3 Place(int pillar)
        {
            // The camera gets there too.
            for (var left = 60; left > 0; left--) Step();
            var table = RoleSceneMgr.Instance.StartCreater!;
            return table.Camera!.WorldToScreen(table.creaters[pillar].Position + Vector3.UnitY);
        }
    }

    /// <param name="to">Where the button is let go; the same place otherwise.</param>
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

    private static T Panel<T>() where T : class => UIManager.Instance.TryGetUI<T>(out var panel) ? panel : throw new InvalidOperationException($"there is no {typeof(T).Name}");

    private static bool IsTold(string words) => UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box) && box.HintText_Label.Text.Contains(words);

    private static void LogIn(bool isNew = true)
    {
        var page = Panel<UserLogin>();
        (page.UserName.Text, page.UserPassword.Text) = ("newcomer", "secret");
        page.LoginBtn.Press();
        if (isNew)
        {
            Until(static () => IsTold("newcomer"));
            Panel<MyMessageBoxPart>().OkBtn.Press();
        }
        Until(static () => !UIManager.Instance.UIIsOpen(UIDefine.UserLogin));
    }

    /// <summary>The account has had them before.</summary>
    private void MakeHeroes(params string[] names)
    {
        using var earlier = new TestPlayer(_realm.Address);
        earlier.LogIn("newcomer", "secret");
        earlier.JoinGameServer();
        earlier.ListRoles();
        foreach (var name in names) earlier.CreateRole(name);
    }

    private static void EnterGate(bool isNew = true)
    {
        LogIn(isNew);
        Until(static () => Panel<PlatformUserLogin>().CurServerInfoVO != null);
        Panel<PlatformUserLogin>().EnterGameBtn.Press();
    }

    private static void Until(Func<bool> isThere)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            Assert.True(tries < 30000, "in vain it waits");
            Step();
        }
    }

    private static void Step()
    {
        Thread.Sleep(1);
        GameLoop.Step(1 / 60.0);
        Input.BeginFrame();
    }
}
