using System.Buffers.Binary;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace Package;

/// <summary>
/// A code signature for macOS. It is ad hoc: it names no developer, but has the hashes by which macOS sees that nothing
/// was damaged.
/// </summary>
/// <param name="Identifier">The name by which macOS knows the code.</param>
/// <param name="InfoPlist">The description of the application, if the code is its program.</param>
/// <param name="CodeResources">The list of the application's other files, if the code is its program.</param>
sealed record MacSignature(string Identifier, byte[]? InfoPlist = null, byte[]? CodeResources = null)
{
    const int PageBits = 12;

    static readonly byte[] requirements = CreateBlob(0xFADE0C01, ToBytes(0));               // none
    static readonly byte[] developer = CreateBlob(0xFADE0B01, []);                          // nobody

    /// <summary>Returns the signature of some code: a "SuperBlob", which is an index and then what it lists.</summary>
    /// <param name="code">Everything in the file that stands before the signature.</param>
    /// <param name="executableSize">How many bytes of the code, from its beginning, can be executed.</param>
    public byte[] Create(byte[] code, int executableSize)
    {
        const int IndexEnd = 36;                        // 3 entries, each a kind and a position
        byte[] directory = CreateCodeDirectory(code, executableSize);
        int requirementsStart = IndexEnd + directory.Length;
        int developerStart = requirementsStart + requirements.Length;
        byte[] index = ToBytes(3, 0, IndexEnd, 2, requirementsStart, 0x10000, developerStart);
        return CreateBlob(0xFADE0CC0, index, directory, requirements, developer);
    }

    byte[] CreateCodeDirectory(byte[] code, int executableSize)
    {
        const int HeaderSize = 88;
        byte[] name = Encoding.ASCII.GetBytes(Identifier + '\0');
        byte[][] attached = [Hash(CodeResources), Hash(requirements), Hash(InfoPlist)];     // their slots are -3 to -1
        byte[][] pages = [.. code.Chunk(1 << PageBits).Select(SHA256.HashData)];
        byte[] header = ToBytes(
            0x20400,                                                    // the version of the format
            2,                                                          // ad hoc
            HeaderSize + name.Length + attached.Length * SHA256.HashSizeInBytes,        // where the pages' hashes begin
            HeaderSize,                                                 // where the name begins
            attached.Length,
            pages.Length,
            code.Length,
            SHA256.HashSizeInBytes << 24 | 2 << 16 | PageBits,          // 2 is SHA-256
            0, 0, 0, 0, 0, 0,                                           // in one piece, without a team, below 4 GB
            0, 0, 0, executableSize,                                    // from where to where it can be executed
            0, InfoPlist == null ? 0 : 1);                              // whether it is a program
        return CreateBlob(0xFADE0C02, [header, name, .. attached, .. pages]);
    }

    /// <summary>Returns the hash of what is attached to the code, or zeros if there is nothing.</summary>
    static byte[] Hash(byte[]? data) => data == null ? new byte[SHA256.HashSizeInBytes] : SHA256.HashData(data);

    static byte[] CreateBlob(uint magic, params byte[][] parts)
    {
        byte[] content = [.. parts.SelectMany(static part => part)];
        return [.. ToBytes((int)magic, content.Length + 8), .. content];
    }

    /// <summary>Returns numbers as a signature has them: big-endian.</summary>
    static byte[] ToBytes(params int[] numbers) =>
        [.. MemoryMarshal.AsBytes<int>([.. numbers.Select(BinaryPrimitives.ReverseEndianness)])];
}
