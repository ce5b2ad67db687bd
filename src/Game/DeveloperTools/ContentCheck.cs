using System.Reflection;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Finds the mistakes that show only when all content is there: names in assets or dialogue scripts that nothing has or
/// that two things share, dialogues without a script, things for which there is no slot, weathers without light, slots
/// and input actions that are missing, and places that lack something.
/// </summary>
public static class ContentCheck
{
    static readonly string[] tags =
        [DialogViewMain.AUTO_CONTINUE_OPTIONS_TAG, DialogViewMain.NO_PORTRAIT_TAG, LocalDialogView.LOCAL_TAG];

    static readonly string[] tagsWithSeconds = [LocalDialogView.ADVANCE_COMMAND, LocalDialogView.DISAPPEAR_COMMAND];

    /// <summary>The names under which lines of dialogues and articles can be spoken.</summary>
    internal static IEnumerable<string> Speakers => CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
        .Select(static portrait => portrait.character?.CharacterName)
        .OfType<string>()
        .Concat(NewspaperArticleDialogView.Speakers);

    /// <summary>
    /// The start-up step that reports the mistakes. What a place lacks is never tolerated. A player's game looks for
    /// none, as the tests have done that.
    /// </summary>
    public static async Task Run()
    {
        if (BuildOptions.EnableDebugUI.IsActive()) await Task.Run(ReportMistakes);
    }

    /// <summary>The start-up step that reports names of objects which no scene and no screen has.</summary>
    public static async Task CheckObjectNames()
    {
        if (!BuildOptions.EnableDebugUI.IsActive()) return;

        string[] elements = [.. World.GetAll<UIObject>().Select(static element => element.Name)];
        await Task.Run(() => ContentMistakes.Report(
            FindUnknownObjects(CMSManager.ObjectReferences, elements).Select(static error => error.Message)));
    }

    /// <summary>
    /// Returns an error for each name in assets that leads nowhere, leads to another place or belongs to two things, and
    /// for each thing that no slot accepts.
    /// </summary>
    public static IEnumerable<ContentError> FindInAssets()
    {
        var texts = CMSManager.AllValues
            .Where(static value => value.Value is string and not "")
            .ToLookup(static value => value.Field);
        var names =
            from ofField in texts
            let kind = ofField.Key.GetCustomAttribute<NameAttribute>()
            where kind is not null
            from value in ofField
            select (kind, (string)value.Value, value.Place);
        var ids =
            from value in CMSManager.AllValues
            where value.Field.IsDefined(typeof(UniqueAttribute))
            let id = $"{value.Value}"
            where id != ""
            group (id, value.Place) by value.Field;
        var shelves =
            from value in CMSManager.AllValues
            let shelf = value.Value as ShelfTemplate
            where shelf is not null
            select (shelf.part.name, value.Place);
        var books =                                     // a line that was copied, and not changed
            from book in CMSManager.AllAssets.OfType<BookProfile>()
            select ($"{book.title.key} by {book.author.key}", $"{book.DefinedIn}: {book.name}.{nameof(book.title)}");
        return
        [
            .. NameAttribute.FindUnknown(names.Concat(CMSManager.CalledNames)),
            .. ids.SelectMany(FindDuplicates), .. FindDuplicates(shelves), .. FindDuplicates(books),
            .. FindObjectsOfOtherPlaces(), .. FindThingsWithoutSlot(), .. FindSlotsWithoutMarker(),
            .. FindOffersWithAgeOfOthers(), .. FindWeathersWithoutLight(),
        ];
    }

    /// <summary>
    /// Returns an error for each name or tag in dialogue scripts, and each dialogue, that leads nowhere, and for what can
    /// never happen in them.
    /// </summary>
    public static IEnumerable<ContentError> FindInDialogues(DialogueProject scripts) =>
    [
        .. scripts.FindUnknownNames(), .. FindUnknownSpeakers(scripts), .. FindUnknownTags(scripts),
        .. TruthTags.FindUnknownFacts(scripts), .. FindMissingNodes(scripts), .. FindDialoguesOfOthers(scripts),
        .. scripts.FindUnreachedLines(), .. scripts.FindUnknownTexts(ComparedTexts),
    ];

    /// <summary>Returns an error for each name of an object that neither a scene has nor one of the screens.</summary>
    /// <param name="elements">The names of the elements of all screens.</param>
    public static IEnumerable<ContentError> FindUnknownObjects(
        IEnumerable<SceneReference> references, IEnumerable<string> elements)
    {
        var names = GameDefinition.Current.GetObjectNames().Concat(elements).ToHashSet();
        return
            from reference in references
            where !names.Contains(reference.Name)
            let hint = Spelling.Suggest(reference.Name, names)
            select new ContentError(
                $"there is no object '{reference.Name}' in any scene or screen{hint}", reference.Location);
    }

