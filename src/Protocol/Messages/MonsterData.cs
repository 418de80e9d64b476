/*
 * Holds the state of one creature in public fields and maps them to the message numbers 1 to 29.
 * Fields passes them by reference, so one listing can serve both to write values out and to fill
 * them in. A field added to the class but not to that listing stays local to the process. The
 * buffs are nested MonsterBFMini messages with a numbering of their own.
 */
namespace Server.Data;

/// <summary>A monster or another creature controlled by the server. Positions are in cm.</summary>
public class MonsterData : ProtoMessage
{
    public int RoleID;
    public string RoleName = "";
    public int PosX;
    public int PosY;
    public int RoleDirection;
    public long LifeV;
    public long MagicV;

    /// <summary>The ID of the kind of monster.</summary>
    public int ExtensionID;

    public int MasterRoleID;
    /// <summary>
    /// Starts at 1, while the other numeric fields start at 0.
    /// </summary>
    public ushort AiControlType = 1;
    public long ZhongDuStart;
    public int ZhongDuSeconds;
    public long FaintStart;
    public int FaintSeconds;
    public int BattleWitchSide;
    public long SurvivalTick;
    public long RealiveAnimation;
    public long MaxLifeV;
    public int OwnFaction;
    public string BelongToName = "";
    public int ShenShouStatus;
    public int BiaoBrokenState;
    public string Tag = "";

    /// <summary>The cell to which it is walking, as "x,y".</summary>
    public string MoveData = "";

    /// <summary>1000 is the normal speed.</summary>
    public int MoveSpeed;

    /// <summary>
    /// Null until a list is assigned, so check it before looping over the buffs.
    /// </summary>
    public List<MonsterBFMini>? MBuff;
    public long ShenLongXueMaiDebuffEndTicks;
    public int Hudun;
    public long NextHudunFullTick;

    // Not serialized.
    public long WakeUpTick;
    /// <summary>
    /// This flag and the next have no number in Fields either, so filling the object from a message
    /// leaves them unchanged.
    /// </summary>
    public bool isRemoveAnother;
    public bool IsShowShenShouAni;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.String(2, ref RoleName);
        fields.Int(3, ref PosX);
        fields.Int(4, ref PosY);
        fields.Int(5, ref RoleDirection);
        fields.Long(6, ref LifeV);
        fields.Long(7, ref MagicV);
        fields.Int(8, ref ExtensionID);
        fields.Int(9, ref MasterRoleID);
        // A ref argument allows no conversion, so a ushort field can't go through Int.
        fields.UShort(10, ref AiControlType);
        fields.Long(11, ref ZhongDuStart);
        fields.Int(12, ref ZhongDuSeconds);
        fields.Long(13, ref FaintStart);
        fields.Int(14, ref FaintSeconds);
        fields.Int(15, ref BattleWitchSide);
        fields.Long(16, ref SurvivalTick);
        fields.Long(17, ref RealiveAnimation);
        fields.Long(18, ref MaxLifeV);
        fields.Int(19, ref OwnFaction);
        fields.String(20, ref BelongToName);
        fields.Int(21, ref ShenShouStatus);
        fields.Int(22, ref BiaoBrokenState);
        fields.String(23, ref Tag);
        fields.String(24, ref MoveData);
        fields.Int(25, ref MoveSpeed);
        fields.Messages(26, ref MBuff);
        fields.Long(27, ref ShenLongXueMaiDebuffEndTicks);
        fields.Int(28, ref Hudun);
        fields.Long(29, ref NextHudunFullTick);
    }
}
