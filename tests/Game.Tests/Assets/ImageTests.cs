using System.Diagnostics;
using System.Numerics;
using System.Text;
using Dawnmere.Game.Tests.Net;
using Xunit;

namespace Dawnmere.Game.Tests.Assets;

/// <summary>Loads images and atlases from the folders of the downloads and of the package.</summary>
public sealed class ImageTests : IDisposable
{
    private readonly GameFolders _folders = new();
    private readonly Dictionary<ImageAS3, string> _events = [];

    public ImageTests() => World.Clear(survivorsToo: true);

    public void Dispose()
    {
        Global.NetVersionXML = null;
        NetImageManager.MaxConcurrency = 10;
        World.Clear(survivorsToo: true);
        _folders.Dispose();
    }

    [Fact]
    public void Image_is_shared_and_unloaded_after_its_last_use()
    {
        PackImage("package/StreamingAssets", "one", 101, 40);
        var first = RequestImage("one");
        var second = RequestImage("one");
        WaitForResults(first, second);
        var texture = first.Texture!.mainTexture!;
        Assert.Equal(("+", "+", texture, 101), (_events[first], _events[second], second.Texture!.mainTexture, first.ItsSizeWidth));

        // Requesting the image again only reports that it is there. A third control gets it at once.
        first.URL = first.URL;
        var third = RequestImage("one");
        Assert.Equal(("++", "+"), (_events[first], _events[third]));

        first.ReleaseImage();
        EngineObject.DestroyNow(second);
        third.URL = "NetImages/missing.png";
        StepFrames(90, 0.33);
        Assert.False(texture.Exists());
        Assert.Null(first.Texture.mainTexture);
        Assert.Equal("+-", _events[third]);
    }

    [Fact]
    public void Widget_takes_the_size_of_its_image()
    {
        PackImage("package/StreamingAssets", "one", 101, 40);
        PackImage("package/StreamingAssets", "two", 64, 32);
        var image = RequestImage("one", new URLImage { AutoPerfect = true, AutoResize = true });
        WaitForResults(image);
        Assert.Equal((100, 100, 0.5f, 0), (image.Width, image.Height, image.Transform.LocalPosition.X, image.Transform.LocalPosition.Y));
        _events[image] = "";
        image.URL = Path("two");
        WaitForResults(image);
        Assert.Equal((64, 32), (image.Width, image.Height));

        image.SetTexture(image.Texture!.mainTexture, new Rectangle(0, 0, 32, 8));
        Assert.Equal((32, 8, 0.5f, 0.25f), (image.Width, image.Height, image.Texture.uvRect.Z, image.Texture.uvRect.W));
        image.ToGrayBitmap = true;
        Assert.Equal(("Unlit/Gray", 64), (image.Texture.shader!.Name, image.ItsSizeWidth));
        image.ToGrayBitmap = false;
        Assert.Equal(UIAtlas.SpriteShader, image.Texture.shader!.Name);
        image.ReleaseImage();
        Assert.Equal(0, image.ItsSizeWidth);
    }

