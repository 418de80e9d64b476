using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Reflection;
using Dawnmere.Engine;
using Dawnmere.Game;
using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Tutorials;
using Dawnmere.Scripts.Home;
using Dawnmere.Scripts.Quests;
using Dawnmere.Scripts.Skills;
using Dawnmere.Scripts.Npcs;
using Dawnmere.Scripts.Windows;
using Microsoft.Extensions.Time.Testing;
using UI;

namespace Dawnmere;

/// <summary>A new player who follows the story without a window: he lets the hero walk and fight by himself, reads what people say, wears
/// what is better, learns and buys what he can pay. Game and realm have one clock, which runs as fast as the machine can.</summary>
public sealed class StoryBot : IDisposable
{
    public const string Account = "newcomer";

    /// <summary>In seconds, as all spans here: a frame, from look to look, for a page of words, and until he thinks that he is stuck.</summary>
    public const double FrameTime = 1 / 20.0, WaitingTime = 0.001;

    private const double LookSpan = 0.5, ReadingTime = 8, Patience = 60;

    /// <summary>How long the hero may fight others when nobody is left whom his quest is about.</summary>
    private const double AstraySpan = 15;

    private const int Town = 1, Apothecary = 204, BottlesAtOnce = 3, MostRewards = 5;

    /// <summary>Where one fights when the story is told.</summary>
    private const int Beach = 6, LakeCrab = 123;

    /// <summary>Seconds after a step aside in which the fight goes on by itself.</summary>
    private const double Calming = 1.5;

    /// <summary>What is left to chance. `SEED=2 ./bench life` plays other lives.</summary>
    private static readonly int Usual = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : 20260501;

    private static readonly TimeSpan MostLag = TimeSpan.FromSeconds(20), Glance = TimeSpan.FromSeconds(0.02);

    private static readonly FieldInfo Listeners = typeof(TCPGame).GetField(nameof(TCPGame.SocketCommand), BindingFlags.Instance | BindingFlags.NonPublic)!;

    private readonly FakeTimeProvider _time;
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _files = Device.PersistentDataPath, _settings = SettingsStore.FilePath;
    private readonly (LogCallback, bool) _log = (OBDebug.EngineLog, OBDebug.IsOpenDebug);
    private readonly SemaphoreSlim _answered = new(0);
    private readonly string _account;
    private readonly string[] _masters;
    private readonly int _seed;
    private readonly bool _isHost;
    private readonly Queue<(double Due, SVSocketConnectEventArgs News)> _underWay = [];
    private string _news = "", _words = "";
    private TCPGame? _line;
    private SocketConnectEventHandler? _listeners;
    private double _lastNews, _nextLook, _hasRead, _nextQuestLook, _calm;

