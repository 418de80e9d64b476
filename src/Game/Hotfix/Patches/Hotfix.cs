using System.Reflection;
using Dawnmere.Engine;
using IL;
using XIL.IL;

namespace XIL;

/// <summary>A replaced method of the program. Scripts can call the original method through it, or end the replacement.</summary>
public sealed class Hotfix
{
    public Hotfix(FieldInfo? field, MethodInfo? method, DelegateBridge? bridge) =>
        (this.field, this.method, this.bridge) = (field, method, bridge);

    public Hotfix(Type type, string name, Type script) : this(type, ReplaceFunction.FieldStart + name, name, script, name)
    {
    }

    /// <summary>Replaces a method at once. The script needs no attributes for this.</summary>
    public Hotfix(Type type, string fieldName, string methodName, Type script, string scriptMethod)
    {
        field = Help.GetField(type, fieldName);
        if (field == null)
        {
            EngineLog.Error($"type field:{type.Name}.{fieldName} not find!");
            return;
        }
        method = Help.GetMethod(type, methodName);
        if (method == null)
        {
            EngineLog.Error($"type method {type.Name}.{methodName} not find!");
            return;
        }
        var description = $"{type.Name}.{methodName} Replace {script.Name}.{scriptMethod}";
        if (Help.GetMethod(script, scriptMethod) is not { } replacement)
            EngineLog.Error(description);
        else if (!replacement.IsStatic)
            EngineLog.Error($"Hotfix type:{script.Name} funName:{scriptMethod} methodInfo is not static!");
        else
        {
            bridge = new DelegateBridge(replacement);
            field.SetValue(null, bridge);
            EngineLog.Info(description);
        }
    }

    public FieldInfo? field { get; }

    public MethodInfo? method { get; }

    public DelegateBridge? bridge { get; }

    /// <summary>Runs an action while the replacement is switched off, so that the action calls the original method.</summary>
    public void Run(Action action) => Run(() =>
    {
        action();
        return null;
    });

    public object? Run(Func<object?> function)
    {
        var replaced = field?.GetValue(null);
        field?.SetValue(null, null);
        try
        {
            return function();
        }
        catch (Exception error)
        {
            EngineLog.Exception(error);
            return null;
        }
        finally
        {
            field?.SetValue(null, replaced);
        }
    }

    /// <summary>Calls the original method.</summary>
    public object? Invoke(object? instance, params object?[] args) =>
        Run(() => method?.Invoke(instance, BindingFlags.DoNotWrapExceptions, null, args, null));

    public void Release() => field?.SetValue(null, null);
}
