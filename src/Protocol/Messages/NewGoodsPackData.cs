/*
 * Gives the fields inherited from GoodsPackData_Protocal a binary form. As the class already has a
 * base class, it implements the interfaces itself: measuring, writing and reading hand this object
 * to MessageFields, and Fields is the one listing of numbers and types they share.
 */
namespace Server.Data;

/// <summary>Tells that an item was dropped.</summary>
public class NewGoodsPackData : GoodsPackData_Protocal, IProtoBuffDataEx, IMessageFields
{
    public int getBytesSize() => MessageFields.Measure(this);

    public byte[] toBytes() => MessageFields.Write(this);

    public int fromBytes(byte[] data, int offset, int count) => MessageFields.Read(this, data, offset, count);

    public void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref ownerRoleID);
        fields.Int(2, ref autoID);
        fields.Int(3, ref mapCode);
        fields.Int(4, ref toX);
        fields.Int(5, ref toY);
        fields.Int(6, ref goodsID);
        fields.Long(7, ref productTicks);
        fields.Int(8, ref teamID);
        fields.String(9, ref teamRoleIDs);
        fields.Attributes(10, ref ExcellenceList);
        fields.Int(11, ref GoodsPackType);
        fields.Int(12, ref groupid);
        fields.Int(13, ref WhetherJianDing);
    }
}
