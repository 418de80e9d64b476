using System.Text;

namespace Dawnmere.Game;

/// <summary>A POST request as it was sent.</summary>
public sealed class HttpCacheInfo
{
    public byte[] postdata = [];
    public string url = "";
}

/// <summary>POST requests that must arrive. Each one stays on the device until the server has confirmed it.</summary>
public static class HttpCache
{
    private const string KEY_HTTP_CACHE = "Http_Cache";

    private static Dictionary<string, HttpCacheInfo>? _httpCacheDict;

    public static void Add(string key, HttpCacheInfo info)
    {
        // Line breaks separate the stored values.
        if (key.Contains('\n') || info.url.Contains('\n'))
        {
            OBDebug.LogError("cannot store request " + key.ReplaceLineEndings(" ") + ": its key or address contains a line break");
            return;
        }
        // Address and content can contain signatures and data of the player, which must not be logged.
        var host = Uri.TryCreate(info.url, UriKind.Absolute, out var address) ? address.Host : "an unknown host";
        OBDebug.Log($"add to cache, key = {key}, {info.postdata.Length} bytes for {host}");
        Get()[key] = info;
        Save();
    }

    public static void Del(string key)
    {
        OBDebug.Log("HttpCache del: theKey =" + key);
        Get().Remove(key);
        Save();
    }

    /// <summary>Returns all requests by their keys. Do not call <see cref="Del"/> during an enumeration.</summary>
    public static Dictionary<string, HttpCacheInfo> Get()
    {
        if (_httpCacheDict == null)
            Load();
        return _httpCacheDict!;
    }

    public static void Save()
    {
        if (_httpCacheDict == null)
            return;
        if (_httpCacheDict.Count == 0)
            SettingsStore.Delete(KEY_HTTP_CACHE);
        else
            SettingsStore.SetString(KEY_HTTP_CACHE, Write(_httpCacheDict));
        SettingsStore.Save();
    }

    /// <summary>Reads the stored requests. A damaged text is dropped, because it would block all later requests.</summary>
    public static void Load()
    {
        try
        {
            _httpCacheDict = Read(SettingsStore.GetString(KEY_HTTP_CACHE));
        }
        catch (FormatException error)
        {
            OBDebug.LogError($"cannot read the stored requests, they are deleted: {error.Message}");
            _httpCacheDict = [];
        }
    }

    private static string Write(Dictionary<string, HttpCacheInfo> posts)
    {
        var text = new StringBuilder();
        foreach (var (key, post) in posts)
        {
            text.Append("<SerializableDictionary>\n<key>\n").Append(key).Append("\n</key>\n<value>\n")
                .Append(Convert.ToBase64String(post.postdata)).Append('\n').Append(post.url)
                .Append("\n</value>\n</SerializableDictionary>\n");
        }
        return text.ToString();
    }

    private static Dictionary<string, HttpCacheInfo> Read(string text)
    {
        const int linesOfOne = 9;
        var posts = new Dictionary<string, HttpCacheInfo>();
        var lines = text.Split('\n');
        if (lines.Length % linesOfOne != 1 || lines[^1].Length > 0)
            throw new FormatException("the last entry of the stored requests is incomplete");
        for (var i = 0; i + linesOfOne <= lines.Length; i += linesOfOne)
            posts[lines[i + 2]] = new HttpCacheInfo { postdata = Convert.FromBase64String(lines[i + 5]), url = lines[i + 6] };
        return posts;
    }
}
