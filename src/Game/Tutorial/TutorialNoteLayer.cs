using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// The UI layer that shows the note of the tutorial's current step. The note hangs near the control that the step is
/// about or, without one, low on the screen. It covers nothing but visitors who walk past later, and takes neither the
/// focus nor the pointer.
/// </summary>
public sealed class TutorialNoteLayer : UIObject
{
    const float CheckSeconds = 0.25f;           // between two searches for the target and for room
    const float BobDistance = 10, BobSeconds = 1.1f;
    const float PointerGap = 8;                 // between the target and the tip
    const float NoteGap = 24;                   // around the target and the pointer

    static readonly Vector2 pointerSize = new(78, 94);
    static readonly Vector2[] sides = [Vector2.UnitY, -Vector2.UnitY, Vector2.UnitX, -Vector2.UnitX];

    readonly TutorialCard[] cards;
    readonly Image pointer = new("kit/pointer")
    {
        Size = pointerSize, Pivot = new(0.5f, 0.1f), Active = false, IsHitTarget = false,
    };
    readonly FreeSpaceFinder space;

    TutorialCard? shownCard;
    NavigatableElement? target;
    Vector2 side = Vector2.UnitY;               // from the target to the pointer
    float promptOverhang;                       // of the button prompt that hangs below the target
    bool liesOnPanel;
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
        bool isCovered = InputBlocker.IsGameBusy || ModalStack.IsBlocked(this);
        if (isCovered || shownCard is { IsWanted: false }) Hide();
        if (isCovered) return;

        if (Clock.UnscaledTime >= nextCheckTime)
        {
            nextCheckTime = Clock.UnscaledTime + CheckSeconds;
            ShowWantedCard();
        }

