using System.Numerics;
using Engine;

namespace Game;

/// <summary>Pulls a book a little way out of its shelf while it is the one that the player has selected.</summary>
public sealed class BookInShelfInteractionInspector(BookVisualization bookVisualization) : Component
{
    const float LiftSeconds = 0.16f;
    const float LiftedScale = 1.12f;            // the long lens hardly enlarges what comes closer

    /// <summary>The offset of a selected book from its resting place, in metres in its shelf's space.</summary>
    public static readonly Vector3 MoveTweenTarget = new(0, 0.035f, -0.3f);

    /// <summary>The rotation of a selected book from its resting place, in degrees.</summary>
    public static readonly Vector3 RotationTweenTarget = new(2, 0, 0);

    public Action? onSelected, onDeselected;

    Tween? _selectSequence;

    /// <summary>The position whose book is pulled out, or null. The advice screen sets it.</summary>
    public static BookInShelf? SelectedBook
    {
        get;
        set
        {
            var previous = field;
            field = value;
            previous?.Visualization.interactionInspector.FollowSelection();
            value?.Visualization.interactionInspector.FollowSelection();
        }
    }

    public BookInShelf BookInShelf => bookVisualization.myBookInShelf;

    /// <summary>Whether the book is pulled out, or on its way out.</summary>
    public bool selected { get; private set; }

    protected override void OnEnabled()
    {
        FollowSelection();
        if (selected) _selectSequence!.Finish();
    }

    protected override void OnDisabled()
    {
        selected = false;
        _selectSequence?.Rewind();
        bookVisualization.RequestRedraw();
    }

    void FollowSelection()
    {
        bool isSelected = SelectedBook == BookInShelf;
        if (!IsRunning || isSelected == selected) return;

        selected = isSelected;
        (selected ? onSelected : onDeselected)?.Invoke();

        _selectSequence ??= new(this, LiftSeconds, ApplyLift) { Ease = Easing.OutCubic };
        if (selected) _selectSequence.Play();
        else _selectSequence.PlayBackwards();
    }

    void ApplyLift(float progress)
    {
        var (position, rotation) = bookVisualization.RestPose;
        bookVisualization.SetPose(
            position + MoveTweenTarget * progress,
            rotation * Rotations.FromDegrees(RotationTweenTarget * progress),
            float.Lerp(1, LiftedScale, progress));
    }
}
