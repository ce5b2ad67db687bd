using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Game;

/// <summary>
/// Reflection over those public fields of a condition or dynamic value that hold nested formulas or other change
/// sources. Used when content is loaded and when a holder is set up, never during evaluation.
/// </summary>
static class FormulaFields
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> fieldsByKind = [];

    /// <summary>Returns the nested formulas and other change sources in a formula's fields, one level deep.</summary>
    public static IEnumerable<IUpdatable> GetValues(Formula formula) =>
        GetFields(formula).SelectMany(field => GetValues(formula, field));

    /// <summary>Replaces every formula and conditional in the fields of a formula with a deep copy.</summary>
    public static void ReplaceWithCopies(Formula formula)
    {
        foreach (var field in GetFields(formula)) field.SetValue(formula, Copy(field.GetValue(formula)));
    }

    /// <summary>Throws if a field of a formula can change but is missing from the formula's change sources.</summary>
    public static void CheckAllAreListed(Formula formula, IUpdatable[] sources)
    {
        foreach (var field in GetFields(formula))
        {
            if (GetValues(formula, field).All(IsListed) || field.IsDefined(typeof(NotASourceAttribute))) continue;
            throw new InvalidOperationException($"{formula.GetType().Name}.{field.Name} is missing from its Sources");
        }

        bool IsListed(IUpdatable value) => sources.Any(source => ReferenceEquals(Unwrap(source), value));
    }

    static FieldInfo[] GetFields(Formula formula) => fieldsByKind.GetOrAdd(
        formula.GetType(),
        static kind => Array.FindAll(kind.GetFields(BindingFlags.Instance | BindingFlags.Public), CanChange));

    static bool CanChange(FieldInfo field) =>
        field.FieldType.IsAssignableTo(typeof(IUpdatable))
        || field.FieldType.IsAssignableTo(typeof(IEnumerable<IUpdatable>));

    static IEnumerable<IUpdatable> GetValues(Formula formula, FieldInfo field) => field.GetValue(formula) switch
    {
        IUpdatable single => [single],
        IEnumerable<IUpdatable> several => several,
        _ => [],
    };

    static IUpdatable Unwrap(IUpdatable source) => source is FilteredSource filtered ? Unwrap(filtered.Inner) : source;

    static object? Copy(object? value) => value switch
    {
        Formula formula => formula.CopyForHolder(),
        Conditional conditional => conditional.CopyForHolder(),
        IList list => CopyList(list),
        _ => value,
    };

    static IList CopyList(IList list)
    {
        var copy = (IList)(list is Array array ? array.Clone() : Activator.CreateInstance(list.GetType(), list)!);
        for (int i = 0; i < copy.Count; i++) copy[i] = Copy(copy[i]);
        return copy;
    }
}
