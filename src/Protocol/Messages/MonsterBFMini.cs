/*
 * Carries one monster buff as three numbered fields, which the copying constructor takes over from
 * an OtherBufferData; a null argument throws there.
 */
namespace Dawnmere.Protocol;

/// <summary>A buff on a monster.</summary>
public class MonsterBFMini : ProtoMessage
{
    public int BufferID;
    public long StartTime;
    public int BufferSecs;

    /// <summary>
    /// Must be declared because the constructor below removes the implicit one.
    /// </summary>
    public MonsterBFMini()
    {
    }

    public MonsterBFMini(OtherBufferData buff)
    {
        BufferID = buff.BufferID;
        StartTime = buff.StartTime;
        BufferSecs = buff.BufferSecs;
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref BufferID);
        fields.Long(2, ref StartTime);
        fields.Int(3, ref BufferSecs);
    }
}
