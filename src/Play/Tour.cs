using System.Collections.Concurrent;
using System.Diagnostics;
using System.Numerics;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Play;

/// <summary>Plays by itself, with the mouse and the keys that a player would use, and saves a picture at each station. Ends with
/// an error when one does not come.</summary>
internal sealed partial class Tour
{
    /// <summary>A thing is missing when so many seconds of the game have passed without it, and then as many of the real clock, by which files arrive.
    /// The game never waits so long that it thinks nobody is there.</summary>
    private const double WaitTimeout = 30;

    /// <summary>Until the land's name has gone and the first line for newcomers is there.</summary>
    private const double GreetingTime = 3.5;

    /// <summary>So many frames after a key or a click are short, as life is; then time flies.</summary>
    private const int ShortFrames = 40;

    private static readonly TimeSpan AnswerCheckInterval = TimeSpan.FromSeconds(0.02);

    /// <summary>What comes by itself is seen once, when it has opened.</summary>
    private static readonly Dictionary<UIDefine, string> AutomaticPanels = new()
    {
        [UIDefine.ePlayGameGuide] = "guide",
        [UIDefine.eGetGoodsHintPart] = "gains",
        [UIDefine.eGetAttrHintPart] = "values",
        [UIDefine.ShowLvUpEffectPart] = "a new level",
        [UIDefine.eRoleLowLifePart] = "little life",
        [UIDefine.Die] = "defeat",
    };

    private readonly Dictionary<UIDefine, double> _seenTimes = [];
    private readonly string _folder;

    /// <summary>Noon of a working day, whenever it is played: evenings and weekends have more to show.</summary>
    private readonly ManualTimeProvider _time = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
    private readonly SemaphoreSlim _serverAnswers = new(0);
    private Window? _window;
    private Action? _pendingInput;
    private readonly ConcurrentQueue<string> _errors = new();
    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();
    private string _lastStation = "the start";
    private int _stationCount, _framesSinceInput;
    private double _gameTime;
    private TimeSpan _lastFrame;

