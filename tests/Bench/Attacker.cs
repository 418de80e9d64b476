using System.Net;
using System.Net.Sockets;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Network;
using ZaVidaRideva.GameEngine.Network.Protocol;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;

namespace Dawnmere.Bench;

/// <summary>A line from another house that sends whatever it likes, as fast as it is taken.</summary>
internal sealed class Attacker : IDisposable
{
    /// <summary>Another address of this machine: nobody else hears what is said there.</summary>
    public static readonly IPAddress House = IPAddress.Parse("127.0.0.2");

    private readonly Socket _socket = new(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp) { ReceiveTimeout = 60_000 };
    private readonly TCPInPacket _incoming;
    private (int Command, byte[] Body)? _heard;
    private int _waitedFor;

    /// <param name="address">Another address of this machine.</param>
    public Attacker(IPEndPoint server, IPAddress? address = null)
    {
        _incoming = new TCPInPacket(new SessionData(), (command, body) =>
        {
            if (command == _waitedFor) _heard = (command, body);
            Received?.Invoke(command, body);
            return true;
        });
        _socket.Bind(new IPEndPoint(address ?? House, 0));
        _socket.Connect(server);
    }

    /// <summary>Called for every packet that comes while an answer is awaited.</summary>
    public Action<int, byte[]>? Received { get; init; }

    /// <summary>A packet as it leaves.</summary>
    public static byte[] Pack(int command, byte[] body)
    {
        var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command);
        var bytes = new byte[packet.PacketDataSize];
        packet.Write(bytes, new SessionData(), 0);
        return bytes;
    }

    public void Send(byte[] bytes) => _socket.Send(bytes);

    /// <summary>All that comes meanwhile is passed over.</summary>
    public byte[] Ask(int command, byte[] body)
    {
        _waitedFor = command;
        _heard = null;
        Send(Pack(command, body));
        var buffer = new byte[64 << 10];
        while (_heard == null)
        {
            var count = _socket.Receive(buffer);
            if (count == 0 || !_incoming.WriteData(buffer.AsSpan(0, count))) throw new IOException($"the realm has closed instead of answering {command}");
        }
        return _heard.Value.Body;
    }

    /// <summary>Sends the same again and again until the realm has enough of it or the time is over.</summary>
    /// <param name="fetches">Whether it hears what it is told.</param>
    /// <returns>How many bytes were taken.</returns>
    public async Task<long> Flood(byte[] bytes, CancellationToken end, bool fetches = true)
    {
        if (fetches) _ = Fetch(end);
        var taken = 0L;
        try
        {
            while (true) taken += await _socket.SendAsync(bytes, end);
        }
        catch (Exception problem) when (problem is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            return taken;
        }
    }

    private async Task Fetch(CancellationToken end)
    {
        var buffer = new byte[64 << 10];
        try
        {
            while (await _socket.ReceiveAsync(buffer, end) > 0)
            {
            }
        }
        catch (Exception problem) when (problem is SocketException or OperationCanceledException or ObjectDisposedException)
        {
            // It is over.
        }
    }

    /// <summary>Leaves without a word. After a farewell this machine would keep the port for a minute, and soon look long for a free one.</summary>
    public void HangUp()
    {
        _socket.LingerState = new LingerOption(true, 0);
        _socket.Dispose();
    }

    public void Dispose() => _socket.Dispose();
}

/// <summary>An account of that house, with a hero.</summary>
internal sealed class AttackerAccount(IPEndPoint server, string name)
{
    private string _user = "", _token = "";

    /// <summary>What he shows when he buys diamonds.</summary>
    public (string User, string Token) Proof => (_user, _token);

    /// <summary>What lets him into the game server.</summary>
    public byte[] Card => DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON { UserID = _user, UserToken = _token, RoleRandToken = -1, VerSign = TCPCmdProtocolVer.VerSign });

    public int Hero { get; private set; }

    public (int Map, int X, int Y) Place { get; private set; }

    /// <summary>Makes account and hero.</summary>
    public void Prepare()
    {
        using (var line = new Attacker(server))
        {
            var login = Read<SC_CMD_LOGIN_ON1>(line.Ask((int)TCPLoginServerCmds.CMD_LOGIN_ON1,
                DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1 { VerSign = TCPCmdProtocolVer.VerSign, strUserName = name, strPassWord = "secret" })));
            _user = login.UserID!;
            _token = login.UserToken!;
        }
        using var first = LogOn();
        Hero = Read<S2C_CMD_CREATE_ROLE>(first.Ask((int)CMD_CREATE_ROLE,
            DataHelper.ObjectToBytes(new CreateRoleData { userID = _user, nameAndPingTaiID = name + "$", zoneID = 1 }))).RoleID;
        if (Hero <= 0) throw new IOException($"there is no hero {name}");
    }

    /// <summary>A line on which he plays. His house may have to wait for what it has done before.</summary>
    public Attacker Enter()
    {
        for (var tries = 0; ; tries++)
            try
            {
                return Try();
            }
            catch (Exception problem) when (problem is IOException or SocketException && tries < 50)
            {
                Thread.Sleep(200);
            }
    }

    private Attacker Try()
    {
        var line = LogOn();
        var role = Read<RoleData>(line.Ask((int)CMD_INIT_GAME, DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME { UserID = _user, RoleID = Hero })));
        Place = (role.MapCode, role.PosX, role.PosY);
        line.Ask((int)CMD_PLAY_GAME, Text($"{Hero}"));
        line.Send(Attacker.Pack((int)CMD_SPR_ENDBOSSANIMATION, Text($"{Hero}:0:0:0:0:0:0:0:0")));
        return line;
    }

    public static byte[] Text(string text) => System.Text.Encoding.UTF8.GetBytes(text);

    private Attacker LogOn()
    {
        var line = new Attacker(server);
        line.Ask((int)CMD_LOGIN_ON, Card);
        line.Ask((int)CMD_ROLE_LIST_NEW, Text($"{_user}:1"));
        return line;
    }

    private static T Read<T>(byte[] body) where T : class => DataHelper.BytesToObject<T>(body, 0, body.Length) ?? throw new IOException($"the realm sends no {typeof(T).Name}");
}
