using System.Globalization;
using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Sessions;

namespace Dawnmere.Realms.World;

/// <summary>A player's character in the world. Clients call the player's own one the leader.</summary>
internal sealed class Hero : ClientControlledActor
{
    /// <summary>Poses outside of combat, as clients number them.</summary>
    private const int Standing = 0, Sitting = 37, Lying = 38, Gathering = 42;

    /// <summary>Sent instead of a cell.</summary>
    private const int NoCell = -1;

    /// <summary>In cm.</summary>
    private const int TalkRadius = 500;

    private static readonly TimeSpan MaxCreditedDelay = TimeSpan.FromSeconds(2);

    private readonly GameData _gameData;

    /// <summary>Null until it is sent for the first time.</summary>
    private bool? _sentMedalState;
    private readonly Role _role;
    private TimeSpan _globalCooldownEnd;
    private CombatStats _stats;

    public Hero(ClientSession session, Role role, MapInstance map, Position position, GameData gameData, TimeSpan now)
        : base(role.Data.RoleID, map, position, now)
    {
        Session = session;
        _role = role;
        _gameData = gameData;
        Bag = new Bag(this, gameData);
        // Buffs and cooldowns have run on since the logout. Only what is left of them counts.
        var states = Data.BufferDataList ??= [];
        states.RemoveAll(buff => ExpiryOf(buff) <= map.Clock);
        foreach (var buff in states)
        {
            Buffs[buff.BufferID] = new ActiveBuff(buff.BufferVal / 100.0, now + TimeSpan.FromMilliseconds(ExpiryOf(buff) - map.Clock));
            Effects.Store(buff, ID);
        }
        UpdateStats();
    }

    public ClientSession Session { get; }

    public override Hero Controller => this;

    public RoleData Data => _role.Data;

    public Bag Bag { get; }

    /// <summary>Completed side quests.</summary>
    public List<int> SideQuests => _role.SideQuests;

    public DailyRewardProgress DailyRewards => _role.DailyRewards;

    /// <summary>Items that the hero has won but not received: they are still in a dropped item or corpse, or wait for room in the
    /// bag.</summary>
    public List<ItemStack> QueuedItems => _role.QueuedItems;

    /// <summary>When the hero entered the map. A reconnect on the same map does not change it.</summary>
    public TimeSpan EnteredAt { get; init; }

    /// <summary>The dungeon in which the hero is, until its boss is defeated; 0 if none. After a server crash this entry is
    /// refunded.</summary>
    public int OpenDungeon
    {
        set => _role.OpenDungeon = value;
    }

    /// <summary>Whether the hero is on the map and his client responds.</summary>
    public bool CanReceive => Map.Find(ID) == this && !Session.IsSilent;

    /// <summary>Keeps the reward for a kill until the hero's client can receive it.</summary>
    public void QueueReward(KillReward reward)
    {
        _role.QueuedRewards.Add(reward);
        if (reward.DungeonResult != null) OpenDungeon = 0;
    }

    public List<KillReward> TakeQueuedRewards()
    {
        var missed = _role.QueuedRewards.ToList();
        _role.QueuedRewards.Clear();
        return missed;
    }

    /// <summary>One bit for each reward that can be claimed, as last sent; -1 if never sent.</summary>
    public int SentRewards { get; set; } = -1;

    /// <summary>As last sent to the client; 0 if never sent.</summary>
    public int SentBonusMultiplier { get; set; }

    /// <summary>IDs of the bosses with a cutscene that the player has seen.</summary>
    public List<int> SeenCutscenes => _role.SeenCutscenes;

    /// <summary>The boss of the last cutscene that has started since the hero entered the map; 0 if none. The cutscene does not start
    /// again, even if the client never reports its end.</summary>
    public int LastCutscene { get; set; }

    /// <summary>How many medal upgrades the hero has bought.</summary>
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

    /// <summary>The ID of the item stack that was added last; 0 if the hero has only what he began with. The IDs of removed items are not
    /// used again.</summary>
    public long LastItemID
    {
        get => _role.LastItemID;
        set => _role.LastItemID = value;
    }

    /// <summary>What the hero is gathering, lighting or looting; null if nothing. Setting it changes his pose.</summary>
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

    /// <summary>The hero's pose until his next action. Also sent to players when they arrive later.</summary>
    private int Pose { get; set; }

    private Dictionary<int, long> CooldownEnds => Data.skillTypeCDData ??= [];

    /// <summary>Common monsters start no ability against the hero before this time.</summary>
    public TimeSpan NextMonsterAbility { get; set; }

