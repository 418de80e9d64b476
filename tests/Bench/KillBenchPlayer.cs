/*
 * Plays random actions against a server until it is killed, and records what the server confirmed
 * so that this can be compared with what was saved. Play logs on and repeats Act until the
 * connection breaks. Act sends the packet of one action, waits for a later answer on the same
 * connection, and then updates Done and the purchase history. New accounts and diamond orders use
 * connections of their own and end up in Characters and Orders. The collections have no locks, so
 * another thread should read them after Play has returned.
 */
using System.Diagnostics;
using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text.Json;
using Dawnmere.Realms.World;
using Server.Data;
using Server.Tools;
using ZaVidaRideva.GameEngine.Network;
using static ZaVidaRideva.GameEngine.Network.TCPGameServerCmds;
using static ZaVidaRideva.GameEngine.Network.TCPLoginServerCmds;

namespace Dawnmere.Bench;

/// <summary>A player of <see cref="KillBench"/> with his own IP address. Records what the server has confirmed.</summary>
internal sealed class KillBenchPlayer(int number, string userID, string token, int roleID, int shopkeeper, int shopItem)
{
    /// <summary>ID of the potions in the bag.</summary>
    private const int Potion = 2;

    private const int OrderPrice = 6, DiamondsForOne = 10;

    /// <summary>
    /// System.Text.Json skips public fields by default, so values that an answer keeps in fields
    /// would be lost without this.
    /// </summary>
    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <summary>
    /// The number becomes the last byte of the address, so it must lie between 0 and 255.
    /// </summary>
    private readonly IPAddress _address = IPAddress.Parse($"127.0.1.{number}");
    private readonly Random _random = new(number);
    /// <summary>
    /// OnPacket adds the IDs and Act takes them out, oldest first. Sessions opened by Register add
    /// to the queue too, because LogOn connects them to OnPacket as well.
    /// </summary>
    private readonly Queue<int> _envelopes = [];

    /// <summary>How many purchases the server had confirmed at which time.</summary>
    private readonly List<(long At, int Count)> _purchases = [];

    /// <summary>
    /// Rises when a purchase is sent, but reaches the history only after the server's next answer.
    /// A purchase cut off by the kill is therefore not counted as confirmed.
    /// </summary>
    private int _bought;
    private int _accounts;

    public string UserID => userID;

    public int RoleID => roleID;

    /// <summary>
    /// Also false before the character has entered the game, so false alone does not show that play
    /// has ended.
    /// </summary>
    public volatile bool IsPlaying;

    /// <summary>Characters of new accounts, by login name.</summary>
    public Dictionary<string, int> Characters { get; } = [];

    /// <summary>
    /// By order number. While IsSettled is false the diamonds may or may not have been credited, as
    /// the kill can come before the answer.
    /// </summary>
    public Dictionary<string, (int Diamonds, bool IsSettled)> Orders { get; } = [];

    public (int Purchases, int Sales, int Gifts, int Opened) Done { get; private set; }

    /// <summary>Plays until the server is killed.</summary>
    public void Play(IPEndPoint server, Uri files)
    {
        try
        {
            using var line = LogOn(server, userID, token);
            var role = Read<RoleData>(line.Ask((int)CMD_INIT_GAME,
                DataHelper.ObjectToBytes(new CS_CMD_INIT_GAME { UserID = userID, RoleID = roleID })));
            // Starts from the items already in the bag, so that the counts in the history are
            // totals that LossAt can compare with a saved total. The potions, with ID 2, are left
            // out.
            _bought = role.GoodsDataList!.Where(static item => item.Id > 3).Sum(static item => item.GCount);
            // Ask LossAt about an earlier run before calling Play again, because its history ends
            // here.
            _purchases.Clear();
            line.Ask((int)CMD_PLAY_GAME, AttackerAccount.Text($"{roleID}"));
            line.Send(Attacker.Pack((int)CMD_SPR_ENDBOSSANIMATION, AttackerAccount.Text($"{roleID}:0:0:0:0:0:0:0:0")));
            IsPlaying = true;
            while (true)
            {
                Act(line, server, files);
                Thread.Sleep(_random.Next(20));
            }
        }
        catch (Exception problem) when (problem is IOException or SocketException or HttpRequestException)
        {
            // The server was killed.
        }
        IsPlaying = false;
    }

    /// <summary>Returns how many seconds of play were lost: the time from the oldest confirmed purchase that was not saved until the
    /// kill.</summary>
    public double LossAt(long killedAt, int saved) =>
        _purchases.FirstOrDefault(purchase => purchase.Count > saved) is { At: > 0 and var at }
        ? Stopwatch.GetElapsedTime(at, killedAt).TotalSeconds : 0;

