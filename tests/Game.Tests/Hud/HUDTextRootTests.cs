using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Labels and title images that scripts show above characters.</summary>
public sealed class HUDTextRootTests : PanelTestBase
{
    [Fact]
    public void Released_label_is_reused()
    {
        var root = HUDTextRoot.Instance!;
        var first = new SceneObject("one", HUDTextRoot.go).Transform;
        var second = new SceneObject("other", HUDTextRoot.go).Transform;
        var label = root.GetLabel(first);
        Assert.NotSame(label, root.GetLabel(first));
        root.ReleaseLabel(label);
        Assert.False(label.Host.ActiveInHierarchy);
        Assert.Same(label, root.GetLabel(second));
        Assert.Equal((true, second), (label.Host.ActiveInHierarchy, label.Transform.Parent));
    }

    [Theory]
    [InlineData("2001002.png.lm", true)]
    [InlineData("missing.png.lm", false)]
    [InlineData("../Goods/2001002.png.lm", false)]
    public void Title_image_is_loaded_once_for_several_requests(string name, bool exists)
    {
        Directory.CreateDirectory(HUDTextRoot.ChengHaoPath);
        File.WriteAllBytes(HUDTextRoot.ChengHaoPath + "2001002.png.lm", ImageCodec.EncodePng(1, 1, new byte[4]));
        var textures = new List<Texture?>();
        HUDTextRoot.Instance!.RequestTexture(name, (_, texture) => textures.Add(texture));
        HUDTextRoot.Instance.RequestTexture(name, (_, texture) => textures.Add(texture));
        for (var i = 0; i < 500 && textures.Count < 2; i++)
        {
            Thread.Sleep(2);
            Step();
        }
        Assert.Equal((2, exists), (textures.Count, textures[0] != null));
        Assert.Same(textures[0], textures[1]);
        HUDTextRoot.Instance.RequestTexture(name, (_, texture) => textures.Add(texture));
        Assert.Equal(exists ? 3 : 2, textures.Count);
    }
}
