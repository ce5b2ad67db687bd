using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Holds that everything which ships can be met: the program uses it, or content can name it. A class is used if
/// something that is used itself creates it. A mention is enough only for what needs no object, such as static members.
/// </summary>
public sealed class ReachTests
{
    const BindingFlags All = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance
        | BindingFlags.Static | BindingFlags.DeclaredOnly;

    /// <summary>The classes that nothing reaches all the same, and why they ship.</summary>
    static readonly (Type Type, string Reason)[] exceptions =
    [
        (typeof(SimulatedInput), "Tests play the game with it."),
        (typeof(SimulatedGamepad), "Tests play the game with it."),
        (typeof(AppDataFile), "A programmer can add files to bug reports with it."),
        (typeof(CSVImporter), "Tools can read tables from the web with it."),
        (typeof(EmptyFileHandler), "It stands in for a store of saves that a platform lacks; ours lack none."),
        (typeof(NotImplementedAchievementManagerImpl), "It is for platforms without achievements; ours have them."),
        (typeof(IPoolable), "Nothing is created so often that it must be reused."),
        (typeof(SpriteDataSourceReference), "The bar of running effects leaves out nothing that has an icon."),
        (typeof(ChallengeSpriteDataSource), "The bar of running effects leaves out no challenge."),
        (typeof(ItemSpriteDataSource), "The bar of running effects leaves out no item."),
        (typeof(IsSlotDisplayInSlotCollection), "Slots ask for the whole shop, not for a part of it."),
        (typeof(SlotNavigationMaskNavigatable), "The focus on a slot asks its mask directly."),
        (typeof(RenderCamera), "No object that content can name has a camera of its own."),
        (typeof(WeatherVaneColliderDisabler), "The buttons for advice lie on the screen, in front of all props."),
    ];

    static readonly HashSet<Type> source =
    [
        .. new[] { typeof(World), typeof(GameDefinition), typeof(Wrenfold) }
            .SelectMany(static type => type.Assembly.GetTypes()),
    ];

    readonly KindRegistry kinds = new(GameDefinition.Current.Assemblies);
    readonly HashSet<Type> mentioned = [], reached = [], named = [];

    /// <summary>The types whose code has not been searched yet, and the members that can be met in each.</summary>
    readonly Queue<(Type Type, BindingFlags Members)> unread = [];

    [Fact]
    public void Everything_is_used_by_the_program_or_can_be_named_by_content()
    {
        Reach(typeof(Wrenfold).Assembly.EntryPoint!.DeclaringType!);
        foreach (var type in source.Where(IsFoundByReflection)) Reach(type);
        Name(typeof(Asset));
        while (unread.TryDequeue(out var next))
        {
            foreach (var used in TypeReferences.Of(next.Type, next.Members)) Mention(used);
            foreach (var created in TypeReferences.CreatedBy(next.Type, next.Members)) Reach(created);
        }

        var unreached = source.Where(IsWritten).Except(reached).ToList();
        var allowed = exceptions.Select(static row => row.Type).ToList();
        var faults = unreached.Except(allowed)
            .Select(static type => $"{type.Name}: nothing creates it, and content cannot name it.")
            .Concat(allowed.Except(unreached).Select(static type => $"{type.Name} can be met: remove the exception."))
            .Order()
            .ToList();
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>Whether code names a type where it uses it. Of an enum, the compiler leaves only the numbers.</summary>
    static bool IsWritten(Type type) =>
        !type.IsNested && !type.IsEnum && !type.IsDefined(typeof(CompilerGeneratedAttribute));

    /// <summary>Whether a class has something that is looked up by its name or its attributes.</summary>
    static bool IsFoundByReflection(Type type) =>
        type.BaseType is { Name: "SaveableSingleton`1" }
        || type.GetMethods(All).Any(static method => method.IsDefined(typeof(DialogueCommandAttribute))
            || method.IsDefined(typeof(DialogueFunctionAttribute)) || method.IsDefined(typeof(DebugUIAttribute)));

    /// <summary>Whether a type can be used without an object that code creates.</summary>
    static bool NeedsNoObject(Type type)
    {
        bool isStatic = type.IsAbstract && type.IsSealed;
        return isStatic || type.IsInterface || type.IsValueType
            || type.IsAssignableTo(typeof(Delegate)) || type.IsAssignableTo(typeof(Attribute));
    }

    /// <summary>Searches what can be used of a class without an object, or reaches a type that needs none.</summary>
    void Mention(Type type)
    {
        if (NeedsNoObject(type)) Reach(type);
        else if (IsNew(ref type, mentioned)) unread.Enqueue((type, All & ~BindingFlags.Instance));
    }

    void Reach(Type type)
    {
        if (IsNew(ref type, reached)) unread.Enqueue((type, All));
    }

    static bool IsNew(ref Type type, HashSet<Type> known)
    {
        if (type.IsConstructedGenericType) type = type.GetGenericTypeDefinition();
        return source.Contains(type) && known.Add(type);
    }

    /// <summary>Reaches what content can write where a value of a type is expected.</summary>
    void Name(Type type)
    {
        foreach (var part in type.GetGenericArguments().Append(type.GetElementType()).OfType<Type>()) Name(part);
        if (!source.Contains(type) || !named.Add(type)) return;
        if (type == typeof(ComponentTemplate)) Name(typeof(IContentComponent));
        if (type == typeof(Component)) return;          // content refers to one instead of writing it

        foreach (var kind in kinds.GetKinds(type).Values.Append(type))
        {
            Reach(kind);
            if (kind != type) named.Add(kind);
            foreach (var field in kind.GetFields()) Name(field.FieldType);
            if (!kind.IsAssignableTo(typeof(IContentComponent))) continue;

            var settable = kind.GetProperties().Where(static property => property.CanWrite);
            foreach (var property in settable) Name(property.PropertyType);
        }
    }
}
