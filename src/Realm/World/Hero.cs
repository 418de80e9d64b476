using System.Globalization;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A role that somebody plays now.</summary>
internal sealed class Hero : ClientControlledActor
{
    /// <summary>What heroes do without a fight, as the clients number it.</summary>
    private const int Standing = 0, Sitting = 37, Lying = 38, Gathering = 42;

    /// <summary>In place of a cell.</summary>
    private const int Nowhere = -1;

    /// <summary>From how near one speaks to a villager.</summary>
    private const int Earshot = 500;

    private static readonly TimeSpan MostLate = TimeSpan.FromSeconds(2);

    private readonly GameData _atlas;

    /// <summary>What the icons were told last.</summary>
    private bool? _news;
    private readonly Role _role;
    private TimeSpan _readyForAny;
    private CombatStats _strength;

    public Hero(ClientSession visitor, Role role, MapInstance ground, Position place, GameData atlas, TimeSpan now) : base(role.Data.RoleID, ground, place, now)
    {
        Visitor = visitor;
        this._role = role;
        this._atlas = atlas;
        Bag = new Bag(this, atlas);
        // What was cast on it goes on where it stopped, and so does its waiting for the next cast.
        var states = Data.BufferDataList ??= [];
        states.RemoveAll(state => EndOf(state) <= ground.Clock);
        foreach (var state in states)
        {
            States[state.BufferID] = new ActiveBuff(state.BufferVal / 100.0, now + TimeSpan.FromMilliseconds(EndOf(state) - ground.Clock));
            Lasting.Keep(state, ID);
        }
        Reckon();
    }

    public ClientSession Visitor { get; }

    public override Hero Player => this;

    public RoleData Data => _role.Data;

    public Bag Bag { get; }

    /// <summary>What it has done beside the story.</summary>
    public List<int> SideQuests => _role.SideQuests;

    public DailyRewardProgress Visits => _role.Visits;

    /// <summary>What it has won and does not have yet: it still lies there, or waits for room in the bag.</summary>
    public List<ItemStack> Waiting => _role.Waiting;

    /// <summary>Since when it is in this land. A line that breaks in a dungeon ends no visit.</summary>
    public TimeSpan Since { get; init; }

    /// <summary>The dungeon in which it stands and whose boss does, too; 0 for none.</summary>
    public int Dungeon
    {
        set => _role.Dungeon = value;
    }

    /// <summary>It is there, and its player hears what becomes of it.</summary>
    public bool Hears => Ground.Find(ID) == this && !Visitor.IsSilent;

    /// <summary>Its friends have won while its line was broken.</summary>
    public void Miss(KillReward victory)
    {
        _role.Missed.Add(victory);
        if (victory.Clearing != null) Dungeon = 0;
    }

    /// <summary>What it has missed, once.</summary>
    public List<KillReward> HearOfVictories()
    {
        var missed = _role.Missed.ToList();
        _role.Missed.Clear();
        return missed;
    }

    /// <summary>The presents that it knows to wait for it, a bit for each; -1 until it was told.</summary>
    public int Presents { get; set; } = -1;

    /// <summary>What it was told last of the festival, 0 for nothing yet.</summary>
    public int FestiveTimes { get; set; }

    /// <summary>The bosses that it has seen enter.</summary>
    public List<int> Films => _role.Films;

    /// <summary>The last boss whose film has begun since it came here, 0 for none: it begins once, whatever becomes of it.</summary>
    public int Film { get; set; }

    /// <summary>How often its medals were raised.</summary>
    public int MedalSteps
    {
        get => _role.MedalSteps;
        set
        {
            _role.MedalSteps = value;
            Reckon();
            TellLimits();
            TellNews();
        }
    }

    /// <summary>The number of the last thing that has come into its bag.</summary>
    public long LastItem
    {
        get => _role.LastItem;
        set => _role.LastItem = value;
    }

    /// <summary>What it picks or lights just now.</summary>
    public PendingInteraction? Work
    {
        get;
        set
        {
            if (field is { Shared: { } plant }) Visitor.Send(CMD_SPR_INJURE, plant.PickedBy(this));
            field = value;
            Do(value == null ? Standing : Gathering);
        }
    }

    /// <summary>What goes on until it does something else: whoever comes in sight sees that too.</summary>
    private int Pose { get; set; }

    private Dictionary<int, long> Ready => Data.skillTypeCDData ??= [];

    /// <summary>Before then no common foe begins another trick at it.</summary>
    public TimeSpan NextSign { get; set; }

    /// <summary>Until then it sees a film, or the picture of the land to which it comes: it strikes nobody and drinks nothing, and nobody notices or harms it.</summary>
    public TimeSpan WatchesUntil { get; set; }

    public override bool IsSafe(TimeSpan now) => WatchesUntil > now || base.IsSafe(now);

    public override int Level => Data.Level;

    /// <summary>Whether a running quest still asks for something.</summary>
    public bool Wants(Func<Goal, bool> isIt) => Data.TaskDataList?.Exists(task => _atlas.Quests.TryGetValue(task.DoingTaskID, out var quest)
        && (task.DoingTaskVal1 < quest.First.Count && isIt(quest.First) || task.DoingTaskVal2 < quest.Second.Count && isIt(quest.Second))) == true;