    /// <summary>The game with its scripts, and nobody logged in.</summary>
    public static void StartGame()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        GameHost.Start("en");
        HotfixManager.Instance.Initialize();
        HotfixManager.Instance.GemApp!.InitApp(typeof(Hotfix.Main.MainGame).Assembly);
        HotfixManager.Instance.InitHotfixUI();
    }

    /// <summary>Makes a hero of a class and brings him into the world, where the masters among his visitors may order things.</summary>
    public StoryBot(int occupation, params string[] masters) : this(occupation, Usual, masters)
    {
    }

    /// <summary>The same with another chance.</summary>
    public StoryBot(int occupation, int seed, params string[] masters) : this(seed, null, masters) => Enter(MakeHero(Realm!.Address, Account, occupation));

    /// <summary>Makes a hero in a realm that runs already, and on its clock. Whoever leads both lets the time pass.</summary>
    public StoryBot(int occupation, string account, int port, FakeTimeProvider time) : this(Usual, null, [], account, (port, time)) =>
        Enter(MakeHero(new(IPAddress.Loopback, port), account, occupation));

    /// <summary>Whom a realm lets in, and what he shows it.</summary>
    internal sealed record Hero(string Owner, string Account, string Token, int ID, string Name);

    /// <summary>Makes an account with a hero, who bears its name if he is given no other, and no window sees it.</summary>
    internal static Hero MakeHero(IPEndPoint realm, string account, int occupation, string? name = null)
    {
        using var player = new TestPlayer(realm);
        player.LogIn(account, "secret");
        player.JoinGameServer();
        player.ListRoles();
        var hero = player.CreateRole(name ?? char.ToUpperInvariant(account[0]) + account[1..Math.Min(account.Length, RoleNames.MaxLength)], occupation: occupation);
        player.LogOut();
        return new(player.UserID, account, player.UserToken, hero.RoleID, hero.Rolename!);
    }

    /// <summary>Brings a hero into the world past the pages before it, which take longer than most tests.</summary>
    internal void Enter(Hero hero)
    {
        Global.ClearStaticData();
        GameInstance.Game.CurrentSession = new() { UserID = hero.Owner, UserName = hero.Account, UserToken = hero.Token, RoleID = hero.ID, RoleName = hero.Name };
        Super.OnExitLoginState();
        Super.roleManager!.DirectLogin = true;
        Begin();
    }

    /// <summary>Logs out and comes back with another new hero.</summary>
    public void BeginAnew(int occupation)
    {
        Super.BackToLogin();
        LogIn();
        Choose().CreateRoleBtn_MouseLeftButtonUp();
        Make(occupation);
    }

    /// <summary>Logs out and comes back as the same hero.</summary>
    public void ComeBack()
    {
        Super.BackToLogin();
        LogIn();
        Choose().EnterGameBtn.Press();
        Begin();
    }

    private void Make(int occupation)
    {
        var creator = Wait<RoleCreator>();
        var looks = 0;
        Until(() =>
        {
            // While the heroes turn, nobody can be chosen.
            if (creator.mCurOcc != occupation && looks++ % 100 == 0) creator.mOccButtons[occupation].Button.Press();
            return creator.mCurOcc == occupation && creator.CreateRoleBtn.IsActiveAndEnabled;
        });
        creator.CreateRoleBtn.Press();
        Begin();
    }

    /// <summary>A life goes on as it was when <see cref="Save"/> wrote it down, with other luck.</summary>
    public StoryBot(string saved, int seed) : this(seed, saved, [])
    {
        Super.ShowUserLogin();
        LogIn();
        Choose().EnterGameBtn.Press();
        Begin();
    }

    /// <summary>Nobody plays yet, in a realm where others are at home. Whoever leads him sees to all that follows, and how long a frame lasts.</summary>
    public StoryBot(string saved, params string[] masters) : this(Usual, saved, masters)
    {
    }

    private StoryBot(int seed, string? saved, string[] masters, string account = Account, (int Port, FakeTimeProvider Time)? host = null)
    {
        (_seed, _account, _time) = (seed, account, host?.Time ?? Clock());
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        MyDateTime.TickCount = () => _time.GetUtcNow().Ticks / TimeSpan.TicksPerMillisecond;
        StartGame();
        // The engine's lines come here, too. The start shuts this log.
        OBDebug.EngineLog = Listen;
        OBDebug.IsOpenDebug = true;
        _masters = masters;
        if (saved != null) File.Copy(saved, DatabaseFile);
        _isHost = host == null;
        if (_isHost) StartRealm(0);
        Global.RootParams["serverip"] = "127.0.0.1";
        Global.RootParams["loginport"] = Global.RootParams["gameport"] = $"{host?.Port ?? Realm!.Address.Port}";
    }

    private void LogIn()
    {
        var login = Wait<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (_account, "secret");
        login.LoginBtn.Press();
    }

    private RoleSelector Choose()
    {
        var selector = Wait<RoleSelector>();
        Until(() => selector.EnterGameBtn.IsActiveAndEnabled);
        return selector;
    }

    private void Begin()
    {
        Until(static () => Global.Data.PlayGame && !IsLoading);
        Follow();
        Seconds = 0;
        _lastNews = 0;
        _nextLook = 0;
        _hasRead = 0;
        _nextQuestLook = 0;
        _calm = 0;
    }

    /// <summary>Where others may come in.</summary>
    [AllowNull]
    public Realm Realm { get => field ?? throw new InvalidOperationException("the realm is somebody else's"); private set; }

    /// <summary>What the log holds beside plain news.</summary>
    public List<string> Complaints { get; } = [];

    /// <summary>How long he has played.</summary>
    public double Seconds { get; private set; }

    /// <summary>When he reached each level, in seconds.</summary>
    public Dictionary<int, double> LevelAt { get; } = [];

    public int Defeats { get; private set; }

    /// <summary>He leaves the ground where a boss is about to strike. For all others the automatic fight suffices.</summary>
    public bool HasWits { get; set; } = true;

    /// <summary>How he does so.</summary>
    public DodgeInput Feet { get; } = new();

    /// <summary>Seconds that the line takes there and back. All of it lies on the way back, for the hero cannot tell.</summary>
    public double Delay
    {
        get;
        set
        {
            field = value;
            if (_listeners != null)
                return;
            // The game hears everything from here.
            _listeners = (SocketConnectEventHandler)Listeners.GetValue(GameInstance.Game)!;
            Listeners.SetValue(GameInstance.Game, (SocketConnectEventHandler)((_, news) =>
            {
                if (news.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _answered.Release();
                lock (_underWay) _underWay.Enqueue((Seconds + Delay, news));
            }));
        }
    }

    /// <summary>The last quest of the story that is done.</summary>
    public int Quest => Role.CompletedMainTaskID;

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Nothing loads, and the servers are there.</summary>
    public static bool IsInWorld => Global.Data is { PlayGame: true, WaitingForMapChange: false } && !IsLoading && !UIManager.Instance.UIIsOpen(UIDefine.eReconnection);

    private static bool IsLoading => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    /// <summary>Plays for a while, or until it is enough.</summary>
    /// <exception cref="TimeoutException">For a minute nothing has changed: neither quest nor experience, purse, land or foe.</exception>
    public void Live(double seconds, Func<bool>? isEnough = null)
    {
        for (var end = Seconds + seconds; Seconds < end && isEnough?.Invoke() != true;)
        {
            Step();
            StepAside();
            if (Seconds < _nextLook)
                continue;
            _nextLook = Seconds + LookSpan;
            LevelAt.TryAdd(Role.Level, Seconds);
            if (Global.Data.PlayGame && !IsLoading) Play();
            WatchForNews();
        }
    }

    /// <summary>Says a line that the realm takes for an order, if he is a master.</summary>
    public static void Order(string line) => GameInstance.Game.SpriteSendChat(1, "", "", line, "", 0, 0);

    /// <summary>Orders a level, which only a master can. He wears the best that it allows, learns what there is, and has plenty to drink.</summary>
    public void Grow(int occupation, int level)
    {
        const int potion = 1005, bottles = 40, wealth = 5000;
        const double dressing = 120;
        var name = Role.RoleName;
        Order($"-setlev {name} {level}");
        Order($"-addmoney {name} {wealth}");
        Order($"-additem {name} {potion} {bottles}");
        foreach (var pieces in ConfigGoods.GoodsXmlNodeDict.Values.Where(row => row.ToLevel <= level
            && (row.ToOccupation == -1 || row.ToOccupation == occupation) && GoodsKind.PlaceOf(row) != null).GroupBy(GoodsKind.PlaceOf))
            Order($"-additem {name} {pieces.MaxBy(static row => row.ToLevel)!.ID} 1");
        for (var end = Seconds + 1; Seconds < end;) Step();
        Live(dressing, static () => !GoodsKind.In(GoodsKind.Carried).Any(RedDots.IsBetter));
    }

    /// <summary>Has himself carried to another land, which only a master can.</summary>
    public void GoTo(int land)
    {
        Order($"-moveto {land} 4000 4000");
        Watch(() => IsInWorld && Global.Data.GameScene!.MapCode == land, $"land {land}");
    }

    /// <summary>Each life begins at the same hour.</summary>
    public static FakeTimeProvider Clock() => new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));

    /// <summary>Writes this life down, as it was some seconds ago at most.</summary>
    public void Save(string path) => WorldFile.Copy(DatabaseFile, path);

    /// <summary>The servers fall and forget all that they have not written down; after some seconds they are there again.</summary>
    public void KillRealm(double pause)
    {
        Realm.WaitForDisk();
        var port = Realm.Address.Port;
        WorldFile.Copy(DatabaseFile, DatabaseFile + ".killed");
        Realm.Dispose();
        File.Move(DatabaseFile + ".killed", DatabaseFile, overwrite: true);
        for (var end = Seconds + pause; Seconds < end;) Step();
        StartRealm(port);
    }

    /// <summary>Looks on until something has happened.</summary>
    /// <exception cref="TimeoutException">It does not happen within a minute of the game.</exception>
    public void Watch(Func<bool> isDone, string what)
    {
        for (var end = Seconds + Patience; !isDone(); Step())
            if (Seconds > end) throw new TimeoutException($"in vain he waits: {what}, {this}");
    }

    /// <summary>The clock of game and realm goes on, and nothing else.</summary>
    public void Pass(double seconds) => _time.Advance(TimeSpan.FromSeconds(seconds));

    /// <summary>Who he is and what he does, in a line.</summary>
    public override string ToString()
    {
        var scene = Global.Data.GameScene;
        var quest = QuestLog.Shown().FirstOrDefault();
        return $"level {Role.Level}, {quest?.Row.ID} {quest?.Step}, land {Role.MapCode} at {scene?.Leader?.Coordinate}, life {Role.LifeV} of {Role.MaxLifeV}, {scene?.Leader?.Action}"
            + $"{(Global.IsAutoFighting() ? ", fights by himself" : "")}{(Global.Data.AutoRoadItemsList != null ? ", on his way" : "")}, against {scene?.SelectedSprite?.VSName ?? "nobody"}, "
            + $"{Role.Money1} coins, {Role.GoodsDataList!.Count(static item => item is { Using: 0, Site: GoodsKind.Carried })} of {Role.BagNum} slots, {Defeats} defeats, windows {string.Join(' ', UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId()))}";
    }

    public void Dispose()
    {
        if (_listeners != null) Listeners.SetValue(GameInstance.Game, _listeners);
        Feet.Stand();
        Super.BackToLogin();
        GameHost.End();
        (OBDebug.EngineLog, OBDebug.IsOpenDebug) = _log;
        if (_isHost) Realm.Dispose();
        MyDateTime.TickCount = _clock;
        (Device.PersistentDataPath, SettingsStore.FilePath) = (_files, _settings);
        Directory.Delete(_folder, recursive: true);
    }

    private string DatabaseFile => Path.Combine(_folder, "world.db");

    /// <summary>Takes the place of one that has ended.</summary>
    public Realm StartRealm(int port) => Realm =
        Realm.Start(new RealmOptions
        {
            Port = port,
            DatabaseFile = DatabaseFile,
            MapFile = PathUtils.SteamingAssetsBundlePath("realm.awb"),
            Time = _time,
            Random = new Random(_seed),
            GameMasters = _masters
        });

    private void Play()
    {
        var panels = UIManager.Instance;
        if (panels.TryGetUI<RevivePart>(out var defeat))
        {
            Defeats++;
            defeat.GateBtn.Press();
        }
        else if (panels.TryGetUI<DungeonResultPart>(out var result)) result.DoneBtn.Press();
        else if (panels.TryGetUI<ShopPart>(out var shop)) Trade(shop);
        else if (IsShortOfRoom && panels.AllPanels.OfType<NpcWindow>().Any(static window => window.Villager.ID == Apothecary))
            panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else if (!IsShortOfRoom && panels.TryGetUI<NPCDoingTaskPart>(out var page)) Answer(page);
        else if (panels.TryGetUI<NPCDialogPart>(out var talk) && QuestLog.Of(talk.Villager.ID).FirstOrDefault() is { } quest)
            panels.OpenUI(UIDefine.eNPCDoingTaskPart, talk.Villager.ID, quest.Row.ID);
        else if (talk is { Villager.ID: Apothecary } && IsShortOfPotions) panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else
        {
            NpcDialog.End();
            Dress();
            Learn();
            GoOn();
        }
    }

    private void StepAside()
    {
        if (Feet.IsWalking || HasWits && FightsBoss) Feet.Step(Seconds, Global.Data.GameScene?.SelectedSprite?.Coordinate);
        if (Feet.IsWalking || HasWits && FightsBoss && Feet.IsWarned) _calm = Seconds + Calming;
    }

    private static bool FightsBoss => Global.Data.GameScene?.SelectedSprite is { IsEliteOrBoss: true };

    private void Answer(NPCDoingTaskPart page)
    {
        var words = page.Sheet.Title.text + page.Sheet.Words.text;
        if (words != _words) (_words, _hasRead) = (words, Seconds + ReadingTime);
        else if (Seconds >= _hasRead) page.AnswerBtn.Press();
    }

    /// <summary>Follows the first quest of the list; while there is none, he fights.</summary>
    private void GoOn()
    {
        if (Seconds < _calm)
            return;
        var scene = Global.Data.GameScene!;
        var quest = QuestLog.Shown().FirstOrDefault(static quest => quest.IsOpen);
        if (quest == null && IsSpent)
        {
            if (Global.Data.AutoRoadItemsList == null) GoToApothecary(scene);
            return;
        }
        var isAstray = Global.IsAutoFighting() && scene.AutoFightTargetMonsterID < 0 && quest != null && Seconds > _nextQuestLook;
        if (!isAstray && (Global.IsAutoFighting() || Global.Data.AutoRoadItemsList != null || scene.Leader is not { Action: GActions.Stand }))
            return;
        _nextQuestLook = Seconds + AstraySpan;
        if (IsShortOfPotions || IsShortOfRoom) GoToApothecary(scene);
        else if (quest != null) QuestLog.Follow(quest);
        else if (Role.MapCode == Town && ConfigSettings.VerfyEnterMap(Beach, false))
        {
            scene.AutoFindRoad(Beach, Global.GetMonsterPointByID(Beach, LakeCrab, default), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, LakeCrab));
        }
        else scene.StartAutoFight(-1, true);
    }

    private static void GoToApothecary(GScene scene)
    {
        scene.CancelAutoFight(0, true);
        scene.AutoFindRoad(Town, Global.GetNPCPointByID(Town, Apothecary), ArrivalAction.TalkTo(Apothecary));
    }

    private static void Dress()
    {
        if (GoodsKind.In(GoodsKind.Carried).FirstOrDefault(RedDots.IsBetter) is { } item) GoodsKind.Do(item, ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!);
    }

    private static void Learn()
    {
        foreach (var type in SkillBook.Types())
            if (SkillBook.Next(type) is { } lesson && Role.Level >= lesson.NeedRoleLevel && Role.Money1 >= lesson.NeedJinBi)
            {
                SkillBook.Learn(lesson);
                return;
            }
    }

    /// <summary>Sells gear that he does not need, and buys potions.</summary>
    private static void Trade(ShopPart shop)
    {
        if (GearScore.Spare() is { Count: > 0 } spare) spare.ForEach(item => shop.Sell(item, item.GCount));
        else if (IsShortOfPotions) shop.Buy(Potion!, BottlesAtOnce);
        else
        {
            NpcDialog.End();
            UIManager.Close(UIDefine.eBackPack);
        }
    }

    /// <summary>The next reward may not fit, and he has something to sell.</summary>
    private static bool IsShortOfRoom => Global.GetBaoGuoSpaceCount() < MostRewards && GearScore.Spare().Count > 0;

    /// <summary>The strongest life potion that he may drink and can pay.</summary>
    private static NewMallVO? Potion => ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(ConfigNPCs.GetNPCVOByID(Apothecary)!.SaleID))
        .LastOrDefault(static offer => HealingOf(Global.SafeConvertToInt32(offer.GoodsID.Split(',')[0])) > 0 && Role.Money1 >= BottlesAtOnce * offer.Price);

    /// <summary>Somebody careful carries three lives in bottles.</summary>
    private static bool IsShortOfPotions => Potion != null && Bottled < 3 * Role.MaxLifeV;

    /// <summary>He is hurt and what he can drink is not enough: time to leave, even without a coin.</summary>
    private static bool IsSpent => Role.MapCode != Town && Role.LifeV + Bottled < Role.MaxLifeV / 2;

    /// <summary>The life that his potions hold.</summary>
    private static int Bottled => Role.GoodsDataList!.Sum(static item => HealingOf(item.GoodsID) * item.GCount);

    private static int HealingOf(int goods) => ConfigGoods.GetGoodsXmlNodeByID(goods) is { Categoriy: 100 } row && row.ToLevel <= Role.Level
        ? Global.SafeConvertToInt32(row.ExecMagic.Split('(', ')')[1]) : 0;

    private void WatchForNews()
    {
        var quests = string.Join(',', Role.TaskDataList?.Select(static task => $"{task.DoingTaskID}:{task.DoingTaskVal1}:{task.DoingTaskVal2}") ?? []);
        var news = $"{Role.Level} {Role.Experience} {Role.Money1} {Role.MapCode} {Quest} {quests} {Global.Data.GameScene?.SelectedSprite?.VLife}";
        if (news != _news) (_news, _lastNews) = (news, Seconds);
        else if (Seconds - _lastNews > Patience) throw new TimeoutException($"stuck after {Seconds / 60:0} minutes: {this}");
    }

    private T Wait<T>() where T : class
    {
        T? panel = null;
        Until(() => UIManager.Instance.TryGetUI(out panel));
        Step();
        return panel!;
    }

    private void Until(Func<bool> isThere)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            if (tries > 5000) throw new TimeoutException($"the world does not open: {string.Join('\n', Complaints)}");
            // Whoever writes down accounts waits for a real disk. The game must not run ahead of it until it gives up.
            Thread.Sleep(tries < 200 ? 1 : 16);
            Step();
        }
    }

    /// <summary>The game's clock, for whoever plays beside him.</summary>
    public FakeTimeProvider Time => _time;

    /// <summary>One frame. How long it lasts in the game, and what lets it pass, is up to whoever measures.</summary>
    public void Step(double frameTime = FrameTime, Action<double>? frame = null)
    {
        var seconds = IsWaiting ? WaitingTime : frameTime;
        Pass(seconds);
        Show(seconds, frame);
    }

    /// <summary>Files and connections come from other threads, which know no other clock than the real one. Nothing comes while there is no connection.</summary>
    public bool IsWaiting => IsLoading || LoginFlow.LoginServer != null
        || _line == GameInstance.Game && GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY && Global.Data is not { PlayGame: true, WaitingForMapChange: false };

    /// <summary>The frame after a time that has passed.</summary>
    /// <param name="hears">Also what the realm has to say to it. Whoever shows many frames in a tenth of a second, as long as the realm's step takes, need
    /// not ask for each.</param>
    public void Show(double seconds, Action<double>? frame = null, bool hears = true)
    {
        var isWaiting = IsWaiting;
        if (isWaiting) Thread.Sleep(1);
        Arrive();
        (frame ?? GameLoop.Step)(seconds);
        Input.BeginFrame();
        Seconds += seconds;
        if (hears && Global.Data.PlayGame && !Global.Data.WaitingForMapChange && !isWaiting) WaitForAnswers();
    }

    private void Arrive()
    {
        lock (_underWay)
            while (_underWay.TryPeek(out var next) && next.Due <= Seconds) _listeners!(this, _underWay.Dequeue().News);
    }

    /// <summary>Whatever the realm has to say to this frame comes before its answer to a question, so neither is ever ahead, however busy the
    /// machine is. Only a connection that ends leaves it open.</summary>
    private void WaitForAnswers()
    {
        Follow();
        GameInstance.Game.TimeSynchronizationByClient();
        for (var begin = Stopwatch.StartNew(); !_answered.Wait(Glance) && GameInstance.Game.ConnectedState;)
            if (begin.Elapsed > MostLag) throw new TimeoutException($"the realm does not answer: {this}");
    }

    /// <summary>Each login has a line of its own.</summary>
    private void Follow()
    {
        if (_line != GameInstance.Game) (_line = GameInstance.Game).SocketCommand += Hear;
    }

    private void Hear(object? sender, SVSocketConnectEventArgs e)
    {
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT)
        {
            if (_listeners == null) _answered.Release();
        }
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { } mark) Feet.See(mark, Seconds);
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_DELDECO) Feet.Forget(Global.SafeConvertToInt32(e.SVFields![0]));
    }

    private void Listen(string message, string stack, LogType type)
    {
        if (type != LogType.Log) Complaints.Add($"after {Seconds / 60:0} minutes: {message}\n{stack}");
        OBDebug.ReceiveEngineLog(message, stack, type);
    }
}
