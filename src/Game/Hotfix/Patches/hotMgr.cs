using System.Reflection;
using Dawnmere.Engine;
using IL;
using XIL.IL;

namespace XIL;

/// <summary>Replaces methods of the program by the marked methods of the second module. A method that can be replaced has a static field,
/// and calls the patch in it if there is one.</summary>
public static class hotMgr
{
    private const string Application = "XHotFixModule.XHotMoudleApplication";

    public static Assembly? appdomain { get; private set; }

    /// <summary>Main object of the module.</summary>
    public static RefType? refType { get; private set; }

    public static List<Type> AllTypes { get; } = [];

    /// <summary>Fields that contain a patch.</summary>
    public static HashSet<FieldInfo> Fields { get; } = [];

    public static void Init()
    {
        appdomain = XHotFix.XHotFixManager.Instance.GetAppDomain();
        Help.Init();
        refType = appdomain?.GetType(Application) is { } application ? RefType.Create(application) : null;
        if (refType == null) EngineLog.Error($"type:{Application} not find!");
        UI.SafeInvoke.Run(static () => refType?.TryInvoke("Init"));
        AllTypes.Clear();
        AllTypes.AddRange(appdomain?.GetTypes() ?? []);
        foreach (var type in AllTypes)
            Replace(type);
        InvokeAll("Init");
    }

    /// <summary>Removes all patches.</summary>
    public static void ReleaseAll()
    {
        UI.SafeInvoke.Run(static () => refType?.TryInvoke("ReleaseAll"));
        InvokeAll("Release");
        foreach (var field in Fields)
            field.SetValue(null, null);
        Fields.Clear();
        Help.ReleaseAll();
    }

    public static bool IsStatic(MethodBase method) => method.IsStatic;

    private static void Replace(Type script)
    {
        var replaced = script.GetCustomAttribute<ReplaceType>()?.Type;
        if (!IsForThisPlatform(script))
        {
            EngineLog.Warning($"platorms:{Environment.OSVersion.Platform} type:{script.Name} not hotfix!");
            return;
        }
        foreach (var method in script.GetMethods(CacheType.Flags | BindingFlags.DeclaredOnly))
            if (method.GetCustomAttribute<ReplaceFunction>() is { } mark)
                Replace(script, method, mark.Type ?? replaced, mark.Field ?? ReplaceFunction.FieldStart + method.Name);
    }

    private static void Replace(Type script, MethodInfo method, Type? type, string fieldName)
    {
        if (!method.IsStatic)
            EngineLog.Error($"type:{script.Name} method:{method.Name} is not static fun!");
        else if (!IsForThisPlatform(method))
            EngineLog.Warning($"platorms:{Environment.OSVersion.Platform} type:{script.Name}.{method.Name} not hotfix!");
        else if (type == null)
            EngineLog.Error($"type:{script.Name} method:{method.Name} not set srcType!");
        else if (type.GetField(fieldName, CacheType.Flags) is not { IsStatic: true } field)
            EngineLog.Error($"hotType:{script.Name} method:{method.Name} not find srcType:{type.Name}.{fieldName} hot field!");
        else
        {
            var bridge = new DelegateBridge(method);
            field.SetValue(null, bridge);
            Fields.Add(field);
            EngineLog.Info($"type:{script.Name} method:{method.Name} Replace {type.Name}.{fieldName}!");
            SetOriginalAccess(script, method, type, field, bridge);
        }
    }

    /// <summary>Lets a script call the original method that it replaces, through a static field of the script. The field must have the name
    /// of the field that contains the patch.</summary>
    private static void SetOriginalAccess(Type script, MethodInfo method, Type type, FieldInfo field, DelegateBridge bridge)
    {
        if (script.GetField(field.Name, CacheType.Flags) is not { IsStatic: true } access || access.FieldType != typeof(Hotfix))
            return;
        if (FindOriginal(type, field.Name[ReplaceFunction.FieldStart.Length..]) is { } replaced)
            access.SetValue(null, new Hotfix(field, replaced, bridge));
        else
            EngineLog.Error($"type:{script.Name} method:{method.Name} not find by Field!");
    }

    /// <summary>Finds the replaced method.</summary>
    /// <param name="name">Name of the method. For an overload, "_" and its index can follow. Overloads are sorted by the number of their
    /// parameters, then by their signature.</param>
    private static MethodInfo? FindOriginal(Type type, string name)
    {
        var methods = type.GetMethods(CacheType.Flags);
        var index = 0;
        // The name of a method can itself contain "_".
        if (!Array.Exists(methods, method => method.Name == name) && name.LastIndexOf('_') is >= 0 and var at)
        {
            _ = int.TryParse(name[(at + 1)..], out index);
            name = name[..at];
        }
        return methods.Where(method => method.Name == name)
            .OrderBy(static method => method.GetParameters().Length)
            .ThenBy(static method => method.ToString(), StringComparer.Ordinal).ElementAtOrDefault(index);
    }

    private static void InvokeAll(string name)
    {
        foreach (var type in AllTypes)
        {
            if (!type.IsDefined(typeof(AutoInitAndRelease)) || type.GetMethod(name, CacheType.Flags, []) is not { } method)
                continue;
            if (method.IsStatic)
                UI.SafeInvoke.Run(() => method.Invoke(null, BindingFlags.DoNotWrapExceptions, null, [], null));
            else
                EngineLog.Error($"hot type:{type.Name} method:{name} not static!");
        }
    }

    private static bool IsForThisPlatform(MemberInfo member) =>
        member.GetCustomAttributes<Platform>().ToArray() is not { Length: > 0 } platforms
            || platforms.Any(static platform => platform.Value == Environment.OSVersion.Platform);
}
