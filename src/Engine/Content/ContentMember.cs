using System.Collections;
using System.ComponentModel.DataAnnotations;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Engine;

/// <summary>
/// A public member that a content file can set: a field, or in a component also a property or an event. The constraints
/// of its C# declaration apply to the file too: <c>required</c>, nullability, and <c>[Length]</c>, <c>[Range]</c> or
/// <c>[AllowedValues]</c>.
/// </summary>
sealed class ContentMember(MemberInfo info)
{
    public readonly string Name = info.Name;
    public readonly bool IsRequired = info.IsDefined(typeof(RequiredMemberAttribute));
    public readonly bool ForbidsCycles = info.IsDefined(typeof(NoCyclesAttribute));

    readonly bool isMissed = info.IsDefined(typeof(RequiredInContentAttribute));
    readonly ValidationAttribute? constraint = info.GetCustomAttribute<ValidationAttribute>();
    readonly FieldInfo? switchField = info.GetCustomAttribute<SwitchedByAttribute>() is { } switched
        ? info.DeclaringType!.GetField(switched.Member)
        : null;

    /// <summary>The name of the member that switches this one on, or null.</summary>
    public string? SwitchName => switchField?.Name;

    /// <summary>Whether the member keeps its object, whose own members are set instead.</summary>
    public bool IsReadOnly => info is FieldInfo { IsInitOnly: true };

    /// <summary>The type of the member's values, or of the event's handlers.</summary>
    public Type Type => info switch
    {
        FieldInfo declared => declared.FieldType,
        PropertyInfo property => property.PropertyType,
        _ => ((EventInfo)info).EventHandlerType!,
    };

    bool IsNullable => info switch
    {
        FieldInfo declared => new NullabilityInfoContext().Create(declared).WriteState != NullabilityState.NotNull,
        PropertyInfo property => new NullabilityInfoContext().Create(property).WriteState != NullabilityState.NotNull,
        _ => false,
    };

    /// <summary>
    /// Lists what content can set in objects of a class: fields, in components also properties and events, and in parts
    /// of a component the properties whose values belong to a scene.
    /// </summary>
    public static ContentMember[] GetAll(Type type, Predicate<Type> belongsToScene)
    {
        const BindingFlags Settable = BindingFlags.Instance | BindingFlags.Public;
        bool isAsset = type.IsAssignableTo(typeof(Asset));
        bool isComponent = type.IsAssignableTo(typeof(IContentComponent));
        MemberInfo[] members =
        [
            .. type.GetFields(Settable),
            .. type.GetProperties(Settable).Where(property => property.GetSetMethod() is not null
                && (isComponent || (!isAsset && belongsToScene(property.PropertyType)))),
            .. isComponent ? type.GetEvents(Settable) : [],
        ];
        return Array.ConvertAll(members, static member => new ContentMember(member));
    }

    /// <summary>The names under which files may know the member: its own, and earlier ones.</summary>
    public IEnumerable<string> GetNames() =>
        info.GetCustomAttributes<FormerNameAttribute>().Select(static former => former.Name).Prepend(Name);

    /// <summary>Returns the object that a read-only field keeps.</summary>
    public object GetKept(object target) => ((FieldInfo)info).GetValue(target)!;

    /// <summary>
    /// Checks a value from a content file against the field's constraints, such as its range, and stores it in that
    /// field of the target object.
    /// </summary>
    /// <exception cref="ContentError">It breaks a constraint, or lacks entries that players would miss.</exception>
    public void Set(object target, object? value)
    {
        if (value is null && !IsNullable) throw ContentError.Missing();
        if (isMissed && value is IList { Count: 0 }) throw new ContentError("is an empty list");
        if (value is not null && constraint is not null) Validate(value, constraint);
        if (info is EventInfo raised) raised.AddEventHandler(target, (Delegate)value!);
        else if (info is PropertyInfo property) property.SetValue(target, value);
        else ((FieldInfo)info).SetValue(target, value);
    }

    /// <summary>
    /// Returns an error if players would miss the member in an object which was read, or if that has the member without
    /// its switch, or the switch without the member. The game can go on with such an object.
    /// </summary>
    /// <param name="isSet">Whether the content file gives the member a value.</param>
    /// <param name="isSwitchSet">Whether it gives one to the switch. A member that it switches off may have a value.</param>
    public ContentError? FindOversight(object target, bool isSet, bool isSwitchSet)
    {
        if (isMissed && !isSet) return ContentError.Missing();
        if (switchField is null) return null;

        bool isOn = (bool)switchField.GetValue(target)!;
        if (isSet && !isOn && !isSwitchSet) return new($"does nothing without \"{switchField.Name}\": true");

        bool hasDefault = Type.IsValueType;
        bool lacksValue = isOn && !isSet && !hasDefault;
        return lacksValue ? new($"is missing, or else write \"{switchField.Name}\": false") : null;
    }

    /// <summary>
    /// Gives the field of a component the component of its type on the same object, unless it has a value already.
    /// </summary>
    /// <exception cref="ContentError">The field needs a value, and there is no such component.</exception>
    public void SetOwnComponent(object target, SceneReference own, SceneObject host)
    {
        if (info is not FieldInfo field || field.GetValue(target) is not null) return;

        field.SetValue(target, IsNullable ? own.TryFind(Type, host) : own.Find(Type, host));
    }

    /// <summary>
    /// Makes an object do without a value that a content file gives wrong: the field keeps its default, or gets a
    /// placeholder if it holds a picture. Returns false if the object needs the value.
    /// </summary>
    public bool TryLeaveOut(object target)
    {
        if (Type != typeof(Picture)) return !IsRequired;

        Set(target, Picture.Placeholder);
        return true;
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
        RangeAttribute { Maximum: int.MaxValue or >= (double)float.MaxValue } range =>
            $"{value} is less than {range.Minimum}",
        RangeAttribute range => $"{value} is not from {range.Minimum} to {range.Maximum}",
        LengthAttribute length when length.MinimumLength == length.MaximumLength =>
            $"must have {length.MinimumLength} entries",
        LengthAttribute { MinimumLength: 1 } => $"is an empty list",
        AllowedValuesAttribute allowed => $"\"{value}\" is not one of {string.Join(", ", allowed.Values)}",
        DeniedValuesAttribute => $"cannot be \"{value}\"",
        _ => (FormattableString)$"{constraint.FormatErrorMessage("it")}",
    };
}
