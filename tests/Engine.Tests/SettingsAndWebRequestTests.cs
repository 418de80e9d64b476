/*
 * Runs the settings store and web requests against real files and a small HTTP server inside the
 * test process. Each test instance has its own temporary folder. The store is static, so the
 * settings tests point its path there first; assigning the path again makes the store forget its
 * values and read the file. Requests to the server go through Wait, which steps the game loop,
 * while Respond answers on a background task according to the requested path.
 */
using System.Net;
using System.Text;
using Xunit;

namespace Dawnmere.Engine.Tests;

/// <summary>Tests saved settings and web requests.</summary>
public sealed class SettingsAndWebRequestTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public void Settings_are_read_back_and_a_damaged_file_is_kept_aside()
    {
        SettingsStore.FilePath = _folder + "/settings.json";
        SettingsStore.SetString("name", "Āda:'\"\n");
        SettingsStore.SetInt("level", -7);
        SettingsStore.Save();
        SettingsStore.FilePath = _folder + "/settings.json";
        Assert.Equal("Āda:'\"\n", SettingsStore.GetString("name"));
        // A text asked for as a number gives 0, and a missing key gives the empty text or the
        // caller's default, here 5.
        Assert.Equal((-7, 0, "", 5), (SettingsStore.GetInt("level"), SettingsStore.GetInt("name"), SettingsStore.GetString("none"),
            SettingsStore.GetInt("none", 5)));
        File.WriteAllText(_folder + "/settings.json", "{ \"name");
        SettingsStore.FilePath = _folder + "/settings.json";
        Assert.False(SettingsStore.Has("name"));
        Assert.True(File.Exists(_folder + "/settings.json.damaged"));
    }

    [Fact]
    public async Task Settings_saved_by_two_games_at_once_are_merged()
    {
        var path = SettingsStore.FilePath = _folder + "/settings.json";
        SettingsStore.SetString("name", "first");
        Task saving;
        // Holding the lock makes Save wait for its turn. It then has to merge with the file
        // written below: level 7 comes from disk, while the name set here wins over "second".
        using (FileLock.Acquire(path + ".turn"))
        {
            // The other game is saving its settings at this moment.
            File.WriteAllText(path + ".new", "{");
            saving = Task.Run(SettingsStore.Save);
            await Task.Delay(50);
            File.WriteAllText(path, "{\"level\":7,\"name\":\"second\"}");
        }
        await saving;
        SettingsStore.FilePath = path;
        Assert.Equal(("first", 7), (SettingsStore.GetString("name"), SettingsStore.GetInt("level")));
    }

    [Fact]
    public void Settings_that_cannot_be_read_at_the_moment_survive_the_next_save()
    {
        var path = SettingsStore.FilePath = _folder + "/settings.json";
        File.WriteAllText(path, "{\"level\":7}");
        // FileShare.None refuses other openings of the file, so the store can neither read nor
        // replace it within this block.
        using (new FileStream(path, FileMode.Open, FileAccess.ReadWrite, FileShare.None))
        {
            Assert.False(SettingsStore.Has("level"));
            SettingsStore.SetString("name", "new");
            SettingsStore.Save();
        }
        Assert.Equal("{\"level\":7}", File.ReadAllText(path));
        // No value is set in between: the name that could not be saved must still be waiting to be
        // written, and level 7 must be picked up.
        SettingsStore.Save();
        SettingsStore.FilePath = path;
        Assert.Equal(("new", 7), (SettingsStore.GetString("name"), SettingsStore.GetInt("level")));
    }

    [Theory]
    [InlineData("")]
    [InlineData("file://")]
    [InlineData("file:///")]
    public void Request_for_a_local_file_is_complete_at_once(string scheme)
    {
        File.WriteAllText(_folder + "/a b.txt", "hello");
        var request = WebRequest.Get(scheme + _folder + "/a b.txt");
        Assert.Equal((true, null, "hello"), (request.IsDone, request.Error, request.Text));
        Assert.True(WebRequest.Get(scheme + _folder + "/none").IsNetworkError);
        Assert.True(WebRequest.GetRemote(scheme + _folder + "/a b.txt").IsNetworkError);
    }

    [Fact]
    public void Request_reports_server_errors_and_truncated_answers()
    {
        using var server = new HttpListener();
        var port = FreePort();
        server.Prefixes.Add($"http://127.0.0.1:{port}/");
        server.Start();
        _ = Task.Run(() =>
        {
            while (server.IsListening)
            {
                HttpListenerContext call;
                try
                {
                    // Blocks until a request comes and throws once the server is closed, which is
                    // how this loop ends.
                    call = server.GetContext();
                }
                catch (Exception)
                {
                    return;
                }
                Respond(call);
            }
        });
        // Regression: with a proxy configured, the game did not reach the server on the same computer.
        HttpClient.DefaultProxy = new WebProxy($"http://127.0.0.1:{FreePort()}");
        var root = $"http://127.0.0.1:{port}";
        // Nothing listens on the proxy's port, so an answer proves that the proxy was bypassed.
        // The default branch of Respond echoes method and body, hence "GET" and "POSTa=1".
        Assert.Equal("GET", Wait(WebRequest.Get(root)).Text);
        Assert.Equal("POSTa=1", Wait(WebRequest.Post(root, new Dictionary<string, string> { ["a"] = "1" })).Text);
        Assert.True(Wait(WebRequest.Get(root + "/missing")).IsHttpError);
        Assert.True(Wait(WebRequest.Get(root + "/garbled")).IsNetworkError);
        Assert.True(Wait(WebRequest.Get(root + "/cut")).IsNetworkError);
    }

    private static void Respond(HttpListenerContext call)
    {
        using var answer = call.Response;
        switch (call.Request.Url!.AbsolutePath)
        {
            case "/missing":
                answer.StatusCode = 404;
                break;
            case "/garbled":
                // The body is plain text, so unpacking it as gzip fails although the status is
                // 200.
                answer.AddHeader("Content-Encoding", "gzip");
                answer.OutputStream.Write("no archive"u8);
                break;
            case "/cut":
                // Promises 1000 bytes and breaks off after 10, so the client can tell that the
                // answer is incomplete.
                answer.ContentLength64 = 1000;
                answer.OutputStream.Write(new byte[10]);
                answer.Abort();
                break;
            default:
                var body = new StreamReader(call.Request.InputStream).ReadToEnd();
                answer.OutputStream.Write(Encoding.UTF8.GetBytes(call.Request.HttpMethod + body));
                break;
        }
    }

    private static WebRequest Wait(WebRequest request)
    {
        // Gives up after 2000 rounds of about a millisecond or more. Each round also steps the
        // loop, so a request that needs a frame to finish gets one.
        for (var i = 0; i < 2000 && !request.IsDone; i++)
        {
            Thread.Sleep(1);
            GameLoop.Step(0.001);
        }
        Assert.True(request.IsDone);
        return request;
    }

    private static int FreePort()
    {
        // Port 0 lets the system choose. The number must be read before the socket is disposed,
        // which frees the port for the caller.
        using var socket = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0);
        socket.Start();
        return ((IPEndPoint)socket.LocalEndpoint).Port;
    }
}
