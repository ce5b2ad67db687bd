namespace Engine;

/// <summary>Reads the text files of the game's content.</summary>
public static class ContentFiles
{
    static readonly string copy = Path.Combine(AppContext.BaseDirectory, "content");

    /// <summary>
    /// The content folder in which people edit the files that can be reloaded while the game runs: that of the project,
    /// for developers. Players only have the one beside the executable.
    /// </summary>
    [field: CarriedOver("the project stays where it is")]
    public static string EditedFolder { get; set; } = copy;

    /// <summary>
    /// Returns the text of every matching file in a content folder beside the executable and in its subfolders, and its
    /// path within the content, such as "models/life/people.txt". The order is the same on every system, because
    /// tie-breaks and seeded random picks depend on it.
    /// </summary>
    /// <exception cref="ContentError">The folder is missing, or a file is not in UTF-8.</exception>
    public static IEnumerable<(string Name, string Text)> Read(string folder, string pattern) =>
        ReadFrom(copy, folder, pattern);

    /// <summary>
    /// Returns files like <see cref="Read"/>, but as they are in <see cref="EditedFolder"/> now. A folder that does not
    /// exist yet holds none. All texts and dialogues are read in this way.
    /// </summary>
    public static IEnumerable<(string Name, string Text)> ReadEdited(string folder, string pattern) =>
        Directory.Exists(Path.Combine(EditedFolder, folder)) ? ReadFrom(EditedFolder, folder, pattern) : [];

    static IEnumerable<(string Name, string Text)> ReadFrom(string content, string folder, string pattern)
    {
        string root = Path.Combine(content, folder);
        if (!Directory.Exists(root)) throw new ContentError("this folder is missing", root);

        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(content, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .Select(name => (name, TextFile.Read(Path.Combine(content, name), name)));
    }
}
