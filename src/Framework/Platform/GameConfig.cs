using System.Reflection;

namespace Framework;

/// <summary>How the running game was built, for developers and bug reports. The build itself notes it.</summary>
public sealed class GameConfig
{
    const string NotSet = "Not set";

    /// <summary>When the game was compiled, in universal time.</summary>
    public string buildTime = NotSet;

    /// <summary>The commit that the game was compiled from.</summary>
    public string buildCommit = NotSet;

    /// <summary>A number that no two different builds of the game share.</summary>
    public string buildID = NotSet;

    /// <summary>The names of the <see cref="BuildOptions"/> that the game was built with.</summary>
    public string[] scriptingDefines = [];

    /// <summary>
    /// The project's content folder, or null if the game runs without the project, as on a player's machine.
    /// </summary>
    public string? editedContent;

    /// <summary>What is known about the running game.</summary>
    public static GameConfig Instance { get; } = Read(GameDefinition.Current.GetType().Assembly);

    /// <summary>Returns the build information as lines of text for a bug report.</summary>
    public string GetFormattedString() =>
        $"""
        Build Time: {buildTime}
        Internal Build ID: {buildID}
        Scripting Defines:
        {string.Join('\n', scriptingDefines)}

        """;

    static GameConfig Read(Assembly assembly)
    {
        var metadata = assembly.GetCustomAttributes<AssemblyMetadataAttribute>()
            .ToDictionary(static entry => entry.Key, static entry => entry.Value);

        // The version ends with "+" and the commit, unless the source lies outside a repository.
        string version = assembly.GetCustomAttribute<AssemblyInformationalVersionAttribute>()!.InformationalVersion;
        string[] versionAndCommit = version.Split('+');
        string? editedContent = metadata.GetValueOrDefault("EditedContent");
        return new()
        {
            buildTime = metadata["BuildTime"]!,
            buildCommit = versionAndCommit is [_, var commit] ? commit : NotSet,
            buildID = assembly.ManifestModule.ModuleVersionId.ToString(),
            scriptingDefines = metadata["BuildFlags"]!.Split(' ', StringSplitOptions.RemoveEmptyEntries),
            editedContent = Directory.Exists(editedContent) ? editedContent : null,
        };
    }
}
