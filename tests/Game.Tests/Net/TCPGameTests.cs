using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests.Net;

/// <summary>The connection to a game server on this machine.</summary>
public sealed class TCPGameTests : IDisposable
{
    private readonly TcpListener _listener = new(IPAddress.Loopback, 0);
    private readonly BlockingCollection<string> _events = [];
    private readonly BlockingCollection<string> _requests = [];
    private readonly TCPGame _game = new();
    private ServerConnection? _server;

    /// <summary>Answer to the next logins.</summary>
    private byte[] _answer = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON { errorCode = 7 });

    public TCPGameTests()
    {
        _listener.Start();
        _game.CurrentSession.UserID = "12";
        _game.CurrentSession.UserToken = "token";
        _game.SocketSuccess += (_, _) => _events.Add("success");
        _game.SocketCommand += (_, e) => _events.Add($"{e.CmdID} {e.SVFields?[0]}");
        _game.SocketFailed += (_, e) =>
            _events.Add($"failed {e.ErrorMsg}{(e.ShowMsgBox ? " box" : "")}{(e.ReturnStartPage ? " start" : "")}");
        Serve();
    }

    public void Dispose()
    {
        _listener.Dispose();
        _game.GameClient.Disconnect();
    }

    [Fact]
    public void Connection_logs_in_receives_commands_and_logs_out()
    {
        Connect();
        Assert.Equal("100 12 token -1 20140624", TakeNext(_requests));
        Assert.Equal("success", TakeNext(_events));
        Assert.Equal((TCPGame.GameStates.CLIENT_LOGON, 7), (_game.GameState, _game.CurrentSession.RoleRandToken));
        Assert.Throws<InvalidOperationException>(Connect);

        _game.ConnectionMonitor.SilentPings = 4;
        _game.CurrentSession.PlayGame = true;
        _server!.Send((int)TCPGameServerCmds.CMD_PLAY_GAME, "12");
        Assert.Equal("106 12", TakeNext(_events));
        Assert.Equal(0, _game.ConnectionMonitor.SilentPings);

        _game.Disconnect();
        Assert.Equal(("22", "closed"), (TakeNext(_requests), TakeNext(_requests)));
        Assert.Equal((TCPGame.GameStates.CLIENT_READY, false), (_game.GameState, _game.CurrentSession.PlayGame));

        // The next login contains the token of the last one.
        _game.ResetGameClient();
        Connect();
        Assert.Equal("100 12 token 7 20140624", TakeNext(_requests));
        Assert.Equal("success", TakeNext(_events));
    }

    /// <summary>Heartbeats also begin before a character is selected. Otherwise the server would allow another login to replace this
    /// one.</summary>
    [Fact]
    public void Heartbeats_begin_after_the_login()
    {
        _game.ConnectionMonitor.Update();
        Connect();
        Assert.Equal(("100 12 token -1 20140624", "success"), (TakeNext(_requests), TakeNext(_events)));
        _game.ConnectionMonitor.Update();
        _game.ConnectionMonitor.Update();
        _game.Disconnect();
        Assert.Equal(("23", "22"), (TakeNext(_requests), TakeNext(_requests)));
    }

    /// <summary>The interval does not depend on the frame rate.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void Server_time_is_requested_every_four_minutes(int frame)
    {
        Connect();
        Assert.Equal("success", TakeNext(_events));
        _game.ConnectionMonitor.Update();
        _game.CurrentSession.PlayGame = true;
        for (var second = 0; second < 600; second += frame)
        {
            GameLoop.Step(frame);
            _game.ConnectionMonitor.Update();
        }
        _game.Disconnect();
        var questions = 0;
        for (var request = ""; request != "22"; request = TakeNext(_requests))
            if (request.StartsWith("831"))
                questions++;
        Assert.Equal(2, questions);
    }

    [Fact]
    public void Lost_connection_is_reported_once()
    {
        Connect();
        Assert.Equal("success", TakeNext(_events));
        _game.CurrentSession.PlayGame = true;
        _server!.Close();
        Assert.Matches("^failed .3A1D12.亲爱的玩家.* box$", TakeNext(_events));
        Assert.False(_game.CurrentSession.PlayGame);
        _game.Disconnect();
        Assert.Empty(_events);
    }

    [Fact]
    public void Silent_server_is_reported_once()
    {
        Connect();
        Assert.Equal("success", TakeNext(_events));
        _game.PingTimeOut();
        _server!.Close();
        Assert.Equal("failed 连接游戏务器失败", TakeNext(_events));
        Assert.Equal(("100 12 token -1 20140624", "closed"), (TakeNext(_requests), TakeNext(_requests)));
        Assert.Empty(_events);
    }

    /// <summary>The player can press the reconnect button again while the server has not answered yet.</summary>
    [Fact]
    public void Reconnect_can_be_restarted_during_an_attempt()
    {
        var before = Global.CurrentListData;
        Global.CurrentListData = new LineData { GameServerIP = "127.0.0.1", GameServerPort = ((IPEndPoint)_listener.LocalEndpoint).Port };
        for (var attempt = 0; attempt < 2; attempt++)
        {
            _game.ConnectionMonitor.StartReconnecting();
            GameLoop.Step(5);
            _game.ConnectionMonitor.Update();
        }
        Global.CurrentListData = before;
        Assert.Equal("success", TakeNext(_events));
    }

    [Theory]
    [InlineData(0, "^success$")]
    [InlineData(-2, "已经在线.* box$")]
    [InlineData(-11006, "已经在线.* box$")]
    [InlineData(-1, "口令最长有效时间.* box start$")]
    [InlineData(-100, "口令最长有效时间.* box start$")]
    [InlineData(-10, "禁止登陆.* box start$")]
    [InlineData(-3, "版本太旧.* box start$")]
    [InlineData(-5, "错误码:-5.-. box start$")]
    public void Login_answer_selects_the_event_and_its_text(int code, string expected)
    {
        _answer = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON { errorCode = code });
        Connect();
        Assert.Matches(expected, TakeNext(_events));
    }

    [Theory]
    [InlineData("-3")]
    [InlineData("refused")]
    [InlineData("x\u009C")]
    public void Unreadable_login_answer_is_an_error(string body)
    {
        _answer = Encoding.Latin1.GetBytes(body);
        Connect();
        Assert.Matches("^failed .*连接游戏务器失败.* box$", TakeNext(_events));
        Assert.Equal(TCPGame.GameStates.CLIENT_CONNECTED, _game.GameState);
    }

    private void Connect() => _game.Connect("127.0.0.1", ((IPEndPoint)_listener.LocalEndpoint).Port);

    private async void Serve()
    {
        try
        {
            while (true)
            {
                _server = new ServerConnection(await _listener.AcceptSocketAsync(), (command, body) =>
                {
                    if (command == (int)TCPGameServerCmds.CMD_LOGIN_ON) AnswerLogin(body);
                    else _requests.Add($"{command}");
                    return true;
                });
                await _server.Run();
                _requests.Add("closed");
            }
        }
        catch (Exception e) when (e is SocketException or InvalidOperationException)
        {
            // The test is over.
        }
    }

    private void AnswerLogin(byte[] body)
    {
        var login = DataHelper.BytesToObject<CS_CMD_LOGIN_ON>(body, 0, body.Length)!;
        _requests.Add($"100 {login.UserID} {login.UserToken} {login.RoleRandToken} {login.VerSign}");
        _server!.Send((int)TCPGameServerCmds.CMD_LOGIN_ON, _answer);
    }

    private static string TakeNext(BlockingCollection<string> texts) =>
        texts.TryTake(out var text, TimeSpan.FromSeconds(10)) ? text : "nothing";
}
