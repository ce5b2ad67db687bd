using System.Reflection;
using Engine;
using Framework;
using Xunit;

namespace Game.Tests;

/// <summary>
/// Holds that no name in an asset goes unchecked: every text that content can write says which names it takes, or names
/// its own object, or stands here with the reason why it may be any text.
/// </summary>
public sealed class WrittenNamesTests
{
    /// <summary>The texts whose names are not checked, and why.</summary>
    static readonly (string Reason, string Members)[] exceptions =
    [
        ("It names its own object, for others to refer to.",
            "Asset.name BookProfile.labels CharacterVisStep.keywords ClipLayer.layer "
            + "ClipLayer.parameters ColorAsset._name CustomPrefixProvider.prefix DeclaredLocaTags.tags Emote.name "
            + "Emotion.name LocalizedReplacementPair._key LocationTemplate.scene MotionTweens.motions "
            + "MusicTrackName.trackName NamedEvent.eventName SaleTest.name SetKeywords.keywords TemplateSave.label "
            + "WorldPositionProvider.id ActionDefinition.name AchievementIdentifiers.identifiers"),
        ("Nobody looks it up: it is shown, logged, compared or passed on as it is.",
            "ActionDefinition.category ActionDefinition.description CreditedWork.author CreditedWork.licence "
            + "CustomUnit.formatSpecifier DebugEffect.debugMessage DebugNavigationBehaviorImpl.debugMessage "
            + "EmoteActor.descriptiveName LocalizationInfo.additionalLanguageAliases LocalizationInfo.percentSign "
            + "LocalizationInfoProvider.sourceURLs LocalizedEnumeration.suffixes LogEffect.textToLog "
            + "NaturalNumberTranslator.unit PercentileTranslator.format StartActivity.id StopActivity.id "
            + "StringCompareCondition.compareValue UrlPromptButton.url"),
        ("Its class refuses a wrong one when it is loaded or first used.",
            "Bag.hand BlendShapeController.boneName BodyPart.model ColorPair.paints ColorSettingValue.paint "
            + "ConstraintCharacterPart.boneName LightGradients.moods LightGradients.times LocalizationInfo.cultureInfoID "
            + "LocaTags.textsOfAssets OccurrenceReference.occurrenceAction PainterlyCharacterPart.slots "
            + "PlaceInteraction.piece PlaceSet.pannedShots PlaceSet.shot PortraitTemplate.figure "
            + "RandomPaletteBodyPartColor.accentSlots Rig.boneNames SavableSettingEntry.savedValue SettingsTemplate.save "
            + "SupportsShader.shader TemplateSave.gameSave WagonObject.marker"),
        ("The check of the translations finds the texts to which it leads.", "LocalizedString.key TutorialNote.textKey"),
        ("A test compares it with the packages that ship.", "CreditedWork.names"),
        ("A font that this machine lacks is passed over.",
            "FontOverrideConfiguration.targetAsset FontOverrideConfiguration.targetFallbackChain "
            + "LocalizedFontAsset.prewarms"),
        ("It names what code adds to a scene later.",
            "DynamicBaseColor.target HasAnyParentWithTag.tag TutorialNote.targets "
            + "WorldPositionFollowerUI.WorldPositionName"),
    ];

    readonly KindRegistry kinds = new(GameDefinition.Current.Assemblies);
    readonly HashSet<Type> visited = [];
    readonly HashSet<string> others = [];

    [Fact]
    public void Every_text_that_content_can_write_is_checked_if_it_names_something()
    {
        Visit(typeof(Asset));
        string[] allowed = [.. exceptions.SelectMany(static row => row.Members.Split(' '))];
        var faults = others.Except(allowed)
            .Select(static text => $"{text}: say with a NameAttribute what it names, or here why it names nothing.")
            .Concat(allowed.Except(others).Select(static text => $"{text} is checked or gone: remove the exception."))
            .Order();
        Assert.Equal("", string.Join('\n', faults));
    }

    /// <summary>Dialogues check the names that they pass on during play, so players must not notice it.</summary>
    [Fact]
    public async Task Dialogues_check_names_without_a_search_through_all_that_stands_in_assets()
    {
        var kinds = GameDefinition.Current.Assemblies.SelectMany(static assembly => assembly.GetTypes())
            .SelectMany(static type => type.GetMethods(BindingFlags.Public | BindingFlags.Static))
            .Where(static method => method.IsDefined(typeof(DialogueCommandAttribute))
                || method.IsDefined(typeof(DialogueFunctionAttribute)))
            .SelectMany(static method => method.GetParameters())
            .Select(static parameter => parameter.GetCustomAttribute<NameAttribute>())
            .OfType<NameAttribute>()
            .Distinct()
            .ToList();
        Assert.NotEmpty(kinds);
        await CMSManager.BuildCMSTree();
        Assert.All(kinds, static kind =>
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            _ = kind.Present.Count();
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
        });
    }

    static bool HasText(Type type) =>
        type == typeof(string) || type.GetGenericArguments().Append(type.GetElementType()).OfType<Type>().Any(HasText);

    void Visit(Type type)
    {
        foreach (var part in type.GetGenericArguments().Append(type.GetElementType()).OfType<Type>()) Visit(part);
        bool isOurs = type.Assembly == typeof(Asset).Assembly
            || GameDefinition.Current.Assemblies.Contains(type.Assembly);
        if (!isOurs || type.IsAssignableTo(typeof(Saveable)) || !visited.Add(type)) return;

        if (type == typeof(ComponentTemplate)) Visit(typeof(IContentComponent));
        if (type == typeof(Component)) return;          // content refers to one instead of writing it

        foreach (var source in kinds.GetImplicitConversions(type).Keys) Visit(source);
        foreach (var kind in kinds.GetKinds(type).Values.Append(type).Distinct())
        {
            if (kind != type) Visit(kind);
            foreach (var field in kind.GetFields(BindingFlags.Public | BindingFlags.Instance))
            {
                Visit(field.FieldType);
                bool isChecked = field.IsDefined(typeof(NameAttribute)) || field.IsDefined(typeof(UniqueAttribute));
                if (HasText(field.FieldType) && !isChecked) others.Add($"{field.DeclaringType!.Name}.{field.Name}");
            }
            if (!kind.IsAssignableTo(typeof(IContentComponent))) continue;

            foreach (var property in kind.GetProperties().Where(static property => property.GetSetMethod() is not null))
            {
                Visit(property.PropertyType);
                if (HasText(property.PropertyType)) others.Add($"{property.DeclaringType!.Name}.{property.Name}");
            }
        }
    }
}
