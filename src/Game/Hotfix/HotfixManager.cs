namespace Framework.Hotfix;

/// <summary>How the scripts are run.</summary>
public enum HotfixType { None, HotfixApp_Reflect, HotfixApp_Interpreter }

/// <summary>Owns the module of scripts and passes calls to it. Without a module, calls do nothing and return null.</summary>
public sealed class HotfixManager
{
    private const string MainType = "Hotfix.Main.MainGame";

    private static HotfixManager? _instance;

    public static HotfixManager Instance => _instance ??= new HotfixManager();

    public HotfixApp? GemApp { get; private set; }

    /// <summary>Whether the scripts were started.</summary>
    public bool hasInit { get; private set; }

    /// <summary>Scripts run in the same way with both kinds of <see cref="HotfixApp"/>.</summary>
    public HotfixType hotfixType { get; init; } = HotfixType.HotfixApp_Interpreter;

    public void Initialize()
    {
        OBDebug.Log("HotfixType: " + hotfixType);
        if (hotfixType != HotfixType.None) GemApp = new HotfixApp();
    }

    /// <summary>The assembly of the module.</summary>
    public System.Reflection.Assembly? GetAppDomain() => GemApp?.Module;

    public void InitApp(byte[] module, byte[]? symbols = null) => GemApp?.InitApp(module, symbols);

    /// <summary>Starts the scripts, once. Their panels are added to those of the program, or replace them.</summary>
    public void InitHotfixUI()
    {
        if (hasInit || GemApp == null)
            return;
        if (InvokeStatic(MainType, "Init") is { } panels)
            foreach (var (id, panel) in ((UIDataSetting)panels).UIDatas)
                UIManager.Instance.Setting.Add(id, panel);
        hasInit = true;
    }

    /// <summary>Lets the scripts add handlers for the server's commands.</summary>
    public void InitNetwork() => InvokeStatic("Hotfix.Net.PlayZone_Network", "InitNetCommandCallbacks");

    /// <summary>Called when a character begins to enter the world, before the scene exists.</summary>
    public void InitUI() => InvokeStatic(MainType, "InitUI");

    /// <summary>Lets the scripts drop the data of the last character.</summary>
    public void ClearStaticData() => InvokeStatic(MainType, "ClearStaticData");

    public void Quit() => InvokeStatic(MainType, "Quit");

    public HotfixObject? Instantiate(string type, params object?[] args) => GemApp?.Instantiate(type, args);

    public T? Instantiate<T>(string type, params object?[] args) where T : class => GemApp?.Instantiate<T>(type, args);

    public object? Invoke(HotfixObject handle, string method, params object?[] args) => GemApp?.Invoke(handle, method, args);

    public object? InvokeParent(HotfixObject handle, string parent, string method, params object?[] args) =>
        GemApp?.InvokeParent(handle, parent, method, args);

    public object? InvokeStatic(string type, string method, params object?[] args) => GemApp?.InvokeStatic(type, method, args);

    public Type[]? GetTypes() => GemApp?.GetTypes();

    /// <summary>Drops the module. The next use starts without one.</summary>
    public static void Clear()
    {
        if (_instance != null) _instance.GemApp = null;
        _instance = null;
    }
}
