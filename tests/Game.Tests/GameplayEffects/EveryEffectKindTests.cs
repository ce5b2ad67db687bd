using System.Reflection;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>Tests the rules that every effect kind of the game must keep, also those not yet written.</summary>
public sealed class EveryEffectKindTests : IDisposable
{
    // The game's state does not show whether these run: they are heard, or logged, or leave a value behind.
    static readonly Type[] kindsThatDoNotShow =
    [
        typeof(EmoteEffect), typeof(EmoteEffectOnStop), typeof(PlayAudioEffect), typeof(PlayBackgroundAudioEffect),
        typeof(SetGamepadRGB), typeof(DebugEffect), typeof(CallbackEffect), typeof(SetGameStateIntDynamic),
        typeof(SetRecommDifficulty), typeof(SyncAchievementProgressEffect),
    ];

    const BindingFlags StaticFields =
        BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE);
    readonly KindSamples samples = new();
    readonly GameplayEffect carrier = new();

    static IEnumerable<Type> StoppableKinds =>
        from kind in new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(Effect)).Values
        where kind.IsAssignableTo(typeof(IStoppableEffect))
        select kind;

    public void Dispose() => game.Dispose();

    [Fact]
    public void Whatever_can_be_stopped_leaves_the_game_as_it_was()
    {
        foreach (var kind in StoppableKinds)
        {
            // The first stop may set something for good, such as a variable.
            var effect = Create(kind);
            effect.Start(carrier);
            effect.Stop(carrier);

            effect.Start(carrier);
            string running = DescribeGame();
            effect.Stop(carrier);
            string stopped = DescribeGame();

            effect.Start(carrier);
            AssertSame(running, DescribeGame());
            effect.Stop(carrier);
            AssertSame(stopped, DescribeGame());

            // Two starts may add up, but one stop ends them.
            effect.Start(carrier);
            effect.Start(carrier);
            effect.Stop(carrier);
            AssertSame(stopped, DescribeGame());
            Assert.True(
                running != stopped || kindsThatDoNotShow.Contains(kind),
                $"{kind.Name} changes nothing that {nameof(DescribeGame)} writes down");

            void AssertSame(string expected, string actual) => Assert.True(expected == actual, $"""
                {kind.Name} does not find the game as it was. Before:
                {string.Join('\n', expected.Split('\n').Except(actual.Split('\n')))}
                After:
                {string.Join('\n', actual.Split('\n').Except(expected.Split('\n')))}
                """);
        }
    }

    /// <summary>
    /// Writes down the state that effects can change. Static fields are found by themselves.
    /// </summary>
    static string DescribeGame() => string.Join('\n',
    [
        $"money {Inventory.Instance.money}",
        .. Inventory.Instance.storage.Select(static books => $"stores {books}"),
        .. Inventory.Instance.shelfManager.equippedShelves.Keys.Select(static part => $"has {part}").Order(),
        .. Slots.Instance.lockedSlots.Select(static slot => $"locks {slot}"),
        .. GameplayEffect.activeEffects.Select(static effect => $"runs {effect.name}").Order(),
        .. Slots.Instance.ownedItems.Items.Select(static item => $"owns {item}").Order(),
        .. Slots.Instance.equipedItems.Select(static pair => $"{pair.Value} in {pair.Key}").Order(),
        .. ChallengeData.Instance.activeChallenges.Items.Select(static challenge => $"{challenge} is active"),
        .. GameState.Instance.intDictionary.Select(static pair => $"{pair.Key} = {pair.Value}").Order(),
        .. SettingsManager.Instance!.behaviors.Select(static pair => $"{pair.Key} {((dynamic)pair.Value).Value}"),
        .. CMSManager.GetAtomsOfType<ScriptableToggle>().Select(static toggle => $"{toggle} {toggle.on}"),
        .. CMSManager.GetAtomsOfType<BoostableProperty>()
            .Select(static property => $"{property} {property.Boosts.Count} {property.GetValue()}"),
        $"easiness {RecommendationRequestUtility.EasinessFactor} {RecommendationRequestUtility.MaxSuccessweight}",
        .. from type in GameDefinition.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes())
           where !type.ContainsGenericParameters && !type.Name.StartsWith('<')
           from field in type.GetFields(StaticFields)
           where !field.IsLiteral
           let value = DescribeStatic(field)
           where value is not null
           select $"{type.Name}.{field.Name}: {value}",
    ]);

    /// <summary>
    /// Describes a static field that holds listeners, an asset, a text or a choice. Returns null for others, such as
    /// numbers, many of which only count up.
    /// </summary>
    static string? DescribeStatic(FieldInfo field)
    {
        var type = field.FieldType;
        if (type.IsAssignableTo(typeof(Delegate)))
            return $"{(field.GetValue(null) as Delegate)?.GetInvocationList().Length ?? 0} listeners";

        bool isChoice = type.IsEnum || type == typeof(bool) || type.IsAssignableTo(typeof(Asset));
        return isChoice || type == typeof(string) ? $"{field.GetValue(null)}" : null;
    }

    /// <summary>Creates an effect with all its members set, so that it does as much as it can.</summary>
    Effect Create(Type kind)
    {
        var effect = (Effect)Activator.CreateInstance(kind)!;
        foreach (var field in kind.GetFields(BindingFlags.Instance | BindingFlags.Public))
            field.SetValue(effect, CreateValue(field.FieldType, effect));
        return effect;
    }

    object CreateValue(Type type, Effect effect) => type switch
    {
        _ when type == typeof(bool) => true,
        _ when type == typeof(int) => 3,
        _ when type == typeof(float) => effect is FloatSettingEffect ? 0.25f : 10f,
        _ when type == typeof(NumberVariable) => new NumberVariable("Plums"),       // the sample challenge counts "Pears"
        _ when type == typeof(SettingID) =>
            effect is FloatSettingEffect ? SettingID.MusicVolume : SettingID.HideEffectPercentages,
        _ when type == typeof(SettingsChangeResetBehavior) => SettingsChangeResetBehavior.ResetToPrevious,
        _ when type == typeof(BoostableProperty) => CMSManager.Get<BoostableProperty>("property_Crime"),
        _ => samples.CreateValue(type),
    };
}
