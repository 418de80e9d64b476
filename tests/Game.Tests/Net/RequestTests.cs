using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests.Net;

/// <summary>The bytes of each request when it reaches the server.</summary>
public sealed class RequestTests : IDisposable
{
    private static readonly TCPGame PreviousGame = GameInstance.Game;

    private readonly Func<long> _clock = MyDateTime.TickCount;
    private readonly BlockingCollection<string> _packets = [];
    private readonly TCPGame _game = new();
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);

    public RequestTests()
    {
        MyDateTime.TickCount = static () => 0;
        MyDateTime.Init(new DateTime(2000, 1, 1));
        GameInstance.Game = _game;
        _game.CurrentSession = new Session
        {
            UserID = "7",
            RoleID = 12,
            RoleRandToken = 3,
            PlayGame = true,
            roleData = new RoleData { RoleID = 12, MapCode = 5 },
            RolePathString = [1, 2],
            PetPathString = [3, 4],
        };
        _listener.Start();
        _ = Serve();
        _game.SocketSuccess += (_, _) => _packets.Add("in");
        _game.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);
        Assert.Equal("in", NextPacket());
        Global.Data.PickAutoID = 88;
        Global.Data.PetPickAutoID = 89;
    }

    public void Dispose()
    {
        _game.GameClient.Disconnect();
        _listener.Dispose();
        GameInstance.Game = PreviousGame;
        MyDateTime.TickCount = _clock;
        Global.Data.ChuanSongGo = false;
        Global.Data.AutoTravel.PauseFor(TravelPause.None);
    }

    [Fact]
    public void Text_requests_have_their_fields_in_order()
    {
        var now = new DateTime(2000, 1, 1).Ticks;
        CheckPackets(
            (() => _game.GetRoleList(2), "202 7:2"),
            (() => _game.UnRemoveRole(9), "98 7:9"),
            (() => _game.CancelUnRemoveRole(9), "99 7:9"),
            (() => _game.ChangeName(9, "新名"), "1312 7:9:新名"),
            (() => _game.JudgeInviteCode("abc"), "1930 abc"),
            (_game.SendVersion, "675 12:2:1:1"),
            (_game.TimeSynchronizationByClient, $"831 12:{now}"),
            (_game.StartPlayGame, "106 12"),
            (_game.SpriteLogOut, "22 0"),
            (() => _game.SpriteChangeAngleCmd(1, -90), "664 12:1:-90"),
            (() => _game.SpriteChangePos(13, 5, 1, 2, 3), "161 13:5:1:2:3"),
            (() => _game.SpriteRealive(-1, -1, 4), "119 12:-1:-1:4"),
            (() => _game.SpriteAutoFight(1, 2), "184 12:1:2"),
            (() => _game.SpriteModDefSkillID(104), "229 12:104"),
            (() => _game.CMD_SPR_SET_HERO_AIMODE_Request(2), "4001 12:2"),
            (() => _game.SpritePlayDeco(1, 2, 3, 4, 5, 6, 7, 8, 9, 10), "231 12:1:2:3:4:5:6:7:8:9:10"),
            (() => _game.SendEndBossAnimation(1, 2, 3, 4, 5, 6, 1L << 40, 8), "642 12:1:2:3:4:5:6:1099511627776:8"),
            (() => _game.SpriteGotToMapContinue(6), "195 12:6"),
            (() => _game.SpriteTransportToMonsterContinue(6, 101), "404 12:6:101"),
            (() => _game.EnterFuBen(20, 1), "255 12:20:1"),
            (() => _game.SpriteEnterTaskFuBen(-1), "446 12:-1"),
            (_game.RequestEnterShiMuMiZhen, "3090 12"),
            (_game.RequestShiMuMiZhenActivityInfo, "3091 12"),
            (() => _game.SpriteClickOnGoodsPack(88, 1), "148 12:88:1"),
            (_game.SpriteNotifyGetGoodsPack, "450 12:88"),
            (() => _game.PetNotifyGetGoodsPack(13), "450 13:89"),
            (() => _game.SpriteCopyTeam(1, 1L << 40, 2, 3, 4), "623 12:1:1099511627776:2:3:4"),
            (() => _game.SpriteApplyToBHMember(3), "303 12:3"),
            (() => _game.SpriteQueryBangHuiDetail(3), "299 12:3"),
            (() => _game.SpriteQiYuTaskLookShare(3), "5021 12:3"),
            (_game.SendGetAppPhoneBindAward, "1633 12"),
            (_game.SpriteCMD_NOTIFY_ADD_FBFRIEND_SUCCESS, "1112 12"),
            (_game.UpdateShareStat, "665 12"),
            (() => _game.CMD_SPR_IF_FENXIANG_AWARDRequest(3), "1635 12:3"),
            (() => _game.SpriteUpdateQuesselFcmRate(0.5), "407 12:0.5"),
            (() => _game.SpriteMarketGoodsList2_ForTest(1, "剑", 0, 20), "660 12:1:0:20:剑"),
            (() => _game.Test_QueryCMDINFOS("x:y", 9), "9 x:y"));
        _game.TimeSynchronization();
        Assert.Equal(($"105 12:{now}", "675 12:2:1:1"), (NextPacket(), NextPacket()));
    }

    [Fact]
    public void Record_requests_contain_cells_instead_of_centimetres()
    {
        // 63,082,281,600,000 ms since the year 1.
        const string Now = "8088F2E7F7AB0E";
        var from = new Point(250, 350);
        var to = new Point(1299, 1300);
        CheckPackets(
            (_game.SpriteHeart, $"23 =080C 1003 18{Now}"),
            (() => _game.SpriteMoveTo(from, to, GActions.Run, 6), $"107 =080C 1005 1802 200C 280D 3006 3802 4003 48{Now} 52020102"),
            (() => _game.ChongWuMoveTo(new GSprite { RoleID = 13 }, from, to, GActions.Walk, 0),
                $"107 =080D 1005 1801 200C 280D 3802 4003 48{Now} 52020304"),
            (() => _game.SpriteMoveEnd(to, 4), $"108 =080C 1805 20930A 28940A 3004 40{Now}"),
            (() => _game.SpriteStopMove(2), $"413 =080C 1002 18{Now}"),
            (() => _game.SpriteAction(GActions.Magic, to, from, 1, 104, 9, 1, 2.9, 1299, 1300),
                $"114 =080C 1005 1802 2006 280C 300D 3802 4003 4801 50{Now} 5868 6009 6801 70930A 78940A"),
            (() => _game.SpriteAction(GActions.Stand, default, default, 0, 0, 0, 0, -2.9, 0, 0),
                $"114 =080C 1005 18FEFFFFFFFFFFFFFFFF01 50{Now}"),
            (() => _game.SpriteFindMonsterPosition(1, 2, 3, 4, 5), "1950 =080C 1001 1802 2003 2804 3005"),
            (() => _game.SpriteMapConversion(1, 2, 3, 4, 5), "123 =080C 1001 1802 2003 2804 3005"),
            (() => _game.SpriteUpdateRolePositon(new SpcPushResult { roleid = 12, toGridX = 3 }), "210 =080C 2803"),
            (() => _game.Request_CMD_SPR_USE_WALLET(6, "42", 7), "1952 =0806 102A 1807"),
            (() => _game.SpriteSendChat(2, "Ann", "", "hi", "", 0, 13), "159 =080C 1203416E6E 2200 2802 32026869 8A0100 98010D"),
            (() => _game.TestToolRequest(new ChangeOccReq { Rid = 1 }, 9), "9 =0801"));
        Assert.True(Global.Data.WaitingForMapChange);
        // The request to enter the world contains data about the machine.
        Assert.True(_game.InitPlayGame());
        Assert.StartsWith("104=0A0137100C1A", NextPacket().Replace(" ", ""));
    }

    [Fact]
    public void Travel_is_refused_with_a_stall_or_a_special_title()
    {
        var steps = new List<string>();
        _game.SpriteGotToMap(6, () => steps.Add("before"), () => steps.Add("after"));
        Assert.Equal(("195 12:6", "before after"), (NextPacket(), string.Join(' ', steps)));
        PlayZoneFacade.BaiTanState = static () => true;
        _game.SpriteTransportToMonster(6, 101);
        PlayZoneFacade.BaiTanState = null;
        _game.CurrentSession.roleData!.SpecialTitleID = 1;
        _game.SpriteGotToMap(7);
        _game.CurrentSession.roleData.SpecialTitleID = 0;
        _game.SpriteTransportToMonster(8, 101);
        Assert.Equal("404 12:8:101", NextPacket());
    }

    [Theory]
    [InlineData(1, 1, "255 12:20:0")]
    [InlineData(1, 4, "446 12:-9")] // kind of map that cannot be entered like this
    [InlineData(2, 1, "446 12:-9")] // the task has no monster to kill
    public void Task_dungeon_is_the_one_with_its_monster(int target, int mapType, string packet)
    {
        ConfigTasks.TaskXmlNodeDict[-9] = new TaskVO { TargetType1 = target, TargetNPC1 = -8 };
        ConfigMonsters.MonsterXmlNode[-8] = new MonsterVO { MapCode = 77 };
        ConfigSettings.GetSettingsMapVODict()[77] = new SettingMapVO { Code = 77, MapType = mapType };
        ConfigFuBen.FuBenVODict[20] = new FuBenVO { ID = 20, MapCode = 77 };
        _game.SpriteEnterTaskFuBen(-9);
        ConfigTasks.TaskXmlNodeDict.Remove(-9);
        ConfigMonsters.MonsterXmlNode.Remove(-8);
        ConfigSettings.GetSettingsMapVODict().Remove(77);
        ConfigFuBen.FuBenVODict.Remove(20);
        Assert.Equal(packet, NextPacket());
    }

    [Fact]
    public void World_requests_are_not_sent_outside_the_world()
    {
        _game.CurrentSession.PlayGame = false;
        _game.SpriteHeart();
        _game.SpriteMoveTo(default, default, GActions.Run, 0);
        _game.SpriteMapConversion(1, 2, 3, 4, 5);
        _game.SpriteGotToMap(6);
        _game.SpriteEnterFuBen(1, 0);
        _game.UpdateShareStat();
        Assert.False(Global.Data.WaitingForMapChange); // otherwise the world would stand still forever
        _game.Request_CMD_SPR_QUERY_CHATLIST();
        Assert.Equal("1943 =080C", NextPacket());

        _game.ActiveDisconnect = true;
        Assert.False(_game.InitPlayGame());
        Assert.False(_game.CreateRole(0, 0, "a", 1, ""));
        _game.StartPlayGame();
        _game.SendVersion();
        Assert.StartsWith("675", NextPacket());
    }

    private void CheckPackets(params ReadOnlySpan<(Action Ask, string Packet)> cases)
    {
        foreach (var (ask, packet) in cases)
        {
            ask();
            Assert.Equal(packet.Replace(" ", ""), NextPacket().Replace(" ", ""));
        }
    }

    private async Task Serve()
    {
        ServerConnection? server = null;
        server = new ServerConnection(await _listener.AcceptSocketAsync(), (command, body) =>
        {
            if (command == (int)TCPGameServerCmds.CMD_LOGIN_ON)
                server!.Send(command, DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON { errorCode = 3 }));
            else
                _packets.Add(command + (Array.Exists(body, static one => one < ' ')
                    ? " =" + Convert.ToHexString(body) : " " + Encoding.UTF8.GetString(body)));
            return true;
        });
        await server.Run();
    }

    private string NextPacket() => _packets.TryTake(out var packet, TimeSpan.FromSeconds(10)) ? packet : "nothing";
}
