using System.Collections.Concurrent;
using Engine;
using Microsoft.Win32.SafeHandles;

namespace Game.Tests;

/// <summary>One file system call: the name of the <see cref="Disk"/> method and the full path it acts on.</summary>
public sealed record FileCall(string Method, string Path);

/// <summary>The real file system with fault injection: the calls that a predicate picks throw an I/O error.</summary>
/// <param name="fails">Asked once for every call, by one thread at a time.</param>
public sealed class FaultyDisk(Func<FileCall, bool> fails) : Disk
{
    readonly ConcurrentDictionary<SafeFileHandle, string> openPaths = [];
    readonly Lock gate = new();

    public override byte[]? Read(string path, int maxBytes) => base.Read(Check(nameof(Read), path), maxBytes);
    public override string[] List(string folder) => base.List(Check(nameof(List), folder));
    public override bool CreateFolder(string folder) => base.CreateFolder(Check(nameof(CreateFolder), folder));
    public override void SyncFolder(string folder) => base.SyncFolder(Check(nameof(SyncFolder), folder));
    public override bool Rename(string path, string target) => base.Rename(Check(nameof(Rename), path), target);
    public override void Delete(string path) => base.Delete(Check(nameof(Delete), path));

    public override void DeleteFolder(string folder) => base.DeleteFolder(Check(nameof(DeleteFolder), folder));

    public override SafeFileHandle Create(string path)
    {
        var file = base.Create(Check(nameof(Create), path));
        openPaths[file] = path;
        return file;
    }

    /// <summary>Writes a file's content; a write that fails leaves the first half, as a full disk would.</summary>
    public override void Write(SafeFileHandle file, byte[] bytes)
    {
        base.Write(file, bytes[..(bytes.Length / 2)]);
        Check(nameof(Write), openPaths[file]);
        base.Write(file, bytes);
    }

    public override void Sync(SafeFileHandle file)
    {
        Check(nameof(Sync), openPaths[file]);
        base.Sync(file);
    }

    /// <summary>Throws if a call is to fail, and otherwise returns its path.</summary>
    string Check(string method, string path)
    {
        lock (gate) return fails(new(method, path)) ? throw new IOException($"Injected fault: {method} {path}") : path;
    }
}
