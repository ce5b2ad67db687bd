namespace Engine;

/// <summary>An answer the player may give. Those whose condition fails reach the views too, so that these can show them greyed out.</summary>
public sealed record DialogueOption(int Id, LocalizedLine Line, bool IsAvailable);

/// <summary>
/// Shows what a <see cref="DialogueRunner"/> plays. A line is over when every view has called <c>finished</c>; then each is
/// asked to dismiss it. A view that shows something takes its time, all others leave these methods as they are.
/// </summary>
public abstract class DialogueView : Component
{
    public virtual void DialogueStarted() { }
    public virtual void RunLine(LocalizedLine line, Action finished) => finished();
    public virtual void DismissLine(Action done) => done();

    /// <param name="selected">Takes the id of an option. The first available one that any view chooses counts.</param>
    public virtual void RunOptions(DialogueOption[] options, Action<int> selected) { }

    /// <summary>However the dialogue ended.</summary>
    public virtual void DialogueComplete() { }
}
