/*
 * Carries a monster's ID and its target cell; the constructor takes only the ID, so X and Y stay 0
 * until the caller sets them.
 */
namespace Dawnmere.Protocol;

/// <summary>Tells that a monster walks to another cell.</summary>
public class SC_MonsterDataChg(int monsterRid) : ProtoMessage
{
    public int monsterRid = monsterRid;
    public int X;
    public int Y;

    public SC_MonsterDataChg() : this(0)
    {
    }

    public override void Fields(ref MessageFields fields)
    {
        fields.Int(1, ref monsterRid);
        fields.Int(2, ref X);
        fields.Int(3, ref Y);
    }
}
