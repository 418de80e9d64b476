using System.Text;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Network;
using ZaVidaRideva.GameEngine.Network.Protocol;

namespace Dawnmere.Protocol.Tests.Framing;

/// <summary>Damages random packets to servers and to clients, and counts how many are accepted and how much memory they need.</summary>
public sealed class MutatedPackets(int seed)
{
    /// <summary>In bytes: the largest packet and a few small objects.</summary>
    public const long MemoryLimit = TCPOutPacket.MaxPacketSize + 2048;

    private static readonly int[] Commands = [100, 104, 106, 110, .. TCPCmdHandler.ProtoUnmarshalFuncs.Keys];

    private readonly Random _random = new(seed);
    private long _readMemory;
    private readonly byte[][] _bodies =
    [
        [],
        Encoding.UTF8.GetBytes("200017:1001:4250:8850:3"),
        new SpriteMoveData(200_017, 1001, 2, 108, 95, 0, 101, 88, 63_838_000_000_000, [101, 88, 102, 89]).toBytes(),
        new MonsterData { RoleID = 9, RoleName = "Boar", MBuff = [new(), new() { BufferID = 3 }] }.toBytes(),
        new SpriteHitedDataEx { roleId = 1, enemys = [new(5, 10, 20), new(6, 0, 0)] }.toBytes(),
        new NewGoodsPackData { autoID = 5, ExcellenceList = [new() { AttrID = 3, AttrValue = 0.5 }] }.toBytes(),
        DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON { UserID = "7", UserToken = "token", VerSign = 20140624 }),
        DataHelper.ObjectToBytes(new RoleData { RoleName = new string('a', 300), GoodsDataList = [new() { Id = 5 }] }),
    ];

    public int AcceptedCount { get; private set; }
    public int RejectedCount { get; private set; }

    /// <summary>The most memory in bytes that was needed to split a damaged stream into packets.</summary>
    public long MaxReceiveMemory { get; private set; }

    /// <summary>The most memory in bytes that was needed to deserialize one packet.</summary>
    public long MaxReadMemory { get; private set; }

    public void Run(int count)
    {
        for (var i = 0; i < count; i++)
        {
            var toServer = i % 2 == 0;
            var session = new SessionData();
            if (_random.Next(2) == 0)
            {
                session.Change(SessionData.GenerateKeyCmdId, [(byte)i, 3]);
                session.Change(SessionData.OffsetChgCmdId, [1, 2, (byte)i, 4]);
            }
            var bytes = Damage([.. Packet(toServer, session), .. Packet(toServer, session)]);
            PacketAssembler receiver = toServer
                ? new ServerInPacket(session, ReadOnServer)
                : new TCPInPacket(session, ReadOnClient);

            _readMemory = 0;
            var memory = GC.GetAllocatedBytesForCurrentThread();
            var cut = _random.Next(bytes.Length + 1);
            if (!receiver.WriteData(bytes.AsSpan(0, cut)) | !receiver.WriteData(bytes.AsSpan(cut))) RejectedCount++;
            MaxReceiveMemory = Math.Max(MaxReceiveMemory, GC.GetAllocatedBytesForCurrentThread() - memory - _readMemory);
        }
    }

    private byte[] Packet(bool toServer, SessionData session)
    {
        var command = Commands[_random.Next(Commands.Length)];
        var body = _bodies[_random.Next(_bodies.Length)];
        if (toServer)
        {
            var packet = TCPOutPacket.MakeTCPOutPacket(body, 0, body.Length, command);
            var sent = new byte[packet.PacketDataSize];
            packet.Write(sent, session, 1);
            return sent;
        }
        var answer = new byte[TCPInPacket.PacketHeaderSize + body.Length];
        TCPInPacket.Write(answer, command, body, session);
        return answer;
    }

    private byte[] Damage(byte[] bytes)
    {
        for (var times = _random.Next(1, 5); times > 0; times--)
        {
            var at = _random.Next(bytes.Length);
            switch (_random.Next(6))
            {
                case 0: bytes[at] = 0xFF; break;
                case 1: bytes[at] = 0; break;
                case 2: bytes = [.. bytes[..at], .. bytes[(at + 1)..], 0]; break;
                case 3: bytes = [.. bytes[..at], (byte)_random.Next(256), .. bytes[at..]]; break;
                default: bytes[at] ^= (byte)(1 << _random.Next(8)); break;
            }
        }
        return bytes;
    }

    private bool ReadOnClient(int command, byte[] body) => Read(() =>
    {
        var e = TCPCmdHandler.ProcessServerCmd(command, body);
        _ = e.SVFields;
        _ = e.GetObject<RoleData>();
    });

    private bool ReadOnServer(int command, byte[] body) => Read(() =>
    {
        _ = ProtoHelper.Unmarshal<SpriteMoveData>(body, 0, body.Length);
        _ = DataHelper.BytesToObject<CS_CMD_LOGIN_ON>(body, 0, body.Length);
    });

    private bool Read(Action read)
    {
        var start = GC.GetAllocatedBytesForCurrentThread();
        read();
        var memory = GC.GetAllocatedBytesForCurrentThread() - start;
        MaxReadMemory = Math.Max(MaxReadMemory, memory);
        _readMemory += memory;
        AcceptedCount++;
        return true;
    }
}
