using System.Runtime.InteropServices;

namespace Dawnmere.Base;

/// <summary>Lets a program end in order on Ctrl+C, on SIGTERM and when its terminal closes. Further signals do not interrupt
/// that.</summary>
public sealed class ShutdownSignals : IDisposable
{
    private readonly Action _end;
    private readonly PosixSignalRegistration[] _registrations;
    private volatile bool _isTerminalClosing;

    /// <param name="end">Asks the program to end; called on another thread.</param>
    public ShutdownSignals(Action end)
    {
        _end = end;
        PosixSignal[] signals = [PosixSignal.SIGINT, PosixSignal.SIGTERM, PosixSignal.SIGHUP];
        _registrations = Array.ConvertAll(signals, signal => PosixSignalRegistration.Create(signal, OnSignal));
    }

    public void Dispose()
    {
        // On Windows this would wait for the handler that sleeps.
        if (!_isTerminalClosing) Array.ForEach(_registrations, static one => one.Dispose());
    }

    private void OnSignal(PosixSignalContext signal)
    {
        signal.Cancel = true;
        // Writing to the closed terminal would end the program before it has saved.
        if (signal.Signal == PosixSignal.SIGHUP)
        {
            Console.SetOut(TextWriter.Null);
            Console.SetError(TextWriter.Null);
        }
        _isTerminalClosing = OperatingSystem.IsWindows() && signal.Signal != PosixSignal.SIGINT;
        _end();
        // Windows kills the program when this handler returns, or after five seconds.
        if (_isTerminalClosing) Thread.Sleep(Timeout.Infinite);
    }
}
