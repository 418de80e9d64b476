namespace Server.Data;

/// <summary>Deserializes messages on the receiving thread.</summary>
public static class ProtoHelper
{
    /// <summary>Deserializes a message. Logs an error in a damaged message and returns what was read before it.</summary>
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
