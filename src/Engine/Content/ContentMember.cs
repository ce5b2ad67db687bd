using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A public field that a content file can set. The constraints of its C# declaration apply to the file too:
/// <c>required</c>, nullability, and <c>[Length]</c>, <c>[Range]</c> or <c>[AllowedValues]</c>.
/// </summary>
sealed class ContentMember(FieldInfo info)
{
    public readonly string Name = info.Name;
    public readonly bool IsRequired = info.IsDefined(typeof(RequiredMemberAttribute));
    public readonly bool ForbidsCycles = info.IsDefined(typeof(NoCyclesAttribute));

    readonly ValidationAttribute? constraint = info.GetCustomAttribute<ValidationAttribute>();

    bool IsNullable => new NullabilityInfoContext().Create(info).WriteState != NullabilityState.NotNull;

    /// <summary>
    /// Checks a value from a content file against the field's constraints, such as its range, and stores it in that
    /// field of the target object.
    /// </summary>
    /// <exception cref="ContentError">The value breaks a constraint.</exception>
    public void Set(object target, object? value)
    {
        if (value is null && !IsNullable) throw ContentError.Missing();
        if (value is not null && constraint is not null) Validate(value, constraint);
        info.SetValue(target, value);
    }

    static void Validate(object value, ValidationAttribute constraint)
    {
        // [Length] applies to an array as a whole, every other constraint to each of its entries.
        if (value is Array entries && constraint is not LengthAttribute)
        {
            foreach (object entry in entries) Validate(entry, constraint);
        }
        else if (!constraint.IsValid(value))
        {
            throw new ContentError(FormattableString.Invariant(DescribeViolation(value, constraint)));
        }
    }

    static FormattableString DescribeViolation(object value, ValidationAttribute constraint) => constraint switch
    {
        RangeAttribute range => $"{value} is not from {range.Minimum} to {range.Maximum}",
        LengthAttribute length when length.MinimumLength == length.MaximumLength =>
            $"must have {length.MinimumLength} entries",
        AllowedValuesAttribute allowed => $"\"{value}\" is not one of {string.Join(", ", allowed.Values)}",
        _ => (FormattableString)$"{constraint.FormatErrorMessage("it")}",
    };
}