        MovePointer();
    }

    /// <summary>Shows the first note of the current step whose controls are on the screen, or else none.</summary>
    void ShowWantedCard()
    {
        foreach (var card in cards)
        {
            if (!card.IsWanted) continue;

            var cardTarget = FindTarget(card.Note);
            if (cardTarget is null && card.Note.targets.Length > 0) continue;

            if (card != shownCard) Hide();
            target = cardTarget;
            card.ShowDevice();
            Place(card);
            return;
        }

        Hide();         // the controls are still to come, or have been used
    }

    static NavigatableElement? FindTarget(TutorialNote note)
    {
        var usable = NavigatableBase.CurrentlyAvailable;
        foreach (string name in note.targets)
        {
            for (int i = 0; i < usable.Count; i++)
            {
                var control = usable[i].Object;
                bool isLeaving = control is UIObject { IsLeaving: true };
                if (control.Name == name && !isLeaving && usable[i].IsOnScreen && !ModalStack.IsBlocked(control))
                    return usable[i];
            }
        }
        return null;
    }

    /// <summary>
    /// Shows a card where it covers nothing, or else on an empty part of a panel. Without room the pointer alone has to
    /// do.
    /// </summary>
    void Place(TutorialCard card)
    {
        bool isShown = card.Active;
        space.Update();
        var reserved = target is null ? default : ReserveTarget();
        var size = new Vector2(card.Width, card.Height);
        var present = new Rectangle(card.Offset - size / 2, size);
        shownCard = card;
        if (isShown && !present.Overlaps(reserved) && space.IsFree(present, liesOnPanel)) return;

        bool hasRoom = TryFindPlace(card, reserved, out var place);
        card.Active = hasRoom;
        card.Offset = place.Centre;
        if (!hasRoom || isShown) return;

        card.Unfold();
        UISounds.Play("sound_Popup", isMinor: true);
    }

    /// <summary>Looks for room for a card, which takes another width where it has none at its usual one.</summary>
    bool TryFindPlace(TutorialCard card, Rectangle reserved, out Rectangle place)
    {
        place = default;
        foreach (bool coversPanels in (ReadOnlySpan<bool>)[false, true])
        {
            liesOnPanel = coversPanels;
            foreach (float width in TutorialCard.Widths)
            {
                if (TryFindPlace(card, width, reserved, out place)) return true;
            }
        }
        return false;
    }

    bool TryFindPlace(TutorialCard card, float width, Rectangle reserved, out Rectangle place)
    {
        card.SetWidth(width);
        var near = target is null ? new(0, -Height / 2) : reserved.Centre;
        return space.TryFind(new(card.Width, card.Height), near, reserved, liesOnPanel, out place);
    }

    void Hide()
    {
        if (shownCard is { Active: true })
        {
            shownCard.Fold();
            UISounds.Play("sound_Fold", isMinor: true);        // the action that completes a step is heard
        }

        shownCard = null;
        target = null;
        side = Vector2.UnitY;
        nextCheckTime = 0;
        pointer.Active = false;
    }

    /// <summary>
    /// Decides on which side of the target the pointer is, and returns the room that both take up together.
    /// </summary>
    Rectangle ReserveTarget()
    {
        var bounds = space.ToCanvas(target!.GetViewportRect());
        promptOverhang = MeasurePromptOverhang(bounds);
        if (!space.IsBlank(GetPointerBounds(bounds, side), avoidsControls: true))
        {
            side = FindSide(bounds, avoidsControls: true)
                ?? FindSide(bounds, avoidsControls: false)
                ?? GetInnerSide(bounds);
        }

        var pointerBounds = GetPointerBounds(bounds, side);
        var gap = new Vector2(NoteGap);
        return Rectangle.FromCorners(
            Vector2.Min(bounds.BottomLeft, pointerBounds.BottomLeft) - gap,
            Vector2.Max(bounds.BottomLeft + bounds.Size, pointerBounds.BottomLeft + pointerBounds.Size) + gap);
    }

    float MeasurePromptOverhang(Rectangle bounds)
    {
        var glyph = target!.Object.GetInChildren<ButtonPrompt>()?.GetInChildren<Label>();
        return glyph is { IsActiveInWorld: true }
            ? MathF.Max(0, bounds.Y - space.ToCanvas(glyph.GetViewportBounds()).Y)
            : 0;
    }

    /// <summary>Returns the first side of a target where the pointer covers nothing, or null.</summary>
    Vector2? FindSide(Rectangle bounds, bool avoidsControls)
    {
        foreach (var candidate in sides)
        {
            if (space.IsBlank(GetPointerBounds(bounds, candidate), avoidsControls)) return candidate;
        }
        return null;
    }

    /// <summary>Returns the side of a target, above or below, that lies towards the middle of the screen.</summary>
    static Vector2 GetInnerSide(Rectangle bounds) => bounds.Centre.Y > 0 ? -Vector2.UnitY : Vector2.UnitY;

    void MovePointer()
    {
        pointer.Active = target.Exists();
        if (!pointer.Active) return;

        float phase = (float)(Clock.UnscaledTime % BobSeconds / BobSeconds);
        float bob = UIMotion.IsReduced ? 0 : BobDistance * (1 - MathF.Cos(phase * MathF.Tau)) / 2;
        var bounds = space.ToCanvas(target!.GetViewportRect());
        pointer.Offset = bounds.Centre + side * (bounds.Size / 2 + new Vector2(GetGap(side) + bob));
        pointer.LocalRotation = Rotations.FromDegrees(0, 0, side.Y < 0 ? 180 : -90 * side.X);
    }

    /// <summary>Returns the distance from the target to the tip of the pointer on one side of it.</summary>
    float GetGap(Vector2 direction) => direction.Y < 0 ? PointerGap + promptOverhang : PointerGap;

    /// <summary>Returns the room that the pointer needs on one side of a target.</summary>
    Rectangle GetPointerBounds(Rectangle target, Vector2 side)
    {
        float length = pointerSize.Y + BobDistance;
        var size = side.Y == 0 ? new Vector2(length, pointerSize.X) : new Vector2(pointerSize.X, length);
        var centre = target.Centre + side * (target.Size / 2 + new Vector2(GetGap(side) + length / 2));
        return new(centre - size / 2, size);
    }

    /// <summary>
    /// Updates the layer in each frame, after the cameras have moved so that the pointer does not lag.
    /// </summary>
    sealed class Updater(TutorialNoteLayer layer) : Component
    {
        protected override void OnEnabled() => Frame.OnCamerasMoved += layer.Refresh;
        protected override void OnDisabled() => Frame.OnCamerasMoved -= layer.Refresh;
    }
}