    /// <summary>Until when the hero watches a cutscene or loads the map. Meanwhile he cannot cast skills or consume items, and nothing
    /// damages him.</summary>
    public TimeSpan InCutsceneUntil { get; set; }

    public override bool IsInvulnerable(TimeSpan now) => InCutsceneUntil > now || base.IsInvulnerable(now);

    public override int Level => Data.Level;

    /// <summary>Whether an active quest has an unfinished goal of this kind.</summary>
    public bool HasOpenGoal(Func<Goal, bool> condition)
    {
        return Data.TaskDataList?.Exists(HasGoal) == true;

        bool HasGoal(TaskData task)
        {
            if (!_gameData.Quests.TryGetValue(task.DoingTaskID, out var quest))
                return false;
            if (task.DoingTaskVal1 < quest.FirstGoal.Count && condition(quest.FirstGoal))
                return true;
            return task.DoingTaskVal2 < quest.SecondGoal.Count && condition(quest.SecondGoal);
        }
    }

    public bool HasFeature(Feature feature) => Level >= _gameData.FeatureLevels.GetValueOrDefault(feature);

    public override int Life
    {
        get => Data.LifeV;
        set => Data.LifeV = Math.Clamp(value, 0, Data.MaxLifeV);
    }

    public override int MaxLife => Data.MaxLifeV;

    public override CombatStats Stats => _stats;

    /// <summary>Recomputes the stats, for example after a change of gear, and sends them to the client.</summary>
    public void UpdateStats()
    {
        var setEffect = Data.TaoZhuangIDs?.Keys.FirstOrDefault();
        var attributes = HeroStats.Compute(_role, _gameData);
        if (setEffect != Data.TaoZhuangIDs!.Keys.FirstOrDefault())
            Map.Broadcast(this, CMD_SPR_TAOZHUANGIDS_CHANGE, new TaoZhuangData { roleID = ID, TaoZhuangIDs = Data.TaoZhuangIDs });
        _stats = HeroStats.CombatStatsOf(_role, attributes, _gameData);
        Session.Send(CMD_SPR_GETATTRIB2, HeroStats.ToMessage(Data, attributes));
    }

    /// <summary>Lists the stats by source: "title#1,2,3#title#1,2,3".</summary>
    public string DescribeStatSources()
    {
        return string.Join('#', HeroStats.Sources(_role, _gameData).Select(static source => $"{source.Title}#{List(source.Attributes)}"));

        static string List(double[] attributes) =>
            string.Join(',', attributes.Select(static value => value.ToString(CultureInfo.InvariantCulture)));
    }

    public bool CanCast(Skill skill, TimeSpan now) =>
        CanAct(now) && Data.MagicV >= skill.MagicCost && IsOffCooldown(skill, now) && HasLearned(skill);

    private bool CanAct(TimeSpan now) => IsAlive && !IsStunned(now) && InCutsceneUntil <= now;

    private bool IsOffCooldown(Skill skill, TimeSpan now) =>
        now + EarlyTolerance >= _globalCooldownEnd
            && Map.Clock + EarlyTolerance.TotalMilliseconds >= CooldownEnds.GetValueOrDefault(skill.Type);

    private bool HasLearned(Skill skill) => Data.SkillDataListNew?.Exists(known => known._SkillID == skill.ID) == true;

    /// <summary>Takes the magic cost and starts the cooldowns. An early cast makes the next one wait longer. After a lag spike the
    /// cooldowns count from when the cast was sent, but at most from <see cref="MaxCreditedDelay"/> ago, so that a client cannot save up
    /// attacks.</summary>
    public void PayForCast(Skill skill, TimeSpan sentAt, TimeSpan now)
    {
        var delay = now - sentAt < MaxCreditedDelay ? now - sentAt : MaxCreditedDelay;
        Data.MagicV -= skill.MagicCost;
        if (skill.Cooldown > TimeSpan.Zero)
        {
            var start = Math.Max(CooldownEnds.GetValueOrDefault(skill.Type), Map.Clock - (long)delay.TotalMilliseconds);
            CooldownEnds[skill.Type] = start + (long)skill.Cooldown.TotalMilliseconds;
        }
        if (_globalCooldownEnd < now - delay) _globalCooldownEnd = now - delay;
        _globalCooldownEnd += skill.GlobalCooldown;
    }

    /// <summary>Applies a buff and shows it to everyone in view.</summary>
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

    public void EndBuff(int buffID)
    {
        Buffs.Remove(buffID);
        if (Data.BufferDataList?.RemoveAll(one => one.BufferID == buffID) > 0) Session.Send(CMD_SPR_BUFFERDATA, Effects.End(buffID));
    }

