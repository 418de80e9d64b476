using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests.Update;

/// <summary>The tables of a friend's realm lack rows that this game asks for by number.</summary>
public sealed class FriendsTablesTests : IDisposable
{
    private readonly GameFolders _folders = new();

    public void Dispose()
    {
        AssetBundleManager.ClearAssetBundleM();
        Tables.InvalidateAll();
        _folders.Dispose();
    }

    [Fact]
    public void WhatAFriendsTextsLackStandsInTheOwnPackage()
    {
        var path = Array.Find(Super.ConfigBundlePaths, static bundle => bundle.Name == Consts.GAME_RES_NAME).Path;
        _folders.Write("package/StreamingAssets/" + path, Texts("""<Lang ID="1" Content="mine"/><Lang ID="2" Content="new"/>"""));
        GameFolders.Download(path, Texts("""<Lang ID="1" Content="his"/>"""));
        AssetBundleManager.AddAssetBundle(Consts.GAME_RES_NAME, KyAssetBundleLoader.Open(path)!);
        Tables.InvalidateAll();
        Assert.Equal(("his", "new"), (LangVO.GetContent(1), LangVO.GetContent(2)));

        static byte[] Texts(string rows) => BundleWriter.Write([("Lang.xml", Encoding.UTF8.GetBytes($"<Config>{rows}</Config>"))]);
    }
}
