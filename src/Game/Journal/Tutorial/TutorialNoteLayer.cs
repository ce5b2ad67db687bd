using System.Numerics;
using Engine;

namespace Game;

/// <summary>
/// The UI layer that shows the note of the tutorial's current step. The note hangs near the control that the step is
/// about, covers nothing, and takes neither the focus nor the pointer.
/// </summary>
public sealed class TutorialNoteLayer : UIObject
{
    const float CheckSeconds = 0.25f;           // between two searches for the target and for room
    const float BobDistance = 10, BobSeconds = 1.1f;
    const float PointerGap = 8;                 // between the target and the tip
    const float NoteGap = 24;                   // around the target and the pointer

    static readonly Vector2 pointerSize = new(78, 94);

    readonly TutorialCard[] cards;
    readonly Image pointer = new("kit/pointer")
    {
        Size = pointerSize, Pivot = new(0.5f, 0.1f), Active = false, IsHitTarget = false,
    };
    readonly FreeSpaceFinder space;

    TutorialCard? shownCard;
    NavigatableElement? target;
    double nextCheckTime;

    public TutorialNoteLayer() : base("TutorialNotes")
    {
        Anchor = Anchors.Fill;
        BlocksPointer = false;
        space = new(this);
        cards = [.. CMSManager.GetAtomsOfType<TutorialNote>().Select(static note => new TutorialCard(note))];
        foreach (var card in cards) Add(card);
        Add(pointer);
        Add(new Updater(this));
    }

    void Refresh()
    {
        var card = FindWantedCard();
        if (card != shownCard) nextCheckTime = 0;
        if (card is null)
        {
            if (shownCard is not null) Hide();
            return;
        }

        card.ShowDevice();
        if (Clock.UnscaledTime >= nextCheckTime)
        {
            nextCheckTime = Clock.UnscaledTime + CheckSeconds;
            target = FindTarget(card.Note);
            Place(card);
        }

        MovePointer();
    }

    /// <summary>Returns the card of the current step, unless something covers the screen.</summary>
    TutorialCard? FindWantedCard()
    {
        if (InputBlocker.IsGameBusy || ModalStack.IsBlocked(this)) return null;

        foreach (var card in cards)
        {
            if (card.IsWanted) return card;
        }
        return null;
    }

    static NavigatableElement? FindTarget(TutorialNote note)
    {
        var usable = NavigatableBase.CurrentlyAvailable;
        foreach (string name in note.targets)
        {
            for (int i = 0; i < usable.Count; i++)
            {
                if (usable[i].Object.Name == name && usable[i].IsOnScreen && !ModalStack.IsBlocked(usable[i].Object))
                    return usable[i];
            }
        }
        return null;
    }

    /// <summary>Shows a card where it covers nothing. Where there is no room, the pointer alone has to do.</summary>
    void Place(TutorialCard card)
    {
        if (shownCard != card) card.LayOut();

        var reserved = target is null ? default : GetReservedBounds(target);
        var size = new Vector2(card.Width, card.Height);
        var present = new Rectangle(card.Offset - size / 2, size);
        bool isShown = shownCard == card && card.Active;
        if (isShown && space.IsFree(present, reserved)) return;

        bool hasRoom = space.TryFind(size, reserved.Centre, reserved, out var place);
        if (shownCard != card) Hide();
        shownCard = card;
        if (hasRoom)
        {
            card.Offset = place.Centre;
            if (!isShown)
            {
                card.Unfold();
                UISounds.Play("sound_Popup");
            }
        }
        else
        {
            card.Active = false;
        }
    }

    void Hide()
    {
        if (shownCard is { Active: true })
        {
            shownCard.Fold();
            UISounds.Play("sound_Fold");
        }

        shownCard = null;
        target = null;
        pointer.Active = false;
    }

    /// <summary>Keeps the pointer at its target, above it or, at the upper edge of the screen, below it.</summary>
    void MovePointer()
    {
        pointer.Active = target.Exists();
        if (!pointer.Active) return;

        var bounds = GetCanvasBounds(target!);
        bool isAbove = IsPointerAbove(bounds);
        float bob = UIMotion.IsReduced
            ? 0
            : BobDistance * (1 - MathF.Cos((float)(Clock.UnscaledTime % BobSeconds) * MathF.Tau / BobSeconds)) / 2;

        pointer.LocalRotation = isAbove ? Quaternion.Identity : Rotations.FromDegrees(0, 0, 180);
        pointer.Offset = isAbove
            ? new(bounds.Centre.X, bounds.Top + PointerGap + bob)
            : new(bounds.Centre.X, bounds.Y - PointerGap - bob);
    }

    bool IsPointerAbove(Rectangle bounds) => bounds.Top + PointerGap + pointerSize.Y + BobDistance < Height / 2;

    /// <summary>Returns the room that a target takes up together with the pointer, in canvas space.</summary>
    Rectangle GetReservedBounds(NavigatableElement element)
    {
        var bounds = GetCanvasBounds(element);
        float pointerHeight = PointerGap + pointerSize.Y + BobDistance;
        var reserved = new Rectangle(
            bounds.X, IsPointerAbove(bounds) ? bounds.Y : bounds.Y - pointerHeight, bounds.Width, bounds.Height + pointerHeight);
        var gap = new Vector2(NoteGap);
        return new(reserved.BottomLeft - gap, reserved.Size + 2 * gap);
    }

    Rectangle GetCanvasBounds(NavigatableElement element)
    {
        var viewportBounds = element.GetViewportRect();
        var canvasSize = new Vector2(Width, Height);
        return new((viewportBounds.BottomLeft - new Vector2(0.5f)) * canvasSize, viewportBounds.Size * canvasSize);
    }

    /// <summary>Updates the layer in each frame, after the cameras have moved so that the pointer does not lag.</summary>
    sealed class Updater(TutorialNoteLayer layer) : Component
    {
        protected override void OnEnabled() => Frame.OnCamerasMoved += layer.Refresh;
        protected override void OnDisabled() => Frame.OnCamerasMoved -= layer.Refresh;
    }
}
