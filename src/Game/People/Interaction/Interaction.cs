using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// What an object of the scene does when the player taps it. Content writes it with whatever can be tapped.
/// </summary>
public sealed class Interaction
{
    const int FocusPriority = 100;              // after all that the day itself asks for, such as a door

    /// <summary>
    /// The width, height and depth in metres of the box that can be tapped, which stands on the origin.
    /// </summary>
    public required Vector3 size;

    /// <summary>What the player does, in one word for the button hint.</summary>
    public required LocalizedText verb;

    /// <summary>The dialogue that a tap plays, or null for the character's best one at that moment.</summary>
    public DialogSnippet? dialogSnippet;

    /// <summary>Whoever speaks when tapped, or null if the dialogue is nobody's in particular.</summary>
    public Character? character;

    public AudioEffect? sound;

    /// <summary>How the object moves when it is tapped, besides the bounce. The scale is not used.</summary>
    public PieceMotion? motion;

    /// <summary>The name of the object's piece that moves, or null for the whole.</summary>
    public ModelName? movingPiece;

    public float motionSeconds = 1;

    /// <summary>The icon of the bubble over the object while it has the focus, or null for no bubble.</summary>
    public Picture? bubbleIcon;

    /// <summary>An item that the player gets with the first tap.</summary>
    public EquipableItem? collectibleItem;

    /// <summary>Whether the object disappears with its item.</summary>
    public bool deactivateAfterCollection = true;

    /// <summary>Whether the object disappears with the first tap, even without an item.</summary>
    public bool collectAnyways;

    /// <summary>The model that appears in the place of an object that has disappeared, or null for none.</summary>
    public ModelName? deactivationEffect;

    /// <summary>Whether the object bounces when it is tapped.</summary>
    public bool hasClickEffect = true;

    /// <summary>How much is added to the object's scale while it has the focus.</summary>
    public float hoveroverScale = 0.08f;

    /// <summary>The seconds in which the object grows.</summary>
    public float hoverOverTime = 0.2f;

    /// <summary>The strategy by which the focus goes on from the object when the player presses a direction.</summary>
    public NavigationBehavior moveBehavior = new GetNextDirection();

    /// <summary>What content calls when the object is tapped, and when the player has collected its item.</summary>
    public SceneCalls? OnClick, OnCollected;

    /// <summary>What content calls when the object gets and loses the focus.</summary>
    public SceneCalls? OnSelected, OnDeselected;

    /// <summary>
    /// Creates the object that takes the player's taps and focus. Unless its <see cref="InteractableObject"/> is told
    /// otherwise, it makes the object move to which it is added.
    /// </summary>
    public SceneObject CreateHandle(string name)
    {
        var interactable = new InteractableObject
        {
            CollectibleItem = collectibleItem,
            DeactivateAfterCollection = deactivateAfterCollection,
            CollectAnyways = collectAnyways,
            DeactivationEffect = deactivationEffect,
            HasBubble = bubbleIcon is not null,
            BubbleIcon = bubbleIcon,
            HasClickEffect = hasClickEffect,
            HoveroverScale = hoveroverScale,
            HoverOverTime = hoverOverTime,
        };
        var dialogue = new DialogNodePlayer { dialogSnippet = dialogSnippet, character = character };
        interactable.OnClick += () => Respond(interactable, dialogue);
        interactable.OnCollected += () => OnCollected?.Invoke(interactable.ParentObject);
        interactable.OnSelected += () => OnSelected?.Invoke(interactable.ParentObject);
        interactable.OnDeselected += () => OnDeselected?.Invoke(interactable.ParentObject);

        var box = new BoxCollider { Size = size, Centre = new(0, size.Y / 2, 0) };
        var focus = new NavigatableElement3D
        {
            collider = box,
            Priority = FocusPriority,
            onSubmit = new(interactable.ClickTween),
            moveBehavior = moveBehavior,
            navigatableConditional = static () => !DialogManager.IsDialogRunning,
            InteractionInfo = new() { SubmitVerb = verb, CancelVerb = Text.None, ShowInOutline = true },
        };
        focus.onSelected += interactable.SelectTween;
        focus.onDeselected += interactable.DeselectTween;
        return new(name) { Components = [box, interactable, new SelectableObject(), dialogue, focus] };
    }

    void Respond(InteractableObject interactable, DialogNodePlayer dialogue)
    {
        sound?.PlayAt(interactable.Object);
        if (motion is not null) Move(interactable.ParentObject, motion);
        if (dialogSnippet is not null || character is not null) dialogue.PlayNode();
        OnClick?.Invoke(interactable.ParentObject);
    }

    void Move(SceneObject whole, PieceMotion path)
    {
        var part = movingPiece is { } piece ? whole.Find(piece.Name) : whole;
        if (part is null) return;                   // without a window the wagon has no models

        Tween.FinishAll(part);                      // every motion ends at rest
        var (position, rotation) = (part.LocalPosition, part.LocalRotation);
        MovingModel.Report(whole, motionSeconds);
        Tween.Run(part, motionSeconds, Pose, Easing.Linear);

        void Pose(float progress)
        {
            part.LocalPosition = position + path.GetOffset(progress);
            part.LocalRotation = rotation * Placement.GetWorldRotation(path.GetDegrees(progress));
        }
    }
}
