using Xunit;

namespace Dawnmere.Engine.Tests;

public sealed class FileLockTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;

    public void Dispose()
    {
        FileLock.IsDeniedDuringDeletion = OperatingSystem.IsWindows();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Windows denies access while the lock file is being deleted. A folder in its place does so on every system.</summary>
    [Fact]
    public void Lock_that_was_in_use_for_long_may_be_denied_during_its_release()
    {
        FileLock.IsDeniedDuringDeletion = true;
        var path = _folder + "/lock";
        var holder = FileLock.Acquire(path);
        var release = DateTime.UtcNow.AddSeconds(1.5);
        using var next = FileLock.Acquire(path, onWaiting: () =>
        {
            if (Directory.Exists(path))
            {
                Directory.Delete(path);
            }
            else if (DateTime.UtcNow > release)
            {
                holder.Dispose();
                Directory.CreateDirectory(path);
            }
        });
        Assert.True(File.Exists(path));
    }
}
