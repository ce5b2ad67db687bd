using Engine;
using Framework;

namespace Game.Tests;

/// <summary>
/// Finds texts that are cut off, out of their panel, or on top of each other, and controls that reach out of the
/// screen.
/// </summary>
sealed class TextCheck : IScreenCheck
{
    const float Tolerance = 2.5f;           // pixels; lines of text are a little higher than their letters

    public IEnumerable<string> FindFaults(GameHost game, SimulatedGamepad gamepad)
    {
        var shown = ShownElement.FindAll();
        var texts = new List<(int Index, ShownElement Shown, Label Label)>();
        foreach (var (i, element) in shown.Index())
        {
            bool isCovered = shown.Skip(i + 1).Any(other => other.IsPanel && Contains(other.Bounds, element.Visible));
            if (isCovered) continue;

            bool isOnScreen = IsScrolled(element) || Contains(new(default, Screen.Size), element.Bounds);
            if (element.Element is Control && !isOnScreen)
                yield return $"{element.Element} reaches out of the screen: {element.Bounds}";
            if (element.Element is Label label && label.ShownText.Trim() != "") texts.Add((i, element, label));
        }

        foreach (var (i, text, label) in texts)
        {
            string name = $"'{label.ShownText}'";
            if (!IsScrolled(text) && !Contains(text.Visible, text.Bounds)) yield return $"{name} is cut off";
            if (label.ShownLayout.BreaksWord) yield return $"{name} has a word that breaks without a hyphen";

            var panel = shown.Take(i)
                .LastOrDefault(other => other.Element is Control or Image && IsAncestor(other.Element, label));
            if (panel is not null && !IsScrolled(text) && !IsGlyph(label) && !Contains(panel.Bounds, text.Bounds))
                yield return $"{name} reaches out of {panel.Element}";

            var cover = shown.Skip(i + 1).FirstOrDefault(other =>
                other.Element is Image { Picture.SliceBorders: var borders }
                && borders != default
                && other.IsPanel
                && Overlap(other.Bounds, text.Visible)
                && IsSameLayer(other.Element, label));
            if (cover is not null) yield return $"{name} is partly covered by {cover.Element}";

            foreach (var (j, other, otherLabel) in texts)
            {
                if (j <= i) continue;
                var common = ShownElement.Intersect(text.Visible, other.Visible);
                bool isSeparated = shown[i..j].Exists(between => between.IsPanel && Contains(between.Bounds, common));
                if (Overlap(text.Visible, other.Visible) && !isSeparated)
                    yield return $"{name} overlaps '{otherLabel.ShownText}'";
            }
        }
    }

    /// <summary>
    /// Returns whether a label shows only the glyph of a button, which may hang over the edge of a control.
    /// </summary>
    static bool IsGlyph(Label label) => label.ShownText.Trim(RichText.PicturePlaceholder) == "";

    static bool IsScrolled(ShownElement shown) =>
        shown.Element.GetInParents<ScrollView>() is not null || shown.Element.GetInParents<CreditsScreen>() is not null;

    static bool IsAncestor(SceneObject ancestor, SceneObject element)
    {
        while (element.Parent is { } parent)
        {
            if (parent == ancestor) return true;
            element = parent;
        }
        return false;
    }

    /// <summary>
    /// Returns whether two elements are parts of one screen, and neither belongs to a dialog over it.
    /// </summary>
    static bool IsSameLayer(SceneObject a, SceneObject b) => FindLayer(a) is { } layer && layer == FindLayer(b);

    static SceneObject? FindLayer(SceneObject? element)
    {
        while (element is not (null or LocalUIManager) && element.Get<Modal>() is null) element = element.Parent;
        return element;
    }

    static bool Overlap(Rectangle a, Rectangle b)
    {
        var common = ShownElement.Intersect(a, b);
        return MathF.Min(common.Width, common.Height) > 2 * Tolerance;
    }

    static bool Contains(Rectangle outer, Rectangle inner) =>
        inner.X >= outer.X - Tolerance
        && inner.Y >= outer.Y - Tolerance
        && inner.Right <= outer.Right + Tolerance
        && inner.Top <= outer.Top + Tolerance;
}
