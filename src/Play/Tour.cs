using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Play;

/// <summary>Plays the game automatically with simulated mouse and keyboard input, and saves a screenshot at each station. Fails when a
/// station is not reached.</summary>
internal sealed partial class Tour
{
    /// <summary>Seconds of game time that <see cref="WaitFor"/> waits at full speed. After that it waits as many seconds at the speed of
    /// the real clock, because files take real time to load. A longer limit would not help, because the game reacts when the player is
    /// away.</summary>
    private const double WaitTimeout = 30;

    /// <summary>In seconds: until the map's name has faded out and the first text of the tutorial is visible.</summary>
    private const double GreetingDelay = 3.5;

    /// <summary>Number of frames after an input that last 1/60 s. Later frames are longer, which makes waiting cheap.</summary>
    private const int ShortFrameCount = 40;

    /// <summary>In seconds: how long an automatic panel has to be open before its screenshot, so that its opening animation has
    /// ended.</summary>
    private const double PanelOpeningTime = 0.7;

    /// <summary>Window height in interface units.</summary>
    private const float InterfaceHeight = 720;

    private const int FirstQuest = 1001;

    private const int ElderNpc = 201;

    private const int BellaNpc = 202;

    private static readonly TimeSpan AnswerCheckInterval = TimeSpan.FromSeconds(0.02);

    /// <summary>Panels that open without input, with the names of their stations. Each gets one screenshot.</summary>
    private static readonly Dictionary<UIDefine, string> AutomaticPanels = new()
    {
        [UIDefine.ePlayGameGuide] = "tutorial",
        [UIDefine.eGetGoodsHintPart] = "loot notifications",
        [UIDefine.eGetAttrHintPart] = "stat changes",
        [UIDefine.ShowLvUpEffectPart] = "level up",
        [UIDefine.eRoleLowLifePart] = "low life warning",
        [UIDefine.Die] = "defeat",
    };

    /// <summary>How long each automatic panel has been open, in seconds; -1 once its screenshot is saved.</summary>
    private readonly Dictionary<UIDefine, double> _panelOpenTimes = [];
    private readonly string _folder;

    /// <summary>Starts at noon on a Friday, because events in the evening and at weekends would change the screenshots.</summary>
    private readonly ManualTimeProvider _time = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
    private readonly SemaphoreSlim _timeAnswers = new(0);
    private Window? _window;
    private Action? _pendingInput;
    private readonly ConcurrentQueue<string> _errors = new();
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();
    private string _lastStation = "the start";
    private int _stationCount;
    private int _framesSinceInput;
    private double _gameTime;
    private TimeSpan _lastFrame;

    /// <summary>Deletes what an earlier tour saved for its player, so that the game starts as on a new machine.</summary>
    /// <param name="folder">For the screenshots and the player's files.</param>
    public Tour(string folder)
    {
        _folder = folder;
        var player = Path.Combine(folder, "player");
        if (Directory.Exists(player))
            Directory.Delete(player, recursive: true);
        Device.PersistentDataPath = Path.Combine(player, "files");
        SettingsStore.FilePath = Path.Combine(player, "settings.json");
        MyDateTime.TickCount = () => _time.GetUtcNow().Ticks / TimeSpan.TicksPerMillisecond;
    }

    /// <summary>The clock of game and servers. It advances with each frame, so that monsters have no advantage on a slow machine.</summary>
    public TimeProvider Time => _time;

    private double FrameTime => _framesSinceInput < ShortFrameCount ? 1 / 60.0 : 1 / 20.0;

