using System.Reflection;

namespace Engine;

/// <summary>
/// A call that content attaches to an event of a component. It runs a method, or sets a property, of an asset or of an
/// object or component in the scene.
/// </summary>
/// <param name="target">
/// The asset, or a <see cref="SceneReference"/> to the object that is called or has the component.
/// </param>
/// <param name="owner">The class of what is called.</param>
/// <param name="value">
/// The value to pass, which may be a <see cref="SceneReference"/>; null for the one that the event brings.
/// </param>
sealed class SceneCall(object target, Type owner, MethodInfo method, object? value)
{
    const BindingFlags Callable = BindingFlags.Public | BindingFlags.Instance | BindingFlags.Static;

    readonly ParameterInfo? parameter = method.GetParameters().FirstOrDefault();
    bool isBeingMade;

    /// <summary>
    /// Whether a type is that of an event's handlers: a method without a result that takes one value or none.
    /// </summary>
    public static bool IsHandler(Type type) => type == typeof(Action)
        || (type.IsConstructedGenericType && type.GetGenericTypeDefinition() == typeof(Action<>));

    /// <summary>Whether a class has something to call that has a name, or one like it.</summary>
    public static bool CanMean(Type owner, string name) =>
        Spelling.Suggest(name, GetCallable(owner).Select(GetName)) != "";

    /// <summary>
    /// Finds the method with a name, or the setter of that property, which fits the value that is written or brought by
    /// the event.
    /// </summary>
    /// <exception cref="ContentError">There is none.</exception>
    public static MethodInfo FindMethod(Type owner, string name, Type handlerType, bool hasValue)
    {
        var raised = handlerType.GetGenericArguments().FirstOrDefault();
        var callable = GetCallable(owner).ToList();
        var named = callable.FindAll(method => GetName(method) == name);
        var fitting = hasValue
            ? named.Find(static method => method.GetParameters().Length == 1)
            : named.Find(method => method.GetParameters() is [var only] && only.ParameterType.IsAssignableFrom(raised))
                ?? named.Find(static method => method.GetParameters() is [] or [{ IsOptional: true }]);
        if (fitting is not null) return fitting;

        string problem = named.Count == 0
            ? $"{owner.Name} has no '{name}' to call{Spelling.Suggest(name, callable.Select(GetName))}"
            : $"'{name}' of {owner.Name} takes {(hasValue ? "no value" : "a value, after a space")}";
        throw new ContentError(problem);
    }

    /// <summary>Creates a handler for an event. The target is looked up each time that the event is raised.</summary>
    /// <param name="host">The object of the component whose event it is.</param>
    public Delegate CreateHandler(Type handlerType, SceneObject host)
    {
        if (handlerType == typeof(Action)) return () => Invoke(host, null);

        Func<SceneObject, Action<object?>> create = CreateHandler<object?>;
        var typed = create.Method.GetGenericMethodDefinition().MakeGenericMethod(handlerType.GetGenericArguments());
        return (Delegate)typed.Invoke(this, [host])!;
    }

    static IEnumerable<MethodInfo> GetCallable(Type owner) =>
        from method in owner.GetMethods(Callable)
        where method.GetParameters().Length <= 1 && method.GetBaseDefinition().DeclaringType != typeof(object)
        select method;

    static string GetName(MethodInfo method) =>
        method.IsSpecialName && method.Name.StartsWith("set_", StringComparison.Ordinal)
            ? method.Name[4..]
            : method.Name;

    Action<T> CreateHandler<T>(SceneObject host) => raised => Invoke(host, raised);

    /// <summary>Makes the call. One that fails is logged, and those after it are made all the same.</summary>
    void Invoke(SceneObject host, object? raised)
    {
        if (isBeingMade)
        {
            Log.Error($"{host.Name}: {owner.Name}.{GetName(method)} leads to itself, and is not called again");
            return;
        }

        isBeingMade = true;
        try
        {
            object called = target is SceneReference reference ? reference.Find(owner, host) : target;
            object?[] passed = parameter is null ? [] : [GetValue(parameter, host, raised)];
            method.Invoke(called, BindingFlags.DoNotWrapExceptions, null, passed, null);
        }
        catch (ContentError error)
        {
            Log.Warning(error.Message);
        }
        catch (Exception error)
        {
            Log.Exception($"{owner.Name}.{GetName(method)}", error);
        }
        finally
        {
            isBeingMade = false;
        }
    }

    object? GetValue(ParameterInfo parameter, SceneObject host, object? raised)
    {
        if (value is SceneReference named) return named.Find(parameter.ParameterType, host);
        if (value is not null) return value;

        bool isMissing = parameter.IsOptional && !parameter.ParameterType.IsInstanceOfType(raised);
        return isMissing ? parameter.DefaultValue : raised;
    }
}
