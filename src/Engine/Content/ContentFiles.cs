namespace Engine;

/// <summary>Text files below <c>content</c>, which lies beside the program.</summary>
public static class ContentFiles
{
    /// <summary>In the same order on every system: ties and seeded picks follow it.</summary>
    public static IEnumerable<(string Name, string Text)> Read(string folder, string pattern)
    {
        string root = Path.Combine(AppContext.BaseDirectory, "content", folder);
        return Directory.GetFiles(root, pattern, SearchOption.AllDirectories)
            .Select(file => Path.GetRelativePath(root, file).Replace('\\', '/'))
            .Order(StringComparer.Ordinal)
            .Select(name => (name, File.ReadAllText(Path.Combine(root, name))));
    }
}
