using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Xml.Linq;
using Dawnmere.Realms.Content;
using Xunit;

namespace Dawnmere.Realms.Tests;

/// <summary>Files that the server sends to clients, and those that it keeps secret.</summary>
public sealed class ContentServerTests : IDisposable
{
    private readonly string _root = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public ContentServerTests()
    {
        Directory.CreateDirectory(_root + "/served/Map");
        File.WriteAllText(_root + "/served/Map/a b.txt", "0123456789");
        File.WriteAllText(_root + "/served/version.xml", "<Version/>");
        File.WriteAllText(_root + "/served/realm.awb", "lands");
        File.WriteAllText(_root + "/served/.glance", "/home/anna/dawnmere");
        File.WriteAllText(_root + "/secret.txt", "secret");
    }

    public void Dispose() => Directory.Delete(_root, recursive: true);

    [Theory]
    [InlineData("Map/a%20b.txt?v=1", null, 200, "0123456789")]
    [InlineData("//Map//a%20b.txt", null, 200, "0123456789")]
    [InlineData("Map/a%20b.txt", "4-", 206, "456789")]
    [InlineData("Map/a%20b.txt", "4-6", 206, "456")]
    [InlineData("Map/a%20b.txt", "10-", 416, "")]
    [InlineData("SVLogin/version.xml", null, 200, "<Version/>")]
    [InlineData("Map", null, 404, "")]
    [InlineData("Map/../realm.awb", null, 404, "")]
    [InlineData(".glance", null, 404, "")]
    [InlineData("..%2Fsecret.txt", null, 404, "")]
    [InlineData("Map/..%5C..%5C..%5Csecret.txt", null, 404, "")]
    public async Task File_is_served_from_any_offset_but_not_from_other_folders(string path, string? range, int status, string content)
    {
        using var server = new ContentServer(_root + "/served");
        using var client = new HttpClient();
        var request = new HttpRequestMessage(HttpMethod.Get, server.Address + path);
        if (range != null)
            request.Headers.Range = RangeHeaderValue.Parse("bytes=" + range);
        using var response = await client.SendAsync(request);
        Assert.Equal((HttpStatusCode)status, response.StatusCode);
        Assert.Equal(content, Encoding.UTF8.GetString(await response.Content.ReadAsByteArrayAsync()));
    }

    /// <summary>Clients from a few IP addresses must not fill the memory with requests.</summary>
    [Fact]
    public async Task Pipelined_requests_wait_outside_of_the_memory()
    {
        const int ConnectionCount = 20;
        var never = new TaskCompletionSource<byte[]?>();
        using var server = new ContentServer(_root + "/served", services: (_, _) => never.Task);
        var request = $"POST /pay HTTP/1.1\r\nHost: x\r\nContent-Length: 4000\r\n\r\n{new string('&', 4000)}";
        var requests = Encoding.ASCII.GetBytes(string.Concat(Enumerable.Repeat(request, 500)));
        var connections = Enumerable.Range(0, ConnectionCount).Select(static _ => new Socket(SocketType.Stream, ProtocolType.Tcp)).ToList();
        var before = GC.GetTotalMemory(forceFullCollection: true);
        foreach (var connection in connections) await connection.ConnectAsync(IPAddress.Loopback, new Uri(server.Address).Port);
        foreach (var connection in connections) _ = connection.SendAsync(requests);
        // The server has time to read more than it should.
        await Task.Delay(TimeSpan.FromSeconds(0.5));
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, before + ConnectionCount * 200_000);
        connections.ForEach(static connection => connection.Dispose());
    }
}
