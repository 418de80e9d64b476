using System.Runtime.InteropServices;
using Interop = System.Runtime.InteropServices.NativeMemory;

namespace Dawnmere.Engine;

/// <summary>Lets the C library keep what it has. A driver that draws with the processor asks for the same memory in every frame, and
/// without this it is given back to the system and fetched again each time.</summary>
internal static partial class MallocTuning
{
    private const int TrimThreshold = -1, MmapThreshold = -3, KeptBytes = 512 << 20, HugePages = 14;
    private const int BlockCount = 16, BlockSize = 4 << 20;

    public static void KeepFreedMemory()
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            SetOption(TrimThreshold, KeptBytes);
            SetOption(MmapThreshold, KeptBytes);
        }
        catch (Exception error) when (error is DllNotFoundException or EntryPointNotFoundException)
        {
            // Other C libraries manage their memory in another way.
        }
    }

    /// <summary>Lets another thread touch memory that the driver will soon fill with pictures. The first touch costs more than all that
    /// follow, most of all on a virtual machine, and would hold up the first frames.</summary>
    public static unsafe void WarmUp()
    {
        if (!OperatingSystem.IsLinux())
            return;
        // Taken here, for each thread has a store of its own.
        var blocks = new nint[BlockCount];
        foreach (ref var block in blocks.AsSpan())
            block = (nint)Interop.Alloc(BlockSize);
        ThreadPool.QueueUserWorkItem(_ =>
        {
            foreach (var block in blocks)
            {
                var page = (block + Environment.SystemPageSize) & -Environment.SystemPageSize;
                Advise(page, BlockSize - 2 * Environment.SystemPageSize, HugePages);
                for (var at = page; at < block + BlockSize; at += Environment.SystemPageSize)
                    *(byte*)at = 0;
                Interop.Free((void*)block);
            }
        });
    }

    [LibraryImport("libc", EntryPoint = "mallopt")]
    private static partial int SetOption(int option, int value);

    [LibraryImport("libc", EntryPoint = "madvise")]
    private static partial int Advise(nint address, nint length, int advice);
}
