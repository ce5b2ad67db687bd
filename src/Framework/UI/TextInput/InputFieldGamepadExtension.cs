using System.Collections;
using Engine;

namespace Framework;

/// <summary>
/// Asks the platform's on-screen keyboard, if it has one, for the text of the field that has this component, when a
/// player without a pointer starts to edit it.
/// </summary>
public sealed class InputFieldGamepadExtension : Component, ISubmitHandler
{
    static readonly HashSet<InputFieldGamepadExtension> entriesAwaitingRequests = [];

    /// <summary>The question above the on-screen keyboard.</summary>
    public LocalizedString inputDescription = "Input_Field_Prompt_Generic";

    /// <summary>
    /// Whether to ask only when the player submits the field, instead of whenever it gets the keyboard. The request
    /// then stays open when the field loses the keyboard.
    /// </summary>
    public bool workOnSubit;

    Coroutine? request;

    /// <summary>Raised when a field starts or stops waiting for the on-screen keyboard.</summary>
    public static event Action? OnInputFieldsWaitingForInputChanged;

    /// <summary>The platform's on-screen keyboard. By default there is none.</summary>
    public static IInputFieldInteractionHandler InputFieldHandler { get; set; } = new EmptyInputFieldHandler();

    public static bool AreInputFieldsWaitingForInput => entriesAwaitingRequests.Count > 0;

    TextField Field => (TextField)Object;

    /// <summary>Asks for the field's text, unless a pointer is in use or the platform has no such keyboard.</summary>
    public void StartVirtualKeyboard()
    {
        if (ControllerManager.IsUsingPointer) return;

        Log.Message("Started Editing");
        Abandon();
        if (InputFieldHandler.SupportsRequestInput) request = StartCoroutine(AwaitInputFieldInput());
    }

    protected override void OnEnabled()
    {
        Field.OnStartTyping += OnSelected;
        Field.OnEndTyping += OnDeselected;
    }

    protected override void OnDisabled()
    {
        Field.OnStartTyping -= OnSelected;
        Field.OnEndTyping -= OnDeselected;
        Abandon();
    }

    void ISubmitHandler.OnSubmit()
    {
        if (workOnSubit) StartVirtualKeyboard();
    }

    void OnSelected()
    {
        if (!workOnSubit) StartVirtualKeyboard();
    }

    void OnDeselected(string text)
    {
        if (!workOnSubit) Abandon();
    }

    IEnumerator AwaitInputFieldInput()
    {
        Log.Message("Started waiting for provided text Input");
        StartWaitingForInput();

        InputFieldHandlerResult? answer = null;
        InputFieldHandler.RequestInput(Field, inputDescription.GetPropertyClean(), result => answer = result);
        while (answer is null) yield return null;

        // Entering the text ends the editing, which would abandon this request.
        request = null;
        if (!answer.cancelled && answer.result.Length > 0) Field.Value = answer.result;
        Object.Get<InputFieldEditingExtension>()?.StopEditingThis();

        StopWaitingForInput();
        Log.Message("Finished waiting for external text input");
    }

    /// <summary>Drops the open request. An answer that still comes is ignored.</summary>
    void Abandon()
    {
        request?.Stop();
        request = null;
        StopWaitingForInput();
    }

    void StartWaitingForInput()
    {
        if (entriesAwaitingRequests.Add(this)) OnInputFieldsWaitingForInputChanged.InvokeSafely(this);
    }

    void StopWaitingForInput()
    {
        if (entriesAwaitingRequests.Remove(this)) OnInputFieldsWaitingForInputChanged.InvokeSafely(this);
    }
}
