namespace Package;

/// <summary>What makes a folder with the game an application on macOS.</summary>
static class MacBundle
{
    /// <summary>Adds the icon and the description of the application to a bundle that has the game already.</summary>
    public static void Complete(string bundle, string version, AppIcon icon)
    {
        string resources = Path.Combine(bundle, "Contents", "Resources");
        Directory.CreateDirectory(resources);
        icon.SaveIcns(Path.Combine(resources, "Wrenfold.icns"));
        File.WriteAllText(Path.Combine(bundle, "Contents", "Info.plist"), $"""
            <?xml version="1.0" encoding="UTF-8"?>
            <!DOCTYPE plist PUBLIC "-//Apple//DTD PLIST 1.0//EN" "http://www.apple.com/DTDs/PropertyList-1.0.dtd">
            <plist version="1.0">
            <dict>
                <key>CFBundleName</key><string>Wrenfold</string>
                <key>CFBundleIdentifier</key><string>com.velmora.wrenfold</string>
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
    }
}
