using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Holds the order of the subjects in src/Game that docs/architecture.md shows: a class uses its own subject and those
/// below it. What the compiler leaves no trace of, such as constants and names, is not seen.
/// </summary>
public sealed partial class FloorTests
{
    /// <summary>The references that run upwards all the same: from a class, to a class, and why.</summary>
    static readonly (string User, string Used, string Reason)[] exceptions =
    [
        (nameof(Inventory), nameof(LocationTemplate), "It is saved with the places that the player has unlocked."),
        (nameof(Inventory), nameof(DayData), "It books each sale and each change of money into the day's record."),
        (nameof(Slots), nameof(DayData), "It notes each new thing in the day's record."),
        (nameof(EquipableItem), nameof(ItemTemplate), "Content names the model of a thing with the thing."),
        (nameof(LocationTemplate), nameof(JournalPageTemplate), "Content names the page of a place with the place."),
        (nameof(WeatherManager), nameof(DayData), "The day's record keeps its weather."),
        (nameof(DialogManager), nameof(DayData), "It notes in the day's record who has spoken."),
        (nameof(VisitorTemplate), nameof(PathManager), "A kind of visitor may have a way of its own to the shop."),
        (nameof(VisitorTemplate), nameof(Location), "The ways are those of the place at which the shop is."),
        (nameof(SpecialVisitorTemplate), nameof(PathManager), "So may somebody who comes for a dialogue."),
        (nameof(BoostablePropertyBoostDisplay), nameof(AnimationParameterNameAttribute), "It says what content may name."),
        (nameof(DayData), nameof(Challenge), "The saved record of a day lists the challenges that it completed."),
        (nameof(DayData), nameof(LocationStateType), "It is saved with the phase in which the evening goes on."),
        (nameof(CreateTaskRequest), nameof(DebugUIInitializer), "A report says whether the debug menu was in use."),
    ];

    static readonly string projectFolder = GetProjectFolder();

    [GeneratedRegex(@"(?<=^src/Game\n)(  \w+ .*\n)+", RegexOptions.Multiline)]
    static partial Regex Picture { get; }

    [GeneratedRegex(@"^(?:[a-z]+ )*(?:class|struct|interface|enum|record|delegate \S+) (\w+)", RegexOptions.Multiline)]
    static partial Regex DeclaredType { get; }

    /// <summary>The subjects as the document shows them, from the roof to the ground floor.</summary>
    static List<string> Floors { get; } =
    [
        .. Picture.Match(File.ReadAllText(Path.Combine(projectFolder, "docs/architecture.md"))).Value
            .Split('\n', StringSplitOptions.RemoveEmptyEntries)
            .Select(static line => line.Split(' ', StringSplitOptions.RemoveEmptyEntries)[0]),
    ];

    [Fact]
    public void The_document_shows_every_subject_once()
    {
        var folders = Directory.GetDirectories(Path.Combine(projectFolder, "src/Game"))
            .Select(static folder => Path.GetFileName(folder))
            .Except(["bin", "obj"]);
        Assert.Equal(folders.Order(), Floors.Order());
    }

    [Fact]
    public void No_class_uses_one_of_a_subject_above_its_own()
    {
        var floorOf = FindFloors();
        (string User, string Used)[] upwards =
        [
            .. from type in typeof(Wrenfold).Assembly.GetTypes()
               let user = GetName(type)
               where floorOf.ContainsKey(user)
               from used in TypeReferences.Of(type).Select(GetName).Distinct()
               where floorOf.ContainsKey(used) && floorOf[used] < floorOf[user]
               select (user, used),
        ];

        (string User, string Used)[] allowed = [.. exceptions.Select(static row => (row.User, row.Used))];
        var faults = upwards.Except(allowed)
            .OrderByDescending(pair => floorOf[pair.User])
            .Select(pair => $"{Place(pair.User)} must not know {Place(pair.Used)}, which stands above it.")
            .Concat(allowed.Except(upwards).Select(static pair =>
                $"{pair.User} no longer uses {pair.Used}: remove the exception."))
            .ToList();
        Assert.True(faults.Count == 0, $"""
            {string.Join('\n', faults)}
            A subject knows those below it in docs/architecture.md, "The floors", and nothing above.
            """);

        string Place(string type) => $"{type} ({Floors[floorOf[type]]})";
    }

    /// <summary>Finds the floor of every class in its source file. Files beside the folders belong to the roof.</summary>
    static Dictionary<string, int> FindFloors()
    {
        string root = Path.Combine(projectFolder, "src/Game");
        return (
            from file in Directory.GetFiles(root, "*.cs", SearchOption.AllDirectories)
            let floor = Floors.IndexOf(Path.GetRelativePath(root, file).Split(Path.DirectorySeparatorChar)[0])
            from declaration in DeclaredType.Matches(File.ReadAllText(file))
            select (Name: declaration.Groups[1].Value, Floor: Math.Max(floor, 0)))
            .Distinct()
            .ToDictionary(static type => type.Name, static type => type.Floor);
    }

    /// <summary>Returns the name, without type parameters, of the class in whose file a type stands.</summary>
    static string GetName(Type type)
    {
        while (type.DeclaringType is { } outer) type = outer;
        return type.Assembly == typeof(Wrenfold).Assembly ? type.Name.Split('`')[0] : "";
    }

    static string GetProjectFolder([CallerFilePath] string file = "") =>
        Path.GetFullPath(Path.Combine(Path.GetDirectoryName(file)!, "../.."));
}
