using System.Numerics;
using System.Runtime.CompilerServices;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Tests the rules that every condition, value and colour kind of the game must keep, also those not yet written.
/// </summary>
public sealed class EveryKindTests : IDisposable
{
    // A holder of these deliberately differs from a fresh evaluation: it keeps its first result or runs its own timer.
    static readonly Type[] kindsThatDifferWhenHeld =
    [
        typeof(RandomCondition), typeof(RandomConditionDynamic), typeof(RandomRange), typeof(RandomPaletteColor),
        typeof(TimeSinceCondition), typeof(DialogueVariableCondition),
        typeof(ScreenWidth), typeof(ScreenHeight), typeof(SaveSlotTotalTimePlayed),
        typeof(LastReccomendedBookPageCount),
        typeof(HasPreSplicesCondition), typeof(HasPostSplicesCondition), typeof(HasShortSplicesCondition),
        typeof(HasCharacterSomethingToSay), typeof(CharacterShopCondition),
        typeof(IsMainCameraMoving),         // a frame late, as the camera moves last
    ];

    static readonly Type[] kindsThatNoSampleChanges =
    [
        // Fixed while a run is loaded.
        typeof(ConstantValue), typeof(ConstantDynamicFloat), typeof(ConstantDynamicInt), typeof(ConstantColor),
        typeof(ForcedPickFloat), typeof(ScriptableEventConditionTrigger), typeof(IsTriggerCondition),
        typeof(UpdateConditionTriggerMechanism), typeof(SystemRAM), typeof(SupportsComputeShaders),
        typeof(IsLowEndGPU), typeof(HasDenseDisplay), typeof(RunsInRealTime), typeof(CanSendBugReports),
        typeof(IsCurrentSave),
        typeof(CurrentSaveReloadedFromFreshSave), typeof(SupportsProxyShadows), typeof(SupportsShader),
        typeof(SupportsMSAARenderTextures),
        typeof(IsGraphicsDeviceType), typeof(IsLowEndMobileGPU), typeof(SettingVisibleCondition),
        typeof(TotalItemsWithAttribute), typeof(PlatformSupportsAchievements),
        typeof(ApplicationOutOfFocusConditionPS5), typeof(HasAnyParentWithTag),

        // Driven by time or input, in tests of their own.
        typeof(TrueAfter), typeof(ConditionTrueSinceSetup), typeof(InputActionCondition), typeof(InputAxis),
        typeof(KeyboardSequenceCondition), typeof(GamePadSequenceCondition), typeof(TouchSequenceCondition),
        typeof(NumberOfIdleRecommendationRequests), typeof(IsEditingAnyInputFieldCondition),
        typeof(IsDropDownExpanded), typeof(IsEditingThisInputFieldCondition), typeof(TimeSinceLastEditingThis),
        typeof(IsNavigatableSelected), typeof(IsNavigatableNavigatable), typeof(IsNavigatableNavigatableInParent),

        // These would need the game to end, or a text that only one language has.
        typeof(SavingToQuitOrReload), typeof(LocalizedStringCondition),
    ];

    readonly GameHost game = new GameHost().UntilIn(SceneLoader.MAIN_MENU_SCENE).Play(0.1f);
    readonly KindSamples samples = new();
    readonly List<string> errors = [];
    readonly Vector2 windowSize = Screen.Size;

    sealed record Watched(Formula Formula, FormulaHolder Holder, Func<bool> IsUpToDate);

    public void Dispose()
    {
        SimulatedInput.ResizeWindow(windowSize);
        samples.Dispose();
        game.Dispose();
    }

    [Fact]
    public void No_kind_changes_its_result_without_reporting_it()
    {
        var kinds = KindSamples.Kinds.Except(kindsThatDifferWhenHeld).ToArray();
        Watched[] watched = [.. kinds.SelectMany(samples.CreateVariants).Select(Watch)];
        object[] firstResults = [.. watched.Select(static one => EvaluateAfresh(one.Formula))];
        HashSet<Type> changedKinds = [];

        foreach (var (change, apply) in samples.GetChanges(game))
        {
            apply();
            for (int i = 0; i < 3; i++) Frame.Step(0.01f);

            foreach (var (one, firstResult) in watched.Zip(firstResults))
            {
                if (!one.IsUpToDate()) errors.Add($"{one.Formula} is stale after {change}");
                if (!EvaluateAfresh(one.Formula).Equals(firstResult)) changedKinds.Add(one.Formula.GetType());
            }
        }

        // A kind whose result never changed could not have been caught.
        var untestedKinds = kinds
            .Except(changedKinds)
            .Except(kindsThatNoSampleChanges)
            .Where(static kind => !kind.IsSubclassOf(typeof(CompileCondition)));
        errors.AddRange(untestedKinds.Select(static kind => $"nothing in {nameof(KindSamples)} changes {kind.Name}"));
        Assert.True(errors.Count == 0, string.Join('\n', errors.Distinct()));
    }

    [Fact]
    public void No_kind_stays_subscribed_after_its_holder_is_disposed()
    {
        var holders = KindSamples.Kinds.ToDictionary(static kind => kind.Name, WatchAndDispose);
        Frame.Step(0.01f);
        GC.Collect();

        Assert.Empty(holders.Where(static pair => pair.Value.IsAlive).Select(static pair => pair.Key));

        [MethodImpl(MethodImplOptions.NoInlining)]          // so that no local variable keeps the holder alive
        WeakReference WatchAndDispose(Type kind)
        {
            var holder = Watch(samples.CreateVariants(kind).First()).Holder;
            holder.Dispose();
            return new(holder);
        }
    }

    [Fact]
    public void No_kind_throws_or_logs_an_error_while_no_run_is_loaded()
    {
        Watched[] fromTheRun = [.. CreateAll().Select(Watch)];
        var run = GameSave.Instance;
        GameSave.Instance = null;
        Log.OnLine += CollectError;

        foreach (var formula in CreateAll())
        {
            (formula as Condition)?.Evaluate();
            var watched = Watch(formula);
            watched.IsUpToDate();
            watched.Holder.Dispose();
        }

        foreach (var watched in fromTheRun) watched.Holder.Dispose();

        GameSave.Instance = run;
        Assert.Empty(errors);

        void CollectError(LogLevel level, string line)
        {
            if (level >= LogLevel.Error) errors.Add(line);
        }
    }

    static Watched Watch(Formula formula)
    {
        switch (formula)
        {
            case Condition condition:
                var conditional = new Conditional { condition = condition };
                conditional.Setup();
                return new(formula, conditional, () => conditional.Evaluate() == conditional.EvaluateRecalculating());

            case DynamicFloat value:
                var number = value.Setup(null);
                return new(formula, number, () => value.GetPercentage(Date.Today).IsNearly(number));

            case DynamicColor value:
                var colour = value.Setup(null);
                return new(formula, colour, () => ColorManager.IsSame(value.GetColor(Date.Today), colour));

            default:
                throw new NotSupportedException($"{formula} belongs to a family that this test cannot watch yet");
        }
    }

    static object EvaluateAfresh(Formula formula) => formula switch
    {
        Condition condition => condition.Evaluate(),
        DynamicFloat value => value.currentValue,
        _ => ((DynamicColor)formula).current,
    };

    IEnumerable<Formula> CreateAll() => KindSamples.Kinds.SelectMany(samples.CreateVariants);
}
