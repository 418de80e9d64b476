namespace Server.Data;

/// <summary>The leader, or its pet, sets out for a cell. The times are milliseconds of the server's clock.</summary>
public class SpriteMoveData(
    int roleID, int mapCode, int action, int toX, int toY, int extAction, int fromX, int fromY, long startMoveTicks,
    List<int>? pathString)
    : ProtoMessage
{
    public int roleID = roleID;
    public int mapCode = mapCode;
    public int action = action;
    public int toX = toX;
    public int toY = toY;
    public int extAction = extAction;
    public int fromX = fromX;
    public int fromY = fromY;
    public long startMoveTicks = startMoveTicks;

    /// <summary>The cells of the way, x and y in turn.</summary>
    public List<int>? pathString = pathString;

    public SpriteMoveData() : this(0, 0, 0, 0, 0, 0, 0, 0, 0, null)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(2, ref mapCode);
        fields.Int(3, ref action);
        fields.Int(4, ref toX);
        fields.Int(5, ref toY);
        fields.Int(6, ref extAction);
        fields.Int(7, ref fromX);
        fields.Int(8, ref fromY);
        fields.Long(9, ref startMoveTicks);
        fields.Ints(10, ref pathString);
    }
}

/// <summary>Another sprite sets out for a cell.</summary>
public class SpriteNotifyOtherMoveData : ProtoMessage
{
    public int roleID;
    public int action;
    public int toX;
    public int toY;
    public int extAction;
    public int fromX;
    public int fromY;
    public long startMoveTicks;

    /// <summary>The cells of the way, x and y in turn.</summary>
    public List<int>? pathString;

    /// <summary>A thousandth of it is the factor of the speed.</summary>
    public int moveCost;

    public int autoBuildFlag;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref roleID);
        fields.Int(3, ref action);
        fields.Int(4, ref toX);
        fields.Int(5, ref toY);
        fields.Int(6, ref extAction);
        fields.Int(7, ref fromX);
        fields.Int(8, ref fromY);
        fields.Long(9, ref startMoveTicks);
        fields.Ints(10, ref pathString);
        fields.Int(11, ref moveCost);
        fields.Int(12, ref autoBuildFlag);
    }
}

/// <summary>A sprite has come to a stop, at a place in centimetres.</summary>
public class SCMoveEnd(
    int roleID, int mapCode, int action, int toNewMapX, int toNewMapY, int toNewDiection, int tryRun, long clientTicks)
    : ProtoMessage
{
    public int RoleID = roleID;
    public int Action = action;
    public int MapCode = mapCode;
    public int ToMapX = toNewMapX;
    public int ToMapY = toNewMapY;
    public int ToDiection = toNewDiection;
    public int TryRun = tryRun;
    public long clientTicks = clientTicks;

    public SCMoveEnd() : this(0, 0, 0, 0, 0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref Action);
        fields.Int(3, ref MapCode);
        fields.Int(4, ref ToMapX);
        fields.Int(5, ref ToMapY);
        fields.Int(6, ref ToDiection);
        fields.Int(7, ref TryRun);
        fields.Long(8, ref clientTicks);
    }
}

/// <summary>Where a sprite is and where it is going, when the leader comes to see it.</summary>
public class LoadAlreadyData : ProtoMessage
{
    public int RoleID;
    public int MapCode;
    public long StartMoveTicks;
    public int CurrentX;
    public int CurrentY;
    public int CurrentDirection;
    public int Action;
    public int ToX;
    public int ToY;
    public double MoveCost = 1.0;
    public int ExtAction;

    /// <summary>The cells that are left of the way, x and y in turn.</summary>
    public List<int>? PathString;

    public int CurrentPathIndex;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleID);
        fields.Int(2, ref MapCode);
        fields.Long(3, ref StartMoveTicks);
        fields.Int(4, ref CurrentX);
        fields.Int(5, ref CurrentY);
        fields.Int(6, ref CurrentDirection);
        fields.Int(7, ref Action);
        fields.Int(8, ref ToX);
        fields.Int(9, ref ToY);
        fields.Double(10, ref MoveCost);
        fields.Int(11, ref ExtAction);
        fields.Ints(12, ref PathString);
        fields.Int(13, ref CurrentPathIndex);
    }
}

/// <summary>A hero walks to another cell.</summary>
public class SC_HerorDataMoveData(int heroRid) : ProtoMessage
{
    public int HeroRid = heroRid;
    public int X;
    public int Y;

    public SC_HerorDataMoveData() : this(0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref HeroRid);
        fields.Int(2, ref X);
        fields.Int(3, ref Y);
    }
}
