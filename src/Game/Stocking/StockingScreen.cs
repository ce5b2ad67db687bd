using Engine;
using Framework;

namespace Game;

/// <summary>
/// The controller of the stocking scene. It owns the selected genre that the player paints onto the shelves, and turns
/// painting into sounds and into the events that tutorials and other content listen to.
/// </summary>
public sealed class StockingScreen : Component
{
    /// <summary>Raised with the genre each time the selected genre is set, even to the same one.</summary>
    public static event Action<Genre>? OnGenreChanged;

    /// <summary>Raised each time the selected genre is set, after the other events for it.</summary>
    public static event Action? OnGenreChangedGeneric;

    /// <inheritdoc cref="Shelf.SelectedGenre"/>
    public static Genre SelectedGenre
    {
        get => Shelf.SelectedGenre;
        set
        {
            Shelf.SelectedGenre = value;
            OnGenreChanged.InvokeSafely(value, nameof(StockingScreen));
            OnGenreChangedGeneric.InvokeSafely(nameof(StockingScreen));
        }
    }

    /// <summary>Whether storage holds no book of the selected genre.</summary>
    public static bool IsSelectedGenreEmpty =>
        SelectedGenre is not Genre.None && Inventory.Instance.storage[(int)SelectedGenre] <= 0;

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
        string location = GameState.Instance.selectedLocation;
        if (CMSManager.TryGetFirstByPath<LocationTemplate>(location, out var template)) loadedTemplate = template;
        else Log.Error($"Could not load {location}!");

        Log.Message("Finished Setup Stocking Screen");

        Shelf.OnFailedToSetGenre += OnFailedToSetGenre;
        Shelf.OnSetGenre += OnGenrePlaced;
        OnGenreChangedGeneric += PlaySelectionSound;
    }

    protected override void OnDestroyed()
    {
        BookInShelf.ResetCurrentBookInShelf();

        Shelf.OnFailedToSetGenre -= OnFailedToSetGenre;
        Shelf.OnSetGenre -= OnGenrePlaced;
        OnGenreChangedGeneric -= PlaySelectionSound;
    }

    static void PlaySelectionSound() => UISounds.Play("sound_Tab");

    static void OnGenrePlaced(Genre genre)
    {
        bool isTakenBack = genre is Genre.None;
        UISounds.Play(isTakenBack ? "sound_BookOut" : "sound_BookIn");
        ScriptableEvent.TryInvoke(isTakenBack ? "event_OnBookRemoved" : "event_OnBookPlaced");
    }

    static void OnFailedToSetGenre(Genre _)
    {
        UISounds.Play("sound_Denied");
        ScriptableEvent.TryInvoke("event_OnSetBookFailedGenreEmpty");
        NavigatableControllerGlobal.Instance?.ResetRepeat(0);       // so that a held stick does not run on at once
    }
}
