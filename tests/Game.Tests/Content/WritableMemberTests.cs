using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Holds that authors can learn from the pages of <c>content</c> about all that they can write there.</summary>
public sealed partial class WritableMemberTests
{
    static readonly ContentReader reader = ContentReader.For(GameDefinition.Current.Assemblies);

    readonly KindRegistry kinds = new(GameDefinition.Current.Assemblies);

    /// <summary>
    /// For each class that content can write, the names by which a page can introduce its objects: its kind, or else
    /// the members that hold them and what has these members.
    /// </summary>
    readonly Dictionary<Type, HashSet<string>> introductions = [];

    [GeneratedRegex(@"\w+")]
    static partial Regex Word { get; }

    [Fact]
    public void Each_member_that_content_can_write_is_named_on_a_page_that_introduces_its_object()
    {
        WriteKinds(typeof(Asset));
        HashSet<string>[] pages = [.. ContentFiles.Read("", "*.md").Select(static page => GetWordsInCode(page.Text))];

        // A base class is explained with any of its kinds.
        var unnamed = from type in introductions.Keys
                      from member in GetMembers(type)
                      group type by (Owner: type.GetMember(member.Name)[0].DeclaringType!.Name, member.Name) into one
                      let introduced = one.SelectMany(type => introductions[type])
                      where !pages.Any(page => page.Contains(one.Key.Name) && page.Overlaps(introduced))
                      select $"{one.Key.Owner}.{one.Key.Name}";
        string list = string.Join('\n', unnamed.Order());
        Assert.True(list == "", list);
    }

    /// <summary>Lists what content can set in an object, but for the priority that all assets share.</summary>
    static IEnumerable<ContentMember> GetMembers(Type type) => ContentMember.GetAll(type, reader.BelongsToScene)
        .Where(static member => member.Type != typeof(ContentPriority));

    static HashSet<string> GetWordsInCode(string page) =>
    [
        .. page.Split('`').Where(static (_, i) => i % 2 == 1).SelectMany(static code => Word.Matches(code))
            .Select(static word => word.Value),
    ];

    void WriteKinds(Type family)
    {
        foreach (var (name, kind) in kinds.GetKinds(family)) WriteObject(kind, [name]);
    }

    void WriteObject(Type type, string[] names)
    {
        if (!introductions.TryGetValue(type, out var known)) introductions[type] = known = [];
        int knownCount = known.Count;
        known.UnionWith(names);
        if (known.Count == knownCount) return;

        foreach (var member in GetMembers(type)) WriteValue(member.Type, [.. known, member.Name]);
    }

    void WriteValue(Type type, string[] names)
    {
        foreach (var part in type.GetGenericArguments().Append(type.GetElementType()).OfType<Type>())
            WriteValue(part, names);

        if (type == typeof(ComponentTemplate)) WriteKinds(typeof(IContentComponent));

        bool isOurs = type.Namespace is nameof(Engine) or nameof(Framework) or nameof(Game);
        bool isName = type.IsEnum || type.IsAssignableTo(typeof(Asset)) || reader.BelongsToScene(type);
        bool isForCode = type == typeof(Saveable);              // what a run keeps
        if (!isOurs || isName || isForCode) return;

        if (type.IsAbstract) WriteKinds(type);
        else WriteObject(type, names);
    }
}
