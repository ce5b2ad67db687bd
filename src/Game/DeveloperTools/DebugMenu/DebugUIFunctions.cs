namespace Game;

/// <summary>The functions that make the entries of the debug menu, a file for each group of tabs.</summary>
public static partial class DebugUIFunctions
{
    const string TemplateSavesLabel = "Template Saves";
    const string UpdateLocaLabel = "Update Loca";

    static bool isUpdatingLoca;

    public static DebugUIEntry TemplateSaves()
    {
        var templates = TemplateSave.GetDebugSaves();
        if (templates.Count == 0)
        {
            return new DebugUIInfoBox
            {
                Label = TemplateSavesLabel, Info = "No Template saves where able to be loaded",
            };
        }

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

    public static DebugUIEntry Logs()
    {
        var entry = new DebugUICollection<string> { Label = "Logs", ButtonText = "Refresh" };
        entry.OnApply = _ => Refresh();
        Refresh();
        return entry;

        void Refresh()
        {
            string[] lines = LogReceiver.GetLog().Split('\n', StringSplitOptions.RemoveEmptyEntries);
            if (lines.Length == 0) lines = ["None"];
            entry.SetList(lines, lines);
            entry.SetDirty();
        }
    }

    public static DebugUIEntry ShowFPS() => new DebugUIEntryToggle
    {
        Label = "Show FPS",
        OnApplyWithValue = static isShown => CMSManager.Get<ScriptableToggle>(FPSCounter.ToggleName).SetState(isShown),
    };

    public static DebugUIEntry NullRefTest() => new DebugUIButton
    {
        Label = "Null Ref Test",
        OnApply = static entry => entry.Label = "Null Ref Test | Applied the Null Ref Test",
    };

    /// <summary>Makes the button that fails, to see what an error does to the log and to bug reports.</summary>
    public static DebugUIEntry ArrayOutOfBoundsTest() => new DebugUIButton
    {
        Label = "Array Out Of Bounds Test",
        OnApply = static entry =>
        {
            int[] numbers = [1, 2, 3];
            entry.Label = $"{numbers[numbers.Length + 2]}";
        },
    };

    public static DebugUIEntry DeactivateDebugUI() => new DebugUIButton
    {
        Label = "Deactivate Debug UI (Will reload to Main Menu)",
        OnApply = static _ =>
        {
            DebugUIInitializer.DebugUIUnlocked = false;
            GameInitializerManaged.SaveAndReset();
        },
    };

    public static DebugUIEntry VersionNumber() =>
        new DebugUIInfoBox { Label = "VersionNumber", Info = Program.Version };

    public static DebugUIEntry ScriptingDefines() =>
        new DebugUIInfoBox { Label = "ScriptingDefines", Info = GameConfig.Instance.GetFormattedString() };

    public static DebugUIEntry EnableLocaQAMode() => new DebugUIButton
    {
        Label = "Enable Loca QA Mode",
        OnApply = static entry =>
        {
            if (LocalizationManager.IsDebugModeEnabled) return;

            entry.Label = "Loca QA Mode enabled";
            LocalizationManager.EnableDebugMode();
        },
    };

    public static DebugUIEntry UpdateLoca()
    {
        isUpdatingLoca = false;
        return new DebugUIButton { Label = UpdateLocaLabel, OnApply = static entry => ReloadTexts(entry) };
    }

    /// <summary>Reloads all texts, unless that is happening already. Afterwards it can be done again.</summary>
    static async void ReloadTexts(DebugUIEntry entry)
    {
        if (isUpdatingLoca || !LocalizationManager.IsSetup) return;

        isUpdatingLoca = true;
        entry.Label = "Updating Loca ...";
        try
        {
            await LocalizationManager.Refresh();
        }
        finally
        {
            isUpdatingLoca = false;
            entry.Label = UpdateLocaLabel;
        }
    }
}
