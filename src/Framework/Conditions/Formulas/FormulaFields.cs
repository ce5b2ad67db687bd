using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Framework;

/// <summary>
/// Reflection helpers that list, copy and check the inputs of an expression (a condition or computed value):
/// its public fields that hold sub-expressions or other observable state. Used when content is loaded and when an
/// expression starts to be watched, never during evaluation.
/// </summary>
public static class FormulaFields
{
    static readonly ConcurrentDictionary<Type, FieldInfo[]> fieldsByKind = [];

    /// <summary>
    /// Returns the direct inputs of a condition or computed value: the sub-expressions and other observable
    /// state in its public fields.
    /// </summary>
    public static IEnumerable<IUpdatable> GetValues(Formula formula) =>
        GetFields(formula).SelectMany(field => GetValues(formula, field));

    /// <summary>
    /// Replaces the sub-expressions in the fields of a condition or computed value with deep copies.
    /// </summary>
    public static void ReplaceWithCopies(Formula formula)
    {
        foreach (var field in GetFields(formula)) field.SetValue(formula, Copy(field.GetValue(formula)));
    }

    /// <summary>
    /// Throws if a condition or computed value has an observable field that is missing from the list of
    /// inputs that it subscribes to.
    /// </summary>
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
