using System.Reflection;

namespace IL;

/// <summary>Passes the calls of a replaced method to a script. It is stored in a field of the program.</summary>
public sealed class DelegateBridge(MethodInfo methodInfo)
{
    public MethodInfo methodInfo { get; } = methodInfo;

    public List<object?> paramList { get; private set; } = [];

    public object? result { get; private set; }

    /// <param name="args">Arguments of the replaced method. If it is not static, its object comes first.</param>
    public object? Call(params object?[] args) => methodInfo.Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);

    /// <summary>Begins a call whose arguments are added one by one. The script receives them as one list.</summary>
    public void InvokeSessionStart() => paramList = [];

    public void InParam<T>(T value) => paramList.Add(value);

    public void InParams<T>(params T[] values) => paramList.AddRange(values.Cast<object?>());

    public void Invoke(int results) => result = Call(paramList);

    public void OutParam<T>(out T? value) => value = (T?)result;

    public void InvokeSessionEnd()
    {
    }

    public T? InvokeSessionEndWithResult<T>() => (T?)result;
}
