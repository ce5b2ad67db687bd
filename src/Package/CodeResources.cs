using System.Security;
using System.Security.Cryptography;

namespace Package;

/// <summary>The list of the files in an application for macOS, by which a Mac sees that none was changed.</summary>
static class CodeResources
{
    // Which files are listed: all but signed code, the Info.plist, and what the Finder leaves behind. Every application
    // has these rules, and a Mac distrusts others.
    const string Rules = """
        <key>^.*</key><true/>
        <key>^[^/]+$</key><dict><key>nested</key><true/><key>weight</key><real>10</real></dict>
        <key>^(Frameworks|SharedFrameworks|PlugIns|Plug-ins|XPCServices|Helpers|MacOS|Library/(Automator|Spotlight|LoginItems))/</key>
        <dict><key>nested</key><true/><key>weight</key><real>10</real></dict>
        <key>.*\.dSYM($|/)</key><dict><key>weight</key><real>11</real></dict>
        <key>^Info\.plist$</key><dict><key>omit</key><true/><key>weight</key><real>20</real></dict>
        <key>^PkgInfo$</key><dict><key>omit</key><true/><key>weight</key><real>20</real></dict>
        <key>^embedded\.provisionprofile$</key><dict><key>weight</key><real>20</real></dict>
        <key>^version\.plist$</key><dict><key>weight</key><real>20</real></dict>
        <key>^Resources/</key><dict><key>weight</key><real>20</real></dict>
        <key>^Resources/.*\.lproj/</key><dict><key>optional</key><true/><key>weight</key><real>1000</real></dict>
        <key>^Resources/Base\.lproj/</key><dict><key>weight</key><real>1010</real></dict>
        <key>^Resources/.*\.lproj/locversion.plist$</key><dict><key>omit</key><true/><key>weight</key><real>1100</real></dict>
        <key>^(.*/)?\.DS_Store$</key><dict><key>omit</key><true/><key>weight</key><real>2000</real></dict>
        """;

    /// <summary>Writes the list to where a Mac looks for it, and returns the path of the file.</summary>
    /// <param name="contents">The folder "Contents" of the application.</param>
    public static string Write(string contents)
    {
        string path = Path.Combine(contents, "_CodeSignature", "CodeResources");
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var files = Directory.EnumerateFiles(Path.Combine(contents, "Resources"), "*", SearchOption.AllDirectories);
        File.WriteAllText(path, $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
            <key>files2</key><dict>
            {string.Join('\n', files.Order(StringComparer.Ordinal).Select(file => Describe(file, contents)))}
            </dict>
            <key>rules2</key><dict>
            {Rules}
            </dict>
            </dict>
            </plist>

            """);
        return path;
    }

    static string Describe(string file, string contents)
    {
        string name = Path.GetRelativePath(contents, file).Replace('\\', '/');
        string hash = Convert.ToBase64String(SHA256.HashData(File.ReadAllBytes(file)));
        return $"<key>{SecurityElement.Escape(name)}</key><dict><key>hash2</key><data>{hash}</data></dict>";
    }
}
