using System.Reflection;
using System.Reflection.Emit;
using System.Runtime.Loader;

namespace Framework.Hotfix;

/// <summary>A module of scripts that runs, reached by the names of its types and methods. What it does not have answers nothing;
/// its errors reach the caller.</summary>
public sealed class HotfixApp
{
    private const BindingFlags Own = BindingFlags.Instance | BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    private readonly Dictionary<(string Type, string Method, int Arguments), MethodInfo?> _methods = [];
    private readonly Dictionary<MethodInfo, Func<object, object?[], object?>> _exact = [];
    private Assembly? _module;

    internal Assembly? Module => _module;

    /// <summary>Loads a module beside the program. It sees the program's public types and those of the framework, nothing else.</summary>
    public void InitApp(byte[] module, byte[]? symbols = null) => InitApp(new AssemblyLoadContext("scripts")
        .LoadFromStream(new MemoryStream(module), symbols == null ? null : new MemoryStream(symbols)));

    /// <summary>Takes a module that is loaded already.</summary>
    public void InitApp(Assembly module)
    {
        _module = ComponentTypes.Module = module;
        _methods.Clear();
    }

    /// <summary>Makes an object of a type, with the constructor that takes so many arguments. A handle comes in every case.</summary>
    public HotfixObject Instantiate(string type, params object?[] args) => new(this, type) { Object = Create(type, args) };

    public T? Instantiate<T>(string type, params object?[] args) where T : class => (T?)Create(type, args);

    public object? Invoke(HotfixObject handle, string method, params object?[] args) =>
        handle.Object is { } target && Find(handle.TypeName, method, args.Length) is { } found ? Run(found, target, args) : null;

    public object? InvokeParent(HotfixObject handle, string method) => Invoke(handle, method);

    /// <summary>Runs the method just as the named base class has it, whatever the object's own class made of it.</summary>
    public object? InvokeParent(HotfixObject handle, string parent, string method, params object?[] args)
    {
        if (handle.Object is not { } target || Find(parent, method, args.Length) is not { } found)
            return null;
        if (!found.IsVirtual)
            return Run(found, target, args);
        if (!_exact.TryGetValue(found, out var call))
            _exact[found] = call = CallExactly(found);
        return call(target, args);
    }

    public object? InvokeStatic(string type, string method, params object?[] args) =>
        Find(type, method, args.Length) is { IsStatic: true } found ? Run(found, null, args) : null;

    public Type[] GetTypes() => _module?.GetTypes() ?? [];

    /// <summary>By full name. "Base`1&lt;Some.Type&gt;" is a generic class of the module for one of its types.</summary>
    public Type? GetType(string name)
    {
        if (_module == null)
            return null;
        if (name.IndexOf('<') is >= 0 and var at && name.EndsWith('>'))
            return _module.GetType(name[..at]) is { IsGenericTypeDefinition: true } generic && GetType(name[(at + 1)..^1]) is { } argument
                ? generic.MakeGenericType(argument) : null;
        return _module.GetType(name.Replace('/', '+'));
    }

    private object? Create(string type, object?[] args) => GetType(type) is not { IsAbstract: false } found ? null : found.GetConstructors(Own & ~BindingFlags.Static)
        .FirstOrDefault(constructor => constructor.GetParameters().Length == args.Length)?.Invoke(BindingFlags.DoNotWrapExceptions, null, args, null);

    private static object? Run(MethodInfo method, object? target, object?[] args) => method.Invoke(target, BindingFlags.DoNotWrapExceptions, null, args, null);

    private MethodInfo? Find(string type, string method, int arguments)
    {
        if (_methods.TryGetValue((type, method, arguments), out var known))
            return known;
        MethodInfo? found = null;
        for (var at = GetType(type); at != null && found == null; at = at.BaseType)
            found = at.GetMethods(Own).FirstOrDefault(candidate => candidate.Name == method && candidate.GetParameters().Length == arguments);
        return _methods[(type, method, arguments)] = found;
    }

    private static Func<object, object?[], object?> CallExactly(MethodInfo method)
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
