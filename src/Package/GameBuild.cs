using System.Diagnostics;
using System.Text.Json;

namespace Package;

/// <summary>The published game, and where to find out about the packages in it.</summary>
/// <param name="Folder">The folder with the game's files.</param>
/// <param name="PackagesFolder">The folder into which NuGet restores packages.</param>
/// <param name="DependenciesFile">The path of the build's deps.json.</param>
sealed record GameBuild(string Folder, string Version, string PackagesFolder, string DependenciesFile)
{
    /// <summary>Publishes the game into a folder.</summary>
    /// <param name="system">A runtime identifier such as "win-x64".</param>
    /// <param name="icon">The path of the icon that the program file gets on Windows.</param>
    /// <exception cref="InvalidOperationException">The game does not build.</exception>
    public static GameBuild Publish(string system, string folder, string icon)
    {
        string[] build = ["src/Game", "-p:Configuration=Release", $"-p:RuntimeIdentifier={system}"];
        Console.WriteLine(RunDotNet(["publish", .. build, "-o", folder, $"-p:GameIcon={icon}"]));

        string answer = RunDotNet(["msbuild", .. build, "-getProperty:Version,NuGetPackageRoot,ProjectDepsFilePath"]);
        var properties = JsonDocument.Parse(answer).RootElement.GetProperty("Properties");
        return new(folder, Get("Version"), Get("NuGetPackageRoot"), Get("ProjectDepsFilePath"));

        string Get(string property) => properties.GetProperty(property).GetString()!;
    }

    static string RunDotNet(string[] arguments)
    {
        using var process = Process.Start(new ProcessStartInfo("dotnet", arguments) { RedirectStandardOutput = true })!;
        string output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        return process.ExitCode == 0 ? output : throw new InvalidOperationException(output);
    }
}
