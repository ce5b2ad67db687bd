using Engine;

namespace Framework;

/// <summary>Imports a <see cref="TranslationSheet"/> into one text file for each language.</summary>
public static class SheetImport
{
    /// <summary>
    /// Reads a translation sheet and writes its text files. Throws a <see cref="ContentError"/>, having written
    /// nothing, if the sheet cannot be read or holds no texts.
    /// </summary>
    /// <param name="folder">The texts folder, which has a subfolder for each language.</param>
    /// <param name="name">The name of the files to write, without extension, such as "journal".</param>
    /// <param name="address">A file path, or a URL that begins with "https://".</param>
    /// <param name="httpHandler">Replaces the HTTP handler in tests.</param>
    /// <returns>The number of keys in the sheet, and that of the texts which only the replaced files had.</returns>
    public static async Task<(int Imported, int Removed)> Run(
        string folder, string name, string address, HttpMessageHandler? httpHandler = null)
    {
        var sheet = await TranslationSheet.Read(address, httpHandler);
        var files = new Dictionary<string, string>();
        int removed = 0;
        foreach (var language in LocalizationManager.Languages.availableLanguages)
        {
            string[] lines = sheet.GetLines(language);
            if (lines.Length == 0) continue;            // an empty column must not wipe out a file

            string path = Path.Combine(folder, language.LanguageID, $"{name}.tsv");
            files[path] = string.Concat(lines.Select(static line => line + "\n"));
            if (File.Exists(path)) removed += GetKeys(File.ReadLines(path)).Except(GetKeys(lines)).Count();
        }

        if (files.Count == 0) throw new ContentError("the sheet has no texts in any language column", address);

        foreach (var (path, contents) in files) AtomicFile.Write(path, contents);
        return (sheet.KeyCount, removed);
    }

    static IEnumerable<string> GetKeys(IEnumerable<string> lines) =>
        lines.Where(Language.IsText).Select(Language.GetKey);
}
