using System.Net.Sockets;
using Dawnmere.Realms.TestClients;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Realms.Tests;

/// <summary>Sends packets that are damaged or forged. The server has to keep running.</summary>
public sealed class PacketFuzzTests : IDisposable
{
    private const int PacketCount = 20_000;

    /// <summary>Only a few, because the first refused packet closes the connection.</summary>
    private const int PacketsPerConnection = 4;

    /// <summary>The commands that are allowed in each session state, from the login to the world.</summary>
    private static readonly TCPGameServerCmds[][] Commands =
    [
        [(TCPGameServerCmds)1, (TCPGameServerCmds)20, .. Enumerable.Repeat(CMD_LOGIN_ON, 8)], // few password logins, because they are slow
        [
            CMD_ROLE_LIST_NEW, CMD_CREATE_ROLE, CMD_PREREMOVE_ROLE, CMD_UNREMOVE_ROLE, CMD_SPR_CHANGEROLENAME,
            CMD_INIT_GAME,
        ],
        [CMD_SYNC_TIME, CMD_SYNC_TIME_BY_CLIENT, CMD_PLAY_GAME],
        [
            CMD_SYNC_TIME, CMD_SYNC_TIME_BY_CLIENT, CMD_PLAY_GAME, CMD_SPR_CLIENTHEART, CMD_SPR_MOVE, CMD_SPR_MOVEEND,
            CMD_SPR_STOPMOVE, CMD_SPR_MAPCHANGE, CMD_SPR_ACTTION, CMD_SPR_AUTOFIGHT, CMD_SPR_REALIVE, CMD_SPR_USEGOODS,
            CMD_SPR_LOAD_EQUIP_NEW, CMD_SPR_UNLOAD_EQUIP_NEW, CMD_SPR_CLICKON, CMD_SPR_NEWTASK, CMD_SPR_COMPTASK,
            CMD_SPR_UPSKILLLEVEL, CMD_SPR_CHAT, CMD_SPR_QUERY_CHATLIST, CMD_SPR_GETATTRIB2, CMD_SPR_NOTIFYGETGOODSPACK,
                CMD_SPR_CLICKONGOODSPACK,
            CMD_SPR_NPC_BUY, CMD_SPR_NPC_SALEOUT, CMD_SPR_MOVE_GOODS, CMD_SPR_SPLIT_GOODS, CMD_SPR_MOD_GOODS, CMD_SPR_RESETBAG,
            CMD_SPR_CAIJI_START, CMD_SPR_CAIJI_FINISH, CMD_SPR_ENTERFUBEN, CMD_SPR_GOTOMAP, CMD_SPR_FINDMONSTERTRANSPORT,
            CMD_SPR_FINDMONSTER, CMD_SPR_MODKEYS, CMD_SPR_SAVE_AUTO_SKILL, CMD_SPR_ZUOQI_RIDER,
        ],
    ];

    private readonly Random _random = new(20260501);
    private readonly string _mapFile = TestMapFile.Create();
    private readonly Realm _realm;
    private readonly LogCallback _log = OBDebug.EngineLog;
    private readonly List<string> _errors = [];

    public PacketFuzzTests()
    {
        _realm = Realm.Start(new RealmOptions { MapFile = _mapFile, Time = new MidnightClock() });
        OBDebug.EngineLog = (message, stack, type) =>
        {
            if (type != LogType.Exception || stack.Contains(nameof(TCPClient))) return;
            lock (_errors) _errors.Add(message + stack);
        };
    }

    public void Dispose()
    {
        OBDebug.EngineLog = _log;
        _realm.Stop();
        File.Delete(_mapFile);
    }

    [Fact]
    public void Server_survives_damaged_packets()
    {
        using var player = new TestPlayer(_realm.Address);
        player.LogIn("anna", "secret");
        player.JoinGameServer();
        player.ListRoles();
        var roleID = player.CreateRole("Anna").RoleID;
        using var observer = new TestPlayer(_realm.Address);
        observer.LogIn("carl", "secret");
        observer.JoinGameServer();
        observer.ListRoles();
        var observerID = observer.CreateRole("Carl").RoleID;
        var before = Describe(observer.Enter(observerID));
        observer.ReportMapLoaded(observerID);
        for (var sent = 0; sent < PacketCount; sent += PacketsPerConnection)
        {
            if (_random.Next(2) == 0) SendDamagedPackets(player, roleID);
            else SendDamagedBodies(player, roleID);
        }

        Assert.Empty(_errors);
        Assert.InRange(_realm.BadPacketCount, PacketCount / PacketsPerConnection / 2, PacketCount);
        // Another player is still connected, and has kept all that he had.
        observer.Ask(CMD_SYNC_TIME, $"{observerID}:1");
        observer.JoinGameServer();
        Assert.Equal(before, Describe(observer.Enter(observerID)));
        using var next = new TestPlayer(_realm.Address);
        Assert.Equal(0, next.LogIn("bert", "secret"));
        Assert.True(next.JoinGameServer() > 0);
        next.ListRoles();
        var role = next.Enter(next.CreateRole("Bert").RoleID);
        next.ReportMapLoaded(role.RoleID);
    }

