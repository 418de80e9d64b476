/*
 * Creates buffs empty, from single values, or from an OtherBufferData.
 */
namespace Server.Data;

public partial class BufferData
{
    public BufferData()
    {
    }

    public BufferData(int bufferId, long startTime, int seconds)
    {
        BufferID = bufferId;
        StartTime = startTime;
        BufferSecs = seconds;
    }

    /// <summary>
    /// RoleID and TiggerRoleID are not carried over, and BufferCount stays 0.
    /// </summary>
    public BufferData(OtherBufferData other) : this(other.BufferID, other.StartTime, other.BufferSecs)
    {
        BufferVal = other.BufferVal;
        BufferType = other.BufferType;
    }
}
