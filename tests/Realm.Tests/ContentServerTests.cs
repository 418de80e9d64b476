using System.Net;
using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using System.Xml.Linq;
using Dawnmere.Realms.Content;
using Xunit;

namespace Dawnmere.Realms.Tests;

/// <summary>What the realm's server of files gives to clients, and to curious ones.</summary>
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
    public async Task A_file_is_served_whole_or_from_a_place_on(string path, string? range, int status, string content)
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

    /// <summary>Else a few houses would fill the memory with it.</summary>
    [Fact]
    public async Task WhatIsAskedAheadOfItsAnswersWaitsOnTheLine()
    {
        const int Lines = 20;
        var never = new TaskCompletionSource<byte[]?>();
        using var server = new ContentServer(_root + "/served", services: (_, _) => never.Task);
        var questions = Encoding.ASCII.GetBytes(string.Concat(Enumerable.Repeat($"POST /pay HTTP/1.1\r\nHost: x\r\nContent-Length: 4000\r\n\r\n{new string('&', 4000)}", 500)));
        var connections = Enumerable.Range(0, Lines).Select(static _ => new Socket(SocketType.Stream, ProtocolType.Tcp)).ToList();
        var before = GC.GetTotalMemory(forceFullCollection: true);
        foreach (var connection in connections) await connection.ConnectAsync(IPAddress.Loopback, new Uri(server.Address).Port);
        foreach (var connection in connections) _ = connection.SendAsync(questions);
        // Time to read more than it should.
        await Task.Delay(TimeSpan.FromSeconds(0.5));
        Assert.InRange(GC.GetTotalMemory(forceFullCollection: true), 0, before + Lines * 200_000);
        connections.ForEach(static connection => connection.Dispose());
    }
}
