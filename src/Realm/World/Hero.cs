using Dawnmere.Realms.Accounts;
using Dawnmere.Realms.Visitors;

namespace Dawnmere.Realms.World;

/// <summary>A role that somebody plays now.</summary>
internal sealed class Hero : Actor
{
    /// <summary>How far a client may be ahead of what the realm reckons. What it has used of that comes back with time, so
    /// that nobody gets about by being ahead again and again.</summary>
    public const int Slack = 300, SlackASecond = 180;

    /// <summary>From how near one speaks to a villager.</summary>
    private const int Earshot = 500;

    /// <summary>How much earlier than allowed a cast may arrive.</summary>
    private static readonly TimeSpan Grace = TimeSpan.FromMilliseconds(300);

    private readonly Dictionary<int, TimeSpan> ready = [];
    private readonly Atlas atlas;
    private TimeSpan readyForAny, slackUsedAt;
    private double slackUsed;
    private Strength strength;

    public Hero(Visitor visitor, Role role, Ground ground, Place place, Atlas atlas) : base(role.Data.RoleID, ground, place)
    {
        (Visitor, Data, this.atlas) = (visitor, role.Data, atlas);
        Bag = new Bag(this, atlas);
        Reckon();
    }

    public Visitor Visitor { get; }

    public RoleData Data { get; }

    public Bag Bag { get; }

    public override int Level => Data.Level;

    public override int Life
    {
        get => Data.LifeV;
        set => Data.LifeV = Math.Clamp(value, 0, Data.MaxLifeV);
    }

    public override int MaxLife => Data.MaxLifeV;

    public override Strength Strength => strength;

    /// <summary>Its level or its gear has changed.</summary>
    public void Reckon()
    {
        var sheet = Growth.Reckon(Data, atlas);
        strength = Growth.StrengthOf(Data, sheet);
        Visitor.Send(CMD_SPR_GETATTRIB2, Growth.ToSend(Data, sheet));
    }

    public bool CanCast(Skill skill, TimeSpan now) => IsAlive && HeldUntil <= now && Data.MagicV >= skill.Magic && now + Grace >= readyForAny
        && now + Grace >= ready.GetValueOrDefault(skill.Type) && Data.SkillDataListNew?.Exists(known => known._SkillID == skill.ID) == true;

    /// <summary>Who comes a little early waits the longer for the next one.</summary>
    public void Pay(Skill skill, TimeSpan now)
    {
        Data.MagicV -= skill.Magic;
        ready[skill.Type] = Later(ready.GetValueOrDefault(skill.Type), now) + skill.CoolDown;
        readyForAny = Later(readyForAny, now) + skill.Pause;

        static TimeSpan Later(TimeSpan one, TimeSpan other) => one > other ? one : other;
    }

    /// <summary>Where the role stands: where its client says, as far as that can be.</summary>
    public Place TruePlace(Place told, TimeSpan now)
    {
        var known = At(now);
        var used = Math.Max(0, slackUsed - (now - slackUsedAt).TotalSeconds * SlackASecond) + known.To(told);
        if (used > Slack || !Ground.Land.IsFree(told))
            return known;
        (slackUsed, slackUsedAt) = (used, now);
        return told;
    }

    public bool CanSpeakTo(int villager, TimeSpan now) =>
        Ground.Land.Villagers.Find(one => one.ID == villager) is { } there && At(now).To(there.At) <= Earshot;

    /// <summary>Says why a wish is not granted.</summary>
    public void Refuse(int reason) => Visitor.Send(CMD_SPR_NOTIFYMSGNEW, new NotityInfo { InfoCode = reason });

    /// <summary>Tells everybody in sight, its player too.</summary>
    public void TellLife() => Ground.TellAll(this, CMD_SPR_RELIFE, LifeToSend());

    public SpriteRelifeData LifeToSend() => new() { roleID = ID, lifeV = Life, magicV = Data.MagicV };

    /// <summary>Writes the place where it stands into what is saved.</summary>
    public void Save(TimeSpan now)
    {
        var at = Ground.Land.NearestFree(At(now));
        (Data.MapCode, Data.PosX, Data.PosY, Data.RoleDirection) = (Ground.Land.Code, at.X, at.Y, Direction);
    }

    public override void Show(Visitor watcher, TimeSpan now)
    {
        var at = At(now);
        watcher.Send(CMD_OTHER_ROLE, new RoleDataMini
        {
            RoleID = ID,
            RoleName = Data.RoleName,
            RoleSex = Data.RoleSex,
            Occupation = Data.Occupation,
            Level = Data.Level,
            MapCode = Ground.Land.Code,
            PosX = at.X,
            PosY = at.Y,
            RoleDirection = Direction,
            LifeV = Data.LifeV,
            MaxLifeV = Data.MaxLifeV,
            MagicV = Data.MagicV,
            MaxMagicV = Data.MaxMagicV,
            ZoneID = Data.ZoneID,
            RoleOtherCommonUseIntPamams = Data.RoleCommonUseIntPamams,
            GoodsIDList = Data.GoodsDataList?.Where(static item => item.Using > 0)
                .Select(static item => new ShowGoodsInfo { GoodsID = item.GoodsID, StarNum = item.Forge_level }).ToList(),
            ChangeLifeCount = Data.ChangeLifeCount,
        });
        if (IsWalking(now))
            watcher.Send(CMD_SPR_MOVE, WayToSend());
    }

    /// <summary>Its way as others see it.</summary>
    public SpriteNotifyOtherMoveData WayToSend() => new()
    {
        roleID = ID,
        action = 2,
        toX = Way[^1].X,
        toY = Way[^1].Y,
        pathString = [.. Way.ToArray().SelectMany(static cell => new[] { cell.X, cell.Y })],
        moveCost = 1000,
    };
}
