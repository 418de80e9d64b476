using System.Net;
using System.Net.Sockets;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Network;
using ZaVidaRideva.GameEngine.Network.Protocol;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>A hostile client on another IP address that sends any bytes as fast as the server accepts them.</summary>
internal sealed class Attacker : IDisposable
{
    /// <summary>Another address of this computer, so that the server counts it as another client.</summary>
    public static readonly IPAddress LocalAddress = IPAddress.Parse("127.0.0.2");

    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 60_000 };
    private readonly TCPInPacket _incoming;
    private (int Command, byte[] Body)? _answer;
    private int _expectedCommand;

    /// <param name="address">Another address of this machine.</param>
    public Attacker(IPEndPoint server, IPAddress? address = null)
    {
        _incoming = new TCPInPacket(new SessionData(), (command, body) =>
        {
            if (command == _expectedCommand) _answer = (command, body);
            Received?.Invoke(command, body);
            return true;
        });
        _socket.Bind(new IPEndPoint(address ?? LocalAddress, 0));
        _socket.Connect(server);
    }

    /// <summary>Called for each packet that arrives during <see cref="Ask"/>.</summary>
    public Action<int, byte[]>? Received { get; init; }

    /// <summary>Returns a packet as it is sent.</summary>
    public static byte[] Pack(int command, byte[] body)
    {
        var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command);
        var bytes = new byte[packet.PacketDataSize];
        packet.Write(bytes, new SessionData(), 0);
        return bytes;
    }

    public void Send(byte[] bytes) => _socket.Send(bytes);

    /// <summary>Sends a packet and waits for its answer. Ignores other packets.</summary>
    public byte[] Ask(int command, byte[] body)
    {
        _expectedCommand = command;
        _answer = null;
        Send(Pack(command, body));
        var buffer = new byte[64 << 10];
        while (_answer == null)
        {
            var count = _socket.Receive(buffer);
            if (count == 0 || !_incoming.WriteData(buffer.AsSpan(0, count)))
                throw new IOException($"the server has disconnected instead of answering {command}");
        }
        return _answer.Value.Body;
    }

    /// <summary>Sends the same bytes repeatedly until the server disconnects or the time is over.</summary>
    /// <param name="readsAnswers">Whether to read what the server sends.</param>
    /// <returns>Number of bytes that the server accepted.</returns>
    public async Task<long> Flood(byte[] bytes, CancellationToken end, bool readsAnswers = true)
    {
        if (readsAnswers) _ = ReceiveAll(end);
        var taken = 0L;
        try
        {
            while (true) taken += await _socket.SendAsync(bytes, end);
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            return taken;
        }
    }

    private async Task ReceiveAll(CancellationToken end)
    {
        var buffer = new byte[64 << 10];
        try
        {
            while (await _socket.ReceiveAsync(buffer, end) > 0)
            {
            }
        }
        catch (Exception error) when (error is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // The connection has ended.
        }
    }

    /// <summary>Closes the connection with a reset. A normal close would block the port for a minute, and free ports would run
    /// out.</summary>
    public void CloseAbruptly()
    {
        _socket.LingerState = new LingerOption(true, 0);
        _socket.Dispose();
    }

    public void Dispose() => _socket.Dispose();
}

/// <summary>An account of the attacker, with a character.</summary>
internal sealed class AttackerAccount(IPEndPoint server, string name)
{
    private string _user = "", _token = "";

    /// <summary>Account and token for requests to the web server.</summary>
    public (string User, string Token) Credentials => (_user, _token);

    /// <summary>Login packet for the game server.</summary>
    public byte[] LoginPacket => DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON
    {
        UserID = _user,
        UserToken = _token,
        RoleRandToken = -1,
        VerSign = TCPCmdProtocolVer.VerSign
    });

    public int Hero { get; private set; }

    public (int Map, int X, int Y) Place { get; private set; }

    /// <summary>Creates the account and the character.</summary>
    public void Prepare()
    {
        using (var line = new Attacker(server))
        {
            var login = Read<SC_CMD_LOGIN_ON1>(line.Ask((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
                DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1
                {
                    VerSign = TCPCmdProtocolVer.VerSign,
                    strUserName = name,
                    strPassWord = "secret"
                })));
            _user = login.UserID!;
            _token = login.UserToken!;
        }
        using var first = LogOn();
        Hero = Read<S2C_CMD_CREATE_ROLE>(first.Ask((int)CMD_CREATE_ROLE,
            DataHelper.ObjectToBytes(new CreateRoleData { userID = _user, nameAndPingTaiID = name + "$", zoneID = 1 }))).RoleID;
        if (Hero <= 0) throw new IOException($"the character {name} could not be created");
    }

    /// <summary>Logs in and enters the world. Retries, because the server may limit the address for its earlier requests.</summary>
    public Attacker Enter()
    {
        for (var tries = 0; ; tries++)
            try
            {
                return Try();
            }
            catch (Exception error) when (error is IOException or SocketException && tries < 50)
            {
                Thread.Sleep(200);
            }
    }

    private Attacker Try()
    {
        var line = LogOn();
        var role = Read<RoleData>(line.Ask((int)CMD_INIT_GAME,
            DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME { UserID = _user, RoleID = Hero })));
        Place = (role.MapCode, role.PosX, role.PosY);
        line.Ask((int)CMD_PLAY_GAME, Text($"{Hero}"));
        line.Send(Attacker.Pack((int)CMD_SPR_ENDBOSSANIMATION, Text($"{Hero}:0:0:0:0:0:0:0:0")));
        return line;
    }

    public static byte[] Text(string text) => System.Text.Encoding.UTF8.GetBytes(text);

    private Attacker LogOn()
    {
        var line = new Attacker(server);
        line.Ask((int)CMD_LOGIN_ON, LoginPacket);
        line.Ask((int)CMD_ROLE_LIST_NEW, Text($"{_user}:1"));
        return line;
    }

    private static T Read<T>(byte[] body) where T : class =>
        DataHelper.BytesToObject<T>(body, 0, body.Length) ?? throw new IOException($"the server has not sent a {typeof(T).Name}");
}
