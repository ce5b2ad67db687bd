using System.Reflection;
using System.Reflection.Emit;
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
        (nameof(DayData), nameof(Challenge), "The saved record of a day lists the challenges that it completed."),
        (nameof(DayData), nameof(LocationStateType), "It is saved with the phase in which the evening goes on."),
        (nameof(CreateTaskRequest), nameof(DebugUIInitializer), "A report says whether the debug menu was in use."),
    ];

    /// <summary>Every kind of instruction, by its code in a method's body.</summary>
    static readonly Dictionary<short, OpCode> opCodes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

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
               from used in GetUsedTypes(type).Select(GetName).Distinct()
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

    /// <summary>Finds the types that a class names in its declaration, its members and their code.</summary>
    static IEnumerable<Type> GetUsedTypes(Type user)
    {
        const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance
            | BindingFlags.Static | BindingFlags.DeclaredOnly;
        var methods = user.GetMethods(Own).Concat<MethodBase>(user.GetConstructors(Own)).ToList();
        var members = user.GetMembers(Own).Append(user);
        IEnumerable<Type?> used =
        [
            user.BaseType,
            .. user.GetInterfaces(),
            .. user.GetGenericArguments().SelectMany(static parameter => parameter.GetGenericParameterConstraints()),
            .. user.GetFields(Own).Select(static field => field.FieldType),
            .. methods.OfType<MethodInfo>().Select(static method => method.ReturnType),
            .. methods.SelectMany(static method => method.GetParameters()).Select(static value => value.ParameterType),
            .. members.SelectMany(static member => member.CustomAttributes).SelectMany(GetTypes),
            .. methods.SelectMany(GetMembersInCode).SelectMany(GetTypes),
        ];
        return used.OfType<Type>().SelectMany(Unfold).Distinct();
    }

    static IEnumerable<Type?> GetTypes(CustomAttributeData attribute) =>
        attribute.ConstructorArguments.Select(static argument => argument.Value as Type).Append(attribute.AttributeType);

    static IEnumerable<Type?> GetTypes(MemberInfo member) => member switch
    {
        Type type => [type],
        MethodInfo { IsGenericMethod: true } method => method.GetGenericArguments().Append(method.DeclaringType),
        _ => [member.DeclaringType],
    };

    /// <summary>Returns a type and those that it is composed of, such as the elements of a list.</summary>
    static IEnumerable<Type> Unfold(Type type) =>
        type.GetElementType() is { } element ? Unfold(element)
        : type.IsConstructedGenericType ? type.GetGenericArguments().SelectMany(Unfold).Append(type)
        : [type];

    /// <summary>Finds the types, methods and fields that the instructions of a method name.</summary>
    static IEnumerable<MemberInfo> GetMembersInCode(MethodBase method)
    {
        byte[] code = method.GetMethodBody()?.GetILAsByteArray() ?? [];
        var typeArguments = method.DeclaringType!.GetGenericArguments();
        var methodArguments = method.IsGenericMethod ? method.GetGenericArguments() : [];
        for (int i = 0; i < code.Length;)
        {
            bool isLong = code[i] == 0xFE;
            var instruction = opCodes[isLong ? (short)(0xFE00 | code[i + 1]) : code[i]];
            i += instruction.Size;
            if (instruction.OperandType is OperandType.InlineMethod or OperandType.InlineField
                or OperandType.InlineType or OperandType.InlineTok)
            {
                int token = BitConverter.ToInt32(code, i);
                yield return method.Module.ResolveMember(token, typeArguments, methodArguments)!;
            }

            i += instruction.OperandType switch
            {
                OperandType.InlineNone => 0,
                OperandType.ShortInlineBrTarget or OperandType.ShortInlineI or OperandType.ShortInlineVar => 1,
                OperandType.InlineVar => 2,
                OperandType.InlineI8 or OperandType.InlineR => 8,
                OperandType.InlineSwitch => 4 * (BitConverter.ToInt32(code, i) + 1),
                _ => 4,
            };
        }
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
