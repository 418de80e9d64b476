namespace Dawnmere.Realms;

/// <summary>Hands work to a thread of the realm.</summary>
internal static class SynchronizationContextExtensions
{
    public static void Post(this SynchronizationContext where, Action work) => where.Post(static work => ((Action)work!)(), work);

    /// <summary>Ends with the answer.</summary>
    public static Task<T> Ask<T>(this SynchronizationContext where, Func<T> question)
    {
        var answer = new TaskCompletionSource<T>(TaskCreationOptions.RunContinuationsAsynchronously);
        where.Post(() =>
        {
            try
            {
                answer.SetResult(question());
            }
            catch (Exception error)
            {
                answer.SetException(error);
            }
        });
        return answer.Task;
    }
}
