using Engine;
using Framework;

namespace Game;

/// <summary>The corner button that leads to the furnishing of the wagon.</summary>
public sealed class FurnishingButton : CornerButton
{
    readonly CustomizationConfig config = CMSManager.Get<CustomizationConfig>(CustomizationConfig.Name);

    public FurnishingButton(bool hasWord = false)
        : base("Furnish", "slot-floor", hasWord ? Text.Key("Corner_Furnish") : null, "condition_CanFurnish")
    {
        Hotkey = new(InputActionIds.CustomizationButton);
        OnSubmit = static () => SceneLoader.LoadScene(SceneLoader.CUSTOMIZATION_SCREEN_SCENE);
    }

    /// <summary>Counts only what has a card there, because nothing else could lose its mark.</summary>
    protected override int CountNew()
    {
        int count = 0;
        foreach (var item in Newable<EquipableItem>.Instance.newEntries)
        {
            if (CustomizationUIManager.Lists(item, config.defaultAttributes)) count++;
        }
        return count;
    }
}
