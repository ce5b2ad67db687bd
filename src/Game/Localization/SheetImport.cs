using Engine;

namespace Game;

/// <summary>
/// Imports a translators' spreadsheet, tab-separated with the header "Key", "en", "de" and so on, into one text file
/// for each language.
/// </summary>
public static class SheetImport
{
    const int MaxDownloadBytes = 10_000_000;

    /// <summary>
    /// Reads a translation sheet and writes its text files. Throws a <see cref="ContentError"/>, having written
    /// nothing, if the sheet cannot be read or holds no texts.
    /// </summary>
    /// <param name="folder">The texts folder, which has a subfolder for each language.</param>
    /// <param name="name">The name of the files to write, without extension, such as "journal".</param>
    /// <param name="sheet">A file path, or a URL that begins with "https://".</param>
    /// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
    /// <returns>The number of keys in the sheet.</returns>
    public static async Task<int> Run(string folder, string name, string sheet, HttpMessageHandler? httpHandler = null)
    {
        string text = await Read(sheet, httpHandler);
        string[] lines = text.Replace("\r", "").Trim('\n').Split('\n');
        string[] header = lines[0].Split('\t');
        string[][] rows = [.. lines.Skip(1).Select(static line => line.Split('\t'))];

        var files = new Dictionary<string, string>();
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            int column = Array.FindIndex(header, title => language.HasID(title.Trim()));
            bool hasTexts = column > 0 && rows.Any(row => GetText(row, column) is not null);
            if (!hasTexts) continue;            // an empty column must not wipe out a file

            string path = Path.Combine(folder, language.LanguageID, $"{name}.tsv");
            files[path] = string.Concat(rows.Select(row => ToLine(row, column)));
        }

        if (files.Count == 0) throw new ContentError("the sheet has no texts in any language column", sheet);

        foreach (var (path, contents) in files) AtomicFile.Write(path, contents);
        return rows.Count(HasKey);
    }

    static async Task<string> Read(string sheet, HttpMessageHandler? httpHandler)
    {
        try
        {
            bool isUrl = sheet.StartsWith("https://", StringComparison.Ordinal);
            return isUrl ? await Download(sheet, httpHandler) : File.ReadAllText(sheet);
        }
        catch (Exception error)
        {
            throw new ContentError(error.Message, sheet);
        }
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
    /// kept; untranslated rows are dropped.
    /// </summary>
    static string ToLine(string[] row, int column)
    {
        string key = Clean(row[0]);
        if (!HasKey(row)) return key + "\n";
        return GetText(row, column) is { } text ? $"{key}\t{text}\n" : "";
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
