using System.Buffers.Binary;
using System.Formats.Tar;
using System.IO.Compression;
using System.Security.Cryptography;
using System.Text;
using System.Xml.Linq;

namespace Package;

/// <summary>
/// Reads an archive for macOS as a Mac does before it opens the application in it. A Mac would only say that the
/// application is damaged; this names the file.
/// </summary>
sealed class MacArchiveCheck
{
    const string Contents = "Wrenfold/Wrenfold.app/Contents/";
    const string Program = "MacOS/Wrenfold", InfoPlist = "Info.plist", CodeResources = "_CodeSignature/CodeResources";

    readonly Dictionary<string, byte[]> files = [];

    MacArchiveCheck(string archive)
    {
        using var tar = new TarReader(new GZipStream(File.OpenRead(archive), CompressionMode.Decompress));
        while (tar.GetNextEntry() is { } entry)
        {
            bool isInApplication = entry.Name.StartsWith(Contents, StringComparison.Ordinal);
            if (!isInApplication || entry.EntryType == TarEntryType.Directory) continue;

            var content = new MemoryStream();
            entry.DataStream?.CopyTo(content);
            files.Add(entry.Name[Contents.Length..], content.ToArray());
        }
    }

    /// <summary>Checks that the signatures in an archive have the right hash of each file in the application.</summary>
    /// <exception cref="InvalidOperationException">A file has changed, is missing, or is in no signature.</exception>
    public static void Run(string archive)
    {
        var check = new MacArchiveCheck(archive);
        check.CheckResources();
        foreach (string name in check.files.Keys) check.CheckCode(name);
    }

    void CheckResources()
    {
        var list = XDocument.Parse(Encoding.UTF8.GetString(files[CodeResources])).Root!.Element("dict")!;
        var hashes = ((XElement)list.Elements("key").Single(key => key.Value == "files2").NextNode!)
            .Elements("key").ToDictionary(key => key.Value, key => ((XElement)key.NextNode!).Element("data")!.Value);

        string[] signedByProgram = [Program, InfoPlist, CodeResources];
        foreach (string name in files.Keys.Except(signedByProgram).Union(hashes.Keys))
        {
            bool isRight = files.TryGetValue(name, out byte[]? file) && hashes.TryGetValue(name, out string? hash)
                && hash == Convert.ToBase64String(SHA256.HashData(file));
            Require(isRight, name);
        }
    }

    /// <summary>Checks a file if it is a program or library, which may have code for several processors.</summary>
    void CheckCode(string name)
    {
        byte[] file = files[name];
        switch (file.Length < 8 ? 0 : ReadNumber(file, 0))
        {
            case 0xCFFAEDFE:                            // for one processor
                Require(IsSigned(file, isProgram: name == Program), name);
                break;
            case 0xCAFEBABE:                            // for several, with a list of where the code for each is
                for (int entry = 8; entry < 8 + 20 * ReadNumber(file, 4); entry += 20)
                {
                    int start = (int)ReadNumber(file, entry + 8), size = (int)ReadNumber(file, entry + 12);
                    Require(IsSigned(file[start..(start + size)], isProgram: false), name);
                }
                break;
            default:
                Require(name != Program, name);
                break;
        }
    }

    bool IsSigned(byte[] code, bool isProgram)
    {
        int size = FindSignature(code);
        if (size == 0) return false;

        byte[] directory = code[(size + (int)ReadNumber(code, size + 16))..];
        uint firstHash = ReadNumber(directory, 16), pageCount = ReadNumber(directory, 28);
        uint signedSize = ReadNumber(directory, 32);

        byte[][] pages = [.. code[..size].Chunk(4096)];
        return signedSize == size
            && pageCount == pages.Length
            && pages.Index().All(page => HasHash(page.Index, page.Item))
            && (!isProgram || HasHash(-1, files[InfoPlist]) && HasHash(-3, files[CodeResources]));

        bool HasHash(int slot, byte[] data)
        {
            int position = (int)firstHash + slot * SHA256.HashSizeInBytes;
            return directory.AsSpan(position).StartsWith(SHA256.HashData(data));
        }
    }

    /// <summary>Returns where the signature of some code begins, or 0 if it has none.</summary>
    static int FindSignature(byte[] code)
    {
        int command = 32;
        for (int i = BitConverter.ToInt32(code, 16); i > 0; i--)
        {
            const int CodeSignature = 0x1D;
            if (BitConverter.ToInt32(code, command) == CodeSignature) return BitConverter.ToInt32(code, command + 8);

            command += BitConverter.ToInt32(code, command + 4);
        }
        return 0;
    }

    static uint ReadNumber(byte[] data, int position) => BinaryPrimitives.ReadUInt32BigEndian(data.AsSpan(position));

    static void Require(bool isRight, string name)
    {
        if (!isRight) throw new InvalidOperationException($"A Mac would call the game damaged, because of {name}.");
    }
}
