using System.Numerics;
using System.Reflection;
using System.Runtime.CompilerServices;
using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Builds instances of every condition, value and colour kind of the game by reflection, so that tests cover a new kind
/// without listing it. All instances read the same few pieces of game state, which <see cref="GetChanges"/> changes.
/// </summary>
sealed class KindSamples : IDisposable
{
    readonly ScriptableToggle toggle = new() { name = "toggle_Sample" };
    readonly ScriptableEvent bell = new() { name = "event_Sample", logOccurrence = true };
    readonly BoostableProperty property = new() { name = "property_Sample" };
    readonly ScriptableConditionContainer container = new() { name = "condition_Sample" };
    readonly LocationTemplate park = CMSManager.Get<LocationTemplate>("location_Park");
    readonly Character guest = new() { name = "char_Sample" };

    readonly Challenge challenge = new()
    {
        name = "challenge_Sample",
        title = "challenge_Sample",
        challengeProgressProvider = new GameStateIntProgress { valueName = "Pears", total = 9 },
    };

    readonly EquipableItem item = CMSManager.Get<EquipableItem>("item_Bookcase3");
    readonly SlotReference slot = CMSManager.Get<SlotReference>("slot_Ribbon");
    readonly BoostableAttribute attribute = CMSManager.Get<BoostableAttribute>("property_Bookcase");
    readonly SlotReferenceCollection shop = ShopManager.CurrentShopSlots!;

    SimulatedGamepad? gamepad;

    sealed class Fern : IBoostSource
    {
        public string EffectTitle => "Fern";
        public IReadOnlyList<BoostableAttribute> Attributes => [];
    }

    sealed class Hand : IDraggableSource
    {
        public EquipableItem? myItem { get; set; }
    }

    public KindSamples()
    {
        container.condition = toggle;
        container.Setup();

        park.lockedConditional = toggle;
        park.Setup();
        var appointment = new CharacterAppointment
        {
            name = "appointment_Sample", character = guest, condition = toggle,
            subscribeToConditionAndFireOnStateChange = true,
        };
        CMSManager.BuildCMSTree([.. CMSManager.AllAssets, guest, appointment]);
        appointment.Setup();
        challenge.SetActive();
    }

    public void Dispose() => gamepad?.Dispose();

    public static IEnumerable<Type> Kinds =>
        new KindRegistry(GameDefinition.Current.Assemblies).GetKinds(typeof(Formula)).Values;

