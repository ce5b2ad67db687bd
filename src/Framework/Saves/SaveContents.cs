using System.Reflection;
using System.Text.Json.Serialization;
using System.Text.RegularExpressions;
using Engine;

namespace Framework;

/// <summary>
/// Lists by name everything that a saved run can hold. An earlier version of the game would lose what it does not know,
/// so the version rises whenever the list changes, see docs/release.md.
/// </summary>
public static class SaveContents
{
    /// <summary>The name of the file beside the game's project in which the list is on record.</summary>
    public const string RecordName = "save-contents.txt";

    /// <summary>
    /// Loads the content, and compares the list with the one on record. If they differ, puts the new one on record and
    /// raises the second number of the version in the game's project. Returns whether that was necessary.
    /// </summary>
    /// <param name="project">The path of the project file.</param>
    public static async Task<bool> RaiseVersion(string project)
    {
        await CMSManager.BuildCMSTree();
        string record = Path.Combine(Path.GetDirectoryName(project)!, RecordName);
        if (File.Exists(record) && File.ReadLines(record).SequenceEqual(List())) return false;

        File.WriteAllLines(record, List());
        var version = Version.Parse(GameDefinition.Current.Version);
        string raised = $"<Version>{version.Major}.{version.Minor + 1}.0</Version>";
        File.WriteAllText(project, Regex.Replace(File.ReadAllText(project), "<Version>.*</Version>", raised));
        return true;
    }

    /// <summary>
    /// Returns the saved fields with their types, the values of saved enumerations, and the names of all assets, in
    /// ordinal order.
    /// </summary>
    public static IEnumerable<string> List()
    {
        var types = new HashSet<Type>();
        AddWithParts(typeof(GameSave), types);
        foreach (var type in GameDefinition.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes()))
        {
            if (type.IsSubclassOf(typeof(Saveable)) && !type.IsAbstract) AddWithParts(type, types);
        }

        var assets = CMSManager.AllAssets.Select(static asset => asset.name);
        return types.SelectMany(Describe).Concat(assets).Distinct().Order(StringComparer.Ordinal);
    }

    /// <summary>Adds a saved type, and whatever its fields can hold, unless it is the runtime's or an asset.</summary>
    static void AddWithParts(Type type, HashSet<Type> types)
    {
        if (type.GetElementType() is { } element) AddWithParts(element, types);
        foreach (var argument in type.GetGenericArguments()) AddWithParts(argument, types);

        bool isOwn = type is { IsArray: false, IsGenericParameter: false }
            && type.Assembly != typeof(object).Assembly
            && !type.IsAssignableTo(typeof(Asset));
        if (!isOwn || !types.Add(type)) return;

        foreach (var field in SaveJson.GetSavedFields(type)) AddWithParts(field.FieldType, types);
        foreach (var declared in type.GetCustomAttributes<JsonDerivedTypeAttribute>())
            AddWithParts(declared.DerivedType, types);
    }

    static IEnumerable<string> Describe(Type type)
    {
        var members = type.IsEnum
            ? type.GetEnumNames()
            : SaveJson.GetSavedFields(type).Select(static field => $"{field.Name}: {field.FieldType}");
        return members.Select(member => $"{type.Name}.{member}").Prepend(type.Name);
    }
}