    /// <summary>A download that does not end must not hold up images that are here.</summary>
    [Fact]
    public void Image_loads_are_limited_and_downloads_do_not_block_local_ones()
    {
        using var site = new LocalSite { Opening = new TaskCompletionSource().Task };
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{site.Address}\"/>");
        GameFolders.Expect(("NetImages/far.awb", [1]));
        NetImageManager.MaxConcurrency = 1;
        foreach (var name in new[] { "one", "two", "three" })
            PackImage("package/StreamingAssets", name, 4, 4);
        var far = RequestImage("far");
        var one = RequestImage("one");
        var two = RequestImage("two");
        var three = RequestImage("three");
        Assert.Equal(("", "", "", ""), (_events[far], _events[one], _events[two], _events[three]));
        two.ReleaseImage();
        WaitForResults(one, three);
        Assert.Equal(("", "+", "", "+"), (_events[far], _events[one], _events[two], _events[three]));
    }

    [Theory]
    [InlineData("")]
    [InlineData("NetImages/nowhere.png")]
    [InlineData("../outside.png")]
    [InlineData("NetImages/empty.png")]
    public void Missing_image_is_reported_to_its_control(string path)
    {
        _folders.Write("package/StreamingAssets/NetImages/empty.awb", BundleWriter.Write([("other.png", new Texture2D(2, 2).ToPng())]));
        File.WriteAllText(_folders.Root + "/outside.awb", "not ours");
        var image = RequestImage(path);
        WaitForResults(image);
        Assert.Equal("-", _events[image]);
    }

    [Fact]
    public void Damaged_image_is_replaced_and_missing_one_downloaded()
    {
        PackImage("package/StreamingAssets", "one", 8, 4);
        PackImage("server", "two", 16, 4);
        using var site = new LocalSite();
        site.Answers["/NetImages/two.awb"] = File.ReadAllBytes(_folders.Root + "/server/NetImages/two.awb");
        Global.NetVersionXML = XElement.Parse($"<Version URL=\"{site.Address}\"/>");
        GameFolders.Expect(("NetImages/two.awb", site.Answers["/NetImages/two.awb"]));
        GameFolders.Download("NetImages/one.awb", new byte[9], "half a down"u8.ToArray());
        var one = RequestImage("one");
        var two = RequestImage("two");
        WaitForResults(one, two);
        Assert.Equal((8, 16), (one.ItsSizeWidth, two.ItsSizeWidth));
        Assert.Equal((false, true), (DownloadedFiles.Find("NetImages/one.awb") != null, DownloadedFiles.Find("NetImages/two.awb") != null));
    }

    [Theory]
    [InlineData("shop", 8)]
    [InlineData("missing", 0)]
    public void Shop_logo_replaces_that_of_the_game_if_it_can_be_loaded(string name, int width)
    {
        // The default image for unknown items must not appear as a logo.
        foreach (var (folder, picture) in new[] { ("SplashLogo", "shop"), ("Goods", "-1") })
            _folders.Write($"package/StreamingAssets/NetImages/GameRes/Images/{folder}/{picture}.awb",
                BundleWriter.Write([(picture + ".png", new Texture2D(8, 4).ToPng())]));
        var own = new SceneObject("Logo").AddComponent<UITexture>();
        var host = new SceneObject("OfShop", own.Host);
        host.AddComponent<UITexture>();
        var logo = host.AddComponent<ShowNetImage>();
        var isOver = false;
        UIGlobalPlat.ShowLogo(logo, name + ".png");
        logo.ImageDownloaded += _ => isOver = true;
        logo.ImageDownloadedErr += _ => isOver = true;
        for (var i = 0; i < 2000 && !isOver; i++) StepFrames(1);
        StepFrames(20);
        Assert.Equal((true, width, width == 0), (isOver, logo.ItsSizeWidth, own.Enabled));
    }

    [Fact]
    public void Title_image_is_loaded_when_its_object_becomes_visible()
    {
        PackImage("package/StreamingAssets", "one", 200, 100);
        var host = new SceneObject("Title");
        host.SetActive(false);
        host.AddComponent<SpriteRenderer>();
        var title = host.AddComponent(new URLSpriteRender { RendererURL = Path("one") });
        StepFrames(5);
        host.SetActive(true);
        for (var i = 0; i < 200 && title.Renderer!.sprite == null; i++)
            StepFrames(1);
        Assert.Equal(new System.Numerics.Vector3(2, 1, 0), title.Renderer!.Mesh!.Bounds.Size);

        // The old title must disappear, because it would be wrong.
        title.URL = Path("nowhere");
        for (var i = 0; i < 200 && title.Renderer.sprite != null; i++)
            StepFrames(1);
        Assert.Null(title.Renderer.sprite);
    }

    [Fact]
    public void Atlas_is_created_from_an_image_and_a_list()
    {
        var owner = new SceneObject("Owner").AddComponent<NetImageManager>();
        _folders.Write("package/StreamingAssets/NetImages/Atlas/SkillIconAtlas1.png.lm", new Texture2D(64, 64).ToPng());
        Load("SkillIconAtlas1", false);
        Assert.Throws<KeyNotFoundException>(() => NetAtlasManager.GetSkillIconAtlas(1));

        _folders.Write("package/StreamingAssets/NetImages/Atlas/SkillIconAtlas1.txt",
            Encoding.UTF8.GetBytes("{\"frames\": {\"100\": {\"frame\": {\"x\": 2, \"y\": 4, \"w\": 30, \"h\": 20}, " +
            "\"sourceSize\": {\"w\": 40, \"h\": 40}, \"spriteSourceSize\": {\"x\": 4, \"y\": 8, \"w\": 30, \"h\": 20}}}}"));
        Load("SkillIconAtlas1", false);
        Load("SkillIconAtlas1", true);
        var icons = NetAtlasManager.GetSkillIconAtlas(1);
        Assert.Equal((2, 4, 30, 20), icons.GetSprite("100") is { } sprite ? (sprite.x, sprite.y, sprite.width, sprite.height) : default);
        Assert.NotSame(icons, NetAtlasManager.GetAtlas("SkillIconAtlas1"));

        // The transparent edges were cut off, but the icon keeps its size and position.
        var icon = new SceneObject("Icon").AddComponent(new UISprite { atlas = icons, spriteName = "100" });
        icon.MakePixelPerfect();
        var corners = new List<Vector3>();
        icon.OnFill(corners, [], []);
        Assert.Equal((40, 40, new Vector3(-16, -8, 0), new Vector3(14, 12, 0)), (icon.width, icon.height, corners[0], corners[2]));

        NetAtlasManager.UnloadSkillIconAtlas("SkillIconAtlas1");
        NetAtlasManager.UnloadAtlas(NetAtlasManager.GetAtlas("SkillIconAtlas1"));
        Assert.Equal((false, null), (icons.Exists(), NetAtlasManager.GetAtlas("SkillIconAtlas1")));

        void Load(string name, bool general)
        {
            owner.StartTask(NetAtlasManager.LoadAtlas(name, general));
            StepFrames(3);
        }
    }

    private static string Path(string name) => name.Length == 0 || name.Contains('/') ? name : $"NetImages/{name}.png";

    private URLImage RequestImage(string name, URLImage? image = null)
    {
        var host = new SceneObject("Image");
        host.AddComponent<UITexture>();
        image = host.AddComponent(image ?? new URLImage());
        _events[image] = "";
        image.ImageDownloaded += _ => _events[image] += "+";
        image.ImageDownloadedErr += _ => _events[image] += "-";
        image.URL = Path(name);
        return image;
    }

    /// <summary>Bundles are opened on another thread.</summary>
    private void WaitForResults(params URLImage[] images)
    {
        for (var begin = Stopwatch.StartNew(); begin.Elapsed < TimeSpan.FromMinutes(1) && images.Any(image => _events[image].Length == 0);)
            StepFrames(1, 0.001);
        StepFrames(20);
    }

    private static void StepFrames(int count, double seconds = 0.01)
    {
        for (var i = 0; i < count; i++)
        {
            Thread.Sleep(1);
            GameLoop.Step(seconds);
        }
    }

    private void PackImage(string folder, string name, int width, int height) =>
        _folders.Write($"{folder}/NetImages/{name}.awb", BundleWriter.Write([(name + ".png", new Texture2D(width, height).ToPng())]));
}

file static class PictureExtensions
{
    public static byte[] ToPng(this Texture2D picture) => ImageCodec.EncodePng(picture.Width, picture.Height, picture.Pixels);
}
