using Xunit;

namespace Dawnmere.Game.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly GameFolders _folders = new();

    public StorageTests() => GameInstance.Game.CurrentSession.roleData = new RoleData { RoleID = 123 };

    public void Dispose()
    {
        GameInstance.Game.CurrentSession.roleData = null;
        _folders.Dispose();
        HttpCache.Load();
    }

    [Fact]
    public void Flag_is_on_by_default()
    {
        Assert.True(LocalStorage.GetBoolValue("k"));
        LocalStorage.SetBool("k", true);
        Assert.Equal(0, LocalStorage.GetIntValue("k"));
        LocalStorage.SetBool("k", false);
        Assert.False(LocalStorage.GetBoolValue("k"));
        Assert.Equal("SVNewFightSettings_123", LocalStorage.SVNewFightSettings_key);
    }

    [Fact]
    public void Day_change_is_reported_once_per_day()
    {
        var clock = MyDateTime.TickCount;
        var now = 0L;
        MyDateTime.TickCount = () => now;
        MyDateTime.Init(new DateTime(2024, 1, 31, 12, 0, 0));
        Assert.True(TimeHelper.IsKuaTian());
        Assert.False(TimeHelper.IsKuaTian());
        now += 24 * 3600 * 1000;
        Assert.True(TimeHelper.IsKuaTian());
        MyDateTime.TickCount = clock;
        MyDateTime.Init();
    }

    [Fact]
    public void Stored_requests_stay_until_they_are_removed()
    {
        HttpCache.Load();
        HttpCache.Add("1", new HttpCacheInfo { url = "http://a/b", postdata = [1, 2, 255] });
        HttpCache.Add("2", new HttpCacheInfo { url = "http://c" });
        HttpCache.Add("1", new HttpCacheInfo { url = "http://d", postdata = [3] });
        HttpCache.Add("3", new HttpCacheInfo { url = "http://e\nf" });
        SettingsStore.FilePath = SettingsStore.FilePath;
        HttpCache.Load();
        Assert.Equal(["1 http://d 1", "2 http://c 0"],
            HttpCache.Get().Select(post => $"{post.Key} {post.Value.url} {post.Value.postdata.Length}"));
        HttpCache.Del("1");
        HttpCache.Del("2");
        Assert.False(SettingsStore.Has("Http_Cache"));
    }

    [Theory]
    [InlineData("no post")]
    [InlineData("a\nb\nkey\nc\nd\nnot base64!\nurl\ne\nf\n")]
    public void Damaged_stored_requests_do_not_block_later_ones(string text)
    {
        SettingsStore.SetString("Http_Cache", text);
        HttpCache.Load();
        HttpCache.Add("1", new HttpCacheInfo());
        Assert.Single(HttpCache.Get());
    }
}
