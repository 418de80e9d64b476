namespace Server.Data;

/// <summary>Request to walk: the path of the player's hero or pet. Times are in ms of the server's clock.</summary>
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

    /// <summary>The cells of the path as x, y, x, y and so on.</summary>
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

/// <summary>Tells that another sprite starts to walk.</summary>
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

    /// <summary>The cells of the path as x, y, x, y and so on.</summary>
    public List<int>? pathString;

    /// <summary>1000 is the normal speed.</summary>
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

/// <summary>Tells that a sprite has stopped. The position is in cm.</summary>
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

/// <summary>Position and path of a sprite that comes into the player's view.</summary>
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

    /// <summary>The remaining cells of the path as x, y, x, y and so on.</summary>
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

/// <summary>Tells that a companion walks to another cell.</summary>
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