    /// <summary>Runs the tour and returns the exit code of the program.</summary>
    /// <param name="window">If null, the tour ends when the new hero has entered the world twice, and saves no screenshots. That takes
    /// seconds.</param>
    /// <param name="realm">The server of this program, where the tour also connects test clients. If null, the stations that need them are
    /// left out.</param>
    public int Run(Window? window, Realm? realm)
    {
        _window = window;
        if (window != null) window.InputRead += RunPendingInput;
        Directory.CreateDirectory(_folder);
        // The log of the engine also arrives here.
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Log) _errors.Enqueue($"{message}\n{stack}".TrimEnd());
        };
        try
        {
            LogInAndCreateHero();
            if (window != null) PlayInWorld(realm);
        }
        catch (Exception problem) when (problem is TourException or TimeoutException or InvalidOperationException or NullReferenceException)
        {
            var lastStation = _lastStation;
            if (window is { IsOpen: false })
            {
                Console.Error.WriteLine($"tour: the window was closed after station \"{lastStation}\"");
                return WindowLoop.InterruptedExitCode;
            }
            SaveStation("end");
            object reason = problem is TourException or TimeoutException ? problem.Message : problem;
            Console.Error.WriteLine($"tour: failed after station \"{lastStation}\": {reason}");
            if (UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box))
                Console.Error.WriteLine($"open message box: {box.HintText_Label.Text}");
            if (Global.Data.roleData != null) Console.Error.WriteLine(StateText);
            return PrintResult(1);
        }
        return PrintResult(0);
    }

    /// <summary>Prints the logged errors and a summary.</summary>
    /// <returns>The exit code: an error in the log makes a complete tour fail, too.</returns>
    private int PrintResult(int exitCode)
    {
        foreach (var error in _errors) Console.Error.WriteLine(error);
        if (_window != null && exitCode == 0)
            Console.WriteLine($"tour: {_stationCount} stations, {_errors.Count} errors, {_stopwatch.Elapsed.TotalSeconds:0} s");
        return _errors.IsEmpty ? exitCode : 1;
    }

    private void PlayInWorld(Realm? realm)
    {
        ShowMapRoute();
        ShowOptions();
        LoseConnection();
        var start = Leader.Coordinate;
        Hold(Key.W, 1.5);
        Check("the W key moves the hero", Global.GetTwoPointDistance(start, Leader.Coordinate) > 300);
        SaveStation("moved by keys");
        TalkTo(ElderNpc);
        SaveStation("quest offer");
        Press(Key.Enter);
        WaitFor("the first quest", static () => Global.GetTaskDataByID(FirstQuest) != null, 1);
        SaveStation("quest accepted");
        TalkTo(BellaNpc);
        WaitFor("the first quest's goal, which is to talk to Bella",
            static () => Global.GetTaskDataByID(FirstQuest) is { DoingTaskVal1: > 0 }, 0.5);
        SaveStation("quest completed");
        Press(Key.Enter);
        WaitFor("the first quest's reward", static () => Global.Data.roleData is { CompletedMainTaskID: FirstQuest, Experience: > 0 }, 0.5);
        SaveStation("quest reward");
        ShowTownFeatures(realm);
        PlayToLevelFour();
        if (realm != null) ShowRangedClasses(realm);
    }

    /// <summary>Shows the shop, the windows, the storage, chat and team, and the gate to the next map.</summary>
    private void ShowTownFeatures(Realm? realm)
    {
        ShowShop();
        ShowHeroAndBag();
        ShowQuests();
        ShowStorage();
        Press(Key.Enter);
        TypeText("Hello, Dawnmere!");
        Press(Key.Enter);
        if (realm != null) ShowChat(realm);
        GoToMeadow();
        SaveStation("meadow");
        Press(Key.M);
        ClickAt(-112, 61);
        WaitFor("the map's details of Old John", static () => IsOpen(UIDefine.eWorldNavigationInfoPart), 0.5);
        SaveStation("place on the map");
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private static GSprite Leader => Global.Data.GameScene!.Leader!;

    private static bool IsTalking => IsOpen(UIDefine.eNPCDialogPart) || IsOpen(UIDefine.eNPCDoingTaskPart);

    private static bool CanCreateHero() =>
        UIManager.Instance.TryGetUI<RoleCreator>(out var creator) && creator.CreateRoleBtn.IsActiveAndEnabled;

    private static bool IsOpen(UIDefine panel) => UIManager.Instance.GetIPanelByUIDefine(panel) != null;

    /// <summary>Presses Escape if the panel is open. For panels that open and close by themselves.</summary>
    private void CloseIfOpen(UIDefine panel)
    {
        if (IsOpen(panel)) Press(Key.Escape);
    }

    /// <summary>Logs in with a new account, creates a hero, leaves the world and enters it again.</summary>
    private void LogInAndCreateHero()
    {
        WaitFor("the login screen", static () => IsOpen(UIDefine.UserLogin), 3);
        OBDebug.IsOpenDebug = true; // the start of the game turns it off
        SaveStation("login");
        TypeText("tour");
        Press(Key.Tab);
        TypeText("secret");
        Press(Key.Enter);
        WaitFor("the question about a new account", static () => IsOpen(UIDefine.eMessageBox), 1);
        Press(Key.Enter);
        WaitFor("the server list from the login server",
            static () => !IsOpen(UIDefine.UserLogin) && Global.Data.ServerData is { LastServer: not null, ServerInfos: not null }, 1);
        WaitFor("the notice board", static () => IsOpen(UIDefine.eGonggaoPart), 0.5);
        SaveStation("notice board");
        Press(Key.Escape);
        SaveStation("selected server");
        ClickAt(154, -178);
        WaitFor("the server selection", static () => IsOpen(UIDefine.eXuanFuPart), 0.5);
        SaveStation("server selection");
        Press(Key.Escape);
        Press(Key.Enter);
        WaitFor("the character creation", CanCreateHero, 1);
        SaveStation("character creation");
        Press(Key.Enter);
        WaitForWorld();
        WaitSeconds(GreetingDelay);
        SaveStation("first arrival");
        Hold(Key.W, 1);
        WaitFor("the tutorial", static () => IsOpen(UIDefine.ePlayGameGuide), 0.5);
        ReturnToHeroes();
        SaveStation("character selection");
        // Two presses without a pause: the second one must not do any harm.
        foreach (var isDown in new[] { true, false, true, false }) FeedInput(() => Input.FeedKey(Key.Enter, isDown));
        WaitForWorld();
        SaveStation("town");
    }

    /// <summary>Leaves the world by the options and enters the server again, up to the character selection.</summary>
    private void ReturnToHeroes()
    {
        OpenOptions();
        ClickAt(-172, -190);
        WaitFor("the question whether to leave the world", static () => IsOpen(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        // The page ignores Enter until the server list has arrived.
        WaitFor("the page with the selected server",
            static () =>
                UIManager.Instance.GetIPanelByUIDefine(UIDefine.ePlatformUserLogin) is PlatformUserLogin { CurServerInfoVO: not null }, 2);
        Press(Key.Enter);
        WaitFor("the character selection",
            static () => UIManager.Instance.TryGetUI<RoleSelector>(out var list) && list.EnterGameBtn.IsActiveAndEnabled, 1);
    }

    private void OpenOptions()
    {
        // The first Escape may only deselect a target.
        for (var presses = 0; presses < 4 && !IsOpen(UIDefine.eSystemSettingPart); presses++) Press(Key.Escape);
        WaitFor("the options", static () => IsOpen(UIDefine.eSystemSettingPart), 0.5);
    }

    private void WaitForWorld()
    {
        WaitFor("the world", static () => Global.Data.PlayGame && !IsOpen(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Walks to an NPC, clicks it and waits for its dialog.</summary>
    private void TalkTo(int npc)
    {
        var place = Global.GetNPCPointByID(Global.Data.GameScene!.MapCode, npc);
        WalkTo(place.X, place.Y - 250);
        var sprite = ObjectsManager.FindSpriteByExtensionID(npc) ?? throw new TourException($"NPC {npc} is not on the map");
        Click(Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position + Vector3.UnitY));
        WaitFor($"the dialog of NPC {npc}", static () => IsTalking, 1);
    }

    /// <summary>Clicks the other options of an NPC that has a quest, such as its shop.</summary>
    private void ClickOtherOptions() => ClickAt(-342, -223);

    /// <summary>Clicks a place on the map; the hero travels there.</summary>
    private void ShowMapRoute()
    {
        Press(Key.M);
        WaitFor("the map", static () => IsOpen(UIDefine.eWorldNavigationPart), 0.5);
        SaveStation("map");
        ClickAt(-43, -55);
        WaitFor("the start of the auto-travel", static () => Global.Data.AutoRoadItemsList != null, 1);
        SaveStation("route on the map");
        WaitFor("the end of the auto-travel", static () => Global.Data.AutoRoadItemsList == null, 0);
        Press(Key.Escape);
        WaitFor("the map to close by Escape", static () => !IsOpen(UIDefine.eWorldNavigationPart), 0);
    }

    /// <summary>Shows each page of the options, and the loot filters behind the second one.</summary>
    private void ShowOptions()
    {
        OpenOptions();
        for (var page = 0; page < 3; page++)
        {
            ClickAt(-166 + page * 136, 172);
            SaveStation($"options {page + 1}");
            if (page != 1)
                continue;
            ClickAt(180, 1);
            WaitFor("the loot filters", static () => IsOpen(UIDefine.SVOtherShiQuSetting), 0.5);
            SaveStation("loot filters");
            Press(Key.Escape);
            WaitFor("Escape to lead back to the options",
                static () => IsOpen(UIDefine.eSystemSettingPart) && !IsOpen(UIDefine.SVOtherShiQuSetting), 0);
        }
        Press(Key.Escape);
        WaitFor("the options to close by Escape", static () => !IsOpen(UIDefine.eSystemSettingPart), 0);
    }

    /// <summary>Simulates a heartbeat timeout; the game has to reconnect without input.</summary>
    private void LoseConnection()
    {
        var place = Leader.Coordinate;
        GameInstance.Game.PingTimeOut();
        WaitFor("the reconnection dialog", static () => IsOpen(UIDefine.eReconnection), 0.5);
        SaveStation("connection lost");
        WaitFor("the world after the reconnection", static () => !IsOpen(UIDefine.eReconnection) && Global.Data.PlayGame, 1);
        SaveStation("reconnected");
        Check("the hero is where he was before the reconnection", Global.GetTwoPointDistance(place, Leader.Coordinate) < 200);
    }

    /// <summary>Clicks a place of the interface.</summary>
    /// <param name="x">In interface units from the middle of the window, to the right.</param>
    /// <param name="y">In interface units from the middle of the window, upwards.</param>
    private void ClickAt(float x, float y)
    {
        Click(ToPixel(x, y));
        for (var i = 0; i < 20; i++) Step();
    }

    private static Vector3 ToPixel(float x, float y)
    {
        var unit = Screen.WindowHeight / InterfaceHeight;
        return new Vector3(Screen.WindowWidth / 2f + x * unit, Screen.WindowHeight / 2f + y * unit, 0);
    }

    /// <summary>Opens Bella's shop, sells her a stack of potions and buys an apple.</summary>
    private void ShowShop()
    {
        ClickOtherOptions();
        WaitFor("Bella's options", static () => IsOpen(UIDefine.eNPCDialogPart), 0.5);
        SaveStation("npc options");
        ClickAt(-226, -119);
        WaitFor("the shop and the bag", static () => IsOpen(UIDefine.eNPCSalePart) && IsOpen(UIDefine.eBackPack), 0.5);
        var coins = Role.Money1;
        PointAtGoods(FindGoods(3));
        SaveStation("shop and bag");
        RightClick();
        WaitFor("the question whether to sell a whole stack", static () => IsOpen(UIDefine.eMessageBox), 0.6);
        Press(Key.Enter);
        WaitFor("the coins for the potions", () => Role.Money1 > coins, 0.3);
        coins = Role.Money1;
        PointAt(-326, 166);
        RightClick();
        WaitFor("the payment for an apple", () => Role.Money1 < coins, 0.3);
        SaveStation("item bought");
        ClickAt(-326, 166);
        WaitFor("the question how many to buy", static () => IsOpen(UIDefine.eCommonEditBox), 0.5);
        SaveStation("quantity to buy");
        Press(Key.Escape);
        Press(Key.Escape);
        WaitFor("shop and bag to close by Escape", static () => !IsOpen(UIDefine.eNPCSalePart) && !IsOpen(UIDefine.eBackPack), 0);
    }

    /// <summary>Another player writes with a link to her sword. The hero opens the link and answers with a link to an item of his
    /// own.</summary>
    private void ShowChat(Realm realm)
    {
        using var mira = new TestPlayer(realm.Address);
        mira.LogIn("mira", "secret");
        var role = mira.EnterWithNewRole("Mira", sex: 1);
        var sword = role.GoodsDataList!.First(static item => item.Using > 0);
        WaitFor("Mira", static () => Global.Data.OtherRoles.Values.Any(static role => role.RoleName == "Mira"), 1);
        var message = $"Hello! Have you seen my {ChatFormat.Link(sword, "{FFFFFF}【sword】{-}")}?";
        mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = message }));
        ClickAt(-314, -219);
        WaitFor("the chat window", static () => IsOpen(UIDefine.eChatBox), 0.5);
        ClickLink(UIDefine.eChatBox, "Goods_");
        SaveStation("chat");
        Press(Key.Escape);
        Press(Key.B);
        FeedInput(static () => Input.FeedKey(Key.Shift, true));
        ClickAt(51, 170);
        FeedInput(static () => Input.FeedKey(Key.Shift, false));
        Press(Key.Enter);
        SaveStation("item link in the chat");
        Press(Key.Escape);
        Press(Key.Escape);
        WaitFor("chat and bag to close by Escape", static () => !IsOpen(UIDefine.eChatBox) && !IsOpen(UIDefine.eBackPack), 0);
        ShowTeam(mira, role.RoleID);
    }

    /// <summary>Invites Mira by the team window, leaves the team, then declines her invitation.</summary>
    private void ShowTeam(TestPlayer mira, int miraID)
    {
        Press(Key.P);
        WaitFor("the team window", static () => IsOpen(UIDefine.eTeamPart), 0.5);
        ClickAt(-96, 126);
        mira.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        SendTeamCommand(TeamCmds.Accept);
        WaitFor("Mira to join the team", static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 }, 0.5);
        ClickAt(-326, 100);
        SaveStation("team");
        ClickAt(-226, -212);
        WaitFor("the question whether to leave the team", static () => IsOpen(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        WaitFor("the hero to be without a team", static () => Global.Data.CurrentTeamData == null, 0.3);
        SendTeamCommand(TeamCmds.Invite);
        WaitFor("Mira's invitation", static () => Super.GData.TeamUIItemQueue.Count > 0, 0.6);
        Press(Key.Escape);
        SaveStation("team invitation");
        Press(Key.X);

        void SendTeamCommand(TeamCmds command) =>
            mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{miraID}:{(int)command}:{Role.RoleID}");
    }

    /// <summary>Clicks the first link in a panel with a target that begins with the given text.</summary>
    private void ClickLink(UIDefine panel, string targetStart)
    {
        UILabel? link = null;
        WaitFor($"a link to {targetStart}", () =>
        {
            link = UIManager.Instance.GetIPanelByUIDefine(panel)?.GetObj().GetComponentsInChildren<UILabel>().FirstOrDefault(IsWanted);
            return link != null;
        }, 0.3);
        ClickOn(link!);

        bool IsWanted(UILabel label) =>
            label.text.StartsWith('[') && label.GetComponent<RichTextLinkText>()?.linkText.StartsWith(targetStart,
                StringComparison.Ordinal) == true;
    }

    private void ClickOn(UIWidget widget)
    {
        var place = UIRoot.list[0].Transform.InverseTransformPoint(widget.Transform.Position);
        ClickAt(place.X, place.Y);
    }

    private void ShowQuests()
    {
        Press(Key.K);
        Check("the skill window is locked before level 2", !IsOpen(UIDefine.eSkillPart));
        Press(Key.C);
        Press(Key.L);
        WaitFor("the quest window to replace the hero window", static () => IsOpen(UIDefine.eTaskPart)
            && !IsOpen(UIDefine.eCharactor), 0.5);
        SaveStation("quests");
        Press(Key.Escape);
    }

    /// <summary>Travels to the storekeeper by the map, stores some food, takes it out again, and pins its tooltip.</summary>
    private void ShowStorage()
    {
        Press(Key.M);
        ClickAt(328, -52);
        WaitFor("the dialog of Odson, the storekeeper", static () => IsTalking, 1);
        ClickAt(-226, -73);
        WaitFor("the storage", static () => IsOpen(UIDefine.ePortableBag), 0.5);
        var food = Role.GoodsDataList!.First(static item => item is { Using: 0, Site: 0, BagIndex: 0 });
        PointAt(51, 170);
        RightClick();
        WaitFor("the food to be in the storage", () => food.Site == 1, 0.3);
        PointAt(-401, 170);
        SaveStation("storage");
        RightClick();
        WaitFor("the food to be back in the bag", () => food.Site == 0, 0.3);
        PointAtGoods(food);
        ClickAt(51 + food.BagIndex % 8 * 50, 170);
        SaveStation("pinned tooltip");
        Press(Key.Escape);
        Check("the first Escape closes only the tooltip", IsOpen(UIDefine.eBackPack));
        Press(Key.Escape);
        Check("the second Escape leads back to the dialog", !IsOpen(UIDefine.eBackPack) && IsOpen(UIDefine.eNPCDialogPart));
        Press(Key.Escape);
    }

    private static GoodsData FindGoods(long id) => Role.GoodsDataList!.First(item => item.Id == id);

    /// <summary>Moves the pointer to a place of the interface and waits for its tooltip. Coordinates as in <see cref="ClickAt"/>.</summary>
    private void PointAt(float x, float y)
    {
        var pixel = ToPixel(x, y);
        FeedInput(() => Input.FeedPointer(new Vector2(pixel.X, pixel.Y)));
        for (var i = 0; i < 40; i++) Step();
    }

    private void RightClick()
    {
        FeedInput(() => Input.FeedButton(1, true));
        FeedInput(() => Input.FeedButton(1, false));
    }

    /// <summary>With the hero window and the bag open: tries to drink a potion at full life, takes the weapon off and equips it
    /// again.</summary>
    private void ShowHeroAndBag()
    {
        OpenHeroAndBag();
        var weapon = FindGoods(1);
        var potion = FindGoods(2);
        var count = potion.GCount;
        PointAt(101, 171);
        RightClick();
        WaitSeconds(0.5);
        Check("a hero at full life keeps his life potion", potion.GCount == count);
        PointAt(-52, 165);
        RightClick();
        WaitFor("the weapon to be in the bag", () => weapon.Using == 0, 0);
        PointAtGoods(weapon);
        SaveStation("hero and bag");
        RightClick();
        WaitFor("the weapon to be equipped", () => weapon.Using > 0, 0);
        CloseHeroAndBag();
        WaitFor("hero window and bag to close by Escape", static () => !IsOpen(UIDefine.eCharactor) && !IsOpen(UIDefine.eBackPack), 0);
    }

    private void GoToMeadow()
    {
        WalkTo(4250, 3150);
        WalkTo(5250, 3350);
        WalkTo(6150, 3350);
        WaitFor("the meadow", static () => Global.Data.GameScene is { MapCode: 2 } && Global.Data.PlayGame
            && !IsOpen(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Clicks the ground towards a place until the hero is there or has left the map. Coordinates in cm.</summary>
    private void WalkTo(int x, int y)
    {
        var map = Global.Data.GameScene!.MapCode;
        var goal = new Point(x, y);
        for (var tries = 0; tries < 60; tries++)
        {
            var hasLeftMap = Global.Data.GameScene?.MapCode != map || Global.Data.WaitingForMapChange;
            if (hasLeftMap || Global.GetTwoPointDistance(Leader.Coordinate, goal) < 150)
                return;
            var way = new Vector2(x - Leader.cx, y - Leader.cy) / 100;
            // At most 6 m, to stay in view. Of three clicks, the second and third are nearer, because a button may cover the first place.
            var step = Vector2.Normalize(way) * MathF.Min(way.Length(), 6 - tries % 3 * 2);
            var place = Leader.CurrTrans!.Position + new Vector3(step.X, 0, step.Y);
            Click(Global.MainCamera!.WorldToScreen(place with { Y = LoadedMap.GetGroundHeight(place.X, place.Z) }));
            for (var i = 0; i < 50; i++) Step();
        }
        throw new TourException($"the hero does not reach {x}, {y} on map {map}: he is at {Leader.cx}, {Leader.cy}");
    }

    /// <summary>Runs frames until the condition holds. Throws if that takes too long, see <see cref="WaitTimeout"/>.</summary>
    /// <param name="what">For the error message.</param>
    /// <param name="condition">Checked before each frame.</param>
    /// <param name="delayAfter">Additional seconds of game time, for animations.</param>
    private void WaitFor(string what, Func<bool> condition, double delayAfter)
    {
        for (var end = _gameTime + WaitTimeout; !condition(); Step())
        {
            if (_gameTime > end + WaitTimeout) throw new TourException($"timeout while waiting for {what}");
            if (_gameTime > end) Thread.Sleep(TimeSpan.FromSeconds(FrameTime));
        }
        WaitSeconds(delayAfter);
    }

    private void WaitSeconds(double seconds)
    {
        for (var end = _gameTime + seconds; _gameTime < end;) Step();
    }

    private static void Check(string what, bool isTrue)
    {
        if (!isTrue) throw new TourException($"check failed: {what}");
    }

    /// <summary>Runs one frame of game and servers.</summary>
    /// <param name="isDrawn">Only frames for screenshots are drawn, because drawing takes most of the time.</param>
    private void Step(bool isDrawn = false)
    {
        var seconds = SynchronizeWithServers();
        _gameTime += seconds;
        _time.Advance(TimeSpan.FromSeconds(seconds));
        if (_window == null) StepWithoutWindow(seconds);
        else if (!_window.Step(seconds, isDrawn)) throw new TourException("the window was closed");
        _framesSinceInput++;
        if (_window != null) SaveAutomaticPanels(seconds);
    }

    private void SaveAutomaticPanels(double seconds)
    {
        foreach (var (panel, station) in AutomaticPanels)
        {
            var openTime = _panelOpenTimes.GetValueOrDefault(panel);
            if (openTime < 0)
                continue;
            _panelOpenTimes[panel] = IsOpen(panel) ? openTime + seconds : 0;
            if (openTime < PanelOpeningTime || !IsOpen(panel))
                continue;
            _panelOpenTimes[panel] = -1;
            SaveStation(station);
        }
    }

    private void StepWithoutWindow(double seconds)
    {
        Input.BeginFrame();
        RunPendingInput();
        GameLoop.Step(seconds);
    }

    /// <summary>Waits until the servers have sent everything for this frame, so that the tour runs the same on a busy machine. For this it
    /// sends a time request, which servers answer after all earlier messages. Outside the world there are no time requests. Frames then
    /// follow the real clock, because files and connections need real time.</summary>
    /// <returns>The duration of this frame in seconds of game time.</returns>
    private double SynchronizeWithServers()
    {
        var last = _lastFrame;
        var frameTime = FrameTime;
        _lastFrame = _stopwatch.Elapsed;
        if (!IsInWorld || IsOpen(UIDefine.eReconnection) || !IsConnected)
        {
            Thread.Sleep(1);
            return Math.Clamp((_stopwatch.Elapsed - last).TotalSeconds, 0.001, frameTime);
        }
        // The connection may be a new one since the last frame.
        GameInstance.Game.SocketCommand -= OnServerMessage;
        GameInstance.Game.SocketCommand += OnServerMessage;
        GameInstance.Game.TimeSynchronizationByClient();
        var end = _stopwatch.Elapsed.TotalSeconds + WaitTimeout;
        while (!_timeAnswers.Wait(AnswerCheckInterval) && IsConnected)
            if (_stopwatch.Elapsed.TotalSeconds > end)
            {
                _errors.Enqueue($"tour: the server did not answer a time request within {WaitTimeout} s, after station \"{_lastStation}\"");
                break;
            }
        return frameTime;
    }

    private static bool IsConnected => GameInstance.Game is { ConnectedState: true, ActiveDisconnect: false };

    private void OnServerMessage(object? sender, SVSocketConnectEventArgs e)
    {
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _timeAnswers.Release();
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { DecoID: > TelegraphDecoBase } telegraph)
            _telegraphs.Enqueue(telegraph);
    }

    /// <summary>Saves a screenshot as "NUMBER NAME.png".</summary>
    private void SaveStation(string name)
    {
        Step(isDrawn: true);
        _stationCount++;
        _lastStation = name;
        if (_window?.Capture() is { } picture)
        {
            var file = Path.Combine(_folder, $"{_stationCount} {name}.png");
            File.WriteAllBytes(file, ImageCodec.EncodePng(picture.Width, picture.Height, picture.Pixels));
        }
    }

    private void TypeText(string text)
    {
        FeedInput(() => Input.FeedText(text));
        Step();
    }

    private void Press(Key key)
    {
        WaitWhileInputIsBlocked();
        FeedInput(() => Input.FeedKey(key, true));
        FeedInput(() => Input.FeedKey(key, false));
        for (var i = 0; i < 30; i++) Step();
    }

    private void Hold(Key key, double seconds)
    {
        FeedInput(() => Input.FeedKey(key, true));
        WaitSeconds(seconds);
        FeedInput(() => Input.FeedKey(key, false));
        Step();
    }

    private void Click(Vector3 pixel)
    {
        WaitWhileInputIsBlocked();
        FeedInput(() => Input.FeedPointer(new Vector2(pixel.X, pixel.Y)));
        FeedInput(() => Input.FeedButton(0, true));
        FeedInput(() => Input.FeedButton(0, false));
    }

    /// <summary>The game ignores keys and clicks while it shows that it waits for a server.</summary>
    private void WaitWhileInputIsBlocked()
    {
        if (Super.IsWaiting) WaitFor("an answer of the server", static () => !Super.IsWaiting, 0);
    }

    /// <summary>Runs one frame with this input.</summary>
    private void FeedInput(Action input)
    {
        _framesSinceInput = 0;
        _pendingInput = input;
        Step();
    }

    /// <summary>Clears the pending input before it runs it. Otherwise the input would run twice, because saving the station of an automatic
    /// panel runs another frame within this one.</summary>
    private void RunPendingInput()
    {
        var input = _pendingInput;
        _pendingInput = null;
        input?.Invoke();
    }

    /// <summary>The tour cannot go on; the message says why.</summary>
    private sealed class TourException(string message) : Exception(message);
}
