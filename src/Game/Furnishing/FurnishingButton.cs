using Engine;
using Framework;

namespace Game;

/// <summary>The corner button that leads to the furnishing of the wagon.</summary>
public sealed class FurnishingButton : CornerButton
{
    public FurnishingButton(bool hasWord = false)
        : base("Furnish", "slot-floor", hasWord ? Text.Key("Corner_Furnish") : null, "condition_CanFurnish")
    {
        Hotkey = new(InputActionIds.CustomizationButton);
        OnSubmit = static () => SceneLoader.LoadScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
    }

    protected override int CountNew() => Newable<EquipableItem>.Instance.newEntries.Count;
}
