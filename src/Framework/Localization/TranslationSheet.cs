using System.Text.RegularExpressions;
using Engine;

namespace Framework;

/// <summary>
/// A translators' spreadsheet: tab-separated, with the header "Key", "en", "de" and so on. A cell can hold the web
/// address of a document in place of a text.
/// </summary>
public sealed partial class TranslationSheet
{
    readonly string[] header;
    readonly string[][] rows;
    readonly Dictionary<string, string> documents = [];         // by their addresses

    TranslationSheet(string address, string text)
    {
        Address = address;
        string[] lines = QuotedCell().Replace(text.Replace("\r", ""), Unquote).Trim('\n').Split('\n');
        header = lines[0].Split('\t');
        rows = [.. lines.Skip(1).Select(static line => line.Split('\t'))];
    }

    /// <summary>The file path or URL from which the sheet was read.</summary>
    public string Address { get; }

    public int KeyCount => rows.Count(HasKey);

    /// <summary>
    /// Reads a sheet and the documents that it names. Throws a <see cref="ContentError"/> if any cannot be read.
    /// </summary>
    /// <param name="address">A file path, or a URL that begins with "https://".</param>
    /// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
    public static async Task<TranslationSheet> Read(string address, HttpMessageHandler? httpHandler = null)
    {
        try
        {
            using var web = new WebTextClient(httpHandler);
            bool isUrl = WebTextClient.IsAddress(address);
            string text = isUrl ? await web.Download(address) : TextFile.Check(await File.ReadAllTextAsync(address));
            var sheet = new TranslationSheet(address, text);
            foreach (var language in LocalizationManager.Languages.availableLanguages)
                await sheet.ReadDocuments(sheet.FindColumn(language), web);
            return sheet;
        }
        catch (Exception error)
        {
            throw ContentError.At(address, error);
        }
    }

    /// <summary>Returns the lines of a language's text file, or none if the sheet has no text in the language.</summary>
    public string[] GetLines(LocalizationInfo language)
    {
        int column = FindColumn(language);
        bool hasTexts = column > 0 && rows.Any(row => GetText(row, column) is not null);
        return hasTexts ? [.. rows.Select(row => ToLine(row, column)).OfType<string>()] : [];
    }

    /// <summary>
    /// Matches a cell as spreadsheet programs write it if it holds quotes, commas or line breaks: in quotes, and with
    /// its own quotes doubled. A text that merely begins with a quote is not matched.
    /// </summary>
    [GeneratedRegex("""(?<=^|\t)"((?:[^"\t]|"")*)"(?=\t|$)""", RegexOptions.Multiline)]
    private static partial Regex QuotedCell();

    [GeneratedRegex(" *; *")]
    private static partial Regex SpacedSemicolon();

    static string Unquote(Match cell) => cell.Groups[1].Value.Replace("\"\"", "\"").Replace('\n', '\u2028');

    static bool HasKey(string[] row) => Clean(row[0]) is not ("" or ['#', ..]);

    /// <summary>Returns a row's cell, or null if that is empty, or if it or the row's key begins with "#".</summary>
    static string? GetCell(string[] row, int column) =>
        HasKey(row) && Clean(row.ElementAtOrDefault(column) ?? "") is [not '#', ..] cell ? cell : null;

    /// <summary>
    /// Puts a document into one line. Its lines become line breaks in a dialogue line, and variants of any other text.
    /// </summary>
    static string ToCell(string document, string key)
    {
        bool isDialogueLine = key.StartsWith("line:", StringComparison.Ordinal);
        var (lineEnd, tab) = isDialogueLine ? ('\u2028', ' ') : (';', ';');
        return Clean(document.Trim().Replace("\r", "").Replace('\n', lineEnd).Replace('\t', tab));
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

    int FindColumn(LocalizationInfo language) => Array.FindIndex(header, title => language.HasID(title.Trim()));

    /// <summary>Downloads the documents that a column names. Throws, with the cell, if one cannot be read.</summary>
    async Task ReadDocuments(int column, WebTextClient web)
    {
        foreach (string[] row in rows)
        {
            if (GetCell(row, column) is not { } cell || !WebTextClient.IsAddress(cell)) continue;

            try
            {
                if (!documents.ContainsKey(cell)) documents[cell] = await web.Download(cell);
            }
            catch (Exception error)
            {
                throw ContentError.At($"{Clean(row[0])}, {header[column].Trim()}: {cell}", error);
            }
        }
    }

    /// <summary>
    /// Converts a row of a translation spreadsheet to a line of one language's text file. Comments and empty rows are
    /// kept; untranslated rows give null.
    /// </summary>
    string? ToLine(string[] row, int column)
    {
        string key = Clean(row[0]);
        if (!HasKey(row)) return key;
        return GetText(row, column) is { } text ? $"{key}\t{text}" : null;
    }

    /// <summary>Returns the translation in a spreadsheet cell or in the document that it names, or null.</summary>
    string? GetText(string[] row, int column)
    {
        if (GetCell(row, column) is not { } text) return null;

        string key = Clean(row[0]);
        if (documents.TryGetValue(text, out string? document)) text = ToCell(document, key);

        // Only dialogue lines have semicolons of their own.
        if (!key.StartsWith("line:", StringComparison.Ordinal)) text = SpacedSemicolon().Replace(text, ";");

        // Some languages put book titles in brackets, which the game does not show.
        bool isBookTitle = key.StartsWith("Title_", StringComparison.Ordinal);
        return isBookTitle ? text.Replace("《", "").Replace("》", "") : text;
    }
}
