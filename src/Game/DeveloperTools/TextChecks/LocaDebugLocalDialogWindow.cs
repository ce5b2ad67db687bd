using Engine;
using Framework;

namespace Game;

/// <summary>
/// The window that shows the lines which characters speak over their heads, in a bubble in front of the camera. The
/// longest come first, as they may not fit. Left Ctrl+M shows the next one, and with left Shift the previous one.
/// </summary>
public sealed class LocaDebugLocalDialogWindow : DeveloperPanel
{
    const int PreviewLength = 25;

    readonly DropDown dropdown;
    readonly TestSpeechBubble DialogBubble = new();
    LocalDialogLine[] localDialogLines = [];

    public LocaDebugLocalDialogWindow() : base("Lines over heads")
    {
        Window.Anchor = Anchors.TopLeft;
        dropdown = AddDropDown("Line", [], index => RunLine(localDialogLines[index]));
        AddButtons(("Previous", ShowPrevious), ("Any", ShowRandomLine), ("Next", ShowNext));
        AddButtons(("Copy id", CopyCurrentLineID), ("Show copied id", PlayFromClipboard));
        Add(new Updater(this));
    }

    /// <summary>Whether such a window is open, which then has Ctrl+M to itself.</summary>
    public static bool IsOpen => World.Get<LocaDebugLocalDialogWindow>() is { Active: true };

    public void ShowNext() => Step(1);
    public void ShowPrevious() => Step(-1);
    public void ShowRandomLine() => RunLine(Cards.RandomEntry(localDialogLines));

    /// <summary>
    /// Shows a line in the bubble, selects it if it is listed, and opens the window. Null closes the window.
    /// </summary>
    public void RunLine(LocalDialogLine? line)
    {
        if (line is null)
        {
            Close();
            return;
        }

        Open();
        int index = Array.IndexOf(localDialogLines, line);
        if (index >= 0) dropdown.SetValue(index, notify: false);
        DialogBubble.Say(line.LocalizedLine);
    }

    public void CopyCurrentLineID()
    {
        if (localDialogLines.Length > 0) localDialogLines[dropdown.Value].lineID.CopyToClipboard();
    }

    /// <summary>Shows the line whose id is on the clipboard, if it is listed.</summary>
    public void PlayFromClipboard()
    {
        string id = StringExtensions.FromClipboard();
        if (!TestLines.TryCleanUpLineID(ref id)) return;

        var copied = Array.Find(localDialogLines, line => line.lineID == id);
        if (copied is not null) RunLine(copied);
    }

    protected override void Dispose() => DialogBubble.Destroy();

    protected override void OnShown()
    {
        World.Add(DialogBubble);
        CollectLocalDialogLines();
        LocalizationManager.onLanguageChanged += CollectLocalDialogLines;
    }

    protected override void OnHidden()
    {
        LocalizationManager.onLanguageChanged -= CollectLocalDialogLines;
        DialogBubble.Hide();
    }

    static string Describe(LocalDialogLine line)
    {
        string preview = line.text.Length > PreviewLength ? line.text[..PreviewLength] : line.text;
        return $"{line.lineID}: {preview}";
    }

    /// <summary>Lists the lines in the current language, and shows the selected one.</summary>
    void CollectLocalDialogLines()
    {
        localDialogLines = [.. LocalDialogLine.CollectAll()];
        dropdown.Options = ToTexts(localDialogLines.Select(Describe));
        Step(0);
    }

    void Step(int direction)
    {
        if (localDialogLines.Length == 0) return;

        dropdown.Step(direction, notify: false);
        RunLine(localDialogLines[dropdown.Value]);
    }

    sealed class Updater(LocaDebugLocalDialogWindow window) : Component
    {
        protected override void OnUpdate()
        {
            window.DialogBubble.PlaceBeforeCamera();
            if (!Keyboard.IsHeld(Key.LeftControl) || !Keyboard.WentDown(Key.M)) return;

            if (Keyboard.IsHeld(Key.LeftShift)) window.ShowPrevious();
            else window.ShowNext();
        }
    }
}
