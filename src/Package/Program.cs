using System.IO.Compression;
using System.Runtime.InteropServices;
using Package;

// Makes the archive that players get: the game with everything it needs, without symbols and debug menu.
//
//     dotnet run --project src/Package                for this computer
//     dotnet run --project src/Package -- win-x64     for another: linux, win or osx, each with x64 or arm64
//
// The archive is written into artifacts. Its name contains the game's version.
string system = args.FirstOrDefault() ?? RuntimeInformation.RuntimeIdentifier;
string work = Path.GetFullPath($"artifacts/package/{system}");
string folder = Path.Combine(work, "Wrenfold");
if (Directory.Exists(work)) Directory.Delete(work, recursive: true);

// A Mac shows the game as one file: a folder whose name ends in .app.
bool isMac = system.StartsWith("osx", StringComparison.Ordinal);
bool isWindows = system.StartsWith("win", StringComparison.Ordinal);
string macContents = Path.Combine(folder, "Wrenfold.app", "Contents");
string gameFolder = isMac ? Path.Combine(macContents, "Resources") : folder;
Directory.CreateDirectory(gameFolder);

var icon = new AppIcon("content/pictures/wren.svg");
string windowsIcon = Path.Combine(work, "Wrenfold.ico");
icon.SaveIco(windowsIcon);

var build = GameBuild.Publish(system, gameFolder, windowsIcon);
Licences.Write(build, Path.Combine(folder, "licences"));

const string ReportSettings = "bug-reports.json";
if (File.Exists(ReportSettings)) File.Copy(ReportSettings, Path.Combine(gameFolder, ReportSettings));

if (isMac) MacBundle.Complete(macContents, build.Version, icon);
else if (!isWindows) LinuxMenuEntry.Write(folder, icon);

string archive = Path.GetFullPath($"artifacts/Wrenfold-{build.Version}-{system}{(isWindows ? ".zip" : ".tar.gz")}");
File.Delete(archive);
if (isWindows) ZipFile.CreateFromDirectory(folder, archive, CompressionLevel.SmallestSize, includeBaseDirectory: true);
else TarArchive.Create(folder, archive);
if (isMac) MacArchiveCheck.Run(archive);
Console.WriteLine($"{archive} ({new FileInfo(archive).Length / 1e6:0.0} MB)");
