using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows one page of settings at a time, and turns to the next or previous one. Pages without a visible setting are
/// skipped. When the game is quit meanwhile, a change that still waits for its confirmation is undone.
/// </summary>
public sealed class SettingsTabViewManager : SetupableBehaviour
{
    public required IReadOnlyList<TabPage> tabPages;

    /// <summary>Whether the last page is followed by the first.</summary>
    public bool loop;

    int _currentIndex = -1;             // may be that of a page that has nothing to show

    public static SettingsTabViewManager? Instance { get; private set; }

    /// <summary>The page that is shown, or null before the first one.</summary>
    public TabPage? current { get; private set; }

    /// <summary>Turns to the next page (1) or the previous one (-1).</summary>
    public void Move(int direction)
    {
        int index = _currentIndex;
        foreach (var _ in tabPages)
        {
            bool hasMoved = TryChangeCurrentIndex(index, direction, out index);
            if (hasMoved && tabPages[index].HasActiveMembers) break;
        }

        if (index != _currentIndex) Set(index);
    }

    /// <summary>Turns to a page, if it has anything to show.</summary>
    public void SetPage(TabPage page)
    {
        for (int i = 0; i < tabPages.Count; i++)
        {
            if (tabPages[i] == page && page.HasActiveMembers) Set(i);
        }
    }

    /// <inheritdoc cref="SetPage"/>
    public void Set(int index)
    {
        _currentIndex = index;
        var page = tabPages[index];
        if (page == current || !page.HasActiveMembers) return;

        current?.Hide();
        page.Show();
        current = page;
    }

    protected override void Setup() => Instance = this;

    protected override void OnEnabled()
    {
        OnMaskChanged();
        SettingsManager.onMaskChanged += OnMaskChanged;
        GameInitializerManaged.OnAppilcationQuit += ApplicationQuit;
    }

    protected override void OnDisabled()
    {
        SettingsManager.onMaskChanged -= OnMaskChanged;
        GameInitializerManaged.OnAppilcationQuit -= ApplicationQuit;
    }

    bool TryChangeCurrentIndex(int current, int direction, out int newIndex)
    {
        newIndex = Mathg.StepIndex(current, direction, tabPages.Count, loop);
        return newIndex != current;
    }

    /// <summary>Turns to the first page that has anything to show, if the current one has nothing.</summary>
    void OnMaskChanged()
    {
        if (current is { HasActiveMembers: true }) return;

        _currentIndex = -1;
        Move(1);
    }

    static void ApplicationQuit()
    {
        Log.Message("Canceling Settings Confirmation");
        SettingConfirmationManager.Instance?.TryCancel();
        _ = SettingsManager.Instance!.Save();
    }
}
