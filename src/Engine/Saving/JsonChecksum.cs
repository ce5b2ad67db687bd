namespace Engine;

/// <summary>How far the text of a saved file can be trusted, from most to least.</summary>
public enum Integrity
{
    /// <summary>The checksum matches: the text is what the game wrote.</summary>
    Verified,

    /// <summary>The text has no checksum: it is premade, edited by hand, or from before there were checksums.</summary>
    Unverified,

    /// <summary>The text is known to differ from what was written.</summary>
    Damaged,
}

/// <summary>
/// Adds a checksum to a JSON document and verifies it. The checksum is a last line of 64 spaces (0) and tabs (1), so
/// it is replaced and copied together with the file while the document stays valid JSON with the same members. An
/// editor or tool that drops trailing white space leaves a document that is unverified, not damaged.
/// </summary>
public static class JsonChecksum
{
    const int Bits = 64;
    const ulong FnvOffsetBasis = 14695981039346656037;
    const ulong FnvPrime = 1099511628211;

    /// <summary>Returns a JSON document followed by its checksum line, in place of any that it had.</summary>
    public static string Append(string json)
    {
        var document = json.AsSpan().TrimEnd();
        return string.Concat(document, ChecksumLine(document));
    }

    /// <summary>Compares a JSON document with the checksum line at its end.</summary>
    public static Integrity Verify(string text)
    {
        var document = text.AsSpan().TrimEnd();
        var trailer = text.AsSpan(document.Length);
        if (!trailer.Contains('\t')) return Integrity.Unverified;

        return trailer.SequenceEqual(ChecksumLine(document)) ? Integrity.Verified : Integrity.Damaged;
    }

    /// <summary>Returns the 64-bit FNV-1a hash of a JSON document, leaving out its checksum line.</summary>
    public static ulong Hash(ReadOnlySpan<char> text)
    {
        ulong hash = FnvOffsetBasis;
        foreach (char character in text.TrimEnd()) hash = (hash ^ character) * FnvPrime;
        return hash;
    }

    static string ChecksumLine(ReadOnlySpan<char> document)
    {
        ulong hash = Hash(document);
        Span<char> bits = stackalloc char[Bits];
        for (int i = 0; i < Bits; i++) bits[i] = (hash >> i & 1) == 1 ? '\t' : ' ';
        return $"\n{bits}\n";
    }
}
