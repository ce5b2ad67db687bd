using System.Reflection;
using System.Text.RegularExpressions;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Holds that authors can use every component which content can name, and learn how.</summary>
public sealed partial class EveryComponentTests
{
    const BindingFlags Own =
        BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    static Type[] Kinds { get; } =
    [
        .. new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(IContentComponent)).Values,
    ];

    /// <summary>A row of a table, with the names that it has in backticks.</summary>
    [GeneratedRegex(@"^\| .*$", RegexOptions.Multiline)]
    static partial Regex Row { get; }

    [GeneratedRegex(@"`""?(\w+)[^`]*`")]
    static partial Regex Name { get; }

    [Fact]
    public void A_test_attaches_each_component_from_text()
    {
        var attached = typeof(EveryComponentTests).Assembly.GetTypes()
            .SelectMany(TypeReferences.GetCalledMethods)
            .Where(static method => method.DeclaringType == typeof(WrittenComponents) && method.IsGenericMethod)
            .SelectMany(static method => method.GetGenericArguments());
        Assert.Empty(Kinds.Except(attached).Select(static kind => kind.Name).Order());
    }

    [Fact]
    public void The_page_lists_each_component_with_all_that_can_be_written_and_called()
    {
        string page = ContentFiles.Read("assets", "COMPONENTS.md").Single().Text;
        var rows = Row.Matches(page)
            .Select(static row => Name.Matches(row.Value).Select(static name => name.Groups[1].Value).ToList())
            .Where(static names => names.Count > 0);
        var namesOf = rows.GroupBy(static names => names[0]).ToDictionary(
            static row => row.Key, static row => row.SelectMany(static names => names).ToHashSet());

        var missing = from kind in Kinds
                      let written = namesOf.GetValueOrDefault(KindRegistry.NameOf(kind), [])
                      from name in GetMembers(kind).Prepend(KindRegistry.NameOf(kind))
                      where !written.Contains(name)
                      select $"{kind.Name}.{name}";
        Assert.Empty(missing);
    }

    [Fact]
    public void The_page_lists_each_adjustment()
    {
        string page = ContentFiles.Read("assets", "COMPONENTS.md").Single().Text;
        var kinds = new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(IAdjustAction)).Keys;
        Assert.All(kinds, kind => Assert.Contains($"`{kind}`", page));
    }

    /// <summary>Lists what content can set in a component, and the methods that events can call.</summary>
    static IEnumerable<string> GetMembers(Type kind) =>
    [
        .. kind.GetFields(Own).Where(static one => !one.IsLiteral && !one.IsStatic).Select(static one => one.Name),
        .. kind.GetProperties(Own).Where(static one => one.GetSetMethod() is not null).Select(static one => one.Name),
        .. kind.GetEvents(Own).Where(static raised => !raised.AddMethod!.IsStatic).Select(static raised => raised.Name),
        .. kind.GetMethods(Own)
            .Where(static method => !method.IsSpecialName && !method.IsVirtual && method.GetParameters().Length <= 1)
            .Where(static method => method.ReturnType == typeof(void))
            .Select(static method => method.Name),
    ];
}
