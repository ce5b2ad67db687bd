using System.Collections;
using Engine;

namespace Game;

/// <summary>Shows another hint every time it appears, or nothing when there is none.</summary>
public sealed class HintDisplay : BodyText
{
    [CarriedOver("a cover goes on")] static Text last = Text.None;

    /// <param name="goesOn">Shows the one that was chosen last.</param>
    public HintDisplay(bool goesOn = false) => Add(new Choosing(this, goesOn));

    sealed class Choosing(HintDisplay display, bool goesOn) : Component
    {
        protected override void OnEnabled() => StartCoroutine(Choose());

        IEnumerator Choose()
        {
            display.Text = goesOn ? last : Text.None;
            if (goesOn) yield break;
            while (!CMSManager.AreAtomsLoaded) yield return null;
            if (HintAtom.TryGetNextHint(out var hint)) display.Text = last = hint.GetText();
        }
    }
}
