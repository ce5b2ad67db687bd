using Engine;
using Framework;

namespace Game;

/// <summary>
/// The pinned sheet of a <see cref="TutorialNote"/>. Its text suits the device that the player is using.
/// </summary>
public sealed class TutorialCard : Image
{
    /// <summary>The widths that a card can have, from the usual one to the least likely to fit.</summary>
    public static readonly float[] Widths = [500, 420, 560, 640];

    readonly BodyText instruction = new() { FontSize = 26, Align = Anchors.Left };
    string? shownDevice;

    public TutorialCard(TutorialNote note) : base("kit/note", note.name)
    {
        Note = note;
        Width = Widths[0];
        Active = false;
        IsHitTarget = false;
        Add(new Column
        {
            Anchor = Anchors.Fill, Align = Anchors.StretchTop, Spacing = 4, Padding = new(28, 24, 28, 26),
            Children =
            [
                new NameText(Text.Key(note.TitleKey)) { FontSize = 28, Align = Anchors.Left },
                instruction,
            ],
        });
        Add(new Image("kit/pin")
        {
            Anchor = Anchors.Top, Pivot = new(0.5f, 0.5f), IgnoresLayout = true, IsHitTarget = false,
        });
        ShowDevice();

        var occurrence = new OccurrenceReference
        {
            _asset = note.step, occurrenceAction = TutorialAsset.OC_While_Tutorial_Active,
        };
        Conditional isStepActive = new ObjectOccuredCondition { occurenceReference = occurrence };
        Add(new GenericConditionListener(isStepActive) { onValueChanged = isActive => IsWanted = isActive });
    }

    public TutorialNote Note { get; }

    /// <summary>Whether the card's step is waiting to be completed.</summary>
    public bool IsWanted { get; private set; }

    /// <summary>Gives the card a width, and the height that its text needs then.</summary>
    public void SetWidth(float width)
    {
        Width = width;
        this.LayOut();
    }

    /// <summary>Changes the text if the player has changed to another device.</summary>
    public void ShowDevice()
    {
        string device = GetDevice();
        if (device == shownDevice) return;

        shownDevice = device;
        instruction.Text = Text.Key(Note.GetInstructionKey(device));
    }

    static string GetDevice()
    {
        if (ControllerManager.IsGamePad) return "Gamepad";
        if (ControllerManager.IsTouch) return "Touch";
        return ControllerManager.IsUsingPointer ? "Pointer" : "Keyboard";
    }
}
