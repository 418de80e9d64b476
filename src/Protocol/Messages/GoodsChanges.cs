/*
 * Messages about items in the bag: two requests to use one, the result, and a change to an item.
 * The requests are filled field by field, while the result and the change take their values
 * through a constructor. TCPCmdHandler decodes those two on arrival, the result for two different
 * commands.
 */
namespace Server.Data;

/// <summary>Request to use an item from the bag.</summary>
public class CS_SprUseGoods : ProtoMessage
{
    public int RoleId;
    public long DbId;
    public int GoodsId;
    public int UseNum;

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleId);
        fields.Long(2, ref DbId);
        fields.Int(3, ref GoodsId);
        fields.Int(4, ref UseNum);
    }
}

/// <summary>Request to use an item from the bag in one of several ways.</summary>
public class CS_SprUseGoodsEx : ProtoMessage
{
    public int RoleId;
    public long DbId;
    public int GoodsId;
    public int UseNum;
    public int Param;

    /// <summary>
    /// Numbers 1 to 4 match CS_SprUseGoods, and Param follows as 5.
    /// </summary>
    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref RoleId);
        fields.Long(2, ref DbId);
        fields.Int(3, ref GoodsId);
        fields.Int(4, ref UseNum);
        fields.Int(5, ref Param);
    }
}

/// <summary>Result of using an item.</summary>
public class SC_SprUseGoods(int error, long dbId, int cnt) : ProtoMessage
{
    public int Error = error;
    public long DbId = dbId;
    public int Cnt = cnt;
    /// <summary>
    /// Not a constructor parameter, so it stays 0 unless it is set afterwards or read from a
    /// message.
    /// </summary>
    public int Reason;

    public SC_SprUseGoods() : this(0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref Error);
        fields.Long(2, ref DbId);
        fields.Int(3, ref Cnt);
        fields.Int(4, ref Reason);
    }
}

/// <summary>Tells that an item of the player has changed.</summary>
public class SCModGoods(
    int state, int modType, long id, int isusing, int site, int gcount, int bagIndex, int newHint, int endTicks)
    : ProtoMessage
{
    /// <summary>
    /// Eight of the nine parameters are int, so their order needs care: gcount, the sixth, becomes
    /// Count.
    /// </summary>
    public int State = state;
    public int ModType = modType;
    public long ID = id;
    public int IsUsing = isusing;
    public int Site = site;
    public int Count = gcount;
    public int BagIndex = bagIndex;
    public int NewHint = newHint;
    public int EndTicks = endTicks;

    // Not serialized.
    public int Goodsid = -1;

    /// <summary>
    /// The field initializers run here, too, so an empty message has Goodsid -1 and 0 elsewhere.
    /// Since Fields leaves Goodsid out, decoding does not change it, and a receiver has to identify
    /// the item by ID.
    /// </summary>
    public SCModGoods() : this(0, 0, 0, 0, 0, 0, 0, 0, 0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref State);
        fields.Int(2, ref ModType);
        fields.Long(3, ref ID);
        fields.Int(4, ref IsUsing);
        fields.Int(5, ref Site);
        fields.Int(6, ref Count);
        fields.Int(7, ref BagIndex);
        fields.Int(8, ref NewHint);
        fields.Int(9, ref EndTicks);
    }
}
