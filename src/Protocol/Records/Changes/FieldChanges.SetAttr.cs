/*
 * Records changed values by key for the change messages. Setting a key again replaces its earlier
 * value.
 */
namespace Dawnmere.Protocol;

public partial class SC_DGDataChg
{
    public void SetAttr(int key, long value) => intMemberDict[key] = value;

    /// <summary>
    /// The type of the value picks the dictionary, so one key can exist in both.
    /// </summary>
    public void SetAttr(int key, string value) => stringMemberDict[key] = value;
}

public partial class SC_MarryDataChg
{
    /// <summary>
    /// Lets protobuf-net create the object, since the other constructor suppresses the implicit
    /// one.
    /// </summary>
    public SC_MarryDataChg()
    {
    }

    public SC_MarryDataChg(int ownerId) => OwneRid = ownerId;

    public void SetAttr(int key, long value) => intMemberDict[key] = value;

    public void SetAttr(int key, string value) => strMemberDict[key] = value;
}

public partial class SC_RCDataChg
{
    public SC_RCDataChg()
    {
    }

    public SC_RCDataChg(int ownerId) => OwneRid = ownerId;

    public void SetAttr(int key, int value) => intMemberDict[key] = value;
}
