using Engine;
using Framework;

namespace Game;

/// <summary>
/// A genre button of the stocking screen. It selects its genre, shows how many such books are in storage, and shakes
/// when the player tries to put in one that is not there.
/// </summary>
public sealed class StockingScreenButton : GenreButton
{
    const float ShakeDegrees = 1, ShakeSeconds = 0.25f;

    readonly Genre genre;
    Tween? _shakeTween;

    public StockingScreenButton(Genre genre) : base(genre)
    {
        this.genre = genre;
        OnSubmit = () => StockingScreen.SelectedGenre = genre;
        Add(new Subscriptions(this));
        Add(LongRow.Adjust(new SetRectWidth(LongRow.ButtonWidth)));
        Caption.Add(LongRow.Adjust(new SetEnabled(false)));

        // The gamepad and the keyboard have buttons of their own for the genres, so the focus stays on the shelves.
        this.ForPointerOnly();
    }

    void OnGenreChanged(Genre selected) => IsSelected = selected == genre;
    void ShowCount(int count) => Count = count;

    void OnFailedToSetGenre(Genre failed)
    {
        if (failed != genre) return;

        _shakeTween?.Finish();
        _shakeTween = this.Shake(new(0, 0, ShakeDegrees), ShakeSeconds);
    }

    /// <summary>Keeps a genre button up to date while it is shown.</summary>
    sealed class Subscriptions(StockingScreenButton button) : Component
    {
        aint storage = null!;

        protected override void OnEnabled()
        {
            storage = Inventory.Instance.storage[(int)button.genre];
            storage.OnValueChanged += button.ShowCount;
            StockingScreen.OnGenreChanged += button.OnGenreChanged;
            Shelf.OnFailedToSetGenre += button.OnFailedToSetGenre;

            button.ShowCount(storage);
            button.OnGenreChanged(StockingScreen.SelectedGenre);
        }

        protected override void OnDisabled()
        {
            storage.OnValueChanged -= button.ShowCount;
            StockingScreen.OnGenreChanged -= button.OnGenreChanged;
            Shelf.OnFailedToSetGenre -= button.OnFailedToSetGenre;
        }
    }
}
