namespace Server.Data;

/// <summary>Temporary status effects of roles and monsters.</summary>
public enum RoleStatusIDs
{
    MageShield = 0,
    Poisoned = 1,
    Frozen = 2,
    Stunned = 3,
    Slowed = 4,
    Clumsy = 5,
    Weak = 6,
    Exposed = 7,
    Rooted = 8,
    GrailSlowed = 9,
    SpedUp = 11,

    /// <summary>A buff that is shown only to its owner, with an icon.</summary>
    TempBuffer = 12,

    BeastForm = 14,
    Veiled = 15,
    Drunk = 16,
    FirstEssence = 52,
    LastEssence = 55,
}

/// <summary>Tells that a role or monster has a new status effect.</summary>
public class SC_StatusData : ProtoMessage
{
    public int RoleID;

    /// <summary>Usually one of <see cref="RoleStatusIDs"/>. Scripts may define others.</summary>
    public int StatusID;
    public long StartTicks;

    /// <summary>The duration in seconds; in ms for the player's own effect with an icon.</summary>
    public int SlotSeconds;

    public long Tag;

    /// <summary>0 if none.</summary>
    public int StatusIcon;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref StatusID);
        fields.Long(3, ref StartTicks);
        fields.Int(4, ref SlotSeconds);
        fields.Long(5, ref Tag);
        fields.Int(6, ref StatusIcon);
    }
}

/// <summary>Tells that auto-fight was switched on or off.</summary>
public class SCAutoFight(int state, int roleID, int fightType, int extTag1) : ProtoMessage
{
    public int State = state;
    public int RoleID = roleID;
    public int FightType = fightType;
    public int Tag = extTag1;

    public SCAutoFight() : this(0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref State);
        fields.Int(2, ref RoleID);
        fields.Int(3, ref FightType);
        fields.Int(4, ref Tag);
    }
}

/// <summary>Tells that a skill has gained a level.</summary>
public class SCSkillLevelUp(int state, int roleID, int skillID, int skillLevel, int SkillUsedNum) : ProtoMessage
{
    public int State = state;
    public int RoleID = roleID;
    public int SkillID = skillID;
    public int SkillLevel = skillLevel;
    public int SkillUsedNum = SkillUsedNum;

    public SCSkillLevelUp() : this(0, 0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref State);
        fields.Int(2, ref RoleID);
        fields.Int(3, ref SkillID);
        fields.Int(4, ref SkillLevel);
        fields.Int(5, ref SkillUsedNum);
    }
}
