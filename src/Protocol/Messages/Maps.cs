namespace Server.Data;

/// <summary>Request to use a gate. In the answer, state tells whether the role changes the map.</summary>
public class SCMapChange(
    int roleID, int teleportID, int newMapCode, int toNewMapX, int toNewMapY, int toNewDiection, int state)
    : ProtoMessage, IMessageFields
{
    public int RoleID = roleID;
    public int TeleportID = teleportID;
    public int NewMapCode = newMapCode;
    public int ToNewMapX = toNewMapX;
    public int ToNewMapY = toNewMapY;
    public int ToNewDiection = toNewDiection;
    public int State = state;

    public SCMapChange() : this(0, 0, 0, 0, 0, 0, 0)
    {
    }

    string IMessageFields.UnknownField(int number) => "error!!!" + number;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref TeleportID);
        fields.Int(3, ref NewMapCode);
        fields.Int(4, ref ToNewMapX);
        fields.Int(5, ref ToNewMapY);
        fields.Int(6, ref ToNewDiection);
        fields.Int(7, ref State);
    }
}

/// <summary>Request for the position of the nearest monster of one kind, and its answer. The position is in cm.</summary>
public class SCFindMonster(int roleID, int x, int y, int num, int monsterID, int tag) : ProtoMessage
{
    public int RoleID = roleID;
    public int X = x;
    public int Y = y;

    /// <summary>The search radius in cells; in the answer, the number of such monsters.</summary>
    public int Num = num;

    public int MonsterID = monsterID;
    public int tag = tag;

    public SCFindMonster() : this(0, 0, 0, 0, 0, -1)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref X);
        fields.Int(3, ref Y);
        fields.Int(4, ref Num);
        fields.Int(5, ref MonsterID);
        fields.Int(6, ref tag);
    }
}