    /// <summary>Begins in an empty folder, as on a machine that never saw the game.</summary>
    public Tour(string folder)
    {
        _folder = folder;
        var player = Path.Combine(folder, "player");
        if (Directory.Exists(player))
            Directory.Delete(player, recursive: true);
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(player, "files"), Path.Combine(player, "settings.json"));
        MyDateTime.TickCount = () => _time.GetUtcNow().Ticks / TimeSpan.TicksPerMillisecond;
    }

    /// <summary>Moves on with each frame, for game and servers alike: a slow machine gives the monsters no advantage.</summary>
    public TimeProvider Time => _time;

    private double FrameTime => _framesSinceInput < ShortFrames ? 1 / 60.0 : 1 / 20.0;

    /// <summary>Without a window it only goes through the door and takes no pictures: that needs seconds.</summary>
    /// <param name="realm">The servers of this machine; another player comes there too.</param>
    public int Run(Window? window, Realm? realm)
    {
        _window = window;
        if (window != null) window.InputRead += RunPendingInput;
        Directory.CreateDirectory(_folder);
        // The engine's lines come here, too.
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Log) _errors.Enqueue($"{message}\n{stack}".TrimEnd());
        };
        try
        {
            LogInAndCreateHero();
            if (window != null) Play(realm);
        }
        catch (Exception problem) when (problem is TimeoutException or InvalidOperationException or NullReferenceException)
        {
            var last = _lastStation;
            if (window is { IsOpen: false })
            {
                Console.Error.WriteLine($"the tour was ended after \"{last}\"");
                return WindowLoop.InterruptedExitCode;
            }
            SaveStation("end");
            Console.Error.WriteLine($"the tour stops after \"{last}\": {(problem is TimeoutException ? problem.Message : problem)}");
            if (UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box)) Console.Error.WriteLine($"a box says: {box.HintText_Label.Text}");
            if (Global.Data.roleData != null) Console.Error.WriteLine(StateText);
            return PrintErrors(1);
        }
        return PrintErrors(0);
    }

    /// <summary>A tour that is whole leaves an empty log.</summary>
    private int PrintErrors(int result)
    {
        foreach (var complaint in _errors) Console.Error.WriteLine(complaint);
        if (_window != null && result == 0) Console.WriteLine($"the tour: {_stationCount} stations, {_errors.Count} complaints, {_stopwatch.Elapsed.TotalSeconds:0} s");
        return _errors.IsEmpty ? result : 1;
    }

    private void Play(Realm? realm)
    {
        ShowMapRoute();
        ShowOptions();
        LoseConnection();
        var start = Leader.Coordinate;
        Hold(Key.W, 1.5);
        Check("the keys move the hero", Global.GetTwoPointDistance(start, Leader.Coordinate) > 300);
        SaveStation("by keys");
        TalkTo(201);
        SaveStation("talk");
        Press(Key.Enter);
        Wait("the first quest", static () => Global.GetTaskDataByID(1001) != null, 1);
        SaveStation("quest");
        TalkTo(202);
        Wait("that Bella knows who comes", static () => Global.GetTaskDataByID(1001) is { DoingTaskVal1: > 0 }, 0.5);
        SaveStation("at the end of the quest");
        Press(Key.Enter);
        Wait("the reward", static () => Global.Data.roleData is { CompletedMainTaskID: 1001, Experience: > 0 }, 0.5);
        SaveStation("reward");
        ShowTownFeatures(realm);
        PlayToLevelFour();
        if (realm != null) ShowRangedClasses(realm);
    }

    /// <summary>What one finds beside the road: shop, store, company and the next land.</summary>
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
        Wait("what the map tells of Old John", static () => IsOpen(UIDefine.eWorldNavigationInfoPart), 0.5);
        SaveStation("place");
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private static GSprite Leader => Global.Data.GameScene!.Leader!;

    private static bool IsTalking => IsOpen(UIDefine.eNPCDialogPart) || IsOpen(UIDefine.eNPCDoingTaskPart);

    private static bool IsCreatingRole() => UIManager.Instance.TryGetUI<RoleCreator>(out var maker) && maker.CreateRoleBtn.IsActiveAndEnabled;

    private static bool IsOpen(UIDefine panel) => UIManager.Instance.GetIPanelByUIDefine(panel) != null;

    /// <summary>Closes a window that may have come, or gone, by itself.</summary>
    private void CloseIfOpen(UIDefine window)
    {
        if (IsOpen(window)) Press(Key.Escape);
    }

    /// <summary>From the login to the world, out again, and back as somebody who has a hero.</summary>
    private void LogInAndCreateHero()
    {
        Wait("the login", static () => IsOpen(UIDefine.UserLogin), 3);
        OBDebug.IsOpenDebug = true; // the start turns it off
        SaveStation("login");
        TypeText("tour");
        Press(Key.Tab);
        TypeText("secret");
        Press(Key.Enter);
        Wait("the question about a new account", static () => IsOpen(UIDefine.eMessageBox), 1);
        Press(Key.Enter);
        Wait("the servers", static () => !IsOpen(UIDefine.UserLogin) && Global.Data.ServerData is { LastServer: not null, ServerInfos: not null }, 1);
        Wait("the notices of the day", static () => IsOpen(UIDefine.eGonggaoPart), 0.5);
        SaveStation("notices");
        Press(Key.Escape);
        SaveStation("before the gate");
        ClickAt(154, -178);
        Wait("the list of servers", static () => IsOpen(UIDefine.eXuanFuPart), 0.5);
        SaveStation("servers");
        Press(Key.Escape);
        Press(Key.Enter);
        Wait("the making of a hero", IsCreatingRole, 1);
        SaveStation("new hero");
        Press(Key.Enter);
        WaitForWorld();
        WaitSeconds(GreetingTime);
        SaveStation("first steps");
        Hold(Key.W, 1);
        Wait("the finger that leads on", static () => IsOpen(UIDefine.ePlayGameGuide), 0.5);
        ReturnToHeroes();
        SaveStation("heroes");
        // Impatient players press it twice.
        foreach (var isDown in new[] { true, false, true, false }) FeedInput(() => Input.FeedKey(Key.Enter, isDown));
        WaitForWorld();
        SaveStation("town");
    }

    private void ReturnToHeroes()
    {
        OpenOptions();
        ClickAt(-172, -190);
        Wait("the question about the way out", static () => IsOpen(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        // It leads nowhere until it has heard which servers there are.
        Wait("the gate again", static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.ePlatformUserLogin) is PlatformUserLogin { CurServerInfoVO: not null }, 2);
        Press(Key.Enter);
        Wait("the list of heroes", static () => UIManager.Instance.TryGetUI<RoleSelector>(out var list) && list.EnterGameBtn.IsActiveAndEnabled, 1);
    }

    private void OpenOptions()
    {
        // The first press may only let go of a foe.
        for (var presses = 0; presses < 4 && !IsOpen(UIDefine.eSystemSettingPart); presses++) Press(Key.Escape);
        Wait("the options", static () => IsOpen(UIDefine.eSystemSettingPart), 0.5);
    }

    private void WaitForWorld()
    {
        Wait("the world", static () => Global.Data.PlayGame && !IsOpen(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Clicks a villager until he speaks.</summary>
    private void TalkTo(int villager)
    {
        var place = Global.GetNPCPointByID(Global.Data.GameScene!.MapCode, villager);
        WalkTo(place.X, place.Y - 250);
        var sprite = ObjectsManager.FindSpriteByExtensionID(villager) ?? throw new TimeoutException($"villager {villager} is not there");
        Click(Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position + Vector3.UnitY));
        Wait("the talk", static () => IsTalking, 1);
    }

    /// <summary>Opens the map, asks about a place, and lets the hero walk there.</summary>
    private void ShowMapRoute()
    {
        Press(Key.M);
        Wait("the map", static () => IsOpen(UIDefine.eWorldNavigationPart), 0.5);
        SaveStation("map");
        ClickAt(-43, -55);
        Wait("the way", static () => Global.Data.AutoRoadItemsList != null, 1);
        SaveStation("way on the map");
        Wait("the end of the way", static () => Global.Data.AutoRoadItemsList == null, 0);
        Press(Key.Escape);
        Wait("that Escape closes the map", static () => !IsOpen(UIDefine.eWorldNavigationPart), 0);
    }

    /// <summary>Looks at every page, as a player who comes for the first time.</summary>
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
            Wait("the filters", static () => IsOpen(UIDefine.SVOtherShiQuSetting), 0.5);
            SaveStation("what is picked up");
            Press(Key.Escape);
            Wait("that Escape leads back to the options", static () => IsOpen(UIDefine.eSystemSettingPart) && !IsOpen(UIDefine.SVOtherShiQuSetting), 0);
        }
        Press(Key.Escape);
        Wait("that Escape closes the options", static () => !IsOpen(UIDefine.eSystemSettingPart), 0);
    }

    /// <summary>The server seems to be silent; the game finds it again by itself.</summary>
    private void LoseConnection()
    {
        var place = Leader.Coordinate;
        GameInstance.Game.PingTimeOut();
        Wait("the box", static () => IsOpen(UIDefine.eReconnection), 0.5);
        SaveStation("connection lost");
        Wait("the world again", static () => !IsOpen(UIDefine.eReconnection) && Global.Data.PlayGame, 1);
        SaveStation("back again");
        Check("the hero is where he was", Global.GetTwoPointDistance(place, Leader.Coordinate) < 200);
    }

    /// <summary>Clicks in the interface, in units from the middle.</summary>
    private void ClickAt(float x, float y)
    {
        var unit = Screen.WindowHeight / 720f;
        Click(new Vector3(Screen.WindowWidth / 2f + x * unit, Screen.WindowHeight / 2f + y * unit, 0));
        for (var i = 0; i < 20; i++) Step();
    }

    /// <summary>Asks Bella for her goods, sells her a pile of potions, and buys an apple.</summary>
    private void ShowShop()
    {
        var role = Global.Data.roleData!;
        ClickAt(-342, -223);
        Wait("what else Bella can do", static () => IsOpen(UIDefine.eNPCDialogPart), 0.5);
        SaveStation("talk with lines");
        ClickAt(-226, -119);
        Wait("the shop and the bag", static () => IsOpen(UIDefine.eNPCSalePart) && IsOpen(UIDefine.eBackPack), 0.5);
        var coins = role.Money1;
        var potion = FindGoods(3);
        PointAt(51 + potion.BagIndex % 8 * 50, 170);
        SaveStation("shop and bag");
        RightClick();
        Wait("the question whether to sell a whole pile", static () => IsOpen(UIDefine.eMessageBox), 0.6);
        Press(Key.Enter);
        Wait("the price of the potions", () => role.Money1 > coins, 0.3);
        coins = role.Money1;
        PointAt(-326, 166);
        RightClick();
        Wait("that an apple is paid", () => role.Money1 < coins, 0.3);
        SaveStation("bought");
        ClickAt(-326, 166);
        Wait("the question how many", static () => IsOpen(UIDefine.eCommonEditBox), 0.5);
        SaveStation("how many");
        Press(Key.Escape);
        Press(Key.Escape);
        Wait("that Escape closes shop and bag", static () => !IsOpen(UIDefine.eNPCSalePart) && !IsOpen(UIDefine.eBackPack), 0);
    }

    /// <summary>Another player greets and shows her sword; the hero looks at it and answers with his food.</summary>
    private void ShowChat(Realm realm)
    {
        using var mira = new TestPlayer(realm.Address);
        mira.LogIn("mira", "secret");
        var role = mira.EnterWithNewRole("Mira", sex: 1);
        var sword = role.GoodsDataList!.First(static item => item.Using > 0);
        Wait("Mira", static () => Global.Data.OtherRoles.Values.Any(static role => role.RoleName == "Mira"), 1);
        mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"Hello! Have you seen my {ChatFormat.Link(sword, "{FFFFFF}【sword】{-}")}?" }));
        ClickAt(-314, -219);
        Wait("the large chat", static () => IsOpen(UIDefine.eChatBox), 0.5);
        ClickLink(UIDefine.eChatBox, "Goods_");
        SaveStation("chat");
        Press(Key.Escape);
        Press(Key.B);
        FeedInput(static () => Input.FeedKey(Key.Shift, true));
        ClickAt(51, 170);
        FeedInput(static () => Input.FeedKey(Key.Shift, false));
        Press(Key.Enter);
        SaveStation("an answer in the chat");
        Press(Key.Escape);
        Press(Key.Escape);
        Wait("that Escape closes chat and bag", static () => !IsOpen(UIDefine.eChatBox) && !IsOpen(UIDefine.eBackPack), 0);
        ShowTeam(mira, role.RoleID);
    }

    /// <summary>She is asked from the window of the team, comes along, and lets the hero go on alone.</summary>
    private void ShowTeam(TestPlayer mira, int id)
    {
        Press(Key.P);
        Wait("the team", static () => IsOpen(UIDefine.eTeamPart), 0.5);
        ClickAt(-96, 126);
        mira.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        Answer(TeamCmds.Accept);
        Wait("that Mira comes along", static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 }, 0.5);
        ClickAt(-326, 100);
        SaveStation("team");
        ClickAt(-226, -212);
        Wait("the question whether he leaves", static () => IsOpen(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        Wait("that the hero is alone again", static () => Global.Data.CurrentTeamData == null, 0.3);
        Answer(TeamCmds.Invite);
        Wait("her question", static () => Super.GData.TeamUIItemQueue.Count > 0, 0.6);
        Press(Key.Escape);
        SaveStation("an invitation");
        Press(Key.X);

        void Answer(TeamCmds answer) => mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)answer}:{Role.RoleID}");
    }

    /// <summary>Clicks a word of the chat that leads somewhere.</summary>
    /// <param name="kind">How its link begins.</param>
    private void ClickLink(UIDefine panel, string kind)
    {
        UILabel? word = null;
        Wait($"a word that leads to {kind}", () => (word = UIManager.Instance.GetIPanelByUIDefine(panel)?.GetObj().GetComponentsInChildren<UILabel>()
            .FirstOrDefault(label => label.text.StartsWith('[')
                && label.GetComponent<RichTextLinkText>()?.linkText.StartsWith(kind, StringComparison.Ordinal) == true)) != null, 0.3);
        ClickOn(word!);
    }

    private void ClickOn(UIWidget widget)
    {
        var place = UIRoot.list[0].Transform.InverseTransformPoint(widget.Transform.Position);
        ClickAt(place.X, place.Y);
    }

    private void ShowQuests()
    {
        Press(Key.K);
        Check("skills wait for the second level", !IsOpen(UIDefine.eSkillPart));
        Press(Key.C);
        Press(Key.L);
        Wait("the quests in the place of the hero", static () => IsOpen(UIDefine.eTaskPart) && !IsOpen(UIDefine.eCharactor), 0.5);
        SaveStation("quests");
        Press(Key.Escape);
    }

    /// <summary>Lets the map lead to the storekeeper, gives him food, takes it out again, and keeps its tip open.</summary>
    private void ShowStorage()
    {
        Press(Key.M);
        ClickAt(328, -52);
        Wait("Odson, whom the map has named", static () => IsTalking, 1);
        ClickAt(-226, -73);
        Wait("the store", static () => IsOpen(UIDefine.ePortableBag), 0.5);
        var food = Global.Data.roleData!.GoodsDataList!.First(static item => item is { Using: 0, Site: 0, BagIndex: 0 });
        PointAt(51, 170);
        RightClick();
        Wait("that it lies in the store", () => food.Site == 1, 0.3);
        PointAt(-401, 170);
        SaveStation("store");
        RightClick();
        Wait("that it is back", () => food.Site == 0, 0.3);
        PointAt(51 + food.BagIndex % 8 * 50, 170);
        ClickAt(51 + food.BagIndex % 8 * 50, 170);
        SaveStation("tip kept open");
        Press(Key.Escape);
        Check("the tip goes before its window", IsOpen(UIDefine.eBackPack));
        Press(Key.Escape);
    }

    private static GoodsData FindGoods(long id) => Global.Data.roleData!.GoodsDataList!.First(item => item.Id == id);

    /// <summary>In units from the middle, and long enough for a tip.</summary>
    private void PointAt(float x, float y)
    {
        var unit = Screen.WindowHeight / 720f;
        FeedInput(() => Input.FeedPointer(new Vector2(Screen.WindowWidth / 2f + x * unit, Screen.WindowHeight / 2f + y * unit)));
        for (var i = 0; i < 40; i++) Step();
    }

    private void RightClick()
    {
        FeedInput(() => Input.FeedButton(1, true));
        FeedInput(() => Input.FeedButton(1, false));
    }

    /// <summary>With the hero's window and the bag side by side: keeps a potion that would be wasted, takes the weapon off and wears it again.</summary>
    private void ShowHeroAndBag()
    {
        OpenHeroAndBag();
        var weapon = FindGoods(1);
        var potion = FindGoods(2);
        var count = potion.GCount;
        PointAt(101, 171);
        RightClick();
        WaitSeconds(0.5);
        Check("who lacks no life keeps his potion", potion.GCount == count);
        PointAt(-52, 165);
        RightClick();
        Wait("that the weapon lies in the bag", () => weapon.Using == 0, 0);
        PointAtGoods(weapon);
        SaveStation("hero and bag");
        RightClick();
        Wait("that the weapon is worn", () => weapon.Using > 0, 0);
        CloseHeroAndBag();
        Wait("that Escape closes both", static () => !IsOpen(UIDefine.eCharactor) && !IsOpen(UIDefine.eBackPack), 0);
    }

    private void GoToMeadow()
    {
        WalkTo(4250, 3150);
        WalkTo(5250, 3350);
        WalkTo(6150, 3350);
        Wait("the next map", static () => Global.Data.GameScene is { MapCode: 2 } && Global.Data.PlayGame && !IsOpen(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Clicks the ground on the way, as far as it can be seen, until the hero is there.</summary>
    private void WalkTo(int x, int y)
    {
        var map = Global.Data.GameScene!.MapCode;
        var goal = new Point(x, y);
        for (var tries = 0; tries < 60; tries++)
        {
            if (Global.Data.GameScene?.MapCode != map || Global.Data.WaitingForMapChange || Global.GetTwoPointDistance(Leader.Coordinate, goal) < 150)
                return;
            var way = new Vector2(x - Leader.cx, y - Leader.cy) / 100;
            // A button may lie over the place: then it is a nearer one.
            var step = Vector2.Normalize(way) * MathF.Min(way.Length(), 6 - tries % 3 * 2);
            var place = Leader.CurrTrans!.Position + new Vector3(step.X, 0, step.Y);
            Click(Global.MainCamera!.WorldToScreen(place with { Y = LoadedMap.GetGroundHeight(place.X, place.Z) }));
            for (var i = 0; i < 50; i++) Step();
        }
        throw new TimeoutException($"the hero does not come to {x}, {y}: he is at {Leader.cx}, {Leader.cy}");
    }

    private void Wait(string what, Func<bool> isThere, double then)
    {
        for (var end = _gameTime + WaitTimeout; !isThere(); Step())
        {
            if (_gameTime > end + WaitTimeout) throw new TimeoutException($"{what} does not come");
            if (_gameTime > end) Thread.Sleep(TimeSpan.FromSeconds(FrameTime));
        }
        WaitSeconds(then);
    }

    private void WaitSeconds(double seconds)
    {
        for (var end = _gameTime + seconds; _gameTime < end;) Step();
    }

    private static void Check(string what, bool isTrue)
    {
        if (!isTrue) throw new TimeoutException($"not so: {what}");
    }

    /// <summary>Only what is saved is drawn.</summary>
    private void Step(bool isSeen = false)
    {
        var seconds = WaitForServers();
        _gameTime += seconds;
        _time.Advance(TimeSpan.FromSeconds(seconds));
        if (_window == null) StepWithoutWindow(seconds);
        else if (!_window.Step(seconds, isSeen)) throw new TimeoutException("the window was closed");
        _framesSinceInput++;
        if (_window == null)
            return;
        foreach (var (panel, name) in AutomaticPanels)
            if (_seenTimes.GetValueOrDefault(panel) is >= 0 and var seen)
            {
                // Until it has come in.
                _seenTimes[panel] = IsOpen(panel) ? seen + seconds : 0;
                if (seen < 0.7 || !IsOpen(panel))
                    continue;
                _seenTimes[panel] = -1;
                SaveStation(name);
            }
    }

    private void StepWithoutWindow(double seconds)
    {
        Input.BeginFrame();
        RunPendingInput();
        GameLoop.Step(seconds);
    }

    /// <summary>They have a thread of their own. In the world a question is answered after all that they have to say to this frame, however
    /// busy the machine is; on the way there files and connections come by the real clock, so the game keeps to it.</summary>
    /// <returns>How long this frame lasts.</returns>
    private double WaitForServers()
    {
        var last = _lastFrame;
        var frame = FrameTime;
        _lastFrame = _stopwatch.Elapsed;
        if (!IsInWorld || IsOpen(UIDefine.eReconnection) || GameInstance.Game is not { ConnectedState: true, ActiveDisconnect: false })
        {
            Thread.Sleep(1);
            return Math.Clamp((_stopwatch.Elapsed - last).TotalSeconds, 0.001, frame);
        }
        // Each way into the world may have a new connection.
        GameInstance.Game.SocketCommand -= OnServerMessage;
        GameInstance.Game.SocketCommand += OnServerMessage;
        GameInstance.Game.TimeSynchronizationByClient();
        for (var end = _stopwatch.Elapsed.TotalSeconds + WaitTimeout; !_serverAnswers.Wait(AnswerCheckInterval) && GameInstance.Game is { ConnectedState: true, ActiveDisconnect: false };)
            if (_stopwatch.Elapsed.TotalSeconds > end)
            {
                _errors.Enqueue($"the realm does not answer after \"{_lastStation}\"");
                break;
            }
        return frame;
    }

    private void OnServerMessage(object? sender, SVSocketConnectEventArgs e)
    {
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _serverAnswers.Release();
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { DecoID: > TelegraphDecoBase } mark) _telegraphs.Enqueue(mark);
    }

    private void SaveStation(string name)
    {
        Step(isSeen: true);
        _stationCount++;
        _lastStation = name;
        if (_window?.Capture() is { } picture)
            File.WriteAllBytes(Path.Combine(_folder, $"{_stationCount} {name}.png"), ImageCodec.EncodePng(picture.Width, picture.Height, picture.Pixels));
    }

    private void TypeText(string text)
    {
        FeedInput(() => Input.FeedText(text));
        Step();
    }

    private void Press(Key key)
    {
        WaitForServer();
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
        WaitForServer();
        FeedInput(() => Input.FeedPointer(new Vector2(pixel.X, pixel.Y)));
        FeedInput(() => Input.FeedButton(0, true));
        FeedInput(() => Input.FeedButton(0, false));
    }

    /// <summary>While the game shows that it waits for a server, it hears neither key nor click.</summary>
    private void WaitForServer()
    {
        if (Super.IsWaiting) Wait("an answer of the server", static () => !Super.IsWaiting, 0);
    }

    private void FeedInput(Action action)
    {
        _framesSinceInput = 0;
        _pendingInput = action;
        Step();
    }

    /// <summary>Once: a station that comes by itself has frames of its own, in the midst of the one for a key.</summary>
    private void RunPendingInput()
    {
        var action = _pendingInput;
        _pendingInput = null;
        action?.Invoke();
    }
}
