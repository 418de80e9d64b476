using System.Reflection;

namespace Dawnmere.Game;

/// <summary>Maps row classes to their table files.</summary>
public sealed class XmlVOPathManager
{
    public const string ProtoPathFormet = "Assets/UIResources/Config/GameRes/Protobuff/local/{0}";

    private static XmlVOPathManager? _instance;

    private readonly Dictionary<string, List<string>> _dicClassPaths = [];
    private bool _isFilled;

    private XmlVOPathManager()
    {
    }

    public static XmlVOPathManager Instance => _instance ??= new XmlVOPathManager();

    /// <summary>Adds a table file of a row class. If it has several, the first one counts.</summary>
    public void AddContent(string className, string file)
    {
        if (!_isFilled)
            AddDeclared();
        var files = _dicClassPaths.ListOf(className);
        if (!files.Contains(file))
            files.Add(file);
    }

    public List<string>? GetXmlPathClassName(string className)
    {
        if (!_isFilled)
            AddDeclared();
        return _dicClassPaths.GetValueOrDefault(className);
    }

    /// <summary>Returns the table file of a row class, or "" if there is none.</summary>
    public string GetInstancePathByClassName(string className)
    {
        var files = GetXmlPathClassName(className);
        if (files is not { Count: > 0 })
        {
            OBDebug.LogError("类名：" + className + "不存在对应的配置文件");
            return "";
        }
        if (files.Count > 1)
            OBDebug.LogError("类名：" + className + "对应多个文件，请使用文件路径去实例化对象");
        return files[0];
    }

    public string GetProtoPathByXmlPath(string path) => path.Replace(".xml", ".bytes");

    public string GetXmlPathByProtoPath(string path) => path.Replace(".bytes", ".xml");

    public string GetWholeProtoPath(string file) => string.Format(ProtoPathFormet, GetProtoPathByXmlPath(file));

    /// <summary>Adds all declared tables. Called on first use, because only scripts look up tables by name. A second file of the same class
    /// is registered under its own name: "Kf_AngelTempleAward" as "KfAngelTempleAwardVO".</summary>
    private void AddDeclared()
    {
        _isFilled = true;
        foreach (var row in typeof(XmlRow).Assembly.GetTypes())
            foreach (var (i, table) in row.GetCustomAttributes<TableAttribute>().Index())
                AddContent(i == 0 ? row.Name : XmlManager.GetOnlyFileName(table.File)!.Replace("_", "") + "VO", table.File + ".xml");
    }
}
