using System.Runtime.InteropServices;

namespace Engine;

/// <summary>The memory of native libraries on Linux, where a software rasterizer keeps its textures.</summary>
public static unsafe class NativeHeap
{
    const int MmapThreshold = -3, TopPad = -2;      // parameters of mallopt
    const int HugePageAdvice = 14;

    const int Megabyte = 1 << 20;
    const int HugePageBytes = 2 * Megabyte;
    const int MaxMmapThreshold = 32 * Megabyte;     // the highest that mallopt accepts
    const int GrowthBytes = 256 * Megabyte;         // takes no memory before it is used
    const int UsualGrowthBytes = 128 * 1024;        // glibc's default
    const int LargeBlockBytes = 4 * Megabyte;

    /// <summary>
    /// Makes the native heap use huge pages of 2 MB. With small pages, a start in software spends a tenth of its time
    /// on page faults. Call this before OpenGL starts. Does nothing on other systems.
    /// </summary>
    internal static void UseHugePages() => CallIfSupported(GrowInHugePages);

    /// <summary>
    /// Gives the free memory of native libraries back to the system, and from then on lets their heaps shrink by
    /// themselves. Call this after the start. Can take tenths of a second, on any thread.
    /// </summary>
    public static void ReleaseFreeMemory() => CallIfSupported(ShrinkHeaps);

    static void CallIfSupported(Action tuneHeap)
    {
        if (!OperatingSystem.IsLinux()) return;

        try
        {
            tuneHeap();
        }
        catch (EntryPointNotFoundException)
        {
            // Other C libraries than glibc, such as musl, lack these functions, and work as well without them.
        }
    }

    static void GrowInHugePages()
    {
        // Textures share the heap instead of getting mappings of their own, and the heap grows in large steps.
        if (mallopt(MmapThreshold, MaxMmapThreshold) == 0 || mallopt(TopPad, GrowthBytes) == 0) return;

        // A block that does not fit makes the heap grow.
        void* block = NativeMemory.Alloc(MaxMmapThreshold / 2);
        nint start = ((nint)block + HugePageBytes - 1) / HugePageBytes * HugePageBytes;
        nint length = sbrk(0) - start;
        NativeMemory.Free(block);

        // If the heap could not grow, the block lies elsewhere, and everything in between is not ours to change.
        bool isInHeap = length is > 0 and <= GrowthBytes + MaxMmapThreshold;
        if (isInHeap) _ = madvise(start, length, HugePageAdvice);       // a kernel without huge pages refuses
    }

    static void ShrinkHeaps()
    {
        // A heap keeps one step of growth when it shrinks, and every worker thread has a heap of its own. From now on
        // large blocks, such as music, get mappings of their own, which go back to the system at once.
        _ = mallopt(TopPad, UsualGrowthBytes);
        _ = mallopt(MmapThreshold, LargeBlockBytes);
        _ = malloc_trim(0);
    }

    [DllImport("libc")]
    static extern int mallopt(int parameter, int value);

    [DllImport("libc")]
    static extern int malloc_trim(nuint bytesToKeep);

    [DllImport("libc")]
    static extern nint sbrk(nint increment);

    [DllImport("libc")]
    static extern int madvise(nint start, nint length, int advice);
}
