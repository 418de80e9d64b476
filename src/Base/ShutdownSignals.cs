using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>Ctrl+C, a closed terminal, a log-out and a shut-down end a program as its own way out does, so that it writes down first what it has.
/// A second signal changes nothing.</summary>
public sealed class ShutdownSignals : IDisposable
{
    private readonly Action _end;
    private readonly PosixSignalRegistration[] _registrations;
    private volatile bool _isFinal;

    /// <param name="end">Asks the program to end; it runs on a thread of its own.</param>
    public ShutdownSignals(Action end)
    {
        this._end = end;
        _registrations = Array.ConvertAll([PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP], signal => PosixSignalRegistration.Create(signal, OnSignal));
        if (OperatingSystem.IsWindows()) LogoutListener.Open(EndAndWait);
    }

    public void Dispose()
    {
        // Windows would wait for the one that runs.
        if (!_isFinal) Array.ForEach(_registrations, static one => one.Dispose());
    }

    private void OnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        // What is written to a terminal that is gone would end the program before it has saved.
        if (signal.Signal == PosixSignal.SIGHUP)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
        }
        if (OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT) EndAndWait();
        else _end();
    }

    /// <summary>Windows ends a program as soon as it has heard that terminal or session close, and leaves it five seconds until then:
    /// so it never comes to an end with hearing.</summary>
    private void EndAndWait()
    {
        _isFinal = true;
        _end();
        Thread.Sleep(Timeout.Infinite);
    }
}
