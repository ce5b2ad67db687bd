using System.Text.Json;
using System.Xml.Linq;

namespace Package;

/// <summary>Collects the licences of everything that the game ships.</summary>
static class Licences
{
    static readonly string texts = Path.Combine(AppContext.BaseDirectory, "Licences");

    /// <summary>Writes a text for each package in the game, and for each part that is licensed differently.</summary>
    /// <exception cref="InvalidOperationException">A package does not say how it is licensed.</exception>
    public static void Write(GameBuild build, string folder)
    {
        Directory.CreateDirectory(folder);
        using var dependencies = JsonDocument.Parse(File.ReadAllText(build.DependenciesFile));
        foreach (var library in dependencies.RootElement.GetProperty("libraries").EnumerateObject())
        {
            if (library.Value.GetProperty("type").GetString() == "project") continue;

            string package = library.Name.Replace("runtimepack.", "");              // a name, a slash and a version
            string text = Find(Path.Combine(build.PackagesFolder, package.ToLowerInvariant()));
            File.WriteAllText(Path.Combine(folder, $"{Path.GetDirectoryName(package)}.txt"), text);
        }

        foreach (string part in Directory.GetFiles(Path.Combine(texts, "Parts")))
        {
            File.Copy(part, Path.Combine(folder, Path.GetFileName(part)));
        }
    }

    /// <summary>Returns the licence and notices in a package's folder, or the standard text that it names.</summary>
    static string Find(string package)
    {
        string[] files = [.. Directory.GetFiles(package).Where(IsLicence).Order()];
        if (files.Length > 0) return string.Join("\n\n", files.Select(File.ReadAllText));

        var manifest = XDocument.Load(Directory.GetFiles(package, "*.nuspec").Single()).Root!.Elements().First();
        string licence = Get("license") ?? "none";
        string text = Path.Combine(texts, "Standard", $"{licence}.txt");
        if (!File.Exists(text)) throw new InvalidOperationException($"{package} needs the text of {licence}");

        string copyright = Get("copyright") ?? $"Copyright (c) {Get("authors")}";
        return $"{copyright}\n\n{File.ReadAllText(text)}";

        string? Get(string name) => manifest.Elements().FirstOrDefault(item => item.Name.LocalName == name)?.Value;
    }

    static bool IsLicence(string file) =>
        Path.GetFileNameWithoutExtension(file).ToUpperInvariant() is "LICENSE" or "THIRD-PARTY-NOTICES";
}
