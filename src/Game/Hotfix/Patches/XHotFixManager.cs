namespace XHotFix;

/// <summary>Owns the second module, whose methods can replace methods of the program. Without a module, calls do nothing and return
/// null.</summary>
public sealed class XHotFixManager
{
    private static XHotFixManager? _XHotFixManager;

    public XHotFixApp? mApp { get; private set; }

    public static XHotFixManager Instance => _XHotFixManager ??= new XHotFixManager();

    public void Initialize() => mApp = new XHotFixApp();

    public void InitApp(byte[] module, byte[]? symbols = null) => mApp?.InitApp(module, symbols);

    public object? InvokeStatic(string type, string method, params object?[] args) => mApp?.InvokeStatic(type, method, args);

    public System.Reflection.Assembly? GetAppDomain() => mApp?.appdomain;

    public static void Clear()
    {
        _XHotFixManager?.mApp = null;
        _XHotFixManager = null;
    }
}
