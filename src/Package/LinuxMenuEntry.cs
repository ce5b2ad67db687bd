namespace Package;

/// <summary>The script with which players on Linux add the game to the menu of their desktop.</summary>
static class LinuxMenuEntry
{
    // A menu entry needs absolute paths, which are known only where the game was unpacked.
    const string Script = """
        #!/bin/sh
        # Adds Wrenfold to the menu of your desktop. Run it again after moving this folder.
        folder=$(cd "$(dirname "$0")" && pwd)
        menu=${XDG_DATA_HOME:-$HOME/.local/share}/applications
        mkdir -p "$menu"
        cat > "$menu/wrenfold.desktop" <<END
        [Desktop Entry]
        Type=Application
        Name=Wrenfold
        Exec="$folder/Wrenfold"
        Icon=$folder/Wrenfold.png
        Categories=Game;
        StartupWMClass=Wrenfold
        END

        """;

    /// <summary>Writes the script and the icon into the game's folder.</summary>
    public static void Write(string folder, AppIcon icon)
    {
        icon.SavePng(Path.Combine(folder, "Wrenfold.png"), 256);

        string path = Path.Combine(folder, "add-to-menu.sh");
        File.WriteAllText(path, Script);
        if (OperatingSystem.IsWindows()) return;        // where an archive makes every file executable

        File.SetUnixFileMode(path, File.GetUnixFileMode(path) | UnixFileMode.UserExecute);
    }
}
