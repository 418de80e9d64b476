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

/// <summary>An automatic player that follows the story without a window: it talks, fights, equips better items, learns skills and buys
/// potions. Client and server share a simulated clock that runs as fast as the machine can.</summary>
public sealed class StoryBot : IDisposable
{
    public const string Account = "newcomer";

    /// <summary>Length of a frame in seconds of game time: normally, and while the game waits for files or connections. All times in this
    /// class are in seconds.</summary>
    public const double FrameTime = 1 / 20.0, WaitingTime = 0.001;

    private const double LookInterval = 0.5, ReadingTime = 8, StuckTimeout = 60;

    /// <summary>While all monsters of the quest are dead, the bot fights others. It looks for the quest again in this interval.</summary>
    private const double QuestCheckInterval = 15;

    private const int Town = 1, Apothecary = 204, PotionsPerPurchase = 3, MaxRewardItems = 5;

    /// <summary>Map and monster for fighting when there is no quest left.</summary>
    private const int Beach = 6, LakeCrab = 123;

    /// <summary>Seconds after dodging in which the bot gives no orders.</summary>
    private const double DodgeCooldown = 1.5;

    /// <summary>Seed for everything random. `SEED=2 ./bench life` gives other results.</summary>
    private static readonly int DefaultSeed = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var seed) ? seed : 20260501;

    private static readonly TimeSpan MaxServerDelay = TimeSpan.FromSeconds(20), AnswerPollTime = TimeSpan.FromSeconds(0.02);

    private static readonly FieldInfo ListenersField = typeof(TCPGame).GetField(nameof(TCPGame.SocketCommand),
        BindingFlags.Instance | BindingFlags.NonPublic)!;

    private readonly FakeTimeProvider _time;
    private readonly Func<long> _clock = MyDateTime.TickCount;
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName, _savedDataPath = Device.PersistentDataPath,
        _savedSettingsPath = SettingsStore.FilePath;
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

    /// <summary>Starts the game with its scripts, without logging in.</summary>
    public static void StartGame()
    {
        World.Clear(survivorsToo: true);
        Screen.SetWindowSize(1280, 720);
        // Otherwise a character who stands where the previous test left the pointer would be hovered, and hide the names beside his own.
        Input.FeedPointer(default);
        GameHost.Start("en");
        HotfixManager.Instance.Initialize();
        HotfixManager.Instance.GemApp!.InitApp(typeof(Hotfix.Main.MainGame).Assembly);
        HotfixManager.Instance.InitHotfixUI();
    }

    /// <summary>Creates a character of a class on a new server and enters the world.</summary>
    /// <param name="masters">Accounts that may use GM commands.</param>
    public StoryBot(int occupation, params string[] masters) : this(occupation, DefaultSeed, masters)
    {
    }

    /// <summary>Creates a character of a class on a new server that uses this random seed, and enters the world.</summary>
    public StoryBot(int occupation, int seed, params string[] masters) : this(seed, null, masters) =>
        Enter(MakeHero(Realm!.Address, Account, occupation));

    /// <summary>Creates a character on a running server, whose clock the caller advances.</summary>
    public StoryBot(int occupation, string account, int port, FakeTimeProvider time) : this(DefaultSeed, null, [], account, (port, time)) =>
        Enter(MakeHero(new(IPAddress.Loopback, port), account, occupation));

    /// <summary>Account and character for logging in.</summary>
    internal sealed record Hero(string Owner, string Account, string Token, int ID, string Name);

    /// <summary>Creates an account with a character through the server's protocol, without the game. By default the character is named
    /// after the account.</summary>
    internal static Hero MakeHero(IPEndPoint realm, string account, int occupation, string? name = null)
    {
        using var player = new TestPlayer(realm);
        player.LogIn(account, "secret");
        player.JoinGameServer();
        player.ListRoles();
        var hero = player.CreateRole(name
            ?? char.ToUpperInvariant(account[0]) + account[1..Math.Min(account.Length, RoleNames.MaxLength)], occupation: occupation);
        player.LogOut();
        return new(player.UserID, account, player.UserToken, hero.RoleID, hero.Rolename!);
    }

    /// <summary>Enters the world directly, without the login screens, which take longer than most tests.</summary>
    internal void Enter(Hero hero)
    {
        Global.ClearStaticData();
        GameInstance.Game.CurrentSession = new()
        {
            UserID = hero.Owner,
            UserName = hero.Account,
            UserToken = hero.Token,
            RoleID = hero.ID,
            RoleName = hero.Name
        };
        Super.OnExitLoginState();
        Super.roleManager!.DirectLogin = true;
        WaitUntilInWorld();
    }

    /// <summary>Logs out, and creates and plays another character.</summary>
    public void StartNewHero(int occupation)
    {
        Super.BackToLogin();
        LogIn();
        WaitForRoleSelector().CreateRoleBtn_MouseLeftButtonUp();
        CreateHero(occupation);
    }

    /// <summary>Logs out and back in with the same character.</summary>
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
            // The character models rotate for a while, in which no class can be selected.
            if (creator.mCurOcc != occupation && looks++ % 100 == 0) creator.mOccButtons[occupation].Button.Press();
            return creator.mCurOcc == occupation && creator.CreateRoleBtn.IsActiveAndEnabled;
        });
        creator.CreateRoleBtn.Press();
        WaitUntilInWorld();
    }

    /// <summary>Continues with the characters written by <see cref="Save"/>, with another random seed.</summary>
    public StoryBot(string saved, int seed) : this(seed, saved, [])
    {
        Super.ShowUserLogin();
        LogIn();
        WaitForRoleSelector().EnterGameBtn.Press();
        WaitUntilInWorld();
    }

    /// <summary>Starts a server with saved characters, without logging in. The caller logs in and chooses the length of each
    /// frame.</summary>
    public StoryBot(string saved, params string[] masters) : this(DefaultSeed, saved, masters)
    {
    }

    private StoryBot(int seed, string? saved, string[] masters, string account = Account, (int Port, FakeTimeProvider Time)? host = null)
    {
        (_seed, _account, _time) = (seed, account, host?.Time ?? CreateClock());
        (Device.PersistentDataPath, SettingsStore.FilePath) = (Path.Combine(_folder, "files"), Path.Combine(_folder, "settings.json"));
        MyDateTime.TickCount = () => _time.GetUtcNow().Ticks / TimeSpan.TicksPerMillisecond;
        StartGame();
        // The log goes to this instance. StartGame has switched it off.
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

    /// <summary>The bot's server. Throws if it uses another one.</summary>
    [AllowNull]
    public Realm Realm { get => field ?? throw new InvalidOperationException("the bot did not start this server"); private set; }

    /// <summary>Log entries other than plain information, with the time.</summary>
    public List<string> Problems { get; } = [];

    /// <summary>Game time played, in seconds.</summary>
    public double Seconds { get; private set; }

    /// <summary>Game time at which each level was reached, in seconds.</summary>
    public Dictionary<int, double> LevelAt { get; } = [];

    public int Defeats { get; private set; }

    /// <summary>Whether the bot dodges special attacks of elites and bosses. For other monsters the auto-fight is enough.</summary>
    public bool DodgesBosses { get; set; } = true;

    /// <summary>Holds the movement keys while dodging.</summary>
    public DodgeInput Dodging { get; } = new();

    /// <summary>Round-trip time of the connection, in seconds. The whole delay is added to packets from the server, which makes no
    /// difference to the client.</summary>
    public double Latency
    {
        get;
        set
        {
            field = value;
            if (_listeners != null)
                return;
            // All packets for the game pass through this event.
            _listeners = (SocketConnectEventHandler)ListenersField.GetValue(GameInstance.Game)!;
            ListenersField.SetValue(GameInstance.Game, (SocketConnectEventHandler)((_, news) =>
            {
                if (news.CmdID == (int)TCPGameServerCmds.CMD_SYNC_TIME_BY_CLIENT) _answered.Release();
                lock (_delayedPackets) _delayedPackets.Enqueue((Seconds + Latency, news));
            }));
        }
    }

    /// <summary>ID of the last finished quest of the main story.</summary>
    public int Quest => Role.CompletedMainTaskID;

    private static RoleData Role => Global.Data.roleData!;

    /// <summary>Whether the character is on a map, nothing is loading, and the server is connected.</summary>
    public static bool IsInWorld =>
        Global.Data is { PlayGame: true, WaitingForMapChange: false } && !IsLoading && !UIManager.Instance.UIIsOpen(UIDefine.eReconnection);

    private static bool IsLoading => UIManager.Instance.UIIsOpen(UIDefine.eLoadingMap);

    /// <summary>Plays for a time in seconds of the game, or until `isEnough` returns true.</summary>
    /// <exception cref="TimeoutException">Nothing has changed for a minute of the game: no quest, experience, money, map or
    /// enemy.</exception>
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

    /// <summary>Sends a GM command in the chat. It only works for game masters.</summary>
    public static void SendGmCommand(string line) => GameInstance.Game.SpriteSendChat(1, "", "", line, "", 0, 0);

    /// <summary>Raises the character to a level by GM commands, gives it the best equipment for that level and potions, and learns all
    /// skills.</summary>
    public void GrowToLevel(int occupation, int level)
    {
        const int potion = 1005, bottles = 40, wealth = 5000;
        const double dressing = 120;
        var name = Role.RoleName;
        SendGmCommand($"-setlev {name} {level}");
        SendGmCommand($"-addmoney {name} {wealth}");
        SendGmCommand($"-additem {name} {potion} {bottles}");
        var gear = ConfigGoods.GoodsXmlNodeDict.Values.Where(row => row.ToLevel <= level
            && (row.ToOccupation == -1 || row.ToOccupation == occupation) && GoodsInfo.EquipSlotOf(row) != null);
        foreach (var pieces in gear.GroupBy(GoodsInfo.EquipSlotOf))
            SendGmCommand($"-additem {name} {pieces.MaxBy(static row => row.ToLevel)!.ID} 1");
        for (var end = Seconds + 1; Seconds < end;) Step();
        Play(dressing, static () => !GoodsInfo.SlotsOf(GoodsInfo.InBag).Any(RedDots.IsUpgrade));
    }

    /// <summary>Moves the character to another map by a GM command.</summary>
    public void TeleportTo(int map)
    {
        SendGmCommand($"-moveto {map} 4000 4000");
        PlayUntil(() => IsInWorld && Global.Data.GameScene!.MapCode == map, $"map {map}");
    }

    /// <summary>A clock that always starts at the same time.</summary>
    public static FakeTimeProvider CreateClock() => new(new DateTimeOffset(2026, 5, 1, 12, 0, 0, TimeSpan.Zero));

    /// <summary>Copies the file with the saved characters. It may be some seconds old.</summary>
    public void Save(string path) => WorldFile.Copy(DatabaseFile, path);

    /// <summary>Simulates a crash of the server: it loses everything that was not saved, and restarts after a pause in seconds.</summary>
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

    /// <summary>Runs frames until a condition is true.</summary>
    /// <exception cref="TimeoutException">It was not true within a minute of the game.</exception>
    public void PlayUntil(Func<bool> isDone, string what)
    {
        for (var end = Seconds + StuckTimeout; !isDone(); Step())
        {
            if (Seconds > end) throw new TimeoutException($"waited too long for {what}: {this}");
            // Files are loaded in real time, so the game must not run far ahead.
            if (LoadTask.RunningCount > 0) Thread.Sleep(5);
        }
    }

    /// <summary>Advances the clock of client and server without running a frame.</summary>
    public void AdvanceClock(double seconds) => _time.Advance(TimeSpan.FromSeconds(seconds));

    /// <summary>Describes the state of the character in one line, for messages.</summary>
    public override string ToString()
    {
        var scene = Global.Data.GameScene;
        var quest = QuestLog.CurrentQuests().FirstOrDefault();
        var carried = Role.GoodsDataList!.Count(static item => item is { Using: 0, Site: GoodsInfo.InBag });
        var panels = UIManager.Instance.AllPanels.Select(static panel => panel.GetPanelId());
        return $"level {Role.Level}, quest {quest?.Row.ID} {quest?.StepText}, map {Role.MapCode} at {scene?.Leader?.Coordinate}, "
            + $"health {Role.LifeV} of {Role.MaxLifeV}, {scene?.Leader?.Action}{(Global.IsAutoFighting() ? ", auto-fight" : "")}"
            + $"{(Global.Data.AutoRoadItemsList != null ? ", auto-walk" : "")}, target {scene?.SelectedSprite?.VSName ?? "none"}, "
            + $"{Role.Money1} coins, {carried} of {Role.BagNum} slots, {Defeats} defeats, windows {string.Join(' ', panels)}";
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

    /// <summary>Starts a server in place of one that has ended.</summary>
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
            defeat.ReviveAtGateBtn.Press();
        }
        else if (panels.TryGetUI<DungeonResultPart>(out var result)) result.DoneBtn.Press();
        else if (panels.TryGetUI<ShopPart>(out var shop)) Trade(shop);
        else if (NeedsBagSpace && panels.AllPanels.OfType<NpcWindow>().Any(static window => window.Npc.ID == Apothecary))
            panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else if (!NeedsBagSpace && panels.TryGetUI<NPCDoingTaskPart>(out var page)) AnswerNpc(page);
        else if (panels.TryGetUI<NPCDialogPart>(out var talk) && QuestLog.QuestsAt(talk.Npc.ID).FirstOrDefault() is { } quest)
            panels.OpenUI(UIDefine.eNPCDoingTaskPart, talk.Npc.ID, quest.Row.ID);
        else if (talk is { Npc.ID: Apothecary } && NeedsPotions) panels.OpenUI(UIDefine.eNPCSalePart, Apothecary);
        else
        {
            NpcDialog.Close();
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
        var words = page.Details.Title.text + page.Details.Story.text;
        if (words != _dialogText) (_dialogText, _readUntil) = (words, Seconds + ReadingTime);
        else if (Seconds >= _readUntil) page.AnswerBtn.Press();
    }

    /// <summary>Follows the first open quest. Without one, starts the auto-fight.</summary>
    private void ContinueStory()
    {
        if (Seconds < _calmUntil)
            return;
        var scene = Global.Data.GameScene!;
        var quest = QuestLog.CurrentQuests().FirstOrDefault(static quest => quest.IsUnlocked);
        if (quest == null && IsOutOfHealing)
        {
            if (Global.Data.AutoRoadItemsList == null) GoToApothecary(scene);
            return;
        }
        var isAstray = Global.IsAutoFighting() && scene.AutoFightTargetMonsterID < 0 && quest != null && Seconds > _nextQuestCheck;
        if (!isAstray && (Global.IsAutoFighting() || Global.Data.AutoRoadItemsList != null
            || scene.Leader is not { Action: GActions.Stand }))
            return;
        _nextQuestCheck = Seconds + QuestCheckInterval;
        if (NeedsPotions || NeedsBagSpace) GoToApothecary(scene);
        // Against a boss or elite the quest starts no auto-fight.
        else if (FindQuestBoss(scene) is { } boss) scene.StartAutoFight(boss.ExtensionID, true);
        else if (quest != null) QuestLog.Follow(quest);
        else if (Role.MapCode == Town && ConfigSettings.VerfyEnterMap(Beach, false))
        {
            scene.AutoFindRoad(Beach, Global.GetMonsterPointByID(Beach, LakeCrab, default),
                new ArrivalAction(ExtActionTypes.EXTACTION_KILLMONSTER, LakeCrab));
        }
        else scene.StartAutoFight(-1, true);
    }

    /// <summary>Returns the boss or elite to which a quest has led the hero, or null.</summary>
    private static GSprite? FindQuestBoss(GScene scene) =>
        scene.Targets.QuestTarget is { IsEliteOrBoss: true } boss && Global.IsQuestTarget(boss.ExtensionID)
            && Global.InCircle(boss.Coordinate, scene.Leader!.Coordinate, 1000) ? boss : null;

    private static void GoToApothecary(GScene scene)
    {
        scene.AutoFight.StopRunning(0, true);
        scene.AutoFindRoad(Town, Global.GetNPCPointByID(Town, Apothecary), ArrivalAction.TalkTo(Apothecary));
    }

    private static void EquipUpgrade()
    {
        if (GoodsInfo.SlotsOf(GoodsInfo.InBag).FirstOrDefault(RedDots.IsUpgrade) is { } item)
            GoodsInfo.UseOrEquip(item, ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)!);
    }

    private static void LearnSkill()
    {
        foreach (var type in ClassSkills.Types())
            if (ClassSkills.NextLevelOf(type) is { } lesson && Role.Level >= lesson.NeedRoleLevel && Role.Money1 >= lesson.NeedJinBi)
            {
                ClassSkills.Learn(lesson);
                return;
            }
    }

    /// <summary>Sells equipment that is not needed, and buys potions.</summary>
    private static void Trade(ShopPart shop)
    {
        if (GearScore.FindOldGear() is { Count: > 0 } spare) spare.ForEach(item => shop.Sell(item, item.GCount));
        else if (NeedsPotions) shop.Buy(Potion!, PotionsPerPurchase);
        else
        {
            NpcDialog.Close();
            UIManager.Close(UIDefine.eBackPack);
        }
    }

    /// <summary>Whether the bag may be too full for the next reward, and there is something to sell.</summary>
    private static bool NeedsBagSpace => Global.GetBaoGuoSpaceCount() < MaxRewardItems && GearScore.FindOldGear().Count > 0;

    /// <summary>The strongest healing potion that the character can use and afford, or null.</summary>
    private static NewMallVO? Potion => ConfigNewMall.Instance.Get(Global.SafeConvertToInt32(ConfigNPCs.GetNPCVOByID(Apothecary)!.SaleID))
        .LastOrDefault(static offer => HealingOf(Global.SafeConvertToInt32(offer.GoodsID.Split(',')[0])) > 0
            && Role.Money1 >= PotionsPerPurchase * offer.Price);

    /// <summary>Whether the potions heal less than three times the maximum health, and the character can afford more.</summary>
    private static bool NeedsPotions => Potion != null && PotionHealing < 3 * Role.MaxLifeV;

    /// <summary>Whether health and potions together are less than half of the maximum health, outside the town. Without an open quest the
    /// bot then returns to the town, even without money.</summary>
    private static bool IsOutOfHealing => Role.MapCode != Town && Role.LifeV + PotionHealing < Role.MaxLifeV / 2;

    /// <summary>Health restored by all potions in the bag.</summary>
    private static int PotionHealing => Role.GoodsDataList!.Sum(static item => HealingOf(item.GoodsID) * item.GCount);

    private static int HealingOf(int goods) => ConfigGoods.GetGoodsXmlNodeByID(goods) is { Categoriy: 100 } row && row.ToLevel <= Role.Level
        ? Global.SafeConvertToInt32(row.ExecMagic.Split('(', ')')[1])
        : 0;

    private void CheckProgress()
    {
        var quests = string.Join(',', Role.TaskDataList?
            .Select(static task => $"{task.DoingTaskID}:{task.DoingTaskVal1}:{task.DoingTaskVal2}") ?? []);
        var targetHealth = Global.Data.GameScene?.SelectedSprite?.VLife;
        var state = $"{Role.Level} {Role.Experience} {Role.Money1} {Role.MapCode} {Quest} {quests} {targetHealth}";
        if (state != _lastState) (_lastState, _lastProgress) = (state, Seconds);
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
            if (tries > 5000) throw new TimeoutException($"the game does not start: {string.Join('\n', Problems)}");
            // Saving accounts waits for the real disk, so the game clock must not run far ahead of it.
            Thread.Sleep(tries < 200 ? 1 : 16);
            Step();
        }
    }

    /// <summary>The clock of client and server, for other clients.</summary>
    public FakeTimeProvider Time => _time;

    /// <summary>Runs one frame.</summary>
    /// <param name="frame">Runs the frame instead of <see cref="GameLoop.Step"/>, for measurements.</param>
    public void Step(double frameTime = FrameTime, Action<double>? frame = null)
    {
        var seconds = IsWaiting ? WaitingTime : frameTime;
        AdvanceClock(seconds);
        RunFrame(seconds, frame);
    }

    /// <summary>Whether the game waits for files or a connection. These need real time, so the simulated clock runs slowly
    /// meanwhile.</summary>
    public bool IsWaiting => IsLoading || LoginFlow.LoginServer != null
        || _connection == GameInstance.Game && GameInstance.Game.GameState != TCPGame.GameStates.CLIENT_READY
        && Global.Data is not { PlayGame: true, WaitingForMapChange: false };

    /// <summary>Runs a frame for time that has already been added to the clock.</summary>
    /// <param name="waitsForServer">Whether to wait for the server's packets. Once per server step of 0.1 s is enough.</param>
    public void RunFrame(double seconds, Action<double>? frame = null, bool waitsForServer = true)
    {
        var isWaiting = IsWaiting;
        if (isWaiting) Thread.Sleep(1);
        DeliverPackets();
        (frame ?? GameLoop.Step)(seconds);
        Input.BeginFrame();
        Seconds += seconds;
        if (waitsForServer && Global.Data.PlayGame && !Global.Data.WaitingForMapChange && !isWaiting) WaitForAnswers();
    }

    private void DeliverPackets()
    {
        lock (_delayedPackets)
            while (_delayedPackets.TryPeek(out var next) && next.Due <= Seconds) _listeners!(this, _delayedPackets.Dequeue().News);
    }

    /// <summary>Waits for all packets that the server sends for this frame, so that client and server stay in step on a busy machine. It
    /// does so by sending a request: the answer comes after all earlier packets. Returns if the connection ends.</summary>
    private void WaitForAnswers()
    {
        ListenToConnection();
        GameInstance.Game.TimeSynchronizationByClient();
        for (var begin = Stopwatch.StartNew(); !_answered.Wait(AnswerPollTime) && GameInstance.Game.ConnectedState;)
            if (begin.Elapsed > MaxServerDelay) throw new TimeoutException($"the server does not answer: {this}");
    }

    /// <summary>Listens to the current connection. Each login creates a new one.</summary>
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
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_NEWDECO && e.GetObject<DecorationData>() is { } mark)
            Dodging.AddCircle(mark, Seconds);
        else if (e.CmdID == (int)TCPGameServerCmds.CMD_SPR_DELDECO) Dodging.RemoveCircle(Global.SafeConvertToInt32(e.SVFields![0]));
    }

    private void OnLogLine(string message, string stack, LogType type)
    {
        if (type != LogType.Log) Problems.Add($"after {Seconds / 60:0} minutes: {message}\n{stack}");
        OBDebug.ReceiveEngineLog(message, stack, type);
    }
}
