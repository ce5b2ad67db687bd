namespace Engine;

/// <summary>Reads text files from the <c>content</c> folder beside the executable.</summary>
public static class ContentFiles
{
    /// <summary>
    /// Returns the relative path and text of every matching file in a content folder and its subfolders. The order is
    /// the same on every system, because tie-breaks and seeded random picks depend on it.
    /// </summary>
    public static IEnumerable<(string Name, string Text)> Read(string folder, string pattern)
    {
        string root = Path.Combine(AppContext.BaseDirectory, "content", folder);
        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .Select(name => (name, File.ReadAllText(Path.Combine(root, name))));
    }
}
