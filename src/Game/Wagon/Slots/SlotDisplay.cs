using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Shows the item that stands in one slot of the shop, or another one that is tried there. The model is added
/// beside the display's object, and stays when the display is disabled.
/// </summary>
/// <param name="mood">The season and weather for which the items' models are built.</param>
/// <param name="prepareSlot">Called for each slot that a shown item brings along, before it enters the world.</param>
public sealed class SlotDisplay(SlotReference slot, Mood mood, Action<SlotDisplay>? prepareSlot = null)
    : Component
{
    // How long an item moves when it appears or is pointed at, and when it was placed.
    const float ShortMoveSeconds = 0.3f, LongMoveSeconds = 2;

    IEquippableItemActivationEffect? _representationEffects;
    ILocalSlotEffect[] _localSlotEffects = [];
    Vector3 restingPosition;                    // of the model beside the display, after the effects of the slot

    public event Action? onItemChanged, onItemRemoved, onItemPreviewed, onItemPreviewEnded;
    public event Action? onItemPlaced, onItemShowed, onItemHovered, onItemPickup;

    public SlotReference slotReference => slot;

    /// <summary>The object at which the model stands. Defaults to the display's own.</summary>
    public SceneObject representationRoot { get => field ?? Object; init; }

    /// <summary>The marker of the slot on the furnishing screen, or null.</summary>
    public SceneObject? slotCircle { get; set; }

    /// <summary>The model that is shown, or null.</summary>
    public SceneObject? representation { get; private set; }

    /// <summary>Shows an item's model in place of what was shown before, or nothing for null.</summary>
    public void ShowItem(EquipableItem? item)
    {
        EndSlotEffects();
        if (representation is not null)
        {
            foreach (var inner in representation.GetAll<SlotDisplay>()) inner.ShowItem(null);
            DestroyVisualization();
            onItemPreviewEnded?.Invoke();
        }

        if (item is null) return;

        if (item.template is not { } template)
        {
            Log.Warning($"[EquipableItem]The template for {item.name} is null. Aborting Showing.");
            return;
        }
        Show(item, template);
    }

    /// <summary>Shows the item that stands in the slot.</summary>
    public void UpdateSlotDisplay() => ShowItem(slotReference.GetItem());

    /// <summary>Removes the shown model.</summary>
    public void DestroyVisualization()
    {
        if (representation.Alive is { } model)
        {
            ModelBatcher.ReportChange(Object);
            if (_representationEffects is { } effects) effects.Destroy(model);
            else model.Destroy();
        }
        representation = null;
        _representationEffects = null;
    }

    public void PlayPreviewEffects()
    {
        Animate(static (effects, model) => effects.Preview(model));
        onItemPreviewed?.Invoke();
    }

    public void PlayPickupEffects()
    {
        Animate(static (effects, model) => effects.Pickup(model));
        onItemPickup?.Invoke();
    }

    public void PlayPlacementEffects()
    {
        Animate(
            (effects, model) => effects.Placement(
                model, Vector3.Transform(restingPosition, model.Parent!.LocalToWorld)),
            LongMoveSeconds);
        onItemPlaced?.Invoke();
    }

    public void PlayLocationEffects() => Animate(static (effects, model) => effects.Location(model));

    /// <summary>Lets the item react to the pointer or the focus.</summary>
    public void PlayHoverEffects()
    {
        Animate(static (effects, model) => effects.Hover(model));
        onItemHovered?.Invoke();
    }

    /// <summary>Undoes <see cref="PlayHoverEffects"/>.</summary>
    public void PlayUnHoverEffects() => Animate(static (effects, model) => effects.UnHover(model));

    protected override void OnEnabled()
    {
        slotCircle?.Active = SceneLoader.IsCustomizationScene;
        UpdateSlotDisplay();
        Slots.onSlotChanged += OnSlotChanged;
    }

    protected override void OnDisabled() => Slots.onSlotChanged -= OnSlotChanged;

    // The slot may hold something else by the time it is shown again.
    protected override void OnDestroyed() => EndSlotEffects();

    void EndSlotEffects()
    {
        foreach (var effect in _localSlotEffects) effect.RemovedOrStoppedPreviewFrom(slotReference);
        _localSlotEffects = [];
    }

    void OnSlotChanged(SlotReference changed)
    {
        if (changed != slot) return;

        UpdateSlotDisplay();
        (slot.isFree ? onItemRemoved : onItemChanged)?.Invoke();
    }

    /// <summary>Plays an animation of the shown model, if it has any.</summary>
    /// <param name="seconds">When the model has come to rest.</param>
    void Animate(Action<IEquippableItemActivationEffect, SceneObject> play, float seconds = ShortMoveSeconds)
    {
        if (_representationEffects is not { } effects || representation.Alive is not { } model) return;

        ModelBatcher.ReportChange(Object, seconds);
        SetMoving(model, true);
        play(effects, model);
        Tween.Run(model, seconds, static _ => { }, done: () => SetMoving(model, false));
    }

    /// <summary>
    /// Has a model drawn anew in every frame while it moves. It then casts no shadow, which saves time.
    /// </summary>
    static void SetMoving(SceneObject model, bool isMoving)
    {
        foreach (var renderer in model.GetAll<MeshRenderer>())
        {
            renderer.IsDynamic = isMoving;
            renderer.CastsShadow = !isMoving;
        }
        MainCamera.camera?.InvalidateStaticCache();
    }

    void Show(EquipableItem item, ItemTemplate template)
    {
        representation = template.Instantiate(mood);
        ComponentSet.AddTo(representation, item.name);
        representation.Add(new SlottedItems(template.model.Name, mood, prepareSlot));

        var place = (representationRoot.Position, representationRoot.Rotation);
        (Object.Parent ?? Object).Add(representation);
        (representation.Position, representation.Rotation) = place;
        ModelBatcher.ReportChange(Object);

        _representationEffects = SlotKind.Of(item.GetAttributes())?.activationEffect;
        _localSlotEffects = template.slotEffects;
        foreach (var effect in _localSlotEffects) effect.PlacedOrPreviewedAt(representation, slotReference);
        restingPosition = representation.LocalPosition;
        onItemShowed?.Invoke();
    }
}
