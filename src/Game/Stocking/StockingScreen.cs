using Engine;
using Framework;

namespace Game;

/// <summary>
/// The controller of the stocking scene. It owns the selected genre that the player paints onto the shelves, and turns
/// painting into the events and toggles that sounds, tutorials and other content listen to.
/// </summary>
public sealed class StockingScreen : Component
{
    static StockingScreen? current;

    /// <summary>On while storage holds no book of the selected genre.</summary>
    public readonly ScriptableToggle selectedGenreEmptyToggle = GetToggle("toggle_SelectedGenreEmpty");

    /// <summary>On while the stocking screen is up.</summary>
    public readonly ScriptableToggle stockingScreenLoadedToggle = GetToggle("toggle_StockingScreenLoaded");

    /// <summary>Fired when painting found no book in storage.</summary>
    public readonly ScriptableEvent onSetBookFailedGenreEmpty = GetEvent("event_OnSetBookFailed");

    public readonly ScriptableEvent onGenreSelected = GetEvent("event_OnGenreSelected");
    public readonly ScriptableEvent onBookPlaced = GetEvent("event_OnBookPlaced");
    public readonly ScriptableEvent onBookRemoved = GetEvent("event_OnBookRemoved");

    /// <summary>Raised with the genre each time the selected genre is set, even to the same one.</summary>
    public static event Action<Genre>? OnGenreChanged;

    /// <summary>Raised each time the selected genre is set, after the other events for it.</summary>
    public static event Action? OnGenreChangedGeneric;

    /// <summary>The genre that painting puts onto the shelves. With <c>None</c>, painting takes books back.</summary>
    public static Genre SelectedGenre
    {
        get;
        set
        {
            field = value;
            OnGenreChanged.InvokeSafely(value, nameof(StockingScreen));
            current?.onGenreSelected.Invoke();
            OnGenreChangedGeneric.InvokeSafely(nameof(StockingScreen));
        }
    } = Genre.Crime;

    /// <summary>A source of change notifications for conditions and values that read the selected genre.</summary>
    public static ChangeSource SelectedGenreChanges => new(
        static changed => OnGenreChangedGeneric += changed,
        static changed => OnGenreChangedGeneric -= changed);

    /// <summary>The place for which the player is stocking, or null if none was chosen.</summary>
    public LocationTemplate? loadedTemplate { get; private set; }

    public static void SetGenre(Genre genre) => SelectedGenre = genre;
    public static void NextGenre() => SelectedGenre = SelectedGenre.NextGenre();
    public static void PrevGenre() => SelectedGenre = SelectedGenre.PrevGenre();

    /// <summary>Leaves for the place that was chosen on the map.</summary>
    public static void LoadLocation() => SceneLoader.LoadLocationScene();

    public static void BackToMap() => SceneLoader.LoadScene(SceneLoader.MAP_SCENE);

    protected override void OnCreated() => BookInShelf.ResetCurrentBookInShelf();

    protected override void OnStarted()
    {
        current = this;

        string location = GameState.Instance.selectedLocation;
        if (CMSManager.TryGetFirstByPath<LocationTemplate>(location, out var template)) loadedTemplate = template;
        else Log.Error($"Could not load {location}!");

        Log.Message("Finished Setup Stocking Screen");
        stockingScreenLoadedToggle.SetState(true);

        Shelf.OnFailedToSetGenre += OnFailedToSetGenre;
        Shelf.OnSetGenre += OnGenrePlaced;
        Inventory.OnGenreEmpty += CheckIfGenreEmpty;
        onGenreSelected.AddListener(CheckIfSelectedGenreEmpty);
        CheckIfSelectedGenreEmpty();
    }

    protected override void OnDestroyed()
    {
        if (current == this) current = null;
        stockingScreenLoadedToggle.SetState(false);
        BookInShelf.ResetCurrentBookInShelf();

        Shelf.OnFailedToSetGenre -= OnFailedToSetGenre;
        Shelf.OnSetGenre -= OnGenrePlaced;
        Inventory.OnGenreEmpty -= CheckIfGenreEmpty;
        onGenreSelected.RemoveListener(CheckIfSelectedGenreEmpty);
    }

    static ScriptableEvent GetEvent(string name) => CMSManager.Get<ScriptableEvent>(name);
    static ScriptableToggle GetToggle(string name) => CMSManager.Get<ScriptableToggle>(name);

    void OnGenrePlaced(Genre genre)
    {
        (genre is Genre.None ? onBookRemoved : onBookPlaced).Invoke();
        CheckIfSelectedGenreEmpty();
    }

    void OnFailedToSetGenre(Genre _)
    {
        onSetBookFailedGenreEmpty.Invoke();
        NavigatableControllerGlobal.Instance?.ResetRepeat(0);       // so that a held stick does not run on at once
    }

    void CheckIfSelectedGenreEmpty() => CheckIfGenreEmpty(SelectedGenre);

    void CheckIfGenreEmpty(Genre genre)
    {
        if (genre is not Genre.None && genre == SelectedGenre)
            selectedGenreEmptyToggle.SetState(Inventory.Instance.storage[(int)genre] <= 0);
    }
}
