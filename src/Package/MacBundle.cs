namespace Package;

/// <summary>Makes the published game an application for macOS: a folder that a Mac shows as one file.</summary>
static class MacBundle
{
    const string Identifier = "com.velmora.wrenfold";

    /// <summary>Adds to the game what an application needs, and signs it. After that, no file may change.</summary>
    /// <param name="contents">The folder "Contents" of the application. The game is in its "Resources".</param>
    public static void Complete(string contents, string version, AppIcon icon)
    {
        string resources = Path.Combine(contents, "Resources");
        icon.SaveIcns(Path.Combine(resources, "Wrenfold.icns"));

        string infoPlist = Path.Combine(contents, "Info.plist");
        File.WriteAllText(infoPlist, $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
                <key>CFBundleName</key><string>Wrenfold</string>
                <key>CFBundleIdentifier</key><string>{Identifier}</string>
                <key>CFBundlePackageType</key><string>APPL</string>
                <key>CFBundleExecutable</key><string>Wrenfold</string>
                <key>CFBundleIconFile</key><string>Wrenfold</string>
                <key>CFBundleShortVersionString</key><string>{version}</string>
                <key>CFBundleVersion</key><string>{version}</string>
                <key>LSApplicationCategoryType</key><string>public.app-category.games</string>
                <key>NSHighResolutionCapable</key><true/>
            </dict>
            </plist>

            """);

        string program = MoveProgram(contents);
        foreach (string library in Directory.GetFiles(resources, "*.dylib"))
        {
            var file = new MachFile(library);
            if (!file.IsSigned) file.Sign(new(Path.GetFileNameWithoutExtension(library)));
        }

        string codeResources = CodeResources.Write(contents);
        new MachFile(program).Sign(
            new(Identifier, File.ReadAllBytes(infoPlist), File.ReadAllBytes(codeResources)));
    }

    /// <summary>
    /// Moves the program out of the resources, to where macOS expects programs and nothing else. .NET has written the
    /// path from the program to the game into it, and left room for a longer one.
    /// </summary>
    static string MoveProgram(string contents)
    {
        string program = Path.Combine(contents, "MacOS", "Wrenfold");
        Directory.CreateDirectory(Path.GetDirectoryName(program)!);
        File.Move(Path.Combine(contents, "Resources", "Wrenfold"), program);

        byte[] bytes = File.ReadAllBytes(program);
        int path = bytes.AsSpan().IndexOf("Wrenfold.dll\0"u8);
        "../Resources/Wrenfold.dll\0"u8.CopyTo(bytes.AsSpan(path));
        File.WriteAllBytes(program, bytes);
        return program;
    }
}
