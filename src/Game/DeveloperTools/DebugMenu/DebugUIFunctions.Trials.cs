/*
 * Makes the buttons and the switch that start hand-run trials of rendering, shelves, files,
 * settings and text layout. Each entry only forwards to the class that does the work.
 */
using Framework;

namespace Game;

// The tab "Trials": parts of the game that a developer tries out by hand.
public static partial class DebugUIFunctions
{
    [DebugUI("Trials", 0)]
    public static DebugUIEntry OpenOffscreenRenderer()
    {
        // The lambda captures this variable, so the panel is made at the first press and reused by
        // later ones. A new menu makes a new entry, which starts without a panel.
        OffscreenRendererPanel? panel = null;
        return new DebugUIButton { Label = "Off-Screen Renderer", OnApply = _ => (panel ??= new()).Open() };
    }

    [DebugUI("Trials", 1)]
    public static DebugUIEntry FillShelves() =>
        new DebugUIButton { Label = "Fill Shelves", OnApply = static _ => StockingScreenTest.FillShelvesRandomly() };

    [DebugUI("Trials", 1)]
    public static DebugUIEntry EmptyShelves() =>
        new DebugUIButton { Label = "Empty Shelves", OnApply = static _ => StockingScreenTest.Clear() };

    /// <summary>
    /// As OnApply returns nothing, the async lambda cannot be awaited: Apply returns while writing
    /// may still go on, and its caller cannot catch a later error.
    /// </summary>
    [DebugUI("Trials", 2)]
    public static DebugUIEntry WriteTestFile() => new DebugUIButton
    {
        Label = "Write Test File",
        OnApply = static async _ => await new FileSystemTester(ManagedFileSystem.FileHandler).Write(),
    };

    [DebugUI("Trials", 2)]
    public static DebugUIEntry ReadTestFile() => new DebugUIButton
    {
        Label = "Read Test File",
        OnApply = static async _ => await new FileSystemTester(ManagedFileSystem.FileHandler).Read(),
    };

    [DebugUI("Trials", 3)]
    public static DebugUIEntry LogSavedForms() =>
        new DebugUIButton { Label = "Log Saved Forms", OnApply = static _ => SettingTester.TestSaving() };

    /// <summary>
    /// The switch applies itself, so TestAll receives true or false as soon as it is flipped.
    /// </summary>
    [DebugUI("Trials", 4)]
    public static DebugUIEntry TestTextLayout() => new DebugUIEntryToggle
    {
        Label = "Lay Out Texts in Every Frame", OnApplyWithValue = TextRenderTester.TestAll,
    };
}
