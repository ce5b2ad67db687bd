/*
 * Looks up a control's NavigatableElement on each access; callers rely on one being there.
 */
using Engine;

namespace Game;

public static class ControlExtension
{
    extension(Control control)
    {
        public NavigatableElement Navigatable => control.Get<NavigatableElement>()!;
    }
}