    /// <summary>
    /// Returns one change to each piece of game state that a kind can read. A new subsystem adds its own here.
    /// </summary>
    public Dictionary<string, Action> GetChanges(GameHost game) => new()
    {
        ["a gamepad is taken up"] = () => TakeUpGamepad(game),
        ["the gamepad is unplugged"] = () => gamepad!.Dispose(),
        ["a toggle goes on"] = () => toggle.SetState(true),
        ["an event fires"] = bell.Invoke,
        ["a number is set"] = () => GameState.SetInt("Pears", 3),
        ["a stamp is collected"] = challenge.SetStampCollected,
        ["a text is set"] = () => GameState.SetString("DogName", "Comma"),
        ["a property is boosted"] = () => property.AddBoost(new(10, new Fern(), property)),
        ["a property collapses"] = () => property.AddBoost(new(-200, new Fern(), property)),
        ["money comes in"] = () => Inventory.Instance.money.Add(5),
        ["books are bought"] = () => Inventory.Instance.AddGenreToStorage(Genre.Crime, 2),
        ["an item is gained"] = item.AddToOwned,
        ["an item is placed"] = () => item.PlaceAt(slot),
        ["it is dragged"] = () => ((IDraggableSource)new Hand { myItem = item }).BeginDragging(),
        ["it brings a slot along"] = () => item.AddSubSlot(CMSManager.Get<SlotReference>("slot_Bookcase4")),
        ["it is put down"] = static () => IDraggableSource.currentSource!.StopDragging(default),
        ["its slot joins the shop"] = () => CMSManager.Get<EquipableItem>("item_Bookcase1").AddSubSlot(slot),
        ["a layout is kept"] = () => ShopPresetManager.Instance.CreatePresetForCurrentShop(),
        ["an offer goes on sale"] = PutOnSale,
        ["storage runs out"] = () => TestShop.Store(),
        ["the shelves are emptied"] = () => TestShop.Stock(),
        ["another shop becomes current"] = () => new SlotReferenceCollection().SetAsCurrent(),
        ["the first shop is cleared"] = shop.ClearAllSlots,
        ["a day passes"] = () => Date.Today.Add(1),
        ["the weekend comes"] = () => Date.Today.Add(4),
        ["the weather turns"] = () => WeatherManager.SetWeatherTo(CMSManager.Get<WeatherConfig>("weather_Storm")),
        ["winter comes"] = () => Date.Today.Add(2 * Date.DAYS_PER_SEASON),
        ["night falls"] = () => GameWorldTimeManager.SetTime(1),
        ["the text debug mode goes on"] = LocalizationManager.EnableDebugMode,
        ["the debug menu is unlocked"] = static () => DebugUIInitializer.DebugUIUnlocked = true,
        ["a setting changes"] = () => SettingID.HideEffectPercentages.TrySetValue(true),
        ["the UI is enlarged"] = () => SettingID.UpscaleUI.TrySetValue(true),
        ["a genre is recoloured"] = () => Genre.Crime.ToSettingID().TrySetValue(Colour.Red),
        ["another genre is selected"] = StockingScreen.NextGenre,
        ["things are filtered"] = () => UIManager.GetScreen<CustomizationUIManager>().SetMask(attribute),
        ["the journal turns to a person"] = static () =>
            UIManager.GetScreen<JournalUIManager>().SetCurrentPage(
                UIManager.GetScreen<JournalUIManager>().pages.First(static page => page is CharacterPage)),
        ["a colour slot is set"] = () =>
            ColorManager.SetColor(CMSManager.Get<SlotReference>("slot_Ribbon"), Colour.Red),
        ["the window is resized"] = () => SimulatedInput.ResizeWindow(new(900, 900)),
        ["the camera starts to move"] = () => GameInitializerManaged.OnUpdate += MoveCamera,
        ["the player pans and zooms"] = () => PanAndZoom(game),
        ["the language changes"] = () => WaitFor(LocalizationManager.Setup("de"), game),
        ["a save appears"] = () => WaitFor(SaveAndListSaves(), game),
        ["a scene starts to load"] = () => _ = SceneLoader.LoadScene(SceneLoader.MAP_SCENE),
        ["the toggle goes off"] = () => toggle.SetState(false),
        ["a place is unlocked"] = park.Unlock,
        ["the shop goes there"] = () => Travel(game),
        ["a book is sold there"] = SellBook,
        ["nobody comes all day"] = StartDayWithoutVisitors,
        ["a visitor is given good advice"] = () => Advise(game),
        ["a character is talked to"] = () => TalkTo(guest),
        ["the advice ends"] = () => TestAdvice.Manager.Close(),
        ["a character may come there"] = () => toggle.SetState(true),
        ["the shelves are stocked"] = () => WaitFor(SceneLoader.LoadScene(SceneLoader.STOCKING_SCREEN_SCENE), game),
        ["the wagon is furnished"] = () => WaitFor(SceneLoader.LoadScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE), game),
    };

    /// <summary>Returns a sample of a kind, and one more for each other setting of each of its simple fields.</summary>
    public IEnumerable<Formula> CreateVariants(Type kind)
    {
        yield return Create(kind);

        foreach (var field in GetFields(kind).Where(static field => field.Name != nameof(Condition.update)))
        {
            foreach (object value in GetSettings(field.FieldType))
            {
                var variant = Create(kind);
                field.SetValue(variant, value);
                yield return variant;
            }
        }
    }

    /// <summary>Returns a value for a field of a type: a sample that this class knows, or else a new object.</summary>
    public object CreateValue(Type type)
    {
        if (GetKnownValues().FirstOrDefault(type.IsInstanceOfType) is { } known) return known;
        if (type.GetElementType() is not { } elementType) return Activator.CreateInstance(type)!;

        var array = Array.CreateInstance(elementType, 1);
        array.SetValue(CreateValue(elementType), 0);
        return array;
    }

    static void MoveCamera() => MainCamera.transform?.Position += Vector3.UnitX;

    static void PanAndZoom(GameHost game)
    {
        game.ConfirmPopUps();                   // until then the game stands still
        var camera = new DragableCamera { minPosition = new(-50), maxPosition = new(50) };
        var zoom = new ZoomInOut { zoomInCondition = new() };
        World.Add(new SceneObject(ShopCameras.ShopCameraName) { Components = [new CameraRig(), camera, zoom] });
        GameInitializerManaged.OnUpdate += () => camera.Delta = Vector2.One;
    }

    void TakeUpGamepad(GameHost game)
    {
        gamepad = new();
        game.Play(0.05f).Press(gamepad, GamepadElement.DPadDown);
    }

    static void PutOnSale()
    {
        var shops = ShopSystemData.Instance;
        shops.Fill(shops.GetOrCreate("Sample"), CMSManager.AllAssets.OfType<PurchasableObjectTemplate>().First());
    }

    static void StartDayWithoutVisitors()
    {
        VisitorStack.OnCollectVisitors += static (shares, _) => shares.Clear();
        Location.Current!.VisitorSpawnerInstance!.StartSpawning(Location.Template!);
    }

    static void TalkTo(Character character)
    {
        DialogManager.StartDialog(CMSManager.Get<DialogSnippet>("snippet_News_Summer04"), character);
        DialogManager.Instance!.dialogueRunner.Stop();
    }

    static void WaitFor(Task task, GameHost game) => game.Until(() => task.IsCompleted);

    static async Task SaveAndListSaves()
    {
        await GameSave.Instance!.StageAndSaveAllLoadedInstances();
        await SaveManager.LoadAllSaves();
    }

    void Travel(GameHost game)
    {
        game.UntilIn(SceneLoader.MAP_SCENE);
        WaitFor(GameState.FinishDay(), game);
        GameState.Instance.selectedLocation = park.name;
        WaitFor(SceneLoader.LoadLocationScene(), game);
        game.UntilPhase(LocationStateType.OpeningPhase);
    }

    static void Advise(GameHost game)
    {
        TestShop.Stock((Genre.Travel, 24));
        game.AskForAdvice("visitor_ShoreLeave");
        TestAdvice.Manager.SelectedBook = TestAdvice.ShownBooks.MinBy(static book => Math.Abs(book.GetFit() - 0.25f));
        TestAdvice.Manager.Recommend();
    }

    void SellBook()
    {
        Inventory.Instance.SellBook(Genre.Crime, 1, out _);
        park.GetData().soldBooks[(int)Genre.Crime]++;
    }

    static FieldInfo[] GetFields(Type kind) => kind.GetFields(BindingFlags.Instance | BindingFlags.Public);

    static object[] GetSettings(Type type)
    {
        if (type.IsEnum) return [.. Enum.GetValues(type).Cast<object>()];
        if (type == typeof(bool)) return [false, true];
        if (type == typeof(int)) return [-1, 1];
        if (type == typeof(float)) return [0f, 2f];
        if (type == typeof(DynamicFloat)) return [(DynamicFloat)1];
        if (type == typeof(NumberVariable)) return [new NumberVariable("Plums")];
        if (type == typeof(BoostableProperty)) return [CMSManager.Get<BoostableAttribute>("property_Bookcase")];
        if (type == typeof(Curve)) return [new Curve([0, 0], [Date.DAYS_PER_YEAR, 1])];
        return type == typeof(string) ? ["Comma", "de"] : [];
    }

    Formula Create(Type kind)
    {
        var formula = (Formula)Activator.CreateInstance(kind)!;
        foreach (var field in GetFields(kind))
        {
            bool canChange = (field.FieldType.GetElementType() ?? field.FieldType).IsAssignableTo(typeof(IUpdatable));
            bool isPick = field.FieldType.Name == typeof(ComparableCollection<>).Name;
            if (canChange || isPick || field.IsDefined(typeof(RequiredMemberAttribute)))
                field.SetValue(formula, CreateValue(field.FieldType));
        }

        return formula;
    }

    object[] GetKnownValues() =>
    [
        toggle,
        bell,
        property,
        container,
        park,
        guest,
        challenge,
        new ComparableCollection<LocationTemplate> { list = [park] },
        new ComparableCollection<BoostableProperty> { comparison = CollectionComparison.None },
        item,
        slot,
        attribute,
        shop,
        new NewableItemReference { item = item },
        new ScheduledEvent { conditional = new ScheduleCondition { schedule = new() { days = [1] } } },
        (Condition)toggle,
        new Conditional { condition = toggle },
        new GameStateInt { key = "Pears" },
        new ConditionalColor { conditional = toggle },
        new NumberVariable("Pears"),
        new SceneReference("Pears", ""),
        new TextVariable("DogName"),
        new OccurrenceReference { _asset = bell, occurrenceAction = ScriptableEvent.OC_OCCURED },
        new SpecificDate { days = [1] },
        new OnEvent { _eventReceiver = bell },
        new When { when = new OnEvent { _eventReceiver = bell } },
        new BoostAllOtherGenres { value = 10 },
        Date.StartDate,
        new float[] { 1, 2, 3, 4, 5, 6, 7 },
        (SceneName)SceneLoader.MAIN_MENU_SCENE,
        "book",
        (NavigatableReference)"book",
        (PlayerAction)InputActionIds.ToggleEscMenu,
        new SavableSettingEntry { id = SettingID.HideEffectPercentages, savedValue = "1" },
        .. CMSManager.AllAssets,
    ];
}
