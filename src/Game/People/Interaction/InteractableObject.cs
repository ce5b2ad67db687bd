using System.Numerics;
using Engine;
using Framework;

namespace Game;

/// <summary>
/// Lets an object of the scene react to the player: it grows while it has the focus, bounces when it is used, and can
/// hand over an item. The <see cref="NavigatableElement3D"/> on the same object calls its methods.
/// </summary>
public sealed class InteractableObject : Component
{
    const float BounceScale = 0.1f, BounceSeconds = 0.2f, BounceElasticity = 0.055f;

    /// <summary>Whether the object disappears for good when the player has collected its item.</summary>
    public bool DeactivateAfterCollection = true;

    /// <summary>Whether a bubble with <see cref="BubbleIcon"/> shows over the object while it has the focus.</summary>
    public bool HasBubble;

    /// <summary>Whether the object bounces when it is used.</summary>
    public bool HasClickEffect = true;

    /// <summary>Whether each use collects the object, even if it has no item.</summary>
    public bool CollectAnyways;

    public EquipableItem? CollectibleItem;

    /// <summary>The model that appears where the collected object was, such as an empty hook.</summary>
    public ModelName? DeactivationEffect;

    /// <summary>How much is added to the object's scale while it has the focus.</summary>
    public float HoveroverScale = 0.08f;

    /// <summary>The seconds in which the object grows.</summary>
    public float HoverOverTime = 0.2f;

    public Picture? BubbleIcon;

    Tween? ScaleTween, PunchTween;
    IViewportPositionProvider? _positionProvider;
    LocalBubbleDisplay? _display;
    SceneObject? scaledObject;                  // the one whose scale at rest is known
    Vector3 scaleAtRest;
    float growth, bounce;
    bool WasClicked;

    public event Action? OnClick, OnCollected, OnSelected, OnDeselected;

    /// <summary>
    /// The object that grows, bounces and disappears. By default it is the parent of the component's object.
    /// </summary>
    public SceneObject ParentObject { get => field.Alive ?? Object.Parent ?? Object; set; } = null!;

    /// <summary>Makes the object grow. Called when it gets the focus.</summary>
    public void SelectTween()
    {
        OnSelected.InvokeSafely(this);

        ScaleTween ??= new(this, HoverOverTime, amount => SetScale(growth: amount * HoveroverScale, bounce));
        ScaleTween.Play();
        MovingModel.Report(ParentObject, HoverOverTime);
        if (HasBubble) ShowBubble();
    }

    /// <summary>Lets the object return to its size. Called when it loses the focus.</summary>
    public void DeselectTween()
    {
        OnDeselected.InvokeSafely(this);

        ScaleTween?.PlayBackwards();
        MovingModel.Report(ParentObject, HoverOverTime);
        HideBubble(stopFollowing: false);
    }

    /// <summary>Makes the object bounce, and hands over its item. Called when the player uses it.</summary>
    public void ClickTween()
    {
        OnClick.InvokeSafely(this);

        if (HasClickEffect)
        {
            PunchTween ??= new(this, BounceSeconds, amount => SetScale(growth, bounce: amount * BounceScale))
            {
                Ease = static time => Easing.Punch(1, BounceElasticity)(Easing.InOutExpo(time)),
            };
            PunchTween.Restart();
            MovingModel.Report(ParentObject, BounceSeconds);
        }
        HideBubble(stopFollowing: true);

        bool isFirstFind = CollectibleItem is not null && !WasClicked;
        if (!isFirstFind && !CollectAnyways) return;

        bool disappears = DeactivateAfterCollection || CollectAnyways;
        if (disappears) SpawnDeactivationEffect();
        WasClicked = true;
        CollectibleItem?.AddToOwned();
        OnCollected.InvokeSafely(this);
        if (disappears) ParentObject.Active = false;
    }

    protected override void OnEnabled()
    {
        if (CollectibleItem is { IsOwned: true } && DeactivateAfterCollection) ParentObject.Active = false;
    }

    protected override void OnDisabled()
    {
        ScaleTween?.Stop();
        PunchTween?.Stop();
        (ScaleTween, PunchTween) = (null, null);
        HideBubble(stopFollowing: true);

        // Whatever was cut short would otherwise add to the object's size each time.
        if (scaledObject.Exists()) SetScale(growth: 0, bounce: 0);
    }

    void SetScale(float growth, float bounce)
    {
        if (scaledObject != ParentObject)
        {
            scaledObject = ParentObject;
            scaleAtRest = scaledObject.LocalScale;
        }

        this.growth = growth;
        this.bounce = bounce;
        scaledObject.LocalScale = scaleAtRest + new Vector3(growth + bounce);
    }

    void ShowBubble()
    {
        HideBubble(stopFollowing: false);
        _positionProvider ??= new NavigatableViewportPositionProvider
        {
            element = Object.Get<NavigatableElement3D>()!,
        };
        _display = LocalBubblePool.Get(_positionProvider, LocalDialogBubbleType.Interactability);
        if (BubbleIcon is not null)
        {
            _display?.ShowSprite(BubbleIcon);
        }
        else
        {
            Log.Warning($"Bubble Icon on {Object.Name} was not set. "
                + "Please add an according Icon to the interactableObject.");
        }
    }

    void HideBubble(bool stopFollowing)
    {
        if (_display.Alive is { } shown) LocalBubblePool.Return(shown, stopFollowing);
        _display = null;
    }

    void SpawnDeactivationEffect()
    {
        if (DeactivationEffect is not { } model) return;

        SceneObjectSpawner.PlaceNear(this, model, effect =>
        {
            (ParentObject.Parent ?? ParentObject).Add(effect);
            (effect.Position, effect.Rotation) = (ParentObject.Position, Quaternion.Identity);
        });
    }
}
