using System.Runtime.InteropServices;
using Interop = System.Runtime.InteropServices.NativeMemory;

namespace Dawnmere.Engine;

/// <summary>Makes the C library keep freed memory. Software renderers allocate the same buffers in every frame, and would otherwise get
/// them from the system again each time.</summary>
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
            // Other C libraries do not have this function.
        }
    }

    /// <summary>Touches memory on another thread that the driver will soon need. The first access to a page is slow, above all on virtual
    /// machines, and would delay the first frames.</summary>
    public static unsafe void WarmUp()
    {
        if (!OperatingSystem.IsLinux())
            return;
        // Allocated on this thread, because each thread has its own heap.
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