    private static string Describe(RoleData role) =>
        $"{role.Level} {role.Experience} {role.Money1} {role.LifeV} {role.MapCode} {role.PosX} {role.PosY} "
        + string.Join(' ', role.GoodsDataList!
            .Select(static item => $"{item.Id}:{item.GoodsID}:{item.GCount}:{item.Using}:{item.BagIndex}"));

    /// <summary>Sends packets with damaged bytes, as a bad connection would.</summary>
    private void SendDamagedPackets(TestPlayer player, int roleID)
    {
        using var socket = new Socket(AddressFamily.InterNetwork, SocketType.Stream, ProtocolType.Tcp);
        socket.Connect(_realm.Address);
        var session = new SessionData();
        var packets = new List<byte>();
        for (ushort i = 1; i <= PacketsPerConnection; i++)
        {
            var command = ChooseCommand(0);
            var body = CreateBody(command, player, roleID);
            var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, (int)command);
            var bytes = new byte[packet.PacketDataSize];
            packet.Write(bytes, session, i);
            packets.AddRange(_random.Next(4) == 0 ? DamageBytes(bytes) : bytes);
        }
        try
        {
            socket.Send(packets.ToArray());
            socket.Shutdown(SocketShutdown.Send);
            // Otherwise a late login could end the next connection.
            while (socket.Receive(new byte[4096]) > 0)
            {
            }
        }
        catch (SocketException)
        {
            // The server has closed the connection first.
        }
    }

    /// <summary>Sends complete packets with damaged content, in any session state, as a forged client would.</summary>
    private void SendDamagedBodies(TestPlayer player, int roleID)
    {
        var stage = _random.Next(4);
        if (stage == 0)
        {
            using var attacker = new TestClient(_realm.Address);
            Send(attacker);
            attacker.Send((int)CMD_SPR_MOVE, "");
            attacker.WaitForClose();
            return;
        }
        player.JoinGameServer();
        player.ListRoles();
        if (stage > 1 && player.Enter(roleID).RoleID != roleID) stage = 1;
        if (stage > 2) player.ReportMapLoaded(roleID);
        Send(player.Client);

        void Send(TestClient client)
        {
            for (var i = 0; i < PacketsPerConnection; i++)
            {
                var command = ChooseCommand(stage);
                client.Send((int)command, DamageBytes(CreateBody(command, player, roleID)));
            }
        }
    }

    private TCPGameServerCmds ChooseCommand(int stage)
    {
        var choice = Commands[_random.Next(8) == 0 ? _random.Next(Commands.Length) : stage];
        return choice[_random.Next(choice.Length)];
    }

    private static byte[] CreateBody(TCPGameServerCmds command, TestPlayer player, int roleID) => (int)command switch
    {
        1 => DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1
        {
            VerSign = 20140624,
            strUserName = "anna",
            strPassWord = "x",
        }),
        20 => DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON2
        {
            VerSign = 20140624,
            uid = "1",
            token = "x",
            lastTime = "7",
        }),
        (int)CMD_LOGIN_ON => DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON
        {
            VerSign = 20140624,
            UserID = player.UserID,
            UserToken = player.UserToken,
            RoleRandToken = player.SessionToken,
        }),
        (int)CMD_CREATE_ROLE => DataHelper.ObjectToBytes(new CreateRoleData
        {
            userID = player.UserID,
            zoneID = 1,
            nameAndPingTaiID = "Hanna$",
        }),
        (int)CMD_INIT_GAME => DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME
        {
            UserID = player.UserID,
            RoleID = roleID,
        }),
        (int)CMD_SPR_CLIENTHEART => new SCClientHeart(roleID, player.SessionToken, 1).toBytes(),
        (int)CMD_SPR_MOVE => new SpriteMoveData { roleID = roleID, mapCode = 1, pathString = [32, 14, 33, 14, 33, 16] }.toBytes(),
        (int)CMD_SPR_MOVEEND => new SCMoveEnd(roleID, 1, 0, 3250, 1450, 0, 0, 0).toBytes(),
        (int)CMD_SPR_MAPCHANGE => new SCMapChange(roleID, 10, 2, 0, 0, 0, 0).toBytes(),
        (int)CMD_SPR_ACTTION => new SpriteActionData(roleID, 1, 0, 6, 32, 14, 32, 15, 0, 0, 100, -1, 1, 0, 0).toBytes(),
        (int)CMD_SPR_USEGOODS => new CS_SprUseGoods { RoleId = roleID, DbId = 2, GoodsId = 1001, UseNum = 1 }.toBytes(),
        (int)CMD_SPR_CLICKON => new CS_ClickOn { RoleId = roleID, MapCode = 1, NpcId = 301 }.toBytes(),
        (int)CMD_SPR_CHAT => DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = "Hello" }),
        (int)CMD_SPR_NEWTASK or (int)CMD_SPR_COMPTASK => ToBytes($"{roleID}:301:1001"),
        (int)CMD_SPR_LOAD_EQUIP_NEW or (int)CMD_SPR_AUTOFIGHT => ToBytes($"{roleID}:1:0"),
        (int)CMD_SPR_UNLOAD_EQUIP_NEW => ToBytes($"{roleID}:1"),
        (int)CMD_SPR_FINDMONSTER => new SCFindMonster(roleID, 3250, 1450, 9, WeakMonster, 0).toBytes(),
        (int)CMD_SPR_NPC_BUY or (int)CMD_SPR_NPC_SALEOUT or (int)CMD_SPR_MOVE_GOODS => ToBytes($"{roleID}:301:2:1"),
        (int)CMD_SPR_SPLIT_GOODS or (int)CMD_SPR_MOD_GOODS or (int)CMD_SPR_CLICKONGOODSPACK or (int)CMD_SPR_SAVE_AUTO_SKILL =>
            ToBytes($"{roleID}:2:1"),
        (int)CMD_SPR_ENTERFUBEN or (int)CMD_SPR_FINDMONSTERTRANSPORT => ToBytes($"{roleID}:2:6"),
        (int)CMD_SPR_NOTIFYGETGOODSPACK or (int)CMD_SPR_CAIJI_START or (int)CMD_SPR_CAIJI_FINISH or (int)CMD_SPR_GOTOMAP =>
            ToBytes($"{roleID}:2"),
        (int)CMD_SPR_RESETBAG or (int)CMD_SPR_ZUOQI_RIDER => ToBytes($"{roleID}"),
        (int)CMD_SPR_UPSKILLLEVEL or (int)CMD_SPR_MODKEYS => ToBytes($"{roleID}:100"),
        (int)CMD_SPR_REALIVE => ToBytes($"{roleID}:-1:-1:0"),
        (int)CMD_SYNC_TIME or (int)CMD_SYNC_TIME_BY_CLIENT or (int)CMD_PLAY_GAME => ToBytes($"{roleID}:5"),
        (int)CMD_SPR_CHANGEROLENAME => ToBytes($"{player.UserID}:{roleID}:Hanna"),
        _ => ToBytes($"{player.UserID}:{roleID}"),
    };

    private static byte[] ToBytes(string text) => System.Text.Encoding.UTF8.GetBytes(text);

    private byte[] DamageBytes(byte[] bytes)
    {
        if (bytes.Length == 0) return [0xFF];
        var at = _random.Next(bytes.Length);
        switch (_random.Next(5))
        {
            case 0: return bytes[..at];
            case 1: return [.. bytes[..at], (byte)_random.Next(256), .. bytes[at..]];
            case 2: bytes[at] = 0xFF; return bytes;
            case 3: return bytes; // undamaged, but probably not allowed in this state
            default: bytes[at] ^= (byte)(1 << _random.Next(8)); return bytes;
        }
    }

    /// <summary>A clock that starts at midnight, because the evening light would give experience to the observer.</summary>
    private sealed class MidnightClock : TimeProvider
    {
        private readonly long _start = System.GetTimestamp();

        public override TimeZoneInfo LocalTimeZone => TimeZoneInfo.Utc;

        public override DateTimeOffset GetUtcNow() =>
            new DateTimeOffset(2026, 5, 1, 0, 0, 0, TimeSpan.Zero) + System.GetElapsedTime(_start);
    }
}
