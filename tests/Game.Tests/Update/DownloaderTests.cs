using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>Images from a web address.</summary>
public sealed class DownloaderTests
{
    private const string OnePixel = "iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==";

    [Fact]
    public void New_request_cancels_the_previous_one()
    {
        using var site = new LocalSite();
        site.Answers["/a.png"] = Convert.FromBase64String(OnePixel);
        var target = new BitmapData(null);
        var ends = new List<int>();
        var downloader = new Downloader(target);
        downloader.Completed += (_, e) => ends.Add(e.type);
        downloader.GetResourceByVer(site.Address + "a.png");
        downloader.GetResourceByVer(site.Address + "a.png");
        Assert.Equal([0], ends);
        Finish(2);
        Assert.Equal((1, 1), (target.width, ends[1]));
        downloader.GetResourceByVer(site.Address + "gone.png");
        Finish(3);
        Assert.Equal([0, 1, 0], ends);
        World.Clear(survivorsToo: true);

        void Finish(int count)
        {
            for (var i = 0; i < 1000 && ends.Count < count; i++)
            {
                GameLoop.Step(0.001);
                Thread.Sleep(2);
            }
        }
    }
}
