/*
 * Defines small messages about NPCs, dungeons, attribute points, the heartbeat, quests and wings.
 * Their Fields methods tie a fixed number to a field and pass it by reference, so the same listing
 * can write a message or fill one in. The types with a primary constructor also have one without
 * parameters, which gives a blank object to be filled later. Changing a number or type breaks the
 * exchange with a peer that uses the present layout.
 */
namespace Server.Data;

/// <summary>Request to talk to an NPC.</summary>
public class CS_ClickOn : ProtoMessage
{
    public int RoleId;
    public int MapCode;
    public int NpcId;
    public int ExtId;
    public int TaskID;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleId);
        fields.Int(2, ref MapCode);
        fields.Int(3, ref NpcId);
        fields.Int(4, ref ExtId);
        fields.Int(5, ref TaskID);
    }
}

/// <summary>Request for information about a dungeon.</summary>
public class CS_QueryFuBen : ProtoMessage, IMessageFields
{
    public int RoleId;
    public int MapId;
    public int FuBenId;

    /// <summary>
    /// An explicit implementation needs IMessageFields in this class's own base list and can be
    /// called only through that interface. For the number 9 it returns "error!!!9".
    /// </summary>
    string IMessageFields.UnknownField(int number) => "error!!!" + number;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleId);
        fields.Int(2, ref MapId);
        fields.Int(3, ref FuBenId);
    }
}

/// <summary>Request to spend attribute points.</summary>
public class CSPropAddPoint : ProtoMessage
{
    public int RoleID;
    public int Strength;
    public int Intelligence;
    public int Dexterity;
    public int Constitution;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        // If the numbers 2 and 3 changed places, a peer with the present layout would take
        // Strength for Intelligence without an error, as both are plain ints.
        fields.Int(2, ref Strength);
        fields.Int(3, ref Intelligence);
        fields.Int(4, ref Dexterity);
        fields.Int(5, ref Constitution);
    }
}

/// <summary>The client's heartbeat.</summary>
public class SCClientHeart(int roleID, int token, long allowTicks) : ProtoMessage
{
    public int RoleID = roleID;

    /// <summary>The session token that the server sent at login.</summary>
    public int RandToken = token;

    public long Ticks = allowTicks;

    public SCClientHeart() : this(0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref RandToken);
        fields.Long(3, ref Ticks);
    }
}

/// <summary>Tells that a quest was handed in.</summary>
public class SCCompTask(int roleID, int npcID, int taskID, int state) : ProtoMessage
{
    /// <summary>
    /// On the right is the constructor parameter, which hides the field of the same name in an
    /// initializer.
    /// </summary>
    public int roleID = roleID;
    public int npcID = npcID;
    public int taskID = taskID;
    public int state = state;

    public SCCompTask() : this(0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref npcID);
        fields.Int(3, ref taskID);
        fields.Int(4, ref state);
    }
}

/// <summary>Tells that the wings have gained a star.</summary>
public class SCWingStarUp(int state, int roleID, int nNextStarLevel, int nNextStarExp) : ProtoMessage
{
    public int RoleID = roleID;
    public int NextStarLevel = nNextStarLevel;
    public int NextStarExp = nNextStarExp;
    /// <summary>
    /// State is the first constructor argument but message field 4. For example, (1, 7, 3, 50)
    /// gives role 7, star level 3, experience 50 and state 1; as they are all ints, the compiler
    /// won't notice a wrong order.
    /// </summary>
    public int State = state;

    public SCWingStarUp() : this(0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref NextStarLevel);
        fields.Int(3, ref NextStarExp);
        fields.Int(4, ref State);
    }
}
