using System.Reflection;

namespace Framework.Hotfix;

/// <summary>Owns the module of scripts that the game loads, and passes calls on to it. Without a module nobody answers.</summary>
public partial class HotfixManager
{
    private Assembly? _module;

    public static HotfixManager Instance { get; } = new();

    /// <summary>Lets a module begin: it sets its hooks and registers its panels.</summary>
    public void Use(Assembly module)
    {
        _module = module;
        InvokeStatic("Hotfix.Main.MainGame", "Init");
    }

    /// <summary>The scripts make their screens.</summary>
    public void InitUI() => InvokeStatic("Hotfix.Main.MainGame", "InitUI");

    /// <summary>The scripts say which commands of the server they hear.</summary>
    public void InitNetwork() => InvokeStatic("Hotfix.Net.PlayZone_Network", "InitNetCommandCallbacks");

    /// <summary>The scripts forget what belonged to a role.</summary>
    public void ClearStaticData() => InvokeStatic("Hotfix.Main.MainGame", "ClearStaticData");

    public object? InvokeStatic(string type, string method, params object?[] args)
    {
        try
        {
            return _module?.GetType(type)?.GetMethod(method, BindingFlags.Public | BindingFlags.Static)?.Invoke(null, args);
        }
        catch (TargetInvocationException error)
        {
            OBDebug.LogException(error.InnerException!);
            return null;
        }
    }
}
