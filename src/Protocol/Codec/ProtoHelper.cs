namespace Server.Data;

/// <summary>Reads the messages that arrive most often, on the thread that received them.</summary>
public static class ProtoHelper
{
    /// <summary>Never fails: a message that is damaged is logged and given as far as it could be read.</summary>
    public static object Unmarshal<T>(byte[]? bytes, int offset, int count) where T : IProtoBuffData, new()
    {
        var message = new T();
        if (bytes is null) return message;
        try
        {
            message.fromBytes(bytes, offset, count);
        }
        catch (Exception e)
        {
            ThreadDebug.LogError(e.Message);
        }
        return message;
    }
}