    /// <summary>Returns an error for each marker of a slot that no asset describes: nothing could stand there.</summary>
    public static IEnumerable<ContentError> FindUnknownSlots()
    {
        string[] slots = [.. CMSManager.GetAtomsOfType<SlotReference>().Select(static slot => slot.name)];
        return
            from model in ModelLibrary.Recipes.ModelNames
            from marker in ModelLibrary.Recipes.GetLines(model, "marker")
            let name = marker.Words[0]
            where name.StartsWith("slot_", StringComparison.Ordinal) && !slots.Contains(name)
            select marker.Line.Error($"there is no slot '{name}'{Spelling.Suggest(name, slots)}");
    }

    /// <summary>Returns an error for each action that the game listens to, but that the player's devices lack.</summary>
    public static IEnumerable<ContentError> FindMissingActions(InputPlayer input) =>
        from action in typeof(InputActionIds).GetFields()
        let id = (int)action.GetRawConstantValue()!
        where !input.Actions.Any(known => known.Id == id && known.Name == action.Name)
        select new ContentError($"there is no action with the id {id} and the name '{action.Name}'", "actions.json");

    static IEnumerable<(string Variable, string Text, string Location)> ComparedTexts =>
        from value in CMSManager.AllValues
        let condition = value.Value as StringCompareCondition
        where condition is not null
        select (condition.variableName.Key, condition.compareValue, value.Place);

    static void ReportMistakes()
    {
        ContentError[] mistakes =
        [
            .. FindInAssets(),
            .. FindInDialogues(DialogueScripts.Project),
            .. FindUnknownSlots(),
            .. InputPlayer.Instance is { } input ? FindMissingActions(input) : [],
        ];
        ContentMistakes.Report(mistakes.Select(static error => error.Message));

        string[] inPlaces = [.. PlaceCheck.FindMistakes().Select(static error => error.Message)];
        if (inPlaces.Length > 0) throw new ContentError(string.Join('\n', inPlaces));
    }

    static IEnumerable<ContentError> FindDuplicates(IEnumerable<(string Id, string Place)> ids) =>
        from same in ids.GroupBy(static id => id.Id)
        from copy in same.Skip(1)
        select new ContentError($"'{same.Key}' is taken by {same.First().Place}", copy.Place);

    /// <summary>Lists the slots of all shops, and those that things bring along.</summary>
    static SlotReference[] ListSlots() =>
    [
        .. CMSManager.GetAtomsOfType<SlotReferenceCollection>().SelectMany(static shop => shop._slots),
        .. CMSManager.AllValues.Select(static value => value.Value)
            .OfType<AddSlot>()
            .Select(static effect => effect.slotReference),
    ];

    static IEnumerable<ContentError> FindThingsWithoutSlot()
    {
        var slots = ListSlots();
        return
            from item in CMSManager.GetAtomsOfType<EquipableItem>()
            where item.template is { isPictureOnly: false }
                && !Array.Exists(slots, slot => slot.Accepts(item.gameplayEffect.attributes))
            select new ContentError(
                "no slot accepts this thing: give its gameplayEffect the attributes of one",
                $"{item.DefinedIn}: {item.name}");
    }

    static IEnumerable<ContentError> FindSlotsWithoutMarker()
    {
        var recipes = ModelLibrary.Recipes;
        var markers = recipes.ModelNames.SelectMany(recipes.GetMarkerNames).ToHashSet();
        return
            from slot in ListSlots().Distinct()
            where !markers.Contains(slot.name)
            select new ContentError(
                $"no model has a marker '{slot.name}', so this slot is nowhere", $"{slot.DefinedIn}: {slot.name}");
    }

    /// <summary>
    /// Returns an error for each offer that ages by how long another one has been on sale, as a copy of that offer does.
    /// One that leaves when another comes is none.
    /// </summary>
    static IEnumerable<ContentError> FindOffersWithAgeOfOthers() =>
        from offer in CMSManager.GetAtomsOfType<PurchasableObjectTemplate>()
        from value in AssetValue.FindIn([offer])
        let start = (value.Value as ObjectOccuredTimePassedCondition)?.occurenceReference
        where start?.occurrenceAction == PurchasableObjectTemplate.OC_BEGAN_BEING_ON_SALE && start._asset != offer
            && value.Place.Contains($"{offer.name}.{nameof(offer.depreciationBehavior)}", StringComparison.Ordinal)
        select new ContentError(
            $"this offer has the age of {start._asset.name}: write its own name",
            $"{value.Place}.{nameof(ObjectOccuredCondition.occurenceReference)}");

