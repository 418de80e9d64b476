using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests.Net;

/// <summary>The game's connection against a server on the loopback address.</summary>
public sealed class TCPGameTests : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly BlockingCollection<string> events = [];
    private readonly BlockingCollection<string> requests = [];
    private readonly TCPGame game = new();
    private ServerConnection? server;

    /// <summary>What the next logins are answered with.</summary>
    private byte[] answer = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON { errorCode = 7 });

    public TCPGameTests()
    {
        listener.Start();
        game.CurrentSession.UserID = "12";
        game.CurrentSession.UserToken = "token";
        game.SocketSuccess += (_, _) => events.Add("success");
        game.SocketCommand += (_, e) => events.Add($"{e.CmdID} {e.SVFields?[0]}");
        game.SocketFailed += (_, e) =>
            events.Add($"failed {e.ErrorMsg}{(e.ShowMsgBox ? " box" : "")}{(e.ReturnStartPage ? " start" : "")}");
        Serve();
    }

    public void Dispose()
    {
        listener.Dispose();
        game.GameClient.Disconnect();
    }

    [Fact]
    public void ItLogsInPlaysAndLeaves()
    {
        Connect();
        Assert.Equal("100 12 token -1 20140624", Next(requests));
        Assert.Equal("success", Next(events));
        Assert.Equal((TCPGame.GameStates.CLIENT_LOGON, 7), (game.GameState, game.CurrentSession.RoleRandToken));
        Assert.Throws<InvalidOperationException>(Connect);

        game.Line.Silence = 4;
        game.CurrentSession.PlayGame = true;
        server!.Send((int)TCPGameServerCmds.CMD_PLAY_GAME, "12");
        Assert.Equal("106 12", Next(events));
        Assert.Equal(0, game.Line.Silence);

        game.Disconnect();
        Assert.Equal(("22", "closed"), (Next(requests), Next(requests)));
        Assert.Equal((TCPGame.GameStates.CLIENT_READY, false), (game.GameState, game.CurrentSession.PlayGame));

        // The next attempt tells the server who was there before.
        game.ResetGameClient();
        Connect();
        Assert.Equal("100 12 token 7 20140624", Next(requests));
        Assert.Equal("success", Next(events));
    }

    /// <summary>Also while the player still chooses his hero: else another login would take him for hung.</summary>
    [Fact]
    public void WhoIsInGivesSignsOfLife()
    {
        game.Line.Step();
        Connect();
        Assert.Equal(("100 12 token -1 20140624", "success"), (Next(requests), Next(events)));
        game.Line.Step();
        game.Line.Step();
        game.Disconnect();
        Assert.Equal(("23", "22"), (Next(requests), Next(requests)));
    }

    /// <summary>However fast frames come.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(20)]
    public void TheServersTimeIsAskedForEveryFourMinutes(int frame)
    {
        Connect();
        Assert.Equal("success", Next(events));
        game.Line.Step();
        game.CurrentSession.PlayGame = true;
        for (var second = 0; second < 600; second += frame)
        {
            GameLoop.Step(frame);
            game.Line.Step();
        }
        game.Disconnect();
        var questions = 0;
        for (var said = ""; said != "22"; said = Next(requests))
            if (said.StartsWith("831"))
                questions++;
        Assert.Equal(2, questions);
    }

    [Fact]
    public void ALostConnectionIsReportedOnce()
    {
        Connect();
        Assert.Equal("success", Next(events));
        game.CurrentSession.PlayGame = true;
        server!.Close();
        Assert.Matches("^failed .3A1D12.亲爱的玩家.* box$", Next(events));
        Assert.False(game.CurrentSession.PlayGame);
        game.Disconnect();
        Assert.Empty(events);
    }

    [Fact]
    public void ASilentServerIsReportedOnce()
    {
        Connect();
        Assert.Equal("success", Next(events));
        game.PingTimeOut();
        server!.Close();
        Assert.Equal("failed 连接游戏务器失败", Next(events));
        Assert.Equal(("100 12 token -1 20140624", "closed"), (Next(requests), Next(requests)));
        Assert.Empty(events);
    }

    /// <summary>The server may take long to answer, and the player has a button.</summary>
    [Fact]
    public void WhoHastensATryThatIsOnItsWayBeginsAnother()
    {
        var before = Global.CurrentListData;
        Global.CurrentListData = new LineData { GameServerIP = "127.0.0.1", GameServerPort = ((IPEndPoint)listener.LocalEndpoint).Port };
        for (var attempt = 0; attempt < 2; attempt++)
        {
            game.Line.Seek();
            GameLoop.Step(5);
            game.Line.Step();
        }
        Global.CurrentListData = before;
        Assert.Equal("success", Next(events));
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
    public void TheAnswerToTheLoginDecides(int code, string expected)
    {
        answer = DataHelper.ObjectToBytes(new SC_CMD_LOGIN_ON { errorCode = code });
        Connect();
        Assert.Matches(expected, Next(events));
    }

    [Theory]
    [InlineData("-3")]
    [InlineData("refused")]
    [InlineData("x\u009C")]
    public void AnAnswerThatCannotBeReadLetsNobodyIn(string body)
    {
        answer = Encoding.Latin1.GetBytes(body);
        Connect();
        Assert.Matches("^failed .*连接游戏务器失败.* box$", Next(events));
        Assert.Equal(TCPGame.GameStates.CLIENT_CONNECTED, game.GameState);
    }

    private void Connect() => game.Connect("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port);

    private async void Serve()
    {
        try
        {
            while (true)
            {
                server = new ServerConnection(await listener.AcceptSocketAsync(), (command, body) =>
                {
                    if (command == (int)TCPGameServerCmds.CMD_LOGIN_ON) LetIn(body);
                    else requests.Add($"{command}");
                    return true;
                });
                await server.Run();
                requests.Add("closed");
            }
        }
        catch (Exception e) when (e is SocketException or InvalidOperationException)
        {
            // The test is over, and nobody listens any more.
        }
    }

    private void LetIn(byte[] body)
    {
        var login = DataHelper.BytesToObject<CS_CMD_LOGIN_ON>(body, 0, body.Length)!;
        requests.Add($"100 {login.UserID} {login.UserToken} {login.RoleRandToken} {login.VerSign}");
        server!.Send((int)TCPGameServerCmds.CMD_LOGIN_ON, answer);
    }

    private static string Next(BlockingCollection<string> texts) =>
        texts.TryTake(out var text, TimeSpan.FromSeconds(10)) ? text : "nothing";
}
