using Engine;

namespace Game;

/// <summary>
/// The newspaper, which opens over the map or the shelves and leads back there: weather, articles, events and offers.
/// </summary>
public sealed class NewspaperUIManager : LocalUIManager
{
    LocalUIManager? previousScreen;

    public NewspaperUIManager() : base("Newspaper")
    {
        IsHitTarget = true;
        Add(new Modal());
        Add(new NavigatableGroup { resetLastOnDisable = true, onCancel = new(Close) });
        Add(new RoundButton("close") { Anchor = Anchors.TopRight, Offset = new(-72, -46), OnSubmit = Close });
    }

    /// <summary>Raised by the day change when the offers have been aged, to print the paper of the new day.</summary>
    public static event Action? OnRequestUpdateNewspaperContent;

    /// <summary>Prints the paper of a new day.</summary>
    public static void RequestUpdate() => OnRequestUpdateNewspaperContent.InvokeSafely(nameof(NewspaperUIManager));

    /// <summary>Opens the newspaper in place of the current screen. Does nothing if it is open.</summary>
    public void Open()
    {
        if (UIManager.currentLocalUIManager == this) return;

        previousScreen = UIManager.currentLocalUIManager;
        UIManager.SetUI(this);
    }

    /// <summary>Closes the newspaper and shows the screen from which it was opened.</summary>
    public void Close()
    {
        if (UIManager.currentLocalUIManager == this) UIManager.SetUI(previousScreen);
    }
}
