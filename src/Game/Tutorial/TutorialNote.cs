using Engine;
using Framework;

namespace Game;

/// <summary>
/// An asset with what a step of the tutorial shows: a note that says what to do, and a pointer to where. A step that
/// leads over several screens has a note for each. A note's texts have its <see cref="textKey"/> and one of the endings
/// <c>_Title</c>, <c>_Pointer</c>, <c>_Keyboard</c>, <c>_Gamepad</c> and <c>_Touch</c>.
/// </summary>
public sealed class TutorialNote : Asset, IComposesTextKeys
{
    static readonly string[] devices = ["Pointer", "Keyboard", "Gamepad", "Touch"];

    public required TutorialAsset step;

    /// <summary>What the keys of the note's texts begin with. By default it is the name of the step.</summary>
    public string textKey = "";

    /// <summary>
    /// The names of the controls that the note is about. The pointer shows the first of them that can be used, and the
    /// note is hidden while none can.
    /// </summary>
    public string[] targets = [];

    /// <summary>The key of the note's title.</summary>
    public string TitleKey => $"{KeyStart}_Title";

    IEnumerable<string> IComposesTextKeys.ComposedTextKeys =>
        [TitleKey, .. devices.Select(GetInstructionKey)];

    string KeyStart => textKey is "" ? step.name : textKey;

    /// <summary>Returns the key of what the note says to a player with a device, such as "Touch".</summary>
    public string GetInstructionKey(string device) => $"{KeyStart}_{device}";
}
