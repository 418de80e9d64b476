using System.Reflection;
using System.Runtime.Loader;

namespace XHotFix;

/// <summary>The second module, with the patches. It can use the public types of the program and of the framework.</summary>
public sealed class XHotFixApp
{
    private const BindingFlags StaticMembers = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;

    /// <summary>Null until a module is loaded.</summary>
    public Assembly? appdomain { get; private set; }

    public void InitApp(byte[] module, byte[]? symbols = null) => InitApp(new AssemblyLoadContext("patches")
        .LoadFromStream(new MemoryStream(module), symbols == null ? null : new MemoryStream(symbols)));

    /// <summary>Uses a module that is already loaded.</summary>
    public void InitApp(Assembly module) => appdomain = module;

    public object? InvokeStatic(string type, string method, params object?[] args) => appdomain?.GetType(type)?.GetMethods(StaticMembers)
        .FirstOrDefault(candidate => candidate.Name == method && candidate.GetParameters().Length == args.Length)?
        .Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);
}
