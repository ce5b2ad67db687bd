using System.Collections;
using Engine;

namespace Framework;

/// <summary>
/// A label that shows a random loading screen hint each time it is enabled, or nothing if there is none.
/// </summary>
public sealed class HintDisplay : BodyText
{
    [CarriedOver("the loading screen continues across a restart")] static Text lastHint = Text.None;

    /// <summary>Called when a new hint is shown.</summary>
    public Action? onShowingHint;

    /// <param name="continuesPrevious">Shows the previous hint instead of a new one, to bridge a restart.</param>
    public HintDisplay(bool continuesPrevious = false) => Add(new HintPicker(this, continuesPrevious));

    /// <summary>
    /// Puts a gameplay hint into the loading screen's hint label when enabled, waiting for the assets to load if
    /// necessary.
    /// </summary>
    sealed class HintPicker(HintDisplay display, bool continuesPrevious) : Component
    {
        protected override void OnEnabled()
        {
            display.Text = continuesPrevious ? lastHint : Text.None;
            if (!continuesPrevious) StartCoroutine(PickHint());
        }

        IEnumerator PickHint()
        {
            while (!CMSManager.AreAtomsLoaded) yield return null;
            if (!HintAtom.TryGetNextHint(out var hint)) yield break;

            lastHint = hint.GetText();
            display.Text = lastHint;
            display.onShowingHint.InvokeSafely(display);
        }
    }
}
