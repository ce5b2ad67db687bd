using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Engine;

/// <summary>
/// The file system calls through which the player's files are read and written, from any thread. A call that fails
/// throws an exception for which <see cref="IsFileError"/> holds. There is no "exists" call on purpose: the class
/// library's <c>File.Exists</c> answers false for a file that is there but cannot be reached.
/// </summary>
public class Disk
{
    const FileAttributes NoSuchFile = (FileAttributes)(-1);

    /// <summary>The file system in use. Tests replace it with one that injects faults.</summary>
    [field: CarriedOver("a restart does not change the disk")]
    public static Disk Current { get; set; } = new();

    /// <summary>Returns whether an exception is one with which a file system call reports its failure.</summary>
    public static bool IsFileError(Exception error) => error is IOException or UnauthorizedAccessException;

    /// <summary>Reads a whole file, or returns null if there is none. Fails for a file above the size limit.</summary>
    public virtual byte[]? Read(string path, int maxBytes)
    {
        try
        {
            long length = new FileInfo(path).Length;
            if (length > maxBytes) throw new IOException($"'{path}' is larger than {maxBytes} bytes.");

            // A named pipe has no length either, and opening one would block for ever.
            return length == 0 ? [] : File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is FileNotFoundException or DirectoryNotFoundException)
        {
            return null;
        }
    }

    /// <summary>Returns the full paths of the files in a folder. A folder that does not exist has none.</summary>
    public virtual string[] List(string folder)
    {
        try
        {
            return Directory.GetFiles(folder);
        }
        catch (DirectoryNotFoundException)
        {
            return [];
        }
    }

    /// <summary>Creates a folder and its missing parents. Returns false if the folder was there already.</summary>
    public virtual bool CreateFolder(string folder)
    {
        if (Directory.Exists(folder)) return false;

        Directory.CreateDirectory(folder);
        return true;
    }

    /// <summary>Opens a file for writing, creating it or discarding its content.</summary>
    public virtual SafeFileHandle Create(string path) => File.OpenHandle(path, FileMode.Create, FileAccess.Write);

    /// <summary>Writes the whole content of a file that was just created.</summary>
    public virtual void Write(SafeFileHandle file, byte[] bytes) => RandomAccess.Write(file, bytes, fileOffset: 0);

    /// <summary>Blocks until the content of an open file has reached the storage device (fsync).</summary>
    public virtual void Sync(SafeFileHandle file)
    {
        // On Unix the class library swallows a failed fsync, so that has to be called directly.
        if (!OperatingSystem.IsWindows()) Posix.Sync(file);

        // The only flush on Windows; on macOS the one that also empties the drive's own cache.
        if (!OperatingSystem.IsLinux()) RandomAccess.FlushToDisk(file);
    }

    /// <summary>
    /// Blocks until the renames and deletions in a folder have reached the storage device. Does nothing on Windows,
    /// which has no such call.
    /// </summary>
    public virtual void SyncFolder(string folder)
    {
        if (!OperatingSystem.IsWindows()) Posix.SyncFolder(folder);
    }

    /// <summary>Renames a file atomically, replacing the target. Returns false if there is no such file.</summary>
    public virtual bool Rename(string path, string target)
    {
        // Throws for a file that cannot be examined, which File.Move would report as missing.
        if (new FileInfo(path).Attributes == NoSuchFile) return false;

        File.Move(path, target, overwrite: true);
        return true;
    }

    /// <summary>Deletes a file. A file that does not exist is no failure.</summary>
    public virtual void Delete(string path)
    {
        try
        {
            File.Delete(path);
        }
        catch (DirectoryNotFoundException)
        {
        }
    }

    /// <summary>Deletes a folder with everything in it. A folder that does not exist is no failure.</summary>
    public virtual void DeleteFolder(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (DirectoryNotFoundException)
        {
        }
    }

    /// <summary>The fsync call of Linux and macOS, with its errors reported.</summary>
    static class Posix
    {
        const int ReadOnly = 0;
        const int ENOENT = 2, EINTR = 4, EACCES = 13, EINVAL = 22;

        static int ENOTSUP => OperatingSystem.IsMacOS() ? 45 : 95;

        public static void Sync(SafeFileHandle file)
        {
            while (fsync(file) != 0)
            {
                int error = Marshal.GetLastPInvokeError();
                if (error == EINVAL || error == ENOTSUP) return;        // this file system has no fsync
                if (error != EINTR) throw Failure("fsync", error);
            }
        }

        public static void SyncFolder(string folder)
        {
            int descriptor = open(Encoding.UTF8.GetBytes(folder + '\0'), ReadOnly);
            if (descriptor < 0)
            {
                int error = Marshal.GetLastPInvokeError();
                if (error == ENOENT) return;        // nothing to sync
                if (error == EACCES) return;        // a folder that may be written but not read cannot be synced
                throw Failure($"Opening '{folder}'", error);
            }

            using var handle = new SafeFileHandle(descriptor, ownsHandle: true);
            Sync(handle);
        }

        static IOException Failure(string call, int error) =>
            new($"{call} failed: {Marshal.GetPInvokeErrorMessage(error)}");

        [DllImport("libc", SetLastError = true)]
        static extern int fsync(SafeFileHandle file);

        [DllImport("libc", SetLastError = true)]
        static extern int open(byte[] path, int flags);
    }
}
