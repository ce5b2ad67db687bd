using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Attaches every component that content can name to things that have nothing it could work with, as a mistaken name in
/// a content file does.
/// </summary>
public sealed class MisplacedComponentTests : GameTest
{
    /// <summary>Values of the members that must be written, as a content file gives them.</summary>
    static readonly Dictionary<Type, string> samples = new()
    {
        [typeof(float)] = "0.5",
        [typeof(string)] = "\"bare\"",
        [typeof(SceneObject)] = "\"bare\"",
        [typeof(WalkPath)] = "\"bare\"",
        [typeof(Action)] = "\"bare.Tag done\"",
        [typeof(Conditional)] = "true",
        [typeof(Curve)] = "[[0, 0], [1, 1]]",
        [typeof(DynamicColor)] = "\"#C8553D\"",
        [typeof(Genre)] = "\"Crime\"",
        [typeof(LocalizedString)] = "\"Menu_Quit\"",
        [typeof(LocalizedText)] = "\"Menu_Quit\"",
        [typeof(ModelName)] = "\"barrel\"",
        [typeof(AudioEffect)] = "\"sound_ShelfFull\"",
        [typeof(MusicTrackName)] = "\"track_Bandstand\"",
        [typeof(ScriptableEvent)] = "\"event_Noon\"",
        [typeof(ScriptableToggle)] = "\"toggle_Journal\"",
        [typeof(ScriptableCurve)] = "\"decline_Default\"",
        [typeof(BoostableProperty)] = "\"property_Travel\"",
        [typeof(BoostableAttribute)] = "\"property_Bookcase\"",
        [typeof(IGameplayEffect)] = "\"effect_Post\"",
        [typeof(PieceMotion)] = "\"motion_BookFalls\"",
        [typeof(SlotReference)] = "\"slot_Paint1\"",
        [typeof(Challenge)] = "\"challenge_Encore\"",
        [typeof(ChallengeCondition)] = """{ "challenge": "challenge_Encore", "state": "Active" }""",
        [typeof(ComponentTemplate)] = """{ "kind": "ParticleEmitter", "BurstCount": 1, "Duration": 0.1 }""",
    };

    readonly List<string> log = [];

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_component_that_lacks_what_it_needs_says_so_once_and_never_throws(bool isOnScreen)
    {
        using var gamepad = new SimulatedGamepad();
        using var game = new GameHost();
        game.UntilIn(SceneLoader.MAIN_MENU_SCENE).Press(gamepad, GamepadElement.DPadDown);
        var sets = LoadSets();
        Log.OnLine += Record;
        foreach (var set in sets)
        {
            SceneObject bare = isOnScreen ? new UIObject("bare") : new SceneObject("bare");
            bare.Add(new ComponentHost(() => set.components));
            var root = World.Add(isOnScreen ? new Canvas { Children = [bare] } : bare);
            game.Play(0.1f);
            bare.Active = false;
            game.Play(0.02f);
            root.Destroy();
        }

        Log.OnLine -= Record;
        Assert.Equal(log.Distinct(), log);
        Assert.DoesNotContain(log, static line => line.StartsWith($"{LogLevel.Exception}", StringComparison.Ordinal));
        Assert.Contains(log, static line => line.Contains("'bare' is not there, or has no Label"));

        void Record(LogLevel level, string line) => log.Add($"{level}: {line}");
    }

    /// <summary>Creates one set for each kind of component.</summary>
    static List<ComponentSet> LoadSets()
    {
        var kinds = new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(IContentComponent));
        var loader = new ContentLoader(GameDefinition.Current.Assemblies);
        loader.Load([.. ContentFiles.Read("assets", "*.json"), .. kinds.Select(static kind => ($"{kind.Key}.json", $$"""
            { "kind": "ComponentSet", "name": "{{kind.Key}}", "objects": ["bare"],
              "components": [{ "kind": "{{kind.Key}}", {{WriteRequired(kind.Value)}} }] }
            """))]);
        return [.. kinds.Keys.Select(kind => (ComponentSet)loader.Assets[kind])];
    }

    static string WriteRequired(Type kind) => string.Concat(
        from member in kind.GetMembers()
        where member.IsDefined(typeof(RequiredMemberAttribute)) && member is not Type
        let type = member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType
        where !type.IsAssignableTo(typeof(Component))
        select $"\"{member.Name}\": {WriteSample(type)}, ");

    static string WriteSample(Type type) => samples.GetValueOrDefault(type)
        ?? (type.GetElementType() is { } element ? $"[{WriteSample(element)}]" : $"{{ {WriteRequired(type)} }}");
}
