using Engine;

namespace Game;

/// <summary>
/// For translators who work in a table: takes a sheet whose first line is "Key", "en", "de" and so on, with tabs between the
/// columns, and makes text files of it, one for each language it has texts in. Nothing is written before all is read.
/// </summary>
public static class SheetImport
{
    const int LargestSheet = 10_000_000;        // bytes

    /// <param name="folder">That of the texts, with a folder for each language.</param>
    /// <param name="name">Of the files: "journal".</param>
    /// <param name="sheet">A file, or an address that begins with "https://".</param>
    /// <returns>How many texts the sheet has.</returns>
    public static async Task<int> Run(string folder, string name, string sheet, HttpMessageHandler? network = null)
    {
        string text = await Read(sheet, network);
        string[][] rows = [.. text.ReplaceLineEndings("\n").Trim('\n').Split('\n').Select(static row => row.Split('\t'))];
        var files = new Dictionary<string, string>();
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            int column = Array.FindIndex(rows[0], title => language.HasID(title.Trim()));
            if (column > 0 && rows.Skip(1).Any(row => TextOf(row, column) is not null))        // an empty column must not wipe out a file
                files[Path.Combine(folder, language.LanguageID, $"{name}.tsv")] = string.Concat(rows.Skip(1).Select(row => ToLine(row, column)));
        }
        if (files.Count == 0) throw new ContentError("there is no text in a column whose first line names a language of the game", sheet);
        foreach (var (file, lines) in files) AtomicFile.Write(file, lines);
        return rows.Skip(1).Count(static row => IsText(row));
    }

    static async Task<string> Read(string sheet, HttpMessageHandler? network)
    {
        try { return sheet.StartsWith("https://", StringComparison.Ordinal) ? await Download(sheet, network) : File.ReadAllText(sheet); }
        catch (Exception error) { throw new ContentError(error.Message, sheet); }
    }

    /// <summary>Only what was asked for, from where it was asked for: addresses inside the sheet are texts like all others.</summary>
    static async Task<string> Download(string address, HttpMessageHandler? network)
    {
        using var client = new HttpClient(network ?? new HttpClientHandler()) { MaxResponseContentBufferSize = LargestSheet };
        client.DefaultRequestHeaders.UserAgent.Add(new(Program.Name, null));
        return await client.GetStringAsync(new Uri(address));       // fails for anything but a success
    }

    static bool IsText(string[] row) => Clean(row[0]) is not ("" or ['#', ..]);

    /// <summary>Comments and empty lines stay.</summary>
    static string ToLine(string[] row, int column) =>
        !IsText(row) ? Clean(row[0]) + "\n" : TextOf(row, column) is { } text ? $"{Clean(row[0])}\t{text}\n" : "";

    /// <summary>Nothing where it is still missing or only a remark. Titles of books lose the brackets that some languages put around them.</summary>
    static string? TextOf(string[] row, int column)
    {
        if (!IsText(row) || Clean(row.ElementAtOrDefault(column) ?? "") is not [not '#', ..] text) return null;
        return Clean(row[0]).StartsWith("Title_", StringComparison.Ordinal) ? text.Replace("《", "").Replace("》", "") : text;
    }

    /// <summary>Tables like to add blanks that nobody sees.</summary>
    static string Clean(string text)
    {
        text = text.Replace("\u2063", "").Replace('\u202F', ' ');
        while (text.Contains("  ")) text = text.Replace("  ", " ");
        return text.Trim();
    }
}
