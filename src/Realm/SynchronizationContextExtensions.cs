namespace Dawnmere.Realms;

/// <summary>Runs work on a thread of the server.</summary>
internal static class SynchronizationContextExtensions
{
    public static void Post(this SynchronizationContext context, Action work) => context.Post(static work => ((Action)work!)(), work);

    /// <summary>Runs a function and returns its result or exception.</summary>
    public static Task<T> Ask<T>(this SynchronizationContext context, Func<T> function)
    {
        var result = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        context.Post(() =>
        {
            try
            {
                result.SetResult(function());
            }
            catch (Exception error)
            {
                result.SetException(error);
            }
        });
        return result.Task;
    }
}
