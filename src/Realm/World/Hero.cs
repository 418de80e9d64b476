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
    private const int NoCell = -1;

    /// <summary>From how near one speaks to a villager.</summary>
    private const int TalkRadius = 500;

    private static readonly TimeSpan MaxCreditedDelay = TimeSpan.FromSeconds(2);

    private readonly GameData _gameData;

    /// <summary>What the icons were told last.</summary>
    private bool? _sentMedalState;
    private readonly Role _role;
    private TimeSpan _globalCooldownEnd;
    private CombatStats _stats;

    public Hero(ClientSession session, Role role, MapInstance map, Position position, GameData gameData, TimeSpan now)
        : base(role.Data.RoleID, map, position, now)
    {
        Session = session;
        this._role = role;
        this._gameData = gameData;
        Bag = new Bag(this, gameData);
        // What was cast on it goes on where it stopped, and so does its waiting for the next cast.
        var states = Data.BufferDataList ??= [];
        states.RemoveAll(buff => ExpiryOf(buff) <= map.Clock);
        foreach (var buff in states)
        {
            Buffs[buff.BufferID] = new ActiveBuff(buff.BufferVal / 100.0, now + TimeSpan.FromMilliseconds(ExpiryOf(buff) - map.Clock));
            Effects.Record(buff, ID);
        }
        UpdateStats();
    }

    public ClientSession Session { get; }

    public override Hero Controller => this;

    public RoleData Data => _role.Data;

    public Bag Bag { get; }

    /// <summary>What it has done beside the story.</summary>
    public List<int> SideQuests => _role.SideQuests;

    public DailyRewardProgress DailyRewards => _role.Visits;

    /// <summary>What it has won and does not have yet: it still lies there, or waits for room in the bag.</summary>
    public List<ItemStack> QueuedItems => _role.Waiting;

    /// <summary>Since when it is in this land. A line that breaks in a dungeon ends no visit.</summary>
    public TimeSpan EnteredAt { get; init; }

    /// <summary>The dungeon in which it stands and whose boss does, too; 0 for none.</summary>
    public int OpenDungeon
    {
        set => _role.Dungeon = value;
    }

    /// <summary>It is there, and its player hears what becomes of it.</summary>
    public bool CanReceive => Map.Find(ID) == this && !Session.IsSilent;

    /// <summary>Its friends have won while its line was broken.</summary>
    public void QueueReward(KillReward reward)
    {
        _role.Missed.Add(reward);
        if (reward.DungeonResult != null) OpenDungeon = 0;
    }

    /// <summary>What it has missed, once.</summary>
    public List<KillReward> TakeQueuedRewards()
    {
        var missed = _role.Missed.ToList();
        _role.Missed.Clear();
        return missed;
    }

    /// <summary>The presents that it knows to wait for it, a bit for each; -1 until it was told.</summary>
    public int SentRewards { get; set; } = -1;

    /// <summary>What it was told last of the festival, 0 for nothing yet.</summary>
    public int SentBonusMultiplier { get; set; }

    /// <summary>The bosses that it has seen enter.</summary>
    public List<int> SeenCutscenes => _role.Films;

    /// <summary>The last boss whose film has begun since it came here, 0 for none: it begins once, whatever becomes of it.</summary>
    public int LastCutscene { get; set; }

    /// <summary>How often its medals were raised.</summary>
    public int MedalSteps
    {
        get => _role.MedalSteps;
        set
        {
            _role.MedalSteps = value;
            UpdateStats();
            BroadcastMaxLife();
            SendMedalState();
        }
    }

    /// <summary>The number of the last thing that has come into its bag.</summary>
    public long LastItemID
    {
        get => _role.LastItem;
        set => _role.LastItem = value;
    }

    /// <summary>What it picks or lights just now.</summary>
    public PendingInteraction? Interaction
    {
        get;
        set
        {
            if (field is { SharedPlant: { } plant }) Session.Send(CMD_SPR_INJURE, plant.ToGatheredMessage(this));
            field = value;
            SetPose(value == null ? Standing : Gathering);
        }
    }

    /// <summary>What goes on until it does something else: whoever comes in sight sees that too.</summary>
    private int Pose { get; set; }

    private Dictionary<int, long> CooldownEnds => Data.skillTypeCDData ??= [];

    /// <summary>Before then no common foe begins another trick at it.</summary>
    public TimeSpan NextMonsterAbility { get; set; }

    /// <summary>Until then it sees a film, or the picture of the land to which it comes: it strikes nobody and drinks nothing, and nobody notices or harms it.</summary>
    public TimeSpan InCutsceneUntil { get; set; }

    public override bool IsInvulnerable(TimeSpan now) => InCutsceneUntil > now || base.IsInvulnerable(now);

    public override int Level => Data.Level;

    /// <summary>Whether a running quest still asks for something.</summary>
    public bool HasOpenGoal(Func<Goal, bool> condition) =>
        Data.TaskDataList?.Exists(task => _gameData.Quests.TryGetValue(task.DoingTaskID, out var quest)
        && (task.DoingTaskVal1 < quest.FirstGoal.Count && condition(quest.FirstGoal) || task.DoingTaskVal2 < quest.SecondGoal.Count
        && condition(quest.SecondGoal))) == true;

    public bool HasFeature(Feature function) => Level >= _gameData.FeatureLevels.GetValueOrDefault(function);

    public override int Life
    {
        get => Data.LifeV;
        set => Data.LifeV = Math.Clamp(value, 0, Data.MaxLifeV);
    }

    public override int MaxLife => Data.MaxLifeV;

    public override CombatStats Stats => _stats;

    /// <summary>Its level, its gear or its medals have changed.</summary>
    public void UpdateStats()
    {
        var setEffect = Data.TaoZhuangIDs?.Keys.FirstOrDefault();
        var attributes = HeroStats.Compute(_role, _gameData);
        if (setEffect != Data.TaoZhuangIDs!.Keys.FirstOrDefault())
            Map.Broadcast(this, CMD_SPR_TAOZHUANGIDS_CHANGE, new TaoZhuangData { roleID = ID, TaoZhuangIDs = Data.TaoZhuangIDs });
        _stats = HeroStats.CombatStatsOf(_role, attributes, _gameData);
        Session.Send(CMD_SPR_GETATTRIB2, HeroStats.ToMessage(Data, attributes));
    }

    /// <summary>Where its attributes come from: "title#1,2,3#title#1,2,3".</summary>
    public string DescribeStatSources() => string.Join('#', HeroStats.Sources(_role, _gameData)
        .Select(static source => $"{source.Title}#{string.Join(',', source.Attributes.Select(static value => value.ToString(CultureInfo.InvariantCulture)))}"));

    public bool CanCast(Skill skill, TimeSpan now) =>
        CanAct(now) && Data.MagicV >= skill.MagicCost && IsOffCooldown(skill, now) && Knows(skill);

    private bool CanAct(TimeSpan now) => IsAlive && !IsStunned(now) && InCutsceneUntil <= now;

    private bool IsOffCooldown(Skill skill, TimeSpan now) =>
        now + EarlyTolerance >= _globalCooldownEnd
            && Map.Clock + EarlyTolerance.TotalMilliseconds >= CooldownEnds.GetValueOrDefault(skill.Type);

    private bool Knows(Skill skill) => Data.SkillDataListNew?.Exists(known => known._SkillID == skill.ID) == true;

    /// <summary>Who comes a little early waits the longer for the next one. Of what a halted line brings together a few blows count, but nobody saves up a hail of them.</summary>
    public void PayForCast(Skill skill, TimeSpan sentAt, TimeSpan now)
    {
        var delay = now - sentAt < MaxCreditedDelay ? now - sentAt : MaxCreditedDelay;
        Data.MagicV -= skill.MagicCost;
        if (skill.Cooldown > TimeSpan.Zero)
            CooldownEnds[skill.Type] = Math.Max(CooldownEnds.GetValueOrDefault(skill.Type),
                Map.Clock - (long)delay.TotalMilliseconds) + (long)skill.Cooldown.TotalMilliseconds;
        _globalCooldownEnd = (_globalCooldownEnd > now - delay ? _globalCooldownEnd : now - delay) + skill.GlobalCooldown;
    }

    /// <summary>Something makes it stronger for a while. Its player and all who see it are told.</summary>
    public void ApplyBuff(int buffID, ActiveBuff buff, int casterID, TimeSpan now)
    {
        Buffs[buffID] = buff;
        var record = new BufferData
        {
            BufferID = buffID,
            StartTime = Map.Clock,
            BufferSecs = (int)Math.Ceiling((buff.Until - now).TotalSeconds),
            BufferVal = (long)Math.Round(buff.Strength * 100)
        };
        (Data.BufferDataList ??= []).RemoveAll(other => other.BufferID == buffID);
        Data.BufferDataList.Add(record);
        Session.Send(CMD_SPR_BUFFERDATA, record);
        Effects.Begin(record, casterID);
    }

    /// <summary>Something works on it no more.</summary>
    public void EndBuff(int buffID)
    {
        Buffs.Remove(buffID);
        if (Data.BufferDataList?.RemoveAll(one => one.BufferID == buffID) > 0) Session.Send(CMD_SPR_BUFFERDATA, Effects.End(buffID));
    }

    /// <summary>Mounts what it has in its bag, or gets off when there is nothing. On a mount one stands and walks: whoever does anything else, or falls, is on foot.</summary>
    public void Mount(int mount)
    {
        if (mount == Math.Max(0, Data.HorseDbID))
            return;
        if (mount > 0) Interaction = null;
        Data.HorseDbID = mount;
        if (mount > 0) Data.LastHorseID = mount;
        Map.Broadcast(this, CMD_SPR_ZUOQI_RIDER, $"{ID}:{(mount > 0 ? 1 : 0)}:{mount}:{mount}:0");
    }

    /// <summary>On its own screen it stands there, whatever it did.</summary>
    public override void MoveByServer(Position position, TimeSpan now)
    {
        base.MoveByServer(position, now);
        Interaction = null;
    }

    /// <summary>It lies where it was struck down, also on its own screen, and nothing works on the dead.</summary>
    public void OnDeath(TimeSpan now)
    {
        Mount(0);
        EndStun();
        foreach (var buffID in Buffs.Keys.ToList()) EndBuff(buffID);
        ForcePosition(PositionAt(now), now);
    }

    /// <summary>Who fetches for it.</summary>
    public Pet? Pet { get; private set; }

    /// <summary>What its pet was called with, 0 without one.</summary>
    public int PetItem => _role.Pet;

    public void SummonPet(int itemID, TimeSpan now)
    {
        DismissPet();
        if (!_gameData.Items.TryGetValue(itemID, out var call) || call.PetKind == 0)
            return;
        _role.Pet = itemID;
        Pet = new Pet(this, call.PetKind, Pet.PositionBeside(this, now), now) { Direction = Direction };
        Map.Add(Pet, now);
    }

    public void DismissPet()
    {
        if (Pet != null) Map.Remove(Pet);
        Pet = null;
        _role.Pet = 0;
    }

    private static long ExpiryOf(BufferData buff) => buff.StartTime + buff.BufferSecs * 1000L;

    public bool CanTalkTo(int npcID, TimeSpan now) =>
        Map.Data.Npcs.Find(one => one.ID == npcID) is { } npc && PositionAt(now).DistanceTo(npc.Position) <= TalkRadius;

    /// <summary>Others see it greet, sit or gather, on foot and there where they see it stand.</summary>
    public void SetPose(int pose)
    {
        if (pose == Standing && Pose == Standing)
            return;
        if (pose != Standing) Mount(0);
        Pose = pose is Sitting or Lying or Gathering ? pose : Standing;
        Map.BroadcastToOthers(this, CMD_SPR_ACTTION,
            new SpriteActionData(ID, Map.Data.Code, Direction, pose, NoCell, NoCell, NoCell, NoCell, -1, 0, -1, -1, -1, 0, 0));
    }

    /// <summary>Says why a wish is not granted.</summary>
    /// <param name="goods">The numbers of those that it is about.</param>
    public void SendNotice(int reason, string goods = "") =>
        Session.Send(CMD_SPR_NOTIFYMSGNEW, new NotityInfo { InfoCode = reason, ExtTagText = goods });

    /// <summary>Tells everybody in sight, its player too.</summary>
    public void BroadcastLife() => Map.Broadcast(this, CMD_SPR_RELIFE, ToLifeMessage());

    /// <summary>The icons beside the map show a dot while something waits behind them: here, a medal that can be raised.</summary>
    public void SendMedalState()
    {
        const int Raise = 1;
        var canRaise = HasFeature(Feature.Medals) && _gameData.Medals.Current(MedalSteps).Medal is { } medal
            && Data.UserMoney >= medal.DiamondPrice
            && Data.RoleCommonUseIntPamams.GetValueOrDefault((int)RoleCommonUseIntParamsIndexs.ShengWang) >= medal.RenownPrice;
        if (canRaise == _sentMedalState)
            return;
        _sentMedalState = canRaise;
        Session.Send(CMD_SPR_REFRESH_ICON_STATE,
            new List<TopIconNotifyData> { new() { ID = (int)Feature.Medals, Type = Raise, Status = canRaise ? 1 : 0 } });
    }

    /// <summary>Tells everybody when it can have more life or magic than before, or less.</summary>
    public void BroadcastMaxLife() => Map.Broadcast(this, CMD_SPR_UPDATE_ROLEDATA, new SpriteLifeManaChangeData
    { roleID = ID, lifeV = Data.MaxLifeV, magicV = Data.MaxMagicV, currentLifeV = Data.LifeV, currentMagicV = Data.MagicV });

    public SpriteRelifeData ToLifeMessage() => new() { roleID = ID, lifeV = Life, magicV = Data.MagicV };

    /// <summary>Writes the place where it stands into what is saved; of a dungeon the place from where it came stays.</summary>
    public void SavePosition(TimeSpan now)
    {
        if (Map.Dungeon != null)
            return;
        // Whoever comes back stands beside a gate: one is taken by it only who walks into it.
        var position = Map.Data.NearestWalkable(PositionAt(now), cell => !Map.Data.Gates.Values.Any(gate => gate.Covers(cell)));
        (Data.MapCode, Data.PosX, Data.PosY, Data.RoleDirection) = (Map.Data.Code, position.X, position.Y, Direction);
    }

    protected override void SendAppearance(ClientSession session, TimeSpan now)
    {
        var position = PositionAt(now);
        session.Send(CMD_OTHER_ROLE, new RoleDataMini
        {
            RoleID = ID,
            RoleName = Data.RoleName,
            RoleSex = Data.RoleSex,
            Occupation = Data.Occupation,
            Level = Data.Level,
            GMAuth = Data.GMAuth,
            MapCode = Map.Data.Code,
            PosX = position.X,
            PosY = position.Y,
            RoleDirection = Direction,
            CurrentAction = Pose,
            LifeV = Data.LifeV,
            MaxLifeV = Data.MaxLifeV,
            MagicV = Data.MagicV,
            MaxMagicV = Data.MaxMagicV,
            ZoneID = Data.ZoneID,
            TeamID = Data.TeamID,
            TeamLeaderRoleID = Data.TeamLeaderRoleID,
            RoleOtherCommonUseIntPamams = Quests.TitlesOf(Data),
            FashionList = Data.RoleCommonUseIntPamams.GetValueOrDefault(Quests.TitleParameter) is > 0 and var title ? [title] : [],
            GoodsIDList = Data.GoodsDataList?.Where(static item => item.Using > 0)
                .Select(static item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
            TaoZhuangIDs = Data.TaoZhuangIDs,
            ChangeLifeCount = Data.ChangeLifeCount,
            HorseGoodsID = (int)Data.HorseDbID,
        });
    }
}