    public bool MayUse(Function function) => Level >= _atlas.Functions.GetValueOrDefault(function);

    public override int Life
    {
        get => Data.LifeV;
        set => Data.LifeV = Math.Clamp(value, 0, Data.MaxLifeV);
    }

    public override int MaxLife => Data.MaxLifeV;

    public override CombatStats Strength => _strength;

    /// <summary>Its level, its gear or its medals have changed.</summary>
    public void Reckon()
    {
        var glow = Data.TaoZhuangIDs?.Keys.FirstOrDefault();
        var sheet = HeroStats.Reckon(_role, _atlas);
        if (glow != Data.TaoZhuangIDs!.Keys.FirstOrDefault())
            Ground.TellAll(this, CMD_SPR_TAOZHUANGIDS_CHANGE, new TaoZhuangData { roleID = ID, TaoZhuangIDs = Data.TaoZhuangIDs });
        _strength = HeroStats.StrengthOf(_role, sheet, _atlas);
        Visitor.Send(CMD_SPR_GETATTRIB2, HeroStats.ToSend(Data, sheet));
    }

    /// <summary>Where its attributes come from: "title#1,2,3#title#1,2,3".</summary>
    public string DescribeSources() => string.Join('#', HeroStats.Sources(_role, _atlas)
        .Select(static source => $"{source.Title}#{string.Join(',', source.Sheet.Select(static value => value.ToString(CultureInfo.InvariantCulture)))}"));

    public bool CanCast(Skill skill, TimeSpan now) => CanAct(now) && Data.MagicV >= skill.Magic && HasRested(skill, now) && Knows(skill);

    private bool CanAct(TimeSpan now) => IsAlive && !IsHeld(now) && WatchesUntil <= now;

    private bool HasRested(Skill skill, TimeSpan now) =>
        now + Grace >= _readyForAny && Ground.Clock + Grace.TotalMilliseconds >= Ready.GetValueOrDefault(skill.Type);

    private bool Knows(Skill skill) => Data.SkillDataListNew?.Exists(known => known._SkillID == skill.ID) == true;

    /// <summary>Who comes a little early waits the longer for the next one. Of what a halted line brings together a few blows count, but nobody saves up a hail of them.</summary>
    public void Pay(Skill skill, TimeSpan said, TimeSpan now)
    {
        var late = now - said < MostLate ? now - said : MostLate;
        Data.MagicV -= skill.Magic;
        if (skill.CoolDown > TimeSpan.Zero)
            Ready[skill.Type] = Math.Max(Ready.GetValueOrDefault(skill.Type), Ground.Clock - (long)late.TotalMilliseconds) + (long)skill.CoolDown.TotalMilliseconds;
        _readyForAny = (_readyForAny > now - late ? _readyForAny : now - late) + skill.Pause;
    }

    /// <summary>Something makes it stronger for a while. Its player and all who see it are told.</summary>
    public void Raise(int state, ActiveBuff news, int by, TimeSpan now)
    {
        States[state] = news;
        var record = new BufferData
        {
            BufferID = state,
            StartTime = Ground.Clock,
            BufferSecs = (int)Math.Ceiling((news.Until - now).TotalSeconds),
            BufferVal = (long)Math.Round(news.Share * 100)
        };
        (Data.BufferDataList ??= []).RemoveAll(other => other.BufferID == state);
        Data.BufferDataList.Add(record);
        Visitor.Send(CMD_SPR_BUFFERDATA, record);
        Lasting.Begin(record, by);
    }

    /// <summary>Something works on it no more.</summary>
    public void End(int state)
    {
        States.Remove(state);
        if (Data.BufferDataList?.RemoveAll(one => one.BufferID == state) > 0) Visitor.Send(CMD_SPR_BUFFERDATA, Lasting.End(state));
    }

    /// <summary>Mounts what it has in its bag, or gets off when there is nothing. On a mount one stands and walks: whoever does anything else, or falls, is on foot.</summary>
    public void Ride(int mount)
    {
        if (mount == Math.Max(0, Data.HorseDbID))
            return;
        if (mount > 0) Work = null;
        Data.HorseDbID = mount;
        if (mount > 0) Data.LastHorseID = mount;
        Ground.TellAll(this, CMD_SPR_ZUOQI_RIDER, $"{ID}:{(mount > 0 ? 1 : 0)}:{mount}:{mount}:0");
    }

    /// <summary>On its own screen it stands there, whatever it did.</summary>
    public override void Put(Position place, TimeSpan now)
    {
        base.Put(place, now);
        Work = null;
    }

    /// <summary>It lies where it was struck down, also on its own screen, and nothing works on the dead.</summary>
    public void Fall(TimeSpan now)
    {
        Ride(0);
        Free();
        foreach (var state in States.Keys.ToList()) End(state);
        PutBack(At(now), now);
    }

    /// <summary>Who fetches for it.</summary>
    public Pet? Pet { get; private set; }

