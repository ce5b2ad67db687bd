using System.Formats.Tar;
using System.IO.Compression;
using System.Runtime.Versioning;

namespace Package;

/// <summary>An archive for Linux and macOS. Unlike a zip file, it keeps the permission to run the game.</summary>
static class TarArchive
{
    /// <summary>Writes a folder and all that is in it into a new archive (.tar.gz).</summary>
    public static void Create(string folder, string archive)
    {
        if (!OperatingSystem.IsWindows())               // where an archive allows everybody everything
        {
            foreach (string path in Directory.EnumerateFileSystemEntries(folder, "*", SearchOption.AllDirectories))
                ShareWithAll(path);
        }

        using var file = File.Create(archive);
        using var gzip = new GZipStream(file, CompressionLevel.SmallestSize);
        TarFile.CreateFromDirectory(folder, gzip, includeBaseDirectory: true);
    }

    /// <summary>Lets all users read and run what the owner can: root may unpack the game for them.</summary>
    [UnsupportedOSPlatform("windows")]
    static void ShareWithAll(string path)
    {
        var mode = File.GetUnixFileMode(path) | UnixFileMode.GroupRead | UnixFileMode.OtherRead;
        if (mode.HasFlag(UnixFileMode.UserExecute)) mode |= UnixFileMode.GroupExecute | UnixFileMode.OtherExecute;
        File.SetUnixFileMode(path, mode);
    }
}
