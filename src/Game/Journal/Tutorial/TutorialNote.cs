using Engine;

namespace Game;

/// <summary>
/// An asset with what a step of the tutorial shows: a note that says what to do, and a pointer to where. The note's
/// texts have the name of the step and one of the endings <c>_Title</c>, <c>_Pointer</c>, <c>_Keyboard</c>,
/// <c>_Gamepad</c> and <c>_Touch</c>.
/// </summary>
public sealed class TutorialNote : Asset
{
    public required TutorialAsset step;

    /// <summary>
    /// The names of the controls that the step is about. The pointer shows the first of them that can be used.
    /// </summary>
    public string[] targets = [];
}