    /// <summary>What its pet was called with, 0 without one.</summary>
    public int PetThing => _role.Pet;

    public void Call(int thing, TimeSpan now)
    {
        Dismiss();
        if (!_atlas.Things.TryGetValue(thing, out var call) || call.Pet == 0)
            return;
        _role.Pet = thing;
        Pet = new Pet(this, call.Pet, Pet.Beside(this, now), now) { Direction = Direction };
        Ground.Add(Pet, now);
    }

    public void Dismiss()
    {
        if (Pet != null) Ground.Remove(Pet);
        Pet = null;
        _role.Pet = 0;
    }

    private static long EndOf(BufferData state) => state.StartTime + state.BufferSecs * 1000L;

    public bool CanSpeakTo(int villager, TimeSpan now) =>
        Ground.Land.Villagers.Find(one => one.ID == villager) is { } there && At(now).To(there.At) <= Earshot;

    /// <summary>Others see it greet, sit or gather, on foot and there where they see it stand.</summary>
    public void Do(int deed)
    {
        if (deed == Standing && Pose == Standing)
            return;
        if (deed != Standing) Ride(0);
        Pose = deed is Sitting or Lying or Gathering ? deed : Standing;
        Ground.Tell(this, CMD_SPR_ACTTION, new SpriteActionData(ID, Ground.Land.Code, Direction, deed, Nowhere, Nowhere, Nowhere, Nowhere, -1, 0, -1, -1, -1, 0, 0));
    }

    /// <summary>Says why a wish is not granted.</summary>
    /// <param name="goods">The numbers of those that it is about.</param>
    public void Refuse(int reason, string goods = "") => Visitor.Send(CMD_SPR_NOTIFYMSGNEW, new NotityInfo { InfoCode = reason, ExtTagText = goods });

    /// <summary>Tells everybody in sight, its player too.</summary>
    public void TellLife() => Ground.TellAll(this, CMD_SPR_RELIFE, LifeToSend());

    /// <summary>The icons beside the map show a dot while something waits behind them: here, a medal that can be raised.</summary>
    public void TellNews()
    {
        const int Raise = 1;
        var canRaise = MayUse(Function.Medals) && _atlas.Medals.At(MedalSteps).Medal is { } medal && Data.UserMoney >= medal.Diamonds
            && Data.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.ShengWang) >= medal.Renown;
        if (canRaise == _news)
            return;
        _news = canRaise;
        Visitor.Send(CMD_SPR_REFRESH_ICON_STATE, new List<TopIconNotifyData> { new() { ID = (int)Function.Medals, Type = Raise, Status = canRaise ? 1 : 0 } });
    }

    /// <summary>Tells everybody when it can have more life or magic than before, or less.</summary>
    public void TellLimits() => Ground.TellAll(this, CMD_SPR_UPDATE_ROLEDATA, new SpriteLifeManaChangeData
    { roleID = ID, lifeV = Data.MaxLifeV, magicV = Data.MaxMagicV, currentLifeV = Data.LifeV, currentMagicV = Data.MagicV });

    public SpriteRelifeData LifeToSend() => new() { roleID = ID, lifeV = Life, magicV = Data.MagicV };

    /// <summary>Writes the place where it stands into what is saved; of a dungeon the place from where it came stays.</summary>
    public void Save(TimeSpan now)
    {
        if (Ground.Dungeon != null)
            return;
        // Whoever comes back stands beside a gate: one is taken by it only who walks into it.
        var at = Ground.Land.NearestFree(At(now), cell => !Ground.Land.Gates.Values.Any(gate => gate.Covers(cell)));
        (Data.MapCode, Data.PosX, Data.PosY, Data.RoleDirection) = (Ground.Land.Code, at.X, at.Y, Direction);
    }

    protected override void Describe(ClientSession watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_OTHER_ROLE, new RoleDataMini
        {
            RoleID = ID,
            RoleName = Data.RoleName,
            RoleSex = Data.RoleSex,
            Occupation = Data.Occupation,
            Level = Data.Level,
            GMAuth = Data.GMAuth,
            MapCode = Ground.Land.Code,
            PosX = at.X,
            PosY = at.Y,
            RoleDirection = Direction,
            CurrentAction = Pose,
            LifeV = Data.LifeV,
            MaxLifeV = Data.MaxLifeV,
            MagicV = Data.MagicV,
            MaxMagicV = Data.MaxMagicV,
            ZoneID = Data.ZoneID,
            TeamID = Data.TeamID,
            TeamLeaderRoleID = Data.TeamLeaderRoleID,
            RoleOtherCommonUseIntPamams = Quests.SignsOf(Data),
            FashionList = Data.RoleCommonUseIntPamams.GetValueOrDefault(Quests.Title) is > 0 and var title ? [title] : [],
            GoodsIDList = Data.GoodsDataList?.Where(static item => item.Using > 0)
                .Select(static item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
            TaoZhuangIDs = Data.TaoZhuangIDs,
            ChangeLifeCount = Data.ChangeLifeCount,
            HorseGoodsID = (int)Data.HorseDbID,
        });
    }
}
