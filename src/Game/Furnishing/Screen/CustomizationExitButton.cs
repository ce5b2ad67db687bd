using Engine;
using Framework;

namespace Game;

/// <summary>
/// The furnishing screen's button that leads back to the map or the shelves, wherever the player came from. The cancel
/// button first puts back an item in hand, then leaves the filter, and only then the screen. With an item in hand, the
/// focus does not come here.
/// </summary>
public sealed class CustomizationExitButton : TextButton
{
    public CustomizationExitButton() : base(Text.Key("Furnish_Done"))
    {
        IsPrimary = true;
        Icon = "confirm";
        OnSubmit = static () => SceneLoader.TryLoadPreviousScene();
        this.Navigatable.navigatableConditional =
            static () => ControllerManager.IsUsingPointer || !IDraggableSource.isDragging;
        Add(new CustomizationBackButton(leave: static () => SceneLoader.TryLoadPreviousScene()));
    }
}
