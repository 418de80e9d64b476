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
    private const double Patience = 30;

    /// <summary>Until the land's name has gone and the first line for newcomers is there.</summary>
    private const double GreetingSpan = 3.5;

    /// <summary>So many frames after a key or a click are short, as life is; then time flies.</summary>
    private const int ShortFrames = 40;

    private static readonly TimeSpan Glance = TimeSpan.FromSeconds(0.02);

    /// <summary>What comes by itself is seen once, when it has opened.</summary>
    private static readonly Dictionary<UIDefine, string> Passing = new()
    {
        [UIDefine.ePlayGameGuide] = "guide",
        [UIDefine.eGetGoodsHintPart] = "gains",
        [UIDefine.eGetAttrHintPart] = "values",
        [UIDefine.ShowLvUpEffectPart] = "a new level",
        [UIDefine.eRoleLowLifePart] = "little life",
        [UIDefine.Die] = "defeat",
    };

    private readonly Dictionary<UIDefine, double> _passing = [];
    private readonly string _folder;

    /// <summary>Noon of a working day, whenever it is played: evenings and weekends have more to show.</summary>
    private readonly ManualTimeProvider _time = new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));
    private readonly SemaphoreSlim _answered = new(0);
    private Window? _window;
    private Action? _fed;
    private readonly ConcurrentQueue<string> _complaints = new();
    private readonly Stopwatch _real = Stopwatch.StartNew();
    private string _station = "the start";
    private int _number, _frames;
    private double _now;
    private TimeSpan _last;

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

    private double FrameTime => _frames < ShortFrames ? 1 / 60.0 : 1 / 20.0;

    /// <summary>Without a window it only goes through the door and takes no pictures: that needs seconds.</summary>
    /// <param name="realm">The servers of this machine; another player comes there too.</param>
    public int Run(Window? window, Realm? realm)
    {
        _window = window;
        if (window != null) window.InputRead += Deliver;
        Directory.CreateDirectory(_folder);
        // The engine's lines come here, too.
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Log) _complaints.Enqueue($"{message}\n{stack}".TrimEnd());
        };
        try
        {
            GoThroughTheDoor();
            if (window != null) Play(realm);
        }
        catch (Exception problem) when (problem is TimeoutException or InvalidOperationException or NullReferenceException)
        {
            var last = _station;
            if (window is { IsOpen: false })
            {
                Console.Error.WriteLine($"the tour was ended after \"{last}\"");
                return WindowLoop.Unfinished;
            }
            Station("end");
            Console.Error.WriteLine($"the tour stops after \"{last}\": {(problem is TimeoutException ? problem.Message : problem)}");
            if (UIManager.Instance.TryGetUI<MyMessageBoxPart>(out var box)) Console.Error.WriteLine($"a box says: {box.HintText_Label.Text}");
            if (Global.Data.roleData != null) Console.Error.WriteLine(Where);
            return Complain(1);
        }
        return Complain(0);
    }

    /// <summary>A tour that is whole leaves an empty log.</summary>
    private int Complain(int result)
    {
        foreach (var complaint in _complaints) Console.Error.WriteLine(complaint);
        if (_window != null && result == 0) Console.WriteLine($"the tour: {_number} stations, {_complaints.Count} complaints, {_real.Elapsed.TotalSeconds:0} s");
        return _complaints.IsEmpty ? result : 1;
    }

    private void Play(Realm? realm)
    {
        FindTheWay();
        LookAtOptions();
        LoseConnection();
        var start = Leader.Coordinate;
        Hold(Key.W, 1.5);
        Check("the keys move the hero", Global.GetTwoPointDistance(start, Leader.Coordinate) > 300);
        Station("by keys");
        TalkTo(201);
        Station("talk");
        Press(Key.Enter);
        Wait("the first quest", static () => Global.GetTaskDataByID(1001) != null, 1);
        Station("quest");
        TalkTo(202);
        Wait("that Bella knows who comes", static () => Global.GetTaskDataByID(1001) is { DoingTaskVal1: > 0 }, 0.5);
        Station("at the end of the quest");
        Press(Key.Enter);
        Wait("the reward", static () => Global.Data.roleData is { CompletedMainTaskID: 1001, Experience: > 0 }, 0.5);
        Station("reward");
        LookAround(realm);
        GrowUp();
        if (realm != null) FightFromAfar(realm);
    }

    /// <summary>What one finds beside the road: shop, store, company and the next land.</summary>
    private void LookAround(Realm? realm)
    {
        Trade();
        LookAtBelongings();
        LookAtQuests();
        Store();
        Press(Key.Enter);
        Type("Hello, Dawnmere!");
        Press(Key.Enter);
        if (realm != null) TalkWithMira(realm);
        GoToMeadow();
        Station("meadow");
        Press(Key.M);
        ClickAt(-112, 61);
        Wait("what the map tells of Old John", static () => Open(UIDefine.eWorldNavigationInfoPart), 0.5);
        Station("place");
        Press(Key.Escape);
        Press(Key.Escape);
    }

    private static GSprite Leader => Global.Data.GameScene!.Leader!;

    private static bool IsTalking => Open(UIDefine.eNPCDialogPart) || Open(UIDefine.eNPCDoingTaskPart);

    private static bool IsMakingHero() => UIManager.Instance.TryGetUI<RoleCreator>(out var maker) && maker.CreateRoleBtn.IsActiveAndEnabled;

    private static bool Open(UIDefine panel) => UIManager.Instance.GetIPanelByUIDefine(panel) != null;

    /// <summary>Closes a window that may have come, or gone, by itself.</summary>
    private void PutAway(UIDefine window)
    {
        if (Open(window)) Press(Key.Escape);
    }

    /// <summary>From the login to the world, out again, and back as somebody who has a hero.</summary>
    private void GoThroughTheDoor()
    {
        Wait("the login", static () => Open(UIDefine.UserLogin), 3);
        OBDebug.IsOpenDebug = true; // the start turns it off
        Station("login");
        Type("tour");
        Press(Key.Tab);
        Type("secret");
        Press(Key.Enter);
        Wait("the question about a new account", static () => Open(UIDefine.eMessageBox), 1);
        Press(Key.Enter);
        Wait("the servers", static () => !Open(UIDefine.UserLogin) && Global.Data.ServerData is { LastServer: not null, ServerInfos: not null }, 1);
        Wait("the notices of the day", static () => Open(UIDefine.eGonggaoPart), 0.5);
        Station("notices");
        Press(Key.Escape);
        Station("before the gate");
        ClickAt(154, -178);
        Wait("the list of servers", static () => Open(UIDefine.eXuanFuPart), 0.5);
        Station("servers");
        Press(Key.Escape);
        Press(Key.Enter);
        Wait("the making of a hero", IsMakingHero, 1);
        Station("new hero");
        Press(Key.Enter);
        WaitForWorld();
        Pass(GreetingSpan);
        Station("first steps");
        Hold(Key.W, 1);
        Wait("the finger that leads on", static () => Open(UIDefine.ePlayGameGuide), 0.5);
        GoBackToHeroes();
        Station("heroes");
        // Impatient players press it twice.
        foreach (var isDown in new[] { true, false, true, false }) Feed(() => Input.FeedKey(Key.Enter, isDown));
        WaitForWorld();
        Station("town");
    }

    private void GoBackToHeroes()
    {
        OpenOptions();
        ClickAt(-172, -190);
        Wait("the question about the way out", static () => Open(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        // It leads nowhere until it has heard which servers there are.
        Wait("the gate again", static () => UIManager.Instance.GetIPanelByUIDefine(UIDefine.ePlatformUserLogin) is PlatformUserLogin { CurServerInfoVO: not null }, 2);
        Press(Key.Enter);
        Wait("the list of heroes", static () => UIManager.Instance.TryGetUI<RoleSelector>(out var list) && list.EnterGameBtn.IsActiveAndEnabled, 1);
    }

    private void OpenOptions()
    {
        // The first press may only let go of a foe.
        for (var presses = 0; presses < 4 && !Open(UIDefine.eSystemSettingPart); presses++) Press(Key.Escape);
        Wait("the options", static () => Open(UIDefine.eSystemSettingPart), 0.5);
    }

    private void WaitForWorld()
    {
        Wait("the world", static () => Global.Data.PlayGame && !Open(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Clicks a villager until he speaks.</summary>
    private void TalkTo(int villager)
    {
        var place = Global.GetNPCPointByID(Global.Data.GameScene!.MapCode, villager);
        GoTo(place.X, place.Y - 250);
        var sprite = ObjectsManager.FindSpriteByExtensionID(villager) ?? throw new TimeoutException($"villager {villager} is not there");
        Click(Global.MainCamera!.WorldToScreen(sprite.CurrTrans!.Position + Vector3.UnitY));
        Wait("the talk", static () => IsTalking, 1);
    }

    /// <summary>Opens the map, asks about a place, and lets the hero walk there.</summary>
    private void FindTheWay()
    {
        Press(Key.M);
        Wait("the map", static () => Open(UIDefine.eWorldNavigationPart), 0.5);
        Station("map");
        ClickAt(-43, -55);
        Wait("the way", static () => Global.Data.AutoRoadItemsList != null, 1);
        Station("way on the map");
        Wait("the end of the way", static () => Global.Data.AutoRoadItemsList == null, 0);
        Press(Key.Escape);
        Wait("that Escape closes the map", static () => !Open(UIDefine.eWorldNavigationPart), 0);
    }

    /// <summary>Looks at every page, as a player who comes for the first time.</summary>
    private void LookAtOptions()
    {
        OpenOptions();
        for (var page = 0; page < 3; page++)
        {
            ClickAt(-166 + page * 136, 172);
            Station($"options {page + 1}");
            if (page != 1)
                continue;
            ClickAt(180, 1);
            Wait("the filters", static () => Open(UIDefine.SVOtherShiQuSetting), 0.5);
            Station("what is picked up");
            Press(Key.Escape);
            Wait("that Escape leads back to the options", static () => Open(UIDefine.eSystemSettingPart) && !Open(UIDefine.SVOtherShiQuSetting), 0);
        }
        Press(Key.Escape);
        Wait("that Escape closes the options", static () => !Open(UIDefine.eSystemSettingPart), 0);
    }

    /// <summary>The server seems to be silent; the game finds it again by itself.</summary>
    private void LoseConnection()
    {
        var place = Leader.Coordinate;
        GameInstance.Game.PingTimeOut();
        Wait("the box", static () => Open(UIDefine.eReconnection), 0.5);
        Station("connection lost");
        Wait("the world again", static () => !Open(UIDefine.eReconnection) && Global.Data.PlayGame, 1);
        Station("back again");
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
    private void Trade()
    {
        var role = Global.Data.roleData!;
        ClickAt(-342, -223);
        Wait("what else Bella can do", static () => Open(UIDefine.eNPCDialogPart), 0.5);
        Station("talk with lines");
        ClickAt(-226, -119);
        Wait("the shop and the bag", static () => Open(UIDefine.eNPCSalePart) && Open(UIDefine.eBackPack), 0.5);
        var coins = role.Money1;
        var potion = Belonging(3);
        PointAt(51 + potion.BagIndex % 8 * 50, 170);
        Station("shop and bag");
        RightClick();
        Wait("the question whether to sell a whole pile", static () => Open(UIDefine.eMessageBox), 0.6);
        Press(Key.Enter);
        Wait("the price of the potions", () => role.Money1 > coins, 0.3);
        coins = role.Money1;
        PointAt(-326, 166);
        RightClick();
        Wait("that an apple is paid", () => role.Money1 < coins, 0.3);
        Station("bought");
        ClickAt(-326, 166);
        Wait("the question how many", static () => Open(UIDefine.eCommonEditBox), 0.5);
        Station("how many");
        Press(Key.Escape);
        Press(Key.Escape);
        Wait("that Escape closes shop and bag", static () => !Open(UIDefine.eNPCSalePart) && !Open(UIDefine.eBackPack), 0);
    }

    /// <summary>Another player greets and shows her sword; the hero looks at it and answers with his food.</summary>
    private void TalkWithMira(Realm realm)
    {
        using var mira = new TestPlayer(realm.Address);
        mira.LogIn("mira", "secret");
        var role = mira.EnterWithNewRole("Mira", sex: 1);
        var sword = role.GoodsDataList!.First(static item => item.Using > 0);
        Wait("Mira", static () => Global.Data.OtherRoles.Values.Any(static role => role.RoleName == "Mira"), 1);
        mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
            DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = $"Hello! Have you seen my {ChatFormat.Link(sword, "{FFFFFF}【sword】{-}")}?" }));
        ClickAt(-314, -219);
        Wait("the large chat", static () => Open(UIDefine.eChatBox), 0.5);
        ClickWord(UIDefine.eChatBox, "Goods_");
        Station("chat");
        Press(Key.Escape);
        Press(Key.B);
        Feed(static () => Input.FeedKey(Key.Shift, true));
        ClickAt(51, 170);
        Feed(static () => Input.FeedKey(Key.Shift, false));
        Press(Key.Enter);
        Station("an answer in the chat");
        Press(Key.Escape);
        Press(Key.Escape);
        Wait("that Escape closes chat and bag", static () => !Open(UIDefine.eChatBox) && !Open(UIDefine.eBackPack), 0);
        GoWithMira(mira, role.RoleID);
    }

    /// <summary>She is asked from the window of the team, comes along, and lets the hero go on alone.</summary>
    private void GoWithMira(TestPlayer mira, int id)
    {
        Press(Key.P);
        Wait("the team", static () => Open(UIDefine.eTeamPart), 0.5);
        ClickAt(-96, 126);
        mira.Client.Wait((int)TCPGameServerCmds.CMD_SPR_TEAM);
        Answer(TeamCmds.Accept);
        Wait("that Mira comes along", static () => Global.Data.CurrentTeamData is { TeamRoles.Count: 2 }, 0.5);
        ClickAt(-326, 100);
        Station("team");
        ClickAt(-226, -212);
        Wait("the question whether he leaves", static () => Open(UIDefine.eMessageBox), 0.5);
        Press(Key.Enter);
        Wait("that the hero is alone again", static () => Global.Data.CurrentTeamData == null, 0.3);
        Answer(TeamCmds.Invite);
        Wait("her question", static () => Super.GData.TeamUIItemQueue.Count > 0, 0.6);
        Press(Key.Escape);
        Station("an invitation");
        Press(Key.X);

        void Answer(TeamCmds answer) => mira.Client.Send((int)TCPGameServerCmds.CMD_SPR_TEAM, $"{id}:{(int)answer}:{Role.RoleID}");
    }

    /// <summary>Clicks a word of the chat that leads somewhere.</summary>
    /// <param name="kind">How its link begins.</param>
    private void ClickWord(UIDefine panel, string kind)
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

    private void LookAtQuests()
    {
        Press(Key.K);
        Check("skills wait for the second level", !Open(UIDefine.eSkillPart));
        Press(Key.C);
        Press(Key.L);
        Wait("the quests in the place of the hero", static () => Open(UIDefine.eTaskPart) && !Open(UIDefine.eCharactor), 0.5);
        Station("quests");
        Press(Key.Escape);
    }

    /// <summary>Lets the map lead to the storekeeper, gives him food, takes it out again, and keeps its tip open.</summary>
    private void Store()
    {
        Press(Key.M);
        ClickAt(328, -52);
        Wait("Odson, whom the map has named", static () => IsTalking, 1);
        ClickAt(-226, -73);
        Wait("the store", static () => Open(UIDefine.ePortableBag), 0.5);
        var food = Global.Data.roleData!.GoodsDataList!.First(static item => item is { Using: 0, Site: 0, BagIndex: 0 });
        PointAt(51, 170);
        RightClick();
        Wait("that it lies in the store", () => food.Site == 1, 0.3);
        PointAt(-401, 170);
        Station("store");
        RightClick();
        Wait("that it is back", () => food.Site == 0, 0.3);
        PointAt(51 + food.BagIndex % 8 * 50, 170);
        ClickAt(51 + food.BagIndex % 8 * 50, 170);
        Station("tip kept open");
        Press(Key.Escape);
        Check("the tip goes before its window", Open(UIDefine.eBackPack));
        Press(Key.Escape);
    }

    private static GoodsData Belonging(long id) => Global.Data.roleData!.GoodsDataList!.First(item => item.Id == id);

    /// <summary>In units from the middle, and long enough for a tip.</summary>
    private void PointAt(float x, float y)
    {
        var unit = Screen.WindowHeight / 720f;
        Feed(() => Input.FeedPointer(new Vector2(Screen.WindowWidth / 2f + x * unit, Screen.WindowHeight / 2f + y * unit)));
        for (var i = 0; i < 40; i++) Step();
    }

    private void RightClick()
    {
        Feed(() => Input.FeedButton(1, true));
        Feed(() => Input.FeedButton(1, false));
    }

    /// <summary>With the hero's window and the bag side by side: keeps a potion that would be wasted, takes the weapon off and wears it again.</summary>
    private void LookAtBelongings()
    {
        OpenBelongings();
        var weapon = Belonging(1);
        var potion = Belonging(2);
        var count = potion.GCount;
        PointAt(101, 171);
        RightClick();
        Pass(0.5);
        Check("who lacks no life keeps his potion", potion.GCount == count);
        PointAt(-52, 165);
        RightClick();
        Wait("that the weapon lies in the bag", () => weapon.Using == 0, 0);
        PointAtBelonging(weapon);
        Station("hero and bag");
        RightClick();
        Wait("that the weapon is worn", () => weapon.Using > 0, 0);
        CloseBelongings();
        Wait("that Escape closes both", static () => !Open(UIDefine.eCharactor) && !Open(UIDefine.eBackPack), 0);
    }

    private void GoToMeadow()
    {
        GoTo(4250, 3150);
        GoTo(5250, 3350);
        GoTo(6150, 3350);
        Wait("the next map", static () => Global.Data.GameScene is { MapCode: 2 } && Global.Data.PlayGame && !Open(UIDefine.eLoadingMap), 2);
    }

    /// <summary>Clicks the ground on the way, as far as it can be seen, until the hero is there.</summary>
    private void GoTo(int x, int y)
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
        for (var end = _now + Patience; !isThere(); Step())
        {
            if (_now > end + Patience) throw new TimeoutException($"{what} does not come");
            if (_now > end) Thread.Sleep(TimeSpan.FromSeconds(FrameTime));
        }
        Pass(then);
    }

    private void Pass(double seconds)
    {
        for (var end = _now + seconds; _now < end;) Step();
    }

    private static void Check(string what, bool isTrue)
    {
        if (!isTrue) throw new TimeoutException($"not so: {what}");
    }

    /// <summary>Only what is saved is drawn.</summary>
    private void Step(bool isSeen = false)
    {
        var seconds = WaitForServers();
        _now += seconds;
        _time.Advance(TimeSpan.FromSeconds(seconds));
        if (_window == null) StepUnseen(seconds);
        else if (!_window.Step(seconds, isSeen)) throw new TimeoutException("the window was closed");
        _frames++;
        if (_window == null)
            return;
        foreach (var (panel, name) in Passing)
            if (_passing.GetValueOrDefault(panel) is >= 0 and var seen)
            {
                // Until it has come in.
                _passing[panel] = Open(panel) ? seen + seconds : 0;
                if (seen < 0.7 || !Open(panel))
                    continue;
                _passing[panel] = -1;
                Station(name);
            }
    }

    private void StepUnseen(double seconds)
    {
        Input.BeginFrame();
        Deliver();
        GameLoop.Step(seconds);
    }

    /// <summary>They have a thread of their own. In the world a question is answered after all that they have to say to this frame, however
    /// busy the machine is; on the way there files and connections come by the real clock, so the game keeps to it.</summary>
    /// <returns>How long this frame lasts.</returns>
    private double WaitForServers()
    {
        var last = _last;
        var frame = FrameTime;
        _last = _real.Elapsed;
        if (!IsInWorld || Open(UIDefine.eReconnection) || GameInstance.Game is not { ConnectedState: true, ActiveDisconnect: false })
        {
            Thread.Sleep(1);
            return Math.Clamp((_real.Elapsed - last).TotalSeconds, 0.001, frame);
        }
        // Each way into the world may have a new connection.
        GameInstance.Game.SocketCommand -= Hear;
        GameInstance.Game.SocketCommand += Hear;
        GameInstance.Game.TimeSynchronizationByClient();
        for (var end = _real.Elapsed.TotalSeconds + Patience; !_answered.Wait(Glance) && GameInstance.Game is { ConnectedState: true, ActiveDisconnect: false };)
            if (_real.Elapsed.TotalSeconds > end)
            {
                _complaints.Enqueue($"the realm does not answer after \"{_station}\"");
                break;
            }
        return frame;
    }

    private void Hear(object? sender, SVSocketConnectEventArgs e)
    {
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _answered.Release();
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { DecoID: > Circle } mark) _circles.Enqueue(mark);
    }

    private void Station(string name)
    {
        Step(isSeen: true);
        _number++;
        _station = name;
        if (_window?.Capture() is { } picture)
            File.WriteAllBytes(Path.Combine(_folder, $"{_number} {name}.png"), ImageCodec.EncodePng(picture.Width, picture.Height, picture.Pixels));
    }

    private void Type(string text)
    {
        Feed(() => Input.FeedText(text));
        Step();
    }

    private void Press(Key key)
    {
        WaitForAnswer();
        Feed(() => Input.FeedKey(key, true));
        Feed(() => Input.FeedKey(key, false));
        for (var i = 0; i < 30; i++) Step();
    }

    private void Hold(Key key, double seconds)
    {
        Feed(() => Input.FeedKey(key, true));
        Pass(seconds);
        Feed(() => Input.FeedKey(key, false));
        Step();
    }

    private void Click(Vector3 pixel)
    {
        WaitForAnswer();
        Feed(() => Input.FeedPointer(new Vector2(pixel.X, pixel.Y)));
        Feed(() => Input.FeedButton(0, true));
        Feed(() => Input.FeedButton(0, false));
    }

    /// <summary>While the game shows that it waits for a server, it hears neither key nor click.</summary>
    private void WaitForAnswer()
    {
        if (Super.IsWaiting) Wait("an answer of the server", static () => !Super.IsWaiting, 0);
    }

    private void Feed(Action action)
    {
        _frames = 0;
        _fed = action;
        Step();
    }

    /// <summary>Once: a station that comes by itself has frames of its own, in the midst of the one for a key.</summary>
    private void Deliver()
    {
        var action = _fed;
        _fed = null;
        action?.Invoke();
    }
}
