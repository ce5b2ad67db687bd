/*
 * Makes the entries of the tabs "General", "Info" and "Loca". DebugUIInitializer takes the entries
 * from the registrations and fills in the path and orders that an entry leaves open from its
 * attribute. The functions run when the menu is made, their lambdas only when an entry is applied.
 * Several lambdas change their entry's label to report what happened, which also marks the entry
 * as dirty.
 */
using Engine;
using Framework;

namespace Game;

/// <summary>The functions that make the entries of the debug menu, a file for each group of tabs.</summary>
public static partial class DebugUIFunctions
{
    const string TemplateSavesLabel = "Template Saves";
    const string UpdateLocaLabel = "Update Loca";

    /// <summary>
    /// Static, so the entries of a later menu share it with a reload that an earlier one started.
    /// </summary>
    static bool isUpdatingLoca;

    /// <summary>Makes the debug menu's slider for the game speed.</summary>
    [DebugUI("General", 100)]
    public static DebugUIEntry CreateGameTimeEntry() => new DebugUIEntryFloat
    {
        Label = "Set Game Speed", Value = 1, min = 1, max = 20,
        autoApply = true, OnApplyWithValue = GameTimeManager.SetGameSpeed,
    };

    /// <summary>
    /// The entry's own TabOrder stays at its default of -1, which counts as unset, so AddEntry
    /// replaces it with -12.
    /// </summary>
    [DebugUI("General", -1, TabOrder = -12)]
    public static DebugUIEntry TemplateSaves()
    {
        var templates = TemplateSave.GetDebugSaves();
        if (templates.Count == 0)
        {
            // A text takes the place of the list, because an empty collection would throw as soon
            // as its CurrentName is read.
            return new DebugUIInfoBox
            {
                Label = TemplateSavesLabel, Info = "No Template saves where able to be loaded",
            };
        }

        // OnApply runs before OnApplyWithValue, so the label changes before loading begins.
        var entry = new DebugUICollection<TemplateSave>
        {
            Label = TemplateSavesLabel,
            OnApply = static entry => entry.Label = "TEMPLATE SAVE LOADED",
            OnApplyWithValue = static template =>
                GameResetter.LoadFromTemplate(template, SceneLoader.MAIN_MENU_SCENE),
        };
        entry.SetList(templates, static template => template.name);
        return entry;
    }

    [DebugUI("General", -1, TabOrder = -12)]
    public static DebugUIEntry Logs()
    {
        var entry = new DebugUICollection<string> { Label = "Logs", ButtonText = "Refresh" };
        entry.OnApply = _ => Refresh();
        // The first filling cannot be left to the button, because a collection ignores Apply while
        // its list is empty.
        Refresh();
        return entry;

        void Refresh()
        {
            string[] lines = LogReceiver.GetLog().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            // Keeps the list from becoming empty, which would also disable the button that
            // refreshes it.
            if (lines.Length == 0) lines = ["None"];
            entry.SetList(lines, lines);
            // SetList does not mark the entry as changed, as setting a label does, so it is done
            // here.
            entry.SetDirty();
        }
    }

    [DebugUI("General", 1)]
    public static DebugUIEntry ShowFPS() => new DebugUIEntryToggle
    {
        Label = "Show FPS",
        OnApplyWithValue = static isShown => CMSManager.Get<ScriptableToggle>(FPSCounter.ToggleName).SetState(isShown),
    };

    [DebugUI("General", 12)]
    public static DebugUIEntry NullRefTest() => new DebugUIButton
    {
        Label = "Null Ref Test",
        OnApply = static entry => entry.Label = "Null Ref Test | Applied the Null Ref Test",
    };

    /// <summary>Makes the button that fails, to see what an error does to the log and to bug reports.</summary>
    [DebugUI("General", 13)]
    public static DebugUIEntry ArrayOutOfBoundsTest() => new DebugUIButton
    {
        Label = "Array Out Of Bounds Test",
        OnApply = static entry =>
        {
            // The index is 3 + 2 = 5, but the last valid one is 2, so this throws before the label
            // is set.
            int[] numbers = [1, 2, 3];
            entry.Label = $"{numbers[numbers.Length + 2]}";
        },
    };

    [DebugUI("General", 17)]
    public static DebugUIEntry DeactivateDebugUI() => new DebugUIButton
    {
        Label = "Deactivate Debug UI (Will reload to Main Menu)",
        OnApply = static _ =>
        {
            // The unlocked state is carried over when a run is loaded, so it must be cleared
            // explicitly, and before the reset.
            DebugUIInitializer.DebugUIUnlocked = false;
            GameInitializerManaged.SaveAndReset();
        },
    };

    [DebugUI("Info", -2)]
    public static DebugUIEntry VersionNumber() =>
        new DebugUIInfoBox { Label = "VersionNumber", Info = GameDefinition.Current.Version };

    [DebugUI("Info", 11)]
    public static DebugUIEntry ScriptingDefines() =>
        new DebugUIInfoBox { Label = "ScriptingDefines", Info = GameConfig.Instance.GetFormattedString() };

    [DebugUI("Loca", 3)]
    public static DebugUIEntry EnableLocaQAMode() => new DebugUIButton
    {
        Label = "Enable Loca QA Mode",
        OnApply = static entry =>
        {
            // A second press, or one after the mode was enabled elsewhere, changes neither the
            // mode nor the label.
            if (LocalizationManager.IsDebugModeEnabled) return;

            entry.Label = "Loca QA Mode enabled";
            LocalizationManager.EnableDebugMode();
        },
    };

    [DebugUI("Loca", 3)]
    public static DebugUIEntry UpdateLoca()
    {
        isUpdatingLoca = false;
        return new DebugUIButton { Label = UpdateLocaLabel, OnApply = static entry => ReloadTexts(entry) };
    }

    /// <summary>Reloads all texts, unless that is happening already. Afterwards it can be done again.</summary>
    static async void ReloadTexts(DebugUIEntry entry)
    {
        if (isUpdatingLoca || !LocalizationManager.IsSetup) return;

        // Set before the first await, so a second press during the reload returns at the check
        // above.
        isUpdatingLoca = true;
        entry.Label = "Updating Loca ...";
        try
        {
            // The task is kept so that the measurement and the await below share one reload.
            var refreshing = LocalizationManager.Refresh();
            BenchmarkingUtility.BenchAndLog(refreshing, UpdateLocaLabel);
            await refreshing;
        }
        finally
        {
            // In the finally block because a failed reload would otherwise leave the flag set and
            // block all further presses. The error itself is still passed on.
            isUpdatingLoca = false;
            entry.Label = UpdateLocaLabel;
        }
    }
}
