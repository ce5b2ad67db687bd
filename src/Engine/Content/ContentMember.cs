using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A public field, as content fills it. What C# says of it holds in a file too: <c>required</c>, whether it may be null, and
/// its <c>[Length]</c>, <c>[Range]</c> or <c>[AllowedValues]</c>.
/// </summary>
sealed class ContentMember(FieldInfo info)
{
    public readonly string Name = info.Name;
    public readonly bool IsRequired = info.IsDefined(typeof(RequiredMemberAttribute)), ForbidsCircles = info.IsDefined(typeof(NoCyclesAttribute));

    readonly ValidationAttribute? limit = info.GetCustomAttribute<ValidationAttribute>();

    bool MayBeNull => new NullabilityInfoContext().Create(info).WriteState != NullabilityState.NotNull;

    public void Set(object target, object? value)
    {
        if (value is null && !MayBeNull) throw ContentError.Missing();
        if (value is not null && limit is not null) Check(value, limit);
        info.SetValue(target, value);
    }

    /// <summary>Of a list, the length is its own; every other limit is that of its entries.</summary>
    static void Check(object value, ValidationAttribute limit)
    {
        if (value is Array entries && limit is not LengthAttribute)
            foreach (object entry in entries) Check(entry, limit);
        else if (!limit.IsValid(value)) throw new ContentError(FormattableString.Invariant(Complaint(value, limit)));
    }

    static FormattableString Complaint(object value, ValidationAttribute limit) => limit switch
    {
        RangeAttribute range => $"{value} is not from {range.Minimum} to {range.Maximum}",
        LengthAttribute length when length.MinimumLength == length.MaximumLength => $"must have {length.MinimumLength} entries",
        AllowedValuesAttribute allowed => $"\"{value}\" is none of {string.Join(", ", allowed.Values)}",
        _ => (FormattableString)$"{limit.FormatErrorMessage("it")}",
    };
}
