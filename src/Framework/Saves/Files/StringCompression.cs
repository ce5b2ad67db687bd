using System.Globalization;
using System.IO.Compression;
using System.Text;
using Engine;

namespace Framework;

/// <summary>Compresses texts with GZip into a Base64 string behind the prefix "COMPRESSED: ", and back.</summary>
public static class StringCompression
{
    const string COMPRESSION_IDENTIFIER = "COMPRESSED: ";

    public static string Compress(string text) => Profiling.Do(() => Pack(text), "Compressing Save File");

    /// <summary>Logs how much smaller a text becomes when it is compressed, for developers.</summary>
    public static void TestCompression(string text)
    {
        int size = Encoding.UTF8.GetByteCount(text);
        int compressedSize = Encoding.UTF8.GetByteCount(Compress(text));
        string saved = (1 - compressedSize / (double)size).ToString("P1", CultureInfo.InvariantCulture);
        Log.Message($"Tested String has an uncompressed size of {size} bytes and a compressed size of {compressedSize} "
                  + $"bytes. That results in a delta of {compressedSize - size} saved bytes or {saved}.");
    }

    /// <summary>
    /// Decompresses a text, or returns it unchanged if it is not compressed. Throws a <see cref="FormatException"/> or
    /// an <see cref="InvalidDataException"/> if the data is damaged or expands to more than the given size.
    /// </summary>
    public static string Decompress(string text, int maxBytes = StandaloneFileHandler.MaxFileSize)
    {
        if (!text.StartsWith(COMPRESSION_IDENTIFIER, StringComparison.Ordinal)) return text;

        return Profiling.Do(() => Unpack(text[COMPRESSION_IDENTIFIER.Length..], maxBytes), "Decompressing String");
    }

    static string Pack(string text)
    {
        using var compressed = new MemoryStream();
        using (var gzip = new GZipStream(compressed, CompressionLevel.Fastest))
        {
            gzip.Write(Encoding.UTF8.GetBytes(text));
        }
        return COMPRESSION_IDENTIFIER + Convert.ToBase64String(compressed.ToArray());
    }

    static string Unpack(string base64, int maxBytes)
    {
        byte[] compressed = Convert.FromBase64String(base64);
        using var gzip = new GZipStream(new MemoryStream(compressed), CompressionMode.Decompress);
        using var expanded = new MemoryStream();

        Span<byte> chunk = stackalloc byte[16 * 1024];
        for (int count = gzip.Read(chunk); count > 0; count = gzip.Read(chunk))
        {
            if (expanded.Length + count > maxBytes)
                throw new InvalidDataException($"The text expands to more than {maxBytes} bytes.");

            expanded.Write(chunk[..count]);
        }
        return Encoding.UTF8.GetString(expanded.GetBuffer(), 0, (int)expanded.Length);
    }
}
