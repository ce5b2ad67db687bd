using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Engine;

/// <summary>
/// A saved class whose fields can hold values that the game cannot work with, such as a fifth season.
/// </summary>
public interface IRangeChecked
{
    /// <summary>Whether the saved object's own fields are within their ranges. Read on a worker thread.</summary>
    bool IsInRange { get; }
}

/// <summary>
/// Checks a saved object and everything below it against what its classes declare: no null where the type is not
/// nullable, no number that its enumeration lacks, and every <see cref="IRangeChecked"/> in range. Only an asset may
/// always be null, because content can be removed from the game.
/// </summary>
public static class SaveValidator
{
    [OutlivesRestart("classes do not change")]
    static readonly ConcurrentDictionary<Type, (FieldInfo Field, NullabilityInfo Declared)[]> fieldCache = new();

    /// <summary>Throws an <see cref="InvalidDataException"/> that names the first invalid saved field.</summary>
    public static void Validate(object saved)
    {
        foreach (var (field, declared) in fieldCache.GetOrAdd(saved.GetType(), FindFields))
        {
            ValidateValue(field.GetValue(saved), declared, field);
        }

        if (saved is IRangeChecked { IsInRange: false })
        {
            throw new InvalidDataException($"A {saved.GetType().Name} is out of range.");
        }
    }

    static void ValidateValue(object? value, NullabilityInfo declared, FieldInfo field)
    {
        switch (value)
        {
            case null when declared.ReadState == NullabilityState.NotNull && !IsAsset(declared.Type):
                throw Invalid(field, "null");
            case Enum number when !IsDefined(number):
                throw Invalid(field, $"the unknown value {number}");
            case null or Enum or string or Asset:
                break;
            case IDictionary dictionary:
                ValidateItems(dictionary.Keys, declared.GenericTypeArguments[0], field);
                ValidateItems(dictionary.Values, declared.GenericTypeArguments[1], field);
                break;
            case IList list:
                ValidateItems(list, declared.ElementType ?? declared.GenericTypeArguments[0], field);
                break;
            default:
                Validate(value);
                break;
        }
    }

    static void ValidateItems(IEnumerable items, NullabilityInfo declared, FieldInfo field)
    {
        if (declared.Type.IsPrimitive) return;

        foreach (object? item in items) ValidateValue(item, declared, field);
    }

    static (FieldInfo, NullabilityInfo)[] FindFields(Type type)
    {
        var nullability = new NullabilityInfoContext();
        var fields = SaveJson.GetSavedFields(type).Where(static field => !field.FieldType.IsPrimitive);
        return [.. fields.Select(field => (field, nullability.Create(field)))];
    }

    static bool IsAsset(Type type) => type.IsAssignableTo(typeof(Asset));

    static bool IsDefined(Enum number) =>
        Enum.IsDefined(number.GetType(), number) || number.GetType().IsDefined(typeof(FlagsAttribute));

    static InvalidDataException Invalid(FieldInfo field, string value) =>
        new($"{field.DeclaringType!.Name}.{field.Name} holds {value}.");
}