    static IEnumerable<ContentError> FindWeathersWithoutLight()
    {
        var conditionsOfLights = CMSManager.GetAtomsOfType<LightGradients>()
            .Select(static light => AssetValue.FindIn([light]).Select(static value => value.Value))
            .Select(static values => values.OfType<WeatherCondition>().ToArray())
            .ToArray();
        return
            from config in CMSManager.GetAtomsOfType<WeatherConfig>()
            where !Array.Exists(conditionsOfLights, conditions => Array.TrueForAll(
                conditions, condition => condition._weathers.Contains(config.weather) != condition.Not))
            select new ContentError(
                $"no LightGradients is for {config.weather}",
                $"{config.DefinedIn}: {config.name}.{nameof(config.weather)}");
    }

    /// <summary>Returns an error for each object that is to get components in one place, but only others have it.</summary>
    static IEnumerable<ContentError> FindObjectsOfOtherPlaces()
    {
        var recipes = ModelLibrary.Recipes;
        var places = LocationTemplate.All.Select(static location => location.scene).ToHashSet();
        var placesOf = recipes.ModelNames
            .SelectMany(ModelLibrary.GetObjectNames, static (model, name) => (Model: model, Name: name))
            .ToLookup(static pair => pair.Name, static pair => pair.Model);
        return
            from set in CMSManager.GetAtomsOfType<ComponentSet>()
            let place = set.within?.Name
            where places.Contains(place)
            from target in set.objects
            let owners = placesOf[target.Name]
            where owners.Any() && owners.All(places.Contains) && !owners.Contains(place)
            select new ContentError(
                $"'{target.Name}' is not in '{place}', but in {string.Join(" and ", owners.Distinct())}",
                target.Location);
    }

    static IEnumerable<ContentError> FindUnknownSpeakers(DialogueProject scripts)
    {
        string[] speakers = [.. Speakers];
        return
            from spoken in scripts.Lines
            let name = spoken.Line.CharacterName
            where name != "" && !speakers.Contains(name) && !spoken.Line.IsLocal()
            select new ContentError(
                $"nobody who speaks is called '{name}'{Spelling.SuggestOrList(name, speakers)}", spoken.Location);
    }

    static IEnumerable<ContentError> FindUnknownTags(DialogueProject scripts)
    {
        string[] known = [.. tags, .. CMSManager.GetAtomsOfType<Clue>().Select(static clue => clue.name)];
        return
            from tagged in scripts.Lines
            from tag in tagged.Line.Tags
            where !known.Contains(tag)
                && !tag.Equals(DialogViewMain.NO_PORTRAIT_TAG, StringComparison.OrdinalIgnoreCase)
                && !TruthTags.IsTruthTag(tag)
                && !tagsWithSeconds.Any(start => tag.StartsWith(start, StringComparison.Ordinal))
            let hint = Spelling.SuggestOrList(tag, [.. known, .. tagsWithSeconds])
            select new ContentError($"there is no tag '{tag}'{hint}", tagged.Location);
    }

    static IEnumerable<ContentError> FindMissingNodes(DialogueProject scripts) =>
        from snippet in CMSManager.AllAssets.OfType<DialogSnippetBase>()
        where !scripts.HasNode(snippet.nodeName)
        let hint = Spelling.Suggest(snippet.nodeName, scripts.NodeNames)
        select new ContentError(
            $"no dialogue script has a node '{snippet.nodeName}'{hint}", $"{snippet.DefinedIn}: {snippet.name}");

    /// <summary>Returns an error for each dialogue of a character in which only others speak.</summary>
    static IEnumerable<ContentError> FindDialoguesOfOthers(DialogueProject scripts)
    {
        var speakers = CMSManager.GetAtomsOfType<CharacterPortraitAtom>()
            .Select(static portrait => portrait.character?.CharacterName)
            .ToHashSet();
        return
            from snippet in CMSManager.AllAssets.OfType<DialogSnippetBase>()
            let name = snippet.character?.CharacterName
            where speakers.Contains(name) && scripts.HasNode(snippet.nodeName)
            let others = scripts.GetLineIds(snippet.nodeName)
                .Select(id => new LocalizedLine("", scripts.GetText(id), [], []).CharacterName)
                .Where(speakers.Contains)
                .ToArray()
            where others.Length > 0 && !others.Contains(name)
            select new ContentError(
                $"'{name}' says nothing in '{snippet.nodeName}', but {others[0]} does",
                $"{snippet.DefinedIn}: {snippet.name}.{nameof(snippet.character)}");
    }
}
