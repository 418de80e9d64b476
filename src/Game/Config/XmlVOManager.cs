namespace Dawnmere.Game;

/// <summary>Loads serialized tables from their bundle.</summary>
public static class XmlVOManager
{
    /// <summary>Returns the rows of a table, or null if it is missing or damaged. The result is not cached.</summary>
    /// <param name="path">Name of a row class, or "" for <typeparamref name="T"/>.</param>
    public static List<T>? GetDataList<T, TList>(string path) where TList : ProtBufList<T> => ReadAsset<T>(GetRealPath<T>(path), path);

    public static string GetRealPath<T>(string path) =>
        Asset(XmlVOPathManager.Instance.GetInstancePathByClassName(path.Length > 0 ? path : typeof(T).Name));

    public static byte[]? GetBytes(string asset) => XmlTable.FindAsset(asset, Consts.GAME_PROTORES_NAME, "GetResXml")?.Bytes;

    public static TList? Load<TList>(byte[] bytes) where TList : class, IProtBufList, new()
    {
        var list = new TList();
        return list.Read(bytes) ? list : null;
    }

    public static string GetXmlName(string className) => className[..^2] + ".xml";

    /// <summary>Returns the serialized table that the table tool wrote into the project, or null.</summary>
    public static byte[]? GetFromLocal(string path)
    {
        var file = PathUtils.dataPath.Replace('\\', '/') + "/UIResources/NewConfig/Config/GameRes/ConfigBytes/" + path;
        return File.Exists(file) ? File.ReadAllBytes(file) : null;
    }

    internal static List<T>? ReadList<T>(string file) => ReadAsset<T>(Asset(file + ".xml"), file);

    private static string Asset(string file) => XmlVOPathManager.Instance.GetWholeProtoPath(file);

    private static List<T>? ReadAsset<T>(string asset, string name)
    {
        if (GetBytes(asset) is { } bytes)
            return Load<ProtBufList<T>>(bytes)?.ListContent;
        OBDebug.LogError("根据类名得到配置XmlProto路径为:" + asset);
        OBDebug.LogError("加载" + name + "失败，内容为空");
        return null;
    }
}
