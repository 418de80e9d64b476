using System.Collections;

namespace Dawnmere.Game;

// Unpacks a pack beside the downloads, and moves in what agrees with the server's lists.
public sealed partial class UpdateZipManager
{
    /// <summary>By pack and path, the checksum that a file in a pack has.</summary>
    private readonly Dictionary<string, string> _contents = [];

    /// <summary>What the files should be like now: a pack may be older.</summary>
    private FileIndex? _files;

    private static string Place(UpdateIndexVo pack) => PathUtils.GetPersistentPath("temp/" + pack.FileName);

    private static string Mark(UpdateIndexVo pack) => Place(pack) + ".bak";

    private static bool IsFinished(UpdateIndexVo pack) => File.Exists(Mark(pack));

    private IEnumerator LoadIndexes()
    {
        if (_contents.Count == 0)
        {
            using var request = WebRequest.GetRemote($"{PackFolder}ZIPFilesIndex.xml?v={Context.ResVersion}");
            yield return request;
            foreach (var file in request.Error == null && XElement.Parse(request.Bytes) is { } list ? list.Elements() : [])
                _contents[$"{file.Name}.zip_{FileList.NameOf(file, "FileName")}"] = file.GetAttributeStr("CRC32");
        }
        if (_files != null)
            yield break;
        var index = new DocumentFetch("File");
        yield return index.Ask($"{hostUrl}{DownloadedFiles.IndexName}?v={Context.ResVersion}");
        _files = index.Document == null ? null : new FileIndex(index.Document);
    }

    private IEnumerator Install(UpdateIndexVo pack, Action installed)
    {
        using (_running = FileFetch.Start($"{PackFolder}{FileFetch.Escape(pack.FileName)}?v={Context.ResVersion}", Place(pack), (pack.FileSize, pack.CRC32)))
            yield return _running;
        var error = _running.Error;
        _running = null;
        if (error != null)
        {
            OBDebug.LogError(error);
            yield break;
        }
        var unpacking = LoadTask<object>.Run(() => UnZipAndDeleteZIP(pack) ? pack : null);
        yield return unpacking;
        if (unpacking.Result != null)
            installed();
    }

    private bool UnZipAndDeleteZIP(UpdateIndexVo pack)
    {
        var place = Place(pack);
        var folder = PathUtils.GetPersistentPath("temp/" + Path.GetFileNameWithoutExtension(pack.FileName));
        var names = new List<string>();
        var isWhole = new UnZipFloClass().unZipFile(place, folder, IsUnZipFile, false, names, name => _files!.Find(name)?.Size ?? -1);
        if (isWhole)
        {
            foreach (var name in names)
            {
                var target = PathUtils.GetPersistentPath(name);
                Directory.CreateDirectory(Path.GetDirectoryName(target)!);
                File.Move($"{folder}/{name}", target, overwrite: true);
            }
            isWhole = DownloadedFiles.List(names);
        }
        if (isWhole)
            SafeFile.Write(Mark(pack), "downLoaded"u8.ToArray());
        if (Directory.Exists(folder))
            Directory.Delete(folder, recursive: true);
        DownLoadUtils.TryDeleteFile(place);
        return isWhole;
    }

    /// <summary>Whether a file of a pack is wanted: in the form that the server has now, and not there yet.</summary>
    private bool IsUnZipFile(string name, string pack)
    {
        if (DownloadedFiles.IsRecord(name))
            return false;
        if (!name.StartsWith("UI/", StringComparison.Ordinal))
            return _files!.Find(name) is { } file && _contents.GetValueOrDefault($"{pack}_{name}") == file.Checksum && !File.Exists(PathUtils.GetPersistentPath(name));
        var (own, current) = (UIAssetManifest.LocalInstance.GetAssetBundleInfo(name[3..]), UIAssetManifest.RemoteInstance.GetAssetBundleInfo(name[3..]));
        return own is { IsLocal: false, Crc: not 0 } && own.Crc == current.Crc;
    }
}
