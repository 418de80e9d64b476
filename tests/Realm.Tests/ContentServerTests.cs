using System.Net;
using System.Net.Http.Headers;
using System.Text;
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
        using var answer = await client.SendAsync(request);
        Assert.Equal((HttpStatusCode)status, answer.StatusCode);
        Assert.Equal(content, Encoding.UTF8.GetString(await answer.Content.ReadAsByteArrayAsync()));
    }
}
