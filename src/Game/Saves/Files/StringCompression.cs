/*
 * Packs text as UTF-8, gzip and Base64 behind a readable prefix, by which Decompress knows what it
 * has to unpack.
 */
using System.IO.Compression;
using System.Text;

namespace Game;

/// <summary>Makes long texts short enough to travel. What was never compressed passes as it is.</summary>
public static class StringCompression
{
    /// <summary>
    /// Changing this makes Decompress hand back texts packed earlier as they are, still in Base64.
    /// </summary>
    const string COMPRESSION_IDENTIFIER = "COMPRESSED: ";

    public static string Compress(string text)
    {
        using var packed = new MemoryStream();
        // Disposing the gzip stream writes its last bytes, so it has to close before ToArray;
        // MemoryStream allows that call even when closed.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest)) gzip.Write(Encoding.UTF8.GetBytes(text));
        return COMPRESSION_IDENTIFIER + Convert.ToBase64String(packed.ToArray());
    }

    public static string Decompress(string text)
    {
        if (!text.StartsWith(COMPRESSION_IDENTIFIER, StringComparison.Ordinal)) return text;
        using var gzip = new GZipStream(new MemoryStream(Convert.FromBase64String(text[COMPRESSION_IDENTIFIER.Length..])), CompressionMode.Decompress);
        using var reader = new StreamReader(gzip, Encoding.UTF8);
        return reader.ReadToEnd();
    }
}
