using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using Server.Data;
using Xunit;
using ZaVidaRideva.GameEngine.Network;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Protocol.Tests.Framing;

/// <summary>A client and a server that are connected over the loopback address.</summary>
public sealed class ConnectionTests : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly BlockingCollection<string> _events = [];
    private readonly BlockingCollection<string> _requests = [];

    public ConnectionTests() => _listener.Start();

    private int Port => ((IPEndPoint)_listener.LocalEndpoint).Port;

    public void Dispose() => _listener.Dispose();

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Client_and_server_exchange_packets_with_and_without_connection_keys(bool usesConnectionKeys)
    {
        ServeOneClient((server, command, body) =>
        {
            _requests.Add($"{command}:{body.Length}");
            if (command == 100 && usesConnectionKeys) server.ChangeKeys(keyNumber: 77, offsetNumber: 4242, lowestOffset: 500);
            if (command == 107) server.Send(107, new SpriteNotifyOtherMoveData { roleID = 7 }.toBytes());
            else server.Send(command, $"{command}::ok");
            return command != 22;
        });
        var client = CreateClient();
        Assert.True(client.Connect("localhost", Port));
        ExpectEvents("SOCKET_CONN Success");
        foreach (var command in new[] { 100, 104, 30767 })
        {
            Assert.True(client.SendData(TCPOutPacket.MakeTCPOutPacket("abc", command)));
            Assert.Equal($"{command}:3", Next(_requests));
            ExpectEvents($"SOCKT_CMD Success {command} {command},,ok");
        }
        Assert.False(client.SendData(TCPOutPacket.MakeTCPOutPacket(new byte[200_000], 0, 200_000, 104)));
        var move = new SpriteMoveData { roleID = 7 }.toBytes();
        Assert.True(client.SendData(TCPOutPacket.MakeTCPOutPacket(move, 0, move.Length, 107)));
        ExpectEvents("SOCKT_CMD Success 107 SpriteNotifyOtherMoveData");

        client.SendData(TCPOutPacket.MakeTCPOutPacket("0", 22));
        ExpectEvents("SOCKT_CMD Success 22 22,,ok", "SOCKET_CLOSE Success");
        Assert.False(client.Connected);
        Assert.False(client.SendData(TCPOutPacket.MakeTCPOutPacket("0", 23)));
        Assert.False(client.Connect("localhost", Port));
    }

    [Fact]
    public void Packets_sent_before_a_disconnect_still_arrive()
    {
        ServeOneClient((_, command, body) =>
        {
            _requests.Add($"{command}:{body.Length}");
            return true;
        });
        var client = CreateClient();
        client.Connect("127.0.0.1", Port);
        ExpectEvents("SOCKET_CONN Success");
        for (var i = 0; i < 200; i++)
            client.SendData(TCPOutPacket.MakeTCPOutPacket(new byte[100_000], 0, 100_000, 104));
        client.SendData(TCPOutPacket.MakeTCPOutPacket("0", 22));
        client.Disconnect();
        for (var i = 0; i < 200; i++) Assert.Equal("104:100000", Next(_requests));
        Assert.Equal("22:1", Next(_requests));
        Assert.Equal("closed", Next(_requests));
        Assert.Empty(_events);
    }

    [Fact]
    public void Unreachable_server_raises_a_connect_error()
    {
        var port = Port;
        var silent = CreateClient(TimeSpan.FromMilliseconds(100));
        silent.Connect("localhost", port);
        // On a busy machine the connection may be established only after the timeout.
        var message = Next(_events);
        Assert.Equal("SOCKET_CONN Connect Fail", message == "SOCKET_CONN Success" ? Next(_events) : message);
        _listener.Stop();
        CreateClient().Connect("localhost", port);
        ExpectEvents("SOCKET_CONN Connect Fail");
        CreateClient().Connect("nowhere.invalid", port);
        ExpectEvents("SOCKET_CONN Connect Fail");
    }

    [Fact]
    public void Exception_in_an_event_handler_closes_the_connection()
    {
        ServeOneClient((server, _, _) =>
        {
            server.Send(104, "x");
            return true;
        });
        var client = CreateClient();
        client.SocketConnect += (_, e) =>
        {
            if (e.CmdID == 104) throw new InvalidOperationException("a listener failed");
        };
        Assert.True(client.Connect("localhost", Port));
        ExpectEvents("SOCKET_CONN Success");
        client.SendData(TCPOutPacket.MakeTCPOutPacket("", 104));
        ExpectEvents("SOCKT_CMD Success 104 x", "SOCKET_CLOSE Success", "SOCKET_RECV Failed");
        Assert.Equal("closed", Next(_requests));
    }

    [Fact]
    public void Client_disconnects_after_an_invalid_packet()
    {
        var client = CreateClient();
        Assert.True(client.Connect("localhost", Port));
        using var server = _listener.AcceptSocket();
        server.Send([1, 0, 0, 0, 100, 0, 7, 7, 7]);
        ExpectEvents("SOCKET_CONN Success", "SOCKET_CLOSE Success");
    }

    [Fact]
    public async Task Server_disconnects_a_client_that_does_not_read()
    {
        using var peer = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await peer.ConnectAsync(IPAddress.Loopback, Port);
        var server = new ServerConnection(await _listener.AcceptSocketAsync(), (_, _) => true);
        var ended = server.Run();
        for (var i = 0; i < 1000 && !ended.IsCompleted; i++) server.Send(104, new byte[100_000]);
        await ended.WaitAsync(TimeSpan.FromSeconds(10));
        // Afterwards nothing is buffered for the client any more.
        for (var tries = 0; server.SendBufferCapacity > 1_000_000 && tries < 1000; tries++) await Task.Delay(10);
        for (var i = 0; i < 1000; i++) server.Send(104, new byte[100_000]);
        Assert.InRange(server.SendBufferCapacity, 0, 1_000_000);
    }

    /// <summary>The client may notice the broken connection while it sends or while it reads.</summary>
    [Fact]
    public async Task Broken_connection_raises_a_close_event()
    {
        for (var i = 0; i < 20; i++)
        {
            var closed = new TaskCompletionSource();
            var client = new TCPClient();
            client.SocketConnect += (_, e) =>
            {
                if (e.NetSocketType == NetSocketTypes.SOCKET_CLOSE) closed.SetResult();
            };
            Assert.True(client.Connect("localhost", Port));
            var server = await _listener.AcceptSocketAsync();
            while (!client.Connected) await Task.Yield();
            server.LingerState = new LingerOption(true, 0);
            _ = Task.Run(server.Close);
            while (client.SendData(TCPOutPacket.MakeTCPOutPacket("abc", 104)))
            {
            }
            await closed.Task.WaitAsync(TimeSpan.FromSeconds(10));
        }
    }

    private TCPClient CreateClient(TimeSpan? timeout = null)
    {
        var client = new TCPClient { ConnectTimeout = timeout ?? TimeSpan.FromSeconds(15) };
        client.SocketConnect += (_, e) =>
        {
            var body = e.objectData?.GetType().Name ?? (e.SVFields is { } fields ? string.Join(',', fields) : null);
            _events.Add($"{e.NetSocketType} {e.Error}" + (e.CmdID < 0 ? "" : $" {e.CmdID} {body}"));
        };
        return client;
    }

    /// <summary>Accepts one client, and calls the handler for each packet. The connection ends when the handler returns false.</summary>
    private async void ServeOneClient(Func<ServerConnection, int, byte[], bool> received)
    {
        ServerConnection? server = null;
        var socket = await _listener.AcceptSocketAsync();
        server = new ServerConnection(socket, (command, body) => received(server!, command, body));
        await server.Run();
        _requests.Add("closed");
    }

    private void ExpectEvents(params string[] expected)
    {
        foreach (var text in expected) Assert.Equal(text, Next(_events));
    }

    private static string Next(BlockingCollection<string> texts) =>
        texts.TryTake(out var text, TimeSpan.FromSeconds(10)) ? text : "nothing";
}
