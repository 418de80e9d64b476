namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>What the character does automatically in combat. Ticks are in ms.</remarks>
public partial class GData
{
    public LocalAutoFightData? AutoFightData;

    /// <summary>When the last potions were used.</summary>
    public long LastAddLifeTicks;
    public long LastAddMagicTicks;

    /// <summary>Skill that is used as soon as possible; -1 if none.</summary>
    public int TempWaitingSkillID = -1;
    public long TempWaitingSkillIDTicks;

    /// <summary>When the time began for which the leader must stand still to pick up loot; -1 if it is not running.</summary>
    public long StandBegainTick { get; set; } = -1;

    /// <summary>The loot that the leader picks up. <see cref="PetPickAutoID"/> is for his pet.</summary>
    public int PickAutoID { get; set; }
    public int PetPickAutoID { get; set; }

    public int CurRoleZhanLi;

    /// <summary>Attributes of the leader.</summary>
    public double[]? CurrentRolePropFields { get; set; }

    /// <summary>Attributes of the character that the player inspects.</summary>
    public double[]? OtherRolePropFields;

    public bool DisableRoleInfo;

    public int MeditateState;
    public int MeditateSecs1;
    public int MeditateSecs2;
    public Dictionary<int, MeditateData> MeditateInfoList = [];

    /// <summary>Whether loading the model of a character was cancelled.</summary>
    public bool TriggerByCancel;
}
