namespace ZaVidaRideva.GameEngine.Data;

/// <remarks>What the role does by itself while it fights. Times are in milliseconds.</remarks>
public partial class GData
{
    public LocalAutoFightData? AutoFightData;

    /// <summary>When the last potions were drunk.</summary>
    public long LastAddLifeTicks;
    public long LastAddMagicTicks;

    /// <summary>The skill that is cast as soon as it can be.</summary>
    public int TempWaitingSkillID = -1;
    public long TempWaitingSkillIDTicks;

    /// <summary>Since when the role stands still, -1 while it does not.</summary>
    public long StandBegainTick { get; set; } = -1;

    /// <summary>The goods packs that the role and its pet are after.</summary>
    public int PickAutoID { get; set; }
    public int PetPickAutoID { get; set; }

    public int CurRoleZhanLi;

    /// <summary>The attributes of the player's role, by attribute index.</summary>
    public double[]? CurrentRolePropFields { get; set; }

    /// <summary>The attributes of the role the player looks at.</summary>
    public double[]? OtherRolePropFields;

    public bool DisableRoleInfo;

    public int MeditateState;
    public int MeditateSecs1;
    public int MeditateSecs2;
    public Dictionary<int, MeditateData> MeditateInfoList = [];

    /// <summary>Loading the model of a role was called off.</summary>
    public bool TriggerByCancel;
}
