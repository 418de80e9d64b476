namespace Server.Data;

public partial class SC_HeroDataChg
{
    public SC_HeroDataChg()
    {
    }

    /// <summary>
    /// The id must fit in an int, because OwneRid has just 32 bits.
    /// </summary>
    public SC_HeroDataChg(long ownerId) => OwneRid = (int)ownerId;

    public void SetAttr(int key, long value) => intMemberDict[key] = value;

    public void SetAttr(int key, string value) => stringMemberDict[key] = value;
}
