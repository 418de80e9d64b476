using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.Loader;

namespace Framework.Hotfix;

/// <summary>Calls a module of scripts by the names of its types and methods. A call returns null if the type or method does not exist.
/// Exceptions are passed to the caller.</summary>
public sealed class HotfixApp
{
    private const BindingFlags DeclaredMembers =
        BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<(string Type, string Method, int Arguments), MethodInfo?> _methods = [];
    private readonly Dictionary<MethodInfo, Func<object, object?[], object?>> _nonVirtualCalls = [];
    private Assembly? _module;

    internal Assembly? Module => _module;

    /// <summary>Loads a module. It can use the public types of the program and of the framework.</summary>
    public void InitApp(byte[] module, byte[]? symbols = null) => InitApp(new AssemblyLoadContext("scripts")
        .LoadFromStream(new MemoryStream(module), symbols == null ? null : new MemoryStream(symbols)));

    /// <summary>Uses a module that is already loaded.</summary>
    public void InitApp(Assembly module)
    {
        _module = ComponentTypes.Module = module;
        _methods.Clear();
    }

    /// <summary>Creates an object, using the constructor with the same number of parameters. Without such a type or constructor, the
    /// returned handle has no object.</summary>
    public HotfixObject Instantiate(string type, params object?[] args) => new(this, type) { Object = Create(type, args) };

    public T? Instantiate<T>(string type, params object?[] args) where T : class => (T?)Create(type, args);

    public object? Invoke(HotfixObject handle, string method, params object?[] args) =>
        handle.Object is { } target && FindMethod(handle.TypeName, method, args.Length) is { } found
            ? InvokeMethod(found, target, args) : null;

    public object? InvokeParent(HotfixObject handle, string method) => Invoke(handle, method);

    /// <summary>Calls the method as the named base class implements it, also if the object's class overrides it.</summary>
    public object? InvokeParent(HotfixObject handle, string parent, string method, params object?[] args)
    {
        if (handle.Object is not { } target || FindMethod(parent, method, args.Length) is not { } found)
            return null;
        if (!found.IsVirtual)
            return InvokeMethod(found, target, args);
        if (!_nonVirtualCalls.TryGetValue(found, out var call))
            _nonVirtualCalls[found] = call = CreateNonVirtualCall(found);
        return call(target, args);
    }

    public object? InvokeStatic(string type, string method, params object?[] args) =>
        FindMethod(type, method, args.Length) is { IsStatic: true } found ? InvokeMethod(found, null, args) : null;

    public Type[] GetTypes() => _module?.GetTypes() ?? [];

    /// <summary>Finds a type by its full name. "Base`1&lt;Some.Type&gt;" is a generic class of the module with one type argument.</summary>
    public Type? GetType(string name)
    {
        if (_module == null)
            return null;
        if (name.IndexOf('<') is >= 0 and var at && name.EndsWith('>'))
            return _module.GetType(name[..at]) is { IsGenericTypeDefinition: true } generic && GetType(name[(at + 1)..^1]) is { } argument
                ? generic.MakeGenericType(argument) : null;
        return _module.GetType(name.Replace('/', '+'));
    }

    private object? Create(string type, object?[] args)
    {
        if (GetType(type) is not { IsAbstract: false } found)
            return null;
        var constructor = found.GetConstructors(DeclaredMembers & ~BindingFlags.Static)
            .FirstOrDefault(candidate => candidate.GetParameters().Length == args.Length);
        return constructor?.Invoke(BindingFlags.DoNotWrapExceptions, null, args, null);
    }

    private static object? InvokeMethod(MethodInfo method, object? target, object?[] args) =>
        method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);

    private MethodInfo? FindMethod(string type, string method, int arguments)
    {
        if (_methods.TryGetValue((type, method, arguments), out var known))
            return known;
        MethodInfo? found = null;
        for (var current = GetType(type); current != null && found == null; current = current.BaseType)
            found = current.GetMethods(DeclaredMembers)
                .FirstOrDefault(candidate => candidate.Name == method && candidate.GetParameters().Length == arguments);
        return _methods[(type, method, arguments)] = found;
    }

    private static Func<object, object?[], object?> CreateNonVirtualCall(MethodInfo method)
    {
        var call = new DynamicMethod(method.Name, typeof(object), [typeof(object), typeof(object[])], method.Module, skipVisibility: true);
        var code = call.GetILGenerator();
        code.Emit(OpCodes.Ldarg_0);
        code.Emit(OpCodes.Castclass, method.DeclaringType!);
        foreach (var (i, parameter) in method.GetParameters().Index())
        {
            code.Emit(OpCodes.Ldarg_1);
            code.Emit(OpCodes.Ldc_I4, i);
            code.Emit(OpCodes.Ldelem_Ref);
            code.Emit(OpCodes.Unbox_Any, parameter.ParameterType);
        }
        code.Emit(OpCodes.Call, method);
        if (method.ReturnType == typeof(void))
            code.Emit(OpCodes.Ldnull);
        else if (method.ReturnType.IsValueType)
            code.Emit(OpCodes.Box, method.ReturnType);
        code.Emit(OpCodes.Ret);
        return call.CreateDelegate<Func<object, object?[], object?>>();
    }
}
