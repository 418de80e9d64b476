namespace Framework.Hotfix;

/// <summary>How scripts run.</summary>
public enum HotfixType { None, HotfixApp_Reflect, HotfixApp_Interpreter }

/// <summary>Owns the module of scripts and passes calls on to it. Without a module nobody answers.</summary>
public sealed class HotfixManager
{
    private const string MainType = "Hotfix.Main.MainGame";

    private static HotfixManager? _instance;

    public static HotfixManager Instance => _instance ??= new HotfixManager();

    public HotfixApp? GemApp { get; private set; }

    /// <summary>The scripts have begun.</summary>
    public bool hasInit { get; private set; }

    /// <summary>Both ways are one here: the runtime's own.</summary>
    public HotfixType hotfixType { get; init; } = HotfixType.HotfixApp_Interpreter;

    public void Initialize()
    {
        OBDebug.Log("HotfixType: " + hotfixType);
        if (hotfixType != HotfixType.None) GemApp = new HotfixApp();
    }

    /// <summary>The module itself.</summary>
    public System.Reflection.Assembly? GetAppDomain() => GemApp?.Module;

    public void InitApp(byte[] module, byte[]? symbols = null) => GemApp?.InitApp(module, symbols);

    /// <summary>Lets the scripts begin, once. Their panels join those of the program, or take their places.</summary>
    public void InitHotfixUI()
    {
        if (hasInit || GemApp == null)
            return;
        if (InvokeStatic(MainType, "Init") is { } panels)
            foreach (var (id, panel) in ((UIDataSetting)panels).UIDatas)
                UIManager.Instance.Setting.Add(id, panel);
        hasInit = true;
    }

    /// <summary>The scripts say which commands of the server they hear.</summary>
    public void InitNetwork() => InvokeStatic("Hotfix.Net.PlayZone_Network", "InitNetCommandCallbacks");

    /// <summary>The scripts make their screens.</summary>
    public void InitUI() => InvokeStatic(MainType, "InitUI");

    /// <summary>The scripts forget what belonged to a role.</summary>
    public void ClearStaticData() => InvokeStatic(MainType, "ClearStaticData");

    public void Quit() => InvokeStatic(MainType, "Quit");

    public HotfixObject? Instantiate(string type, params object?[] args) => GemApp?.Instantiate(type, args);

    public T? Instantiate<T>(string type, params object?[] args) where T : class => GemApp?.Instantiate<T>(type, args);

    public object? Invoke(HotfixObject handle, string method, params object?[] args) => GemApp?.Invoke(handle, method, args);

    public object? InvokeParent(HotfixObject handle, string parent, string method, params object?[] args) => GemApp?.InvokeParent(handle, parent, method, args);

    public object? InvokeStatic(string type, string method, params object?[] args) => GemApp?.InvokeStatic(type, method, args);

    public Type[]? GetTypes() => GemApp?.GetTypes();

    /// <summary>The next use begins anew, with no module.</summary>
    public static void Clear()
    {
        if (_instance != null) _instance.GemApp = null;
        _instance = null;
    }
}
