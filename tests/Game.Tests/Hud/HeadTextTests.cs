/*
 * Checks two kinds of reuse in the root of head texts: a released label goes to the next caller,
 * and a picture that two callers request reaches both as one texture.
 */
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>What scripts hang over heads themselves.</summary>
public sealed class HeadTextTests : PanelStage
{
    [Fact]
    public void What_is_given_back_is_used_again()
    {
        var root = HUDTextRoot.Instance!;
        var one = new SceneObject("one", HUDTextRoot.go).Transform;
        var other = new SceneObject("other", HUDTextRoot.go).Transform;
        var label = root.GetLabel(one);
        Assert.NotSame(label, root.GetLabel(one));
        root.ReleaseLabel(label);
        // Release only hides the label, so the next request gets the same object, shown again and
        // moved under its new parent.
        Assert.False(label.Host.ActiveInHierarchy);
        Assert.Same(label, root.GetLabel(other));
        Assert.Equal((true, other), (label.Host.ActiveInHierarchy, label.Transform.Parent));
    }

    [Theory]
    [InlineData("2001002.png.lm", true)]
    [InlineData("gone.png.lm", false)]
    [InlineData("../Goods/2001002.png.lm", false)]
    public void A_picture_is_fetched_once_for_all_who_ask(string name, bool isThere)
    {
        Directory.CreateDirectory(HUDTextRoot.ChengHaoPath);
        File.WriteAllBytes(HUDTextRoot.ChengHaoPath + "2001002.png.lm", ImageCodec.EncodePng(1, 1, new byte[4]));
        var got = new List<Texture?>();
        HUDTextRoot.Instance!.RequestTexture(name, (_, picture) => got.Add(picture));
        HUDTextRoot.Instance.RequestTexture(name, (_, picture) => got.Add(picture));
        // Answers arrive over later steps; the limit of 500 rounds keeps a lost callback from
        // hanging the test.
        for (var i = 0; i < 500 && got.Count < 2; i++)
        {
            Thread.Sleep(2);
            Step();
        }
        Assert.Equal((2, isThere), (got.Count, got[0] != null));
        Assert.Same(got[0], got[1]);
        HUDTextRoot.Instance.RequestTexture(name, (_, picture) => got.Add(picture));
        // No step runs here: a loaded picture is answered within the call, but a null result is
        // not.
        Assert.Equal(isThere ? 3 : 2, got.Count);
    }
}