    /// <summary>In cm/s. Higher on a mount.</summary>
    public int RunSpeed =>
        (int)Math.Round(NormalSpeed * (1 + (_gameData.Items.GetValueOrDefault((int)Data.HorseDbID)?.SpeedBonus ?? 0)));

    /// <summary>Mounts an animal from the bag; 0 dismounts. Casting, gathering, poses and death dismount the hero, too.</summary>
    public void Mount(int mount)
    {
        if (mount == Math.Max(0, Data.HorseDbID))
            return;
        if (mount > 0) Interaction = null;
        Data.HorseDbID = mount;
        if (mount > 0) Data.LastHorseID = mount;
        Map.Broadcast(this, CMD_SPR_ZUOQI_RIDER, $"{ID}:{(mount > 0 ? 1 : 0)}:{mount}:{mount}:0");
    }

    /// <summary>Also ends the interaction.</summary>
    public override void MoveByServer(Position position, TimeSpan now)
    {
        base.MoveByServer(position, now);
        Interaction = null;
    }

    /// <summary>Ends the hero's ride, stun and buffs, and corrects his position on the client.</summary>
    public void OnDeath(TimeSpan now)
    {
        Mount(0);
        EndStun();
        foreach (var buffID in Buffs.Keys.ToList()) EndBuff(buffID);
        ForcePosition(PositionAt(now), now);
    }

    /// <summary>The pet that collects dropped items.</summary>
    public Pet? Pet { get; private set; }

    /// <summary>The item that summoned the pet; 0 if none.</summary>
    public int PetItem => _role.PetItem;

    public void SummonPet(int itemID, TimeSpan now)
    {
        DismissPet();
        if (!_gameData.Items.TryGetValue(itemID, out var call) || call.PetKind == 0)
            return;
        _role.PetItem = itemID;
        Pet = new Pet(this, call.PetKind, Pet.PositionBeside(this, now), now) { Direction = Direction };
        Map.Add(Pet, now);
    }

    public void DismissPet()
    {
        if (Pet != null) Map.Remove(Pet);
        Pet = null;
        _role.PetItem = 0;
    }

    private static long ExpiryOf(BufferData buff) => buff.StartTime + buff.BufferSecs * 1000L;

    public bool CanTalkTo(int npcID, TimeSpan now) =>
        Map.Data.Npcs.Find(one => one.ID == npcID) is { } npc && PositionAt(now).DistanceTo(npc.Position) <= TalkRadius;

    /// <summary>Shows a pose to other players. All poses except standing dismount the hero.</summary>
    public void SetPose(int pose)
    {
        if (pose == Standing && Pose == Standing)
            return;
        if (pose != Standing) Mount(0);
        Pose = pose is Sitting or Lying or Gathering ? pose : Standing;
        Map.BroadcastToOthers(this, CMD_SPR_ACTTION,
            new SpriteActionData(ID, Map.Data.Code, Direction, pose, NoCell, NoCell, NoCell, NoCell, -1, 0, -1, -1, -1, 0, 0));
    }

    /// <summary>Shows a client text, usually the reason why a request failed.</summary>
    /// <param name="goods">Comma-separated IDs of the items that the text names.</param>
    public void SendNotice(int reason, string goods = "") =>
        Session.Send(CMD_SPR_NOTIFYMSGNEW, new NotityInfo { InfoCode = reason, ExtTagText = goods });

    public void BroadcastLife() => Map.Broadcast(this, CMD_SPR_RELIFE, ToLifeMessage());

    /// <summary>Shows or hides the dot on the medal icon, which means that the hero can afford an upgrade.</summary>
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

    public void BroadcastMaxLife() => Map.Broadcast(this, CMD_SPR_UPDATE_ROLEDATA, new SpriteLifeManaChangeData
    {
        roleID = ID,
        lifeV = Data.MaxLifeV,
        magicV = Data.MaxMagicV,
        currentLifeV = Data.LifeV,
        currentMagicV = Data.MagicV,
    });

    public SpriteRelifeData ToLifeMessage() => new() { roleID = ID, lifeV = Life, magicV = Data.MagicV };

    /// <summary>Stores the position in the saved role. In a dungeon the last position outside remains.</summary>
    public void SavePosition(TimeSpan now)
    {
        if (Map.Dungeon != null)
            return;
        // Never save a position inside a gate: it only takes heroes who walk in.
        var position = Map.Data.NearestWalkable(PositionAt(now), cell => !Map.Data.Gates.Values.Any(gate => gate.Covers(cell)));
        Data.MapCode = Map.Data.Code;
        Data.PosX = position.X;
        Data.PosY = position.Y;
        Data.RoleDirection = Direction;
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
