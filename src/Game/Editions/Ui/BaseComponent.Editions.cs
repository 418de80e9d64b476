using System.Collections;

namespace UI;

public partial class BaseComponent
{
    /// <summary>Starts a coroutine with a result. It runs until it yields a value of the result's type, or ends.</summary>
    public VoZadaRezavidiv.Coroutine<T> StartRoutine<T>(IEnumerator routine, CoroutineExceptionHandler? handler = null)
    {
        var coroutine = new VoZadaRezavidiv.Coroutine<T> { exceptionHandler = handler };
        coroutine.coroutine = StartTask(coroutine.Run(routine));
        return coroutine;
    }
}
