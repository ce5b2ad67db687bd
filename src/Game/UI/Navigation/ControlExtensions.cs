using Engine;

namespace Game;

public static class ControlExtensions
{
    extension(Control control)
    {
        /// <summary>How the focus treats this control: <c>new TextButton("Open") { Navigatable = { submitOnce = true } }</c>.</summary>
        public NavigatableElement Navigatable => control.Get<NavigatableElement>()!;
    }
}
