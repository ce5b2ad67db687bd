using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>A speech bubble in front of the camera, for the lines of a speaker who need not be there.</summary>
public sealed class TestSpeechBubble : SceneObject
{
    const int BubblesPerRow = 5;
    const float Distance = 1, Spacing = 0.1f;           // metres from the camera, and from bubble to bubble

    readonly LocalDialogView view;

    /// <param name="speaker">The speaker whose lines of the running dialogue are shown, or null for none.</param>
    public TestSpeechBubble(string? speaker = null) : base("test speech bubble")
    {
        var head = new SetToBonePositionOnEnable { onEnable = false };
        var bubble = new LocalDialogBubble();
        view = new(bubble, head)
        {
            characterName = speaker ?? "", listenToMainDialog = speaker is not null, skipReveal = true,
        };
        Add(head);
        Add(bubble);
        Add(view);
    }

    /// <summary>
    /// Returns how far right and up from the middle of the screen a bubble stands, in metres, if it is one of several.
    /// </summary>
    public static Vector2 GetOffset(int index, int count)
    {
        float column = index % BubblesPerRow - (Math.Min(count, BubblesPerRow) - 1) / 2f;
        return new Vector2(column, -(index / BubblesPerRow)) * Spacing;
    }

    /// <summary>Places the bubble before the main camera, in rows with the others. Does nothing without one.</summary>
    public void PlaceBeforeCamera(int index = 0, int count = 1)
    {
        if (MainCamera.transform is not { } camera) return;

        var offset = GetOffset(index, count);
        Position = camera.Position + camera.Forward * Distance + camera.Right * offset.X + camera.Up * offset.Y;
    }

    /// <summary>Shows a line, whoever speaks it, until <see cref="Hide"/>.</summary>
    public void Say(LocalizedLine line)
    {
        PlaceBeforeCamera();
        view.characterName = line.CharacterName;
        view.RunLine(line, static () => { });
    }

    public void Hide() => view.HideIfNecessary();
}
