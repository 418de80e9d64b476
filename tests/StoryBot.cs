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

    private const double LookInterval = 0.5, ReadingTime = 8, StuckTimeout = 60;

    /// <summary>How long the hero may fight others when nobody is left whom his quest is about.</summary>
    private const double QuestCheckInterval = 15;

    private const int Town = 1, Apothecary = 204, PotionsPerPurchase = 3, MaxRewardItems = 5;

    /// <summary>Where one fights when the story is told.</summary>
    private const int Beach = 6, LakeCrab = 123;

    /// <summary>Seconds after a step aside in which the fight goes on by itself.</summary>
    private const double DodgeCooldown = 1.5;

    /// <summary>What is left to chance. `SEED=2 ./bench life` plays other lives.</summary>
    private static readonly int DefaultSeed = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : 20260501;

    private static readonly TimeSpan MaxServerDelay = TimeSpan.FromSeconds(20), AnswerPollTime = TimeSpan.FromSeconds(0.02);

    private static readonly FieldInfo ListenersField = typeof(TCPGame).GetField(nameof(TCPGame.SocketCommand), BindingFlags.Instance | BindingFlags.NonPublic)!;

    private readonly FakeTimeProvider _time;
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _savedDataPath = Device.PersistentDataPath, _savedSettingsPath = SettingsStore.FilePath;
    private readonly (LogCallback, bool) _savedLog = (OBDebug.EngineLog, OBDebug.IsOpenDebug);
    private readonly SemaphoreSlim _answered = new(0);
    private readonly string _account;
    private readonly string[] _gameMasters;
    private readonly int _seed;
    private readonly bool _isHost;
    private readonly Queue<(double Due, SVSocketConnectEventArgs News)> _delayedPackets = [];
    private string _lastState = "", _dialogText = "";
    private TCPGame? _connection;
    private SocketConnectEventHandler? _listeners;
    private double _lastProgress, _nextLook, _readUntil, _nextQuestCheck, _calmUntil;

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
    public StoryBot(int occupation, params string[] masters) : this(occupation, DefaultSeed, masters)
    {
    }

    /// <summary>The same with another chance.</summary>
    public StoryBot(int occupation, int seed, params string[] masters) : this(seed, null, masters) => Enter(MakeHero(Realm!.Address, Account, occupation));

    /// <summary>Makes a hero in a realm that runs already, and on its clock. Whoever leads both lets the time pass.</summary>
    public StoryBot(int occupation, string account, int port, FakeTimeProvider time) : this(DefaultSeed, null, [], account, (port, time)) =>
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
        WaitUntilInWorld();
    }

    /// <summary>Logs out and comes back with another new hero.</summary>
    public void StartNewHero(int occupation)
    {
        Super.BackToLogin();
        LogIn();
        WaitForRoleSelector().CreateRoleBtn_MouseLeftButtonUp();
        CreateHero(occupation);
    }

    /// <summary>Logs out and comes back as the same hero.</summary>
    public void LogInAgain()
    {
        Super.BackToLogin();
        LogIn();
        WaitForRoleSelector().EnterGameBtn.Press();
        WaitUntilInWorld();
    }

    private void CreateHero(int occupation)
    {
        var creator = WaitForPanel<RoleCreator>();
        var looks = 0;
        StepUntil(() =>
        {
            // While the heroes turn, nobody can be chosen.
            if (creator.mCurOcc != occupation && looks++ % 100 == 0) creator.mOccButtons[occupation].Button.Press();
            return creator.mCurOcc == occupation && creator.CreateRoleBtn.IsActiveAndEnabled;
        });
        creator.CreateRoleBtn.Press();
        WaitUntilInWorld();
    }

    /// <summary>A life goes on as it was when <see cref="Save"/> wrote it down, with other luck.</summary>
    public StoryBot(string saved, int seed) : this(seed, saved, [])
    {
        Super.ShowUserLogin();
        LogIn();
        WaitForRoleSelector().EnterGameBtn.Press();
        WaitUntilInWorld();
    }

    /// <summary>Nobody plays yet, in a realm where others are at home. Whoever leads him sees to all that follows, and how long a frame lasts.</summary>
    public StoryBot(string saved, params string[] masters) : this(DefaultSeed, saved, masters)
    {
    }

    private StoryBot(int seed, string? saved, string[] masters, string account = Account, (int Port, FakeTimeProvider Time)? host = null)
    {
        (_seed, _account, _time) = (seed, account, host?.Time ?? CreateClock());
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        MyDateTime.TickCount = () => _time.GetUtcNow().Ticks / TimeSpan.TicksPerMillisecond;
        StartGame();
        // The engine's lines come here, too. The start shuts this log.
        OBDebug.EngineLog = OnLogLine;
        OBDebug.IsOpenDebug = true;
        _gameMasters = masters;
        if (saved != null) File.Copy(saved, DatabaseFile);
        _isHost = host == null;
        if (_isHost) StartRealm(0);
        Global.RootParams["serverip"] = "127.0.0.1";
        Global.RootParams["loginport"] = Global.RootParams["gameport"] = $"{host?.Port ?? Realm!.Address.Port}";
    }

    private void LogIn()
    {
        var login = WaitForPanel<UserLogin>();
        (login.UserName.Text, login.UserPassword.Text) = (_account, "secret");
        login.LoginBtn.Press();
    }

    private RoleSelector WaitForRoleSelector()
    {
        var selector = WaitForPanel<RoleSelector>();
        StepUntil(() => selector.EnterGameBtn.IsActiveAndEnabled);
        return selector;
    }

    private void WaitUntilInWorld()
    {
        StepUntil(static () => Global.Data.PlayGame && !IsLoading);
        ListenToConnection();
        Seconds = 0;
        _lastProgress = 0;
        _nextLook = 0;
        _readUntil = 0;
        _nextQuestCheck = 0;
        _calmUntil = 0;
    }

    /// <summary>Where others may come in.</summary>
    [AllowNull]
    public Realm Realm { get => field ?? throw new InvalidOperationException("the realm is somebody else's"); private set; }

    /// <summary>What the log holds beside plain news.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>How long he has played.</summary>
    public double Seconds { get; private set; }

    /// <summary>When he reached each level, in seconds.</summary>
    public Dictionary<int, double> LevelAt { get; } = [];

    public int Defeats { get; private set; }

    /// <summary>He leaves the ground where a boss is about to strike. For all others the automatic fight suffices.</summary>
    public bool DodgesBosses { get; set; } = true;

    /// <summary>How he does so.</summary>
    public DodgeInput Dodging { get; } = new();

    /// <summary>Seconds that the line takes there and back. All of it lies on the way back, for the hero cannot tell.</summary>
    public double Latency
    {
        get;
        set
        {
            field = value;
            if (_listeners != null)
                return;
            // The game hears everything from here.
            _listeners = (SocketConnectEventHandler)ListenersField.GetValue(GameInstance.Game)!;
            ListenersField.SetValue(GameInstance.Game, (SocketConnectEventHandler)((_, news) =>
            {
                if (news.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _answered.Release();
                lock (_delayedPackets) _delayedPackets.Enqueue((Seconds + Latency, news));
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
    public void Play(double seconds, Func<bool>? isEnough = null)
    {
        for (var end = Seconds + seconds; Seconds < end && isEnough?.Invoke() != true;)
        {
            Step();
            DodgeBoss();
            if (Seconds < _nextLook)
                continue;
            _nextLook = Seconds + LookInterval;
            LevelAt.TryAdd(Role.Level, Seconds);
            if (Global.Data.PlayGame && !IsLoading) Act();
            CheckProgress();
        }
    }

    /// <summary>Says a line that the realm takes for an order, if he is a master.</summary>
    public static void SendGmCommand(string line) => GameInstance.Game.SpriteSendChat(1, "", "", line, "", 0, 0);

    /// <summary>Orders a level, which only a master can. He wears the best that it allows, learns what there is, and has plenty to drink.</summary>
    public void GrowToLevel(int occupation, int level)
    {
        const int potion = 1005, bottles = 40, wealth = 5000;
        const double dressing = 120;
        var name = Role.RoleName;
        SendGmCommand($"-setlev {name} {level}");
        SendGmCommand($"-addmoney {name} {wealth}");
        SendGmCommand($"-additem {name} {potion} {bottles}");
        foreach (var pieces in ConfigGoods.GoodsXmlNodeDict.Values.Where(row => row.ToLevel <= level
            && (row.ToOccupation == -1 || row.ToOccupation == occupation) && GoodsKind.PlaceOf(row) != null).GroupBy(GoodsKind.PlaceOf))
            SendGmCommand($"-additem {name} {pieces.MaxBy(static row => row.ToLevel)!.ID} 1");
        for (var end = Seconds + 1; Seconds < end;) Step();
        Play(dressing, static () => !GoodsKind.In(GoodsKind.Carried).Any(RedDots.IsBetter));
    }

    /// <summary>Has himself carried to another land, which only a master can.</summary>
    public void TeleportTo(int land)
    {
        SendGmCommand($"-moveto {land} 4000 4000");
        PlayUntil(() => IsInWorld && Global.Data.GameScene!.MapCode == land, $"land {land}");
    }

    /// <summary>Each life begins at the same hour.</summary>
    public static FakeTimeProvider CreateClock() => new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));

    /// <summary>Writes this life down, as it was some seconds ago at most.</summary>
    public void Save(string path) => WorldFile.Copy(DatabaseFile, path);

    /// <summary>The servers fall and forget all that they have not written down; after some seconds they are there again.</summary>
    public void CrashRealm(double pause)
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
    public void PlayUntil(Func<bool> isDone, string what)
    {
        for (var end = Seconds + StuckTimeout; !isDone(); Step())
            if (Seconds > end) throw new TimeoutException($"in vain he waits: {what}, {this}");
    }

    /// <summary>The clock of game and realm goes on, and nothing else.</summary>
    public void AdvanceClock(double seconds) => _time.Advance(TimeSpan.FromSeconds(seconds));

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
        if (_listeners != null) ListenersField.SetValue(GameInstance.Game, _listeners);
        Dodging.ReleaseKeys();
        Super.BackToLogin();
        GameHost.End();
        (OBDebug.EngineLog, OBDebug.IsOpenDebug) = _savedLog;
        if (_isHost) Realm.Dispose();
        MyDateTime.TickCount = _clock;
        (Device.PersistentDataPath, SettingsStore.FilePath) = (_savedDataPath, _savedSettingsPath);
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
            GameMasters = _gameMasters
        });

    private void Act()
    {
        var panels = UIManager.Instance;
        if (panels.TryGetUI<RevivePart>(out var defeat))
        {
            Defeats++;
            defeat.GateBtn.Press();
        }
        else if (panels.TryGetUI<DungeonResultPart>(out var result)) result.DoneBtn.Press();
        else if (panels.TryGetUI<ShopPart>(out var shop)) Trade(shop);
        else if (NeedsBagSpace && panels.AllPanels.OfType<NpcWindow>().Any(static window => window.Villager.ID == Apothecary))
            panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else if (!NeedsBagSpace && panels.TryGetUI<NPCDoingTaskPart>(out var page)) AnswerNpc(page);
        else if (panels.TryGetUI<NPCDialogPart>(out var talk) && QuestLog.Of(talk.Villager.ID).FirstOrDefault() is { } quest)
            panels.OpenUI(UIDefine.eNPCDoingTaskPart, talk.Villager.ID, quest.Row.ID);
        else if (talk is { Villager.ID: Apothecary } && NeedsPotions) panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else
        {
            NpcDialog.End();
            EquipUpgrade();
            LearnSkill();
            ContinueStory();
        }
    }

    private void DodgeBoss()
    {
        if (Dodging.IsWalking || DodgesBosses && IsFightingBoss) Dodging.Update(Seconds, Global.Data.GameScene?.SelectedSprite?.Coordinate);
        if (Dodging.IsWalking || DodgesBosses && IsFightingBoss && Dodging.HasWarning) _calmUntil = Seconds + DodgeCooldown;
    }

    private static bool IsFightingBoss => Global.Data.GameScene?.SelectedSprite is { IsEliteOrBoss: true };

    private void AnswerNpc(NPCDoingTaskPart page)
    {
        var words = page.Sheet.Title.text + page.Sheet.Words.text;
        if (words != _dialogText) (_dialogText, _readUntil) = (words, Seconds + ReadingTime);
        else if (Seconds >= _readUntil) page.AnswerBtn.Press();
    }

    /// <summary>Follows the first quest of the list; while there is none, he fights.</summary>
    private void ContinueStory()
    {
        if (Seconds < _calmUntil)
            return;
        var scene = Global.Data.GameScene!;
        var quest = QuestLog.Shown().FirstOrDefault(static quest => quest.IsOpen);
        if (quest == null && IsOutOfHealing)
        {
            if (Global.Data.AutoRoadItemsList == null) GoToApothecary(scene);
            return;
        }
        var isAstray = Global.IsAutoFighting() && scene.AutoFightTargetMonsterID < 0 && quest != null && Seconds > _nextQuestCheck;
        if (!isAstray && (Global.IsAutoFighting() || Global.Data.AutoRoadItemsList != null || scene.Leader is not { Action: GActions.Stand }))
            return;
        _nextQuestCheck = Seconds + QuestCheckInterval;
        if (NeedsPotions || NeedsBagSpace) GoToApothecary(scene);
        else if (quest != null) QuestLog.Follow(quest);
        else if (Role.MapCode == Town && ConfigSettings.VerfyEnterMap(Beach, false))
        {
            scene.AutoFindRoad(Beach, Global.GetMonsterPointByID(Beach, LakeCrab, default), new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, LakeCrab));
        }
        else scene.StartAutoFight(-1, true);
    }

    private static void GoToApothecary(GScene scene)
    {
        scene.AutoFight.StopRunning(0, true);
        scene.AutoFindRoad(Town, Global.GetNPCPointByID(Town, Apothecary), ArrivalAction.TalkTo(Apothecary));
    }

    private static void EquipUpgrade()
    {
        if (GoodsKind.In(GoodsKind.Carried).FirstOrDefault(RedDots.IsBetter) is { } item) GoodsKind.Do(item, ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!);
    }

    private static void LearnSkill()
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
        else if (NeedsPotions) shop.Buy(Potion!, PotionsPerPurchase);
        else
        {
            NpcDialog.End();
            UIManager.Close(UIDefine.eBackPack);
        }
    }

    /// <summary>The next reward may not fit, and he has something to sell.</summary>
    private static bool NeedsBagSpace => Global.GetBaoGuoSpaceCount() < MaxRewardItems && GearScore.Spare().Count > 0;

    /// <summary>The strongest life potion that he may drink and can pay.</summary>
    private static NewMallVO? Potion => ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(ConfigNPCs.GetNPCVOByID(Apothecary)!.SaleID))
        .LastOrDefault(static offer => HealingOf(Global.SafeConvertToInt32(offer.GoodsID.Split(',')[0])) > 0 && Role.Money1 >= PotionsPerPurchase * offer.Price);

    /// <summary>Somebody careful carries three lives in bottles.</summary>
    private static bool NeedsPotions => Potion != null && PotionHealing < 3 * Role.MaxLifeV;

    /// <summary>He is hurt and what he can drink is not enough: time to leave, even without a coin.</summary>
    private static bool IsOutOfHealing => Role.MapCode != Town && Role.LifeV + PotionHealing < Role.MaxLifeV / 2;

    /// <summary>The life that his potions hold.</summary>
    private static int PotionHealing => Role.GoodsDataList!.Sum(static item => HealingOf(item.GoodsID) * item.GCount);

    private static int HealingOf(int goods) => ConfigGoods.GetGoodsXmlNodeByID(goods) is { Categoriy: 100 } row && row.ToLevel <= Role.Level
        ? Global.SafeConvertToInt32(row.ExecMagic.Split('(', ')')[1]) : 0;

    private void CheckProgress()
    {
        var quests = string.Join(',', Role.TaskDataList?.Select(static task => $"{task.DoingTaskID}:{task.DoingTaskVal1}:{task.DoingTaskVal2}") ?? []);
        var news = $"{Role.Level} {Role.Experience} {Role.Money1} {Role.MapCode} {Quest} {quests} {Global.Data.GameScene?.SelectedSprite?.VLife}";
        if (news != _lastState) (_lastState, _lastProgress) = (news, Seconds);
        else if (Seconds - _lastProgress > StuckTimeout) throw new TimeoutException($"stuck after {Seconds / 60:0} minutes: {this}");
    }

    private T WaitForPanel<T>() where T : class
    {
        T? panel = null;
        StepUntil(() => UIManager.Instance.TryGetUI(out panel));
        Step();
        return panel!;
    }

    private void StepUntil(Func<bool> isThere)
    {
        for (var tries = 0; !isThere(); tries++)
        {
            if (tries > 5000) throw new TimeoutException($"the world does not open: {string.Join('\n', Problems)}");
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
        AdvanceClock(seconds);
        RunFrame(seconds, frame);
    }

    /// <summary>Files and connections come from other threads, which know no other clock than the real one. Nothing comes while there is no connection.</summary>
    public bool IsWaiting => IsLoading || LoginFlow.LoginServer != null
        || _connection == GameInstance.Game && GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY && Global.Data is not { PlayGame: true, WaitingForMapChange: false };

    /// <summary>The frame after a time that has passed.</summary>
    /// <param name="hears">Also what the realm has to say to it. Whoever shows many frames in a tenth of a second, as long as the realm's step takes, need
    /// not ask for each.</param>
    public void RunFrame(double seconds, Action<double>? frame = null, bool hears = true)
    {
        var isWaiting = IsWaiting;
        if (isWaiting) Thread.Sleep(1);
        DeliverPackets();
        (frame ?? GameLoop.Step)(seconds);
        Input.BeginFrame();
        Seconds += seconds;
        if (hears && Global.Data.PlayGame && !Global.Data.WaitingForMapChange && !isWaiting) WaitForAnswers();
    }

    private void DeliverPackets()
    {
        lock (_delayedPackets)
            while (_delayedPackets.TryPeek(out var next) && next.Due <= Seconds) _listeners!(this, _delayedPackets.Dequeue().News);
    }

    /// <summary>Whatever the realm has to say to this frame comes before its answer to a question, so neither is ever ahead, however busy the
    /// machine is. Only a connection that ends leaves it open.</summary>
    private void WaitForAnswers()
    {
        ListenToConnection();
        GameInstance.Game.TimeSynchronizationByClient();
        for (var begin = Stopwatch.StartNew(); !_answered.Wait(AnswerPollTime) && GameInstance.Game.ConnectedState;)
            if (begin.Elapsed > MaxServerDelay) throw new TimeoutException($"the realm does not answer: {this}");
    }

    /// <summary>Each login has a line of its own.</summary>
    private void ListenToConnection()
    {
        if (_connection != GameInstance.Game) (_connection = GameInstance.Game).SocketCommand += OnPacket;
    }

    private void OnPacket(object? sender, SVSocketConnectEventArgs e)
    {
        if (e.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT)
        {
            if (_listeners == null) _answered.Release();
        }
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { } mark) Dodging.AddCircle(mark, Seconds);
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_DELDECO) Dodging.RemoveCircle(Global.SafeConvertToInt32(e.SVFields![0]));
    }

    private void OnLogLine(string message, string stack, LogType type)
    {
        if (type != LogType.Log) Problems.Add($"after {Seconds / 60:0} minutes: {message}\n{stack}");
        OBDebug.ReceiveEngineLog(message, stack, type);
    }
}
