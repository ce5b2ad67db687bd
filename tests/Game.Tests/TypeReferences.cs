using System.Reflection;
using System.Reflection.Emit;

namespace Game.Tests;

/// <summary>
/// Finds which types a class refers to. What the compiler leaves no trace of, such as constants and names, is not seen.
/// </summary>
static class TypeReferences
{
    const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance
        | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>Every kind of instruction, by its code in a method's body.</summary>
    static readonly Dictionary<short, OpCode> opCodes = typeof(OpCodes).GetFields()
        .Select(static field => (OpCode)field.GetValue(null)!)
        .ToDictionary(static code => code.Value);

    /// <summary>Finds the types that a class names in its declaration, its members and their code.</summary>
    /// <param name="searched">The members to search, such as only the static ones.</param>
    public static IEnumerable<Type> Of(Type user, BindingFlags searched = Own)
    {
        var methods = GetMethods(user, searched);
        var parameters = methods.SelectMany(static method => method.GetParameters()).ToList();
        var members = user.GetMembers(searched).Append(user);
        IEnumerable<Type?> used =
        [
            user.BaseType,
            .. user.GetInterfaces(),
            .. user.GetGenericArguments().SelectMany(static parameter => parameter.GetGenericParameterConstraints()),
            .. user.GetFields(searched).Select(static field => field.FieldType),
            .. methods.OfType<MethodInfo>().Select(static method => method.ReturnType),
            .. parameters.Select(static parameter => parameter.ParameterType),
            .. members.SelectMany(static member => member.CustomAttributes)
                .Concat(parameters.SelectMany(static parameter => parameter.CustomAttributes))
                .SelectMany(GetTypes),
            .. methods.SelectMany(GetMembersInCode).SelectMany(GetTypes),
        ];
        return used.OfType<Type>().SelectMany(Unfold).Distinct();
    }

    /// <summary>Finds the types of which a class creates objects, itself or by generic code.</summary>
    /// <param name="searched">The members to search, such as only the static ones.</param>
    public static IEnumerable<Type> CreatedBy(Type user, BindingFlags searched = Own) =>
        GetMethods(user, searched).SelectMany(GetMembersInCode).OfType<MethodBase>().SelectMany(GetCreated);

    /// <summary>Finds the methods that a class calls.</summary>
    public static IEnumerable<MethodBase> GetCalledMethods(Type user) =>
        GetMethods(user, Own).SelectMany(GetMembersInCode).OfType<MethodBase>();

    static List<MethodBase> GetMethods(Type type, BindingFlags searched) =>
        [.. type.GetMethods(searched), .. type.GetConstructors(searched)];

    /// <summary>Finds what a call creates: a constructor its object, generic code its <c>new()</c> arguments.</summary>
    static IEnumerable<Type> GetCreated(MethodBase called)
    {
        if (called.IsConstructor) yield return called.DeclaringType!;

        var arguments = GetTypeArguments(called);
        if (arguments.Length == 0) yield break;

        var parameters = GetTypeArguments(called.Module.ResolveMethod(called.MetadataToken)!);
        foreach (var (parameter, argument) in parameters.Zip(arguments))
        {
            if (parameter.GenericParameterAttributes.HasFlag(GenericParameterAttributes.DefaultConstructorConstraint))
                yield return argument;
        }
    }

    static Type[] GetTypeArguments(MethodBase method) =>
        [.. method.DeclaringType!.GetGenericArguments(), .. method.IsGenericMethod ? method.GetGenericArguments() : []];

    static IEnumerable<Type?> GetTypes(CustomAttributeData attribute) =>
        attribute.ConstructorArguments.Select(static value => value.Value as Type).Append(attribute.AttributeType);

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
}
