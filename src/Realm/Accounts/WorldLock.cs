namespace Dawnmere.Realms.Accounts;

/// <summary>Reserves a saved world for one server. Other programs that want the same world find the server's address beside the file, and
/// can ask it to accept players from other machines.</summary>
internal sealed class WorldLock : IDisposable
{
    private const string OpenStatus = "open";

    /// <summary>A server looks for requests once a second, and may be busy.</summary>
    private static readonly TimeSpan RequestTimeout = TimeSpan.FromSeconds(5);

    private readonly string _path;
    private readonly FileStream _lock;

    /// <exception cref="RealmAlreadyRunningException">Another server uses the world.</exception>
    /// <exception cref="IOException">Nothing can be written in the folder.</exception>
    public WorldLock(string path)
    {
        _path = ResolveLink(path);
        try
        {
            Directory.CreateDirectory(Path.GetDirectoryName(_path)!);
            _lock = new FileStream(LockFile(_path), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
        }
        catch (IOException e) when (IsInUse(e))
        {
            var server = ReadAddress(_path);
            var message = $"A game or a server already uses the world in {path}. Close it first, or choose another file.";
            throw new RealmAlreadyRunningException(message, e, server?[0],
                server is [_, OpenStatus])
            { HasRefusedToOpen = server is [_, not OpenStatus] };
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            throw new IOException($"The world cannot be saved in {path}: {e.Message}", e);
        }
        // A killed server leaves these files.
        File.Delete(AddressFile(_path));
        File.Delete(RequestFile(_path));
    }

    /// <summary>Whether another program has asked the server to accept players from other machines.</summary>
    public bool IsAskedToOpen => File.Exists(RequestFile(_path));

    /// <summary>Asks the server that uses the world to accept players from other machines. Returns when it does, or has ended.</summary>
    /// <exception cref="IOException">It refuses, or does not answer in time.</exception>
    public static void AskToOpen(string path)
    {
        path = ResolveLink(path);
        File.WriteAllBytes(RequestFile(path), []);
        for (var end = DateTime.UtcNow + RequestTimeout; ; Thread.Sleep(50))
        {
            // In this order, because the server writes its address before it deletes the request.
            var isAnswered = !File.Exists(RequestFile(path));
            var server = ReadAddress(path);
            var hasEnded = !File.Exists(AddressFile(path)) || !IsLocked(path);
            if (hasEnded || isAnswered && server is [_, OpenStatus])
                return;
            if (isAnswered && server is [_, var obstacle])
                throw new IOException($"A world runs on this machine already, and stays closed to others: {obstacle}");
            if (DateTime.UtcNow < end)
                continue;
            File.Delete(RequestFile(path));
            throw new IOException("A world runs on this machine already, and stays closed to others until that program ends.");
        }
    }

    /// <summary>Returns the full path of a world. If it is a link, returns that of the file behind it, or two servers could use the same
    /// world under two names.</summary>
    public static string ResolveLink(string path) =>
        File.Exists(path) && File.ResolveLinkTarget(path, returnFinalTarget: true) is { } file ? file.FullName : Path.GetFullPath(path);

    /// <summary>Tells other programs where the server is, and answers a request to open it.</summary>
    /// <param name="address">Where it serves files; null if it does not.</param>
    /// <param name="obstacle">Why it cannot accept other machines; null if it can, or was not asked to.</param>
    public void Publish(string? address, bool isOpen, string? obstacle)
    {
        try
        {
            if (address != null) File.WriteAllText(AddressFile(_path), $"{address} {(isOpen ? OpenStatus : obstacle)}".TrimEnd());
        }
        finally
        {
            File.Delete(RequestFile(_path));
        }
    }

    public void Dispose()
    {
        File.Delete(AddressFile(_path));
        _lock.Dispose();
    }

    private static string LockFile(string path) => path + ".lock";

    private static string AddressFile(string path) => path + ".address";

    private static string RequestFile(string path) => path + ".open";

    /// <summary>Recognizes the error codes of Linux, Windows and macOS.</summary>
    private static bool IsInUse(IOException problem) => (problem.HResult & 0xffff) is 11 or 32 or 35;

    /// <summary>The system removes the lock with the process that held it, so a killed server has none.</summary>
    private static bool IsLocked(string path)
    {
        try
        {
            using var file = new FileStream(LockFile(path), FileMode.Open, FileAccess.Read, FileShare.Read);
            return false;
        }
        catch (IOException)
        {
            return true;
        }
    }

    /// <summary>Reads the server's address, followed by "open" or by the reason why it could not open to other machines. Null if there is
    /// no server, or while the file is being written.</summary>
    private static string[]? ReadAddress(string path)
    {
        try
        {
            return File.ReadAllText(AddressFile(path)) is { Length: > 0 } text ? text.Split(' ', 2) : null;
        }
        catch (IOException)
        {
            return null;
        }
    }
}