    /// <summary>
    /// Of 40 equally likely numbers, 1 registers an account, 2 buy diamonds, 3 send a gift, 6 sell,
    /// 6 move potions, 10 open an envelope and 12 buy. The upper bounds rely on the order of the
    /// cases: "&lt; 6" means 3 to 5 because 0 to 2 are already taken.
    /// </summary>
    private void Act(Attacker line, IPEndPoint server, Uri files)
    {
        var done = Done;
        switch (_random.Next(40))
        {
            case 0:
                Register(server);
                return;
            case 1 or 2:
                BuyDiamonds(files);
                return;
            case < 6:
                var gift = new FaHongBaoData { roleID = roleID, type = (int)EnvelopeSplit.Random, count = 20, diamondNum = 100 };
                line.Send(Attacker.Pack((int)CMD_SPR_FAHONGBAO, DataHelper.ObjectToBytes(gift)));
                done.Gifts++;
                break;
            case < 12:
                line.Send(Attacker.Pack((int)CMD_SPR_NPC_SALEOUT, AttackerAccount.Text($"{roleID}:{shopkeeper}:{Potion}:20")));
                done.Sales++;
                break;
            case < 18:
                line.Send(Attacker.Pack((int)CMD_SPR_MOVE_GOODS, AttackerAccount.Text($"{roleID}:{Potion}:{Bag.Carried}:-1")));
                break;
            case < 28:
                // Without a waiting envelope nothing is sent or counted, but the question below is
                // still asked.
                if (!_envelopes.TryDequeue(out var envelope)) break;
                line.Send(Attacker.Pack((int)CMD_SPR_HONGBAODEATILS, AttackerAccount.Text($"{roleID}:{envelope}")));
                done.Opened++;
                break;
            default:
                line.Send(Attacker.Pack((int)CMD_SPR_NPC_BUY, AttackerAccount.Text($"{roleID}:{shopkeeper}:{shopItem}:1")));
                _bought++;
                done.Purchases++;
                break;
        }
        // The server answers in order, so it has also handled all earlier packets.
        line.Ask((int)CMD_SYNC_TIME, AttackerAccount.Text($"{roleID}:1"));
        // The count never falls within a run, so the first entry above the saved count marks the
        // oldest loss. With counts 5, 6, 7 and 5 saved, LossAt measures from the entry with 6.
        _purchases.Add((Stopwatch.GetTimestamp(), _bought));
        // If the connection breaks during the question, this is not reached and the action stays
        // out of Done.
        Done = done;
    }

    private void Register(IPEndPoint server)
    {
        // The counter is never reset, so login names do not repeat and Characters.Add meets no
        // duplicate key. It has already risen when the character is named: the first account of
        // player 3 is "guest 3 0" with the character "Ad1$".
        var name = $"guest {number} {_accounts++}";
        SC_CMD_LOGIN_ON1 login;
        using (var line = new Attacker(server, _address))
            login = Read<SC_CMD_LOGIN_ON1>(line.Ask((int)CMD_LOGIN_ON1,
                DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON1
                {
                    VerSign = TCPCmdProtocolVer.VerSign,
                    strUserName = name,
                    strPassWord = "secret"
                })));
        if (login.result != 0)
            return;
        using var session = LogOn(server, login.UserID!, login.UserToken!);
        var character = new CreateRoleData
        {
            userID = login.UserID,
            nameAndPingTaiID = $"{(char)('A' + number / 10)}{(char)('a' + number % 10)}{_accounts}$",
            zoneID = 1
        };
        var created = Read<S2C_CMD_CREATE_ROLE>(session.Ask((int)CMD_CREATE_ROLE, DataHelper.ObjectToBytes(character)));
        if (created.Err == 1) Characters.Add(name, created.RoleID);
    }

    /// <summary>
    /// Places an order and then reports it as paid, both over HTTP.
    /// </summary>
    private void BuyDiamonds(Uri files)
    {
        using var http = new HttpClient { BaseAddress = files };
        http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", token);
        // Repeats values of the form below, so a change to the user or price must reach both.
        var sum = MD5Helper.get_md5_string($"x{userID}{OrderPrice}15");
        var answer = Post("pay",
            $"strPlatform=x&strUserID={userID}&nServerID=1&lTime=5&roleId={roleID}&ZhiGouID=0&strMoney={OrderPrice}&strMD5={sum}");
        if (JsonSerializer.Deserialize<ServerGetOrderData>(answer, Fields)!.strExchangeOrder is not { Length: > 0 } order)
            return;
        // Recorded before the payment is reported, so that a kill between the two requests leaves
        // an unsettled order instead of none.
        Orders.Add(order, (OrderPrice * DiamondsForOne, false));
        if (Post("pay/exchangeresult.php", $"uid={userID}&order={order}") == "0") Orders[order] = (OrderPrice * DiamondsForOne, true);

        string Post(string path, string form)
        {
            // An error status does not throw here; the callers judge the body. A refused or broken
            // connection throws HttpRequestException, which ends Play.
            using var response = http.Send(new HttpRequestMessage(HttpMethod.Post, path) { Content = new StringContent(form) });
            using var reader = new StreamReader(response.Content.ReadAsStream());
            return reader.ReadToEnd();
        }
    }

    private Attacker LogOn(IPEndPoint server, string user, string userToken)
    {
        // The handler is set before the first question, so it is in place for packets that arrive
        // during the logon. The caller must dispose the connection.
        var line = new Attacker(server, _address) { Received = OnPacket };
        line.Ask((int)CMD_LOGIN_ON, DataHelper.ObjectToBytes(new CS_CMD_LOGIN_ON
        {
            UserID = user,
            UserToken = userToken,
            RoleRandToken = -1,
            VerSign = TCPCmdProtocolVer.VerSign
        }));
        line.Ask((int)CMD_ROLE_LIST_NEW, AttackerAccount.Text($"{user}:1"));
        return line;
    }

    private void OnPacket(int command, byte[] body)
    {
        if (command == (int)CMD_SPR_SHOWHONGBAO) _envelopes.Enqueue(Read<ShowHongBaoData>(body).hongBaoID);
    }

    /// <summary>
    /// A missing object becomes an IOException, which Play treats like a lost connection.
    /// </summary>
    private static T Read<T>(byte[] body) where T : class =>
        DataHelper.BytesToObject<T>(body, 0, body.Length) ?? throw new IOException($"the server sends no {typeof(T).Name}");
}
