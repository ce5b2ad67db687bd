using Engine;

namespace Game;

/// <summary>A translators' spreadsheet: tab-separated, with the header "Key", "en", "de" and so on.</summary>
public sealed class TranslationSheet
{
    const int MaxDownloadBytes = 10_000_000;

    readonly string[] header;
    readonly string[][] rows;

    TranslationSheet(string address, string text)
    {
        Address = address;
        string[] lines = text.Replace("\r", "").Trim('\n').Split('\n');
        header = lines[0].Split('\t');
        rows = [.. lines.Skip(1).Select(static line => line.Split('\t'))];
    }

    /// <summary>The file path or URL from which the sheet was read.</summary>
    public string Address { get; }

    public int KeyCount => rows.Count(HasKey);

    /// <summary>Reads a sheet. Throws a <see cref="ContentError"/> if it cannot be read.</summary>
    /// <param name="address">A file path, or a URL that begins with "https://".</param>
    /// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
    public static async Task<TranslationSheet> Read(string address, HttpMessageHandler? httpHandler = null)
    {
        try
        {
            bool isUrl = address.StartsWith("https://", StringComparison.Ordinal);
            return new(address, isUrl ? await Download(address, httpHandler) : File.ReadAllText(address));
        }
        catch (Exception error)
        {
            throw new ContentError(error.Message, address);
        }
    }

    /// <summary>Returns the lines of a language's text file, or none if the sheet has no text in the language.</summary>
    public string[] GetLines(LocalizationInfo language)
    {
        int column = Array.FindIndex(header, title => language.HasID(title.Trim()));
        bool hasTexts = column > 0 && rows.Any(row => GetText(row, column) is not null);
        return hasTexts ? [.. rows.Select(row => ToLine(row, column)).OfType<string>()] : [];
    }

    /// <summary>
    /// Downloads a translation spreadsheet. Throws if the HTTP status is not a success or the file is too large.
    /// </summary>
    static async Task<string> Download(string url, HttpMessageHandler? httpHandler)
    {
        using var client = new HttpClient(httpHandler ?? new HttpClientHandler());
        client.MaxResponseContentBufferSize = MaxDownloadBytes;
        client.DefaultRequestHeaders.UserAgent.Add(new(Program.Name, null));
        return await client.GetStringAsync(new Uri(url));
    }

    static bool HasKey(string[] row) => Clean(row[0]) is not ("" or ['#', ..]);

    /// <summary>
    /// Converts a row of a translation spreadsheet to a line of one language's text file. Comments and empty rows are
    /// kept; untranslated rows give null.
    /// </summary>
    static string? ToLine(string[] row, int column)
    {
        string key = Clean(row[0]);
        if (!HasKey(row)) return key;
        return GetText(row, column) is { } text ? $"{key}\t{text}" : null;
    }

    /// <summary>
    /// Returns the translation in a spreadsheet cell, or null if the cell is empty or begins with "#".
    /// </summary>
    static string? GetText(string[] row, int column)
    {
        if (!HasKey(row)) return null;
        if (Clean(row.ElementAtOrDefault(column) ?? "") is not [not '#', ..] text) return null;

        // Some languages put book titles in brackets, which the game does not show.
        bool isBookTitle = Clean(row[0]).StartsWith("Title_", StringComparison.Ordinal);
        return isBookTitle ? text.Replace("《", "").Replace("》", "") : text;
    }

    /// <summary>
    /// Removes the invisible characters and surplus spaces that spreadsheets add to a cell. A line break inside the
    /// cell (U+2028) becomes a tag.
    /// </summary>
    static string Clean(string cell)
    {
        cell = cell.Replace("\u2063", "").Replace('\u202F', ' ').Trim().Replace("\u2028", "<br>");
        while (cell.Contains("  ")) cell = cell.Replace("  ", " ");
        return cell.Trim();
    }
}
