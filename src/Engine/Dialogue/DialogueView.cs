namespace Engine;

/// <summary>
/// An answer that the player can choose in a dialogue. Answers whose condition is false reach the views too, marked as
/// unavailable, so that they can be shown greyed out.
/// </summary>
public sealed record DialogueOption(int Id, LocalizedLine Line, bool IsAvailable);

/// <summary>
/// Base class of components that present the lines and answers of a running dialogue. The runner waits until every view
/// has finished a line, then asks each to dismiss it. By default a view shows nothing and finishes at once.
/// </summary>
public abstract class DialogueView : Component
{
    public virtual void DialogueStarted() { }

    /// <summary>Shows a line of dialogue. The view calls <paramref name="finished"/> when it is done with it.</summary>
    public virtual void RunLine(LocalizedLine line, Action finished) => finished();

    /// <summary>Hides the current line of dialogue. The view calls <paramref name="done"/> when it is gone.</summary>
    public virtual void DismissLine(Action done) => done();

    /// <summary>Shows the answers that the player can choose from.</summary>
    /// <param name="selected">Takes an option's id. The first available option that any view selects wins.</param>
    public virtual void RunOptions(DialogueOption[] options, Action<int> selected) { }

    /// <summary>Called when the dialogue has ended, was stopped, or its runner was disabled.</summary>
    public virtual void DialogueComplete() { }
}
