using Engine;

namespace Framework;

/// <summary>Gives UI controls direct access to their focus navigation component.</summary>
public static class ControlExtensions
{
    extension(Control control)
    {
        /// <summary>
        /// The control's focus navigation component, for use in initializers:
        /// <c>new TextButton("Open") { Navigatable = { submitOnce = true } }</c>.
        /// </summary>
        public NavigatableElement Navigatable => control.Get<NavigatableElement>()!;
    }

    /// <summary>Keeps the focus of keys and gamepad off a control whose work they do in another way.</summary>
    public static T ForPointerOnly<T>(this T control) where T : Control
    {
        control.Navigatable.navigatableConditional = static () => ControllerManager.IsUsingPointer;
        return control;
    }
}
