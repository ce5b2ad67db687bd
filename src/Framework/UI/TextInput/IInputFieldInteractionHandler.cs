using Engine;

namespace Framework;

/// <summary>A platform's service that asks the player for a text, such as an on-screen keyboard.</summary>
public interface IInputFieldInteractionHandler
{
    /// <summary>Whether the service can be used at all.</summary>
    bool SupportsRequestInput { get; }

    /// <summary>Asks the player for the text of a field.</summary>
    /// <param name="onFinished">Called on any thread with the answer, at once or later.</param>
    void RequestInput(TextField inputField, string description, Action<InputFieldHandlerResult>? onFinished);
}

/// <summary>The player's answer to a request for a text. It is a class, so that any thread can hand it over whole.</summary>
public sealed record InputFieldHandlerResult(bool cancelled, string result);

/// <summary>The service of a platform without an on-screen keyboard.</summary>
public sealed class EmptyInputFieldHandler : IInputFieldInteractionHandler
{
    public bool SupportsRequestInput => false;

    public void RequestInput(TextField inputField, string description, Action<InputFieldHandlerResult>? onFinished) =>
        onFinished?.Invoke(new(cancelled: true, result: ""));
}
