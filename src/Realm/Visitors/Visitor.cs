using System.Net.Sockets;
using Dawnmere.Realms.Accounts;

namespace Dawnmere.Realms.Visitors;

/// <summary>A connection, and who is on its other end.</summary>
internal sealed class Visitor
{
    /// <summary>Far more than a player can cause.</summary>
    private const int PacketsInASecond = 300;

    private readonly ServerConnection connection;
    private readonly TaskCompletionSource left = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public Visitor(Socket socket, TimeProvider time, Action<Visitor, int, byte[]> received)
    {
        var flood = new RateLimit(PacketsInASecond, TimeSpan.FromSeconds(1), time);
        connection = new ServerConnection(socket, (command, body) =>
        {
            if (!flood.Take()) return false;
            received(this, command, body);
            return true;
        });
    }

    public Stage Stage { get; set; } = Stage.Arrived;

    public Account? Account { get; set; }

    /// <summary>The server whose roles the account has asked for.</summary>
    public int Zone { get; set; }

    /// <summary>The role in the world.</summary>
    public Role? Role { get; set; }

    /// <summary>What the client has to show when it comes back after a broken connection.</summary>
    public int SessionToken { get; set; }

    /// <summary>Ends when the visitor has left.</summary>
    public Task Left => left.Task;

    /// <summary>Reads until the connection ends.</summary>
    public Task Run() => connection.Run();

    public void Send(TCPGameServerCmds command, string text) => connection.Send((int)command, text);

    public void Send<T>(TCPGameServerCmds command, T record) => Send((int)command, record);

    public void Send<T>(int command, T record) => connection.Send(command, DataHelper.ObjectToBytes(record));

    /// <summary>The keys reach the client together with the next answer.</summary>
    public void ChangeKeys()
    {
        var random = Random.Shared;
        connection.ChangeKeys((ushort)random.Next(ushort.MaxValue), (ushort)random.Next(ushort.MaxValue),
            (ushort)random.Next(DataHelper.LargestOffsetBase));
    }

    /// <summary>Ends the connection after everything sent has left.</summary>
    public void Close()
    {
        Leave();
        connection.Close();
    }

    public void Leave()
    {
        Stage = Stage.Gone;
        left.TrySetResult();
    }
}
