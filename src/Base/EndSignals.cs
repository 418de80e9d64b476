using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>Ctrl+C, a closed terminal and a log-out of the desktop end a program as its own way out does, so that it writes down first what it has. A second signal changes nothing.</summary>
public sealed class EndSignals : IDisposable
{
    private readonly PosixSignalRegistration[] registrations;
    private volatile bool isLast;

    /// <param name="end">Asks the program to end; it runs on a thread of its own.</param>
    public EndSignals(Action end) => registrations = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, context =>
    {
        context.Cancel = true;
        // Windows ends a program whose terminal is closed as soon as this returns, and leaves it a few seconds until then.
        isLast |= OperatingSystem.IsWindows() && signal != PosixSignal.SIGINT;
        end();
        if (isLast) Thread.Sleep(Timeout.Infinite);
    }));

    public void Dispose()
    {
        // Windows would wait for the one that runs.
        if (!isLast) Array.ForEach(registrations, static one => one.Dispose());
    }
}
