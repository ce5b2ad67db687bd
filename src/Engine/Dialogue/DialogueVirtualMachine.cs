using System.Collections;

namespace Engine;

/// <summary>
/// One dialogue on its way through the script. When the game fails while it is called, that is reported with its place in
/// the script, and the dialogue goes on.
/// </summary>
sealed class DialogueVirtualMachine(DialogueRunner runner, DialogueNode start)
{
    const int MaxJumps = 1000;              // from node to node in one frame: more are a circle without end

    readonly Stack<object> values = new();
    readonly List<(DialogueOption Option, int Body)> answers = [];
    int next, jumps;
    long jumpFrame;

    public DialogueNode Node { get; private set; } = start;
    public Coroutine? Routine;

    public IEnumerator Play()
    {
        foreach (var view in runner.Views.ToArray()) Log.Guard(view, static it => it.DialogueStarted());
        while (runner.IsPlaying(this))
            if (Do(Node.Steps[next++]) is { } wait && runner.IsPlaying(this)) yield return wait;
    }

    /// <summary>Returns further steps when there may be something to wait for.</summary>
    IEnumerator? Do(Instruction step)
    {
        switch (step)
        {
            case Push push: values.Push(push.Value); break;
            case ReadVariable read: values.Push(Read(step, read.Variable)); break;
            case WriteVariable write: Write(step, write.Variable); break;
            case Join join: values.Push(join.Operator.Apply(Take(2))); break;
            case FillText fill: values.Push(LocalizedLine.Fill(fill.Text, TakeTexts(fill.Gaps))); break;
            case CallFunction call: values.Push(Evaluate(step, call.Function)); break;
            case RunCommand run: return Run(step, run.Command);
            case SayLine say: return Say(Localize(step, say.Line));
            case OfferAnswer offer: Offer(offer); break;
            case ChooseAnswer: return Choose(step);
            case Jump jump: next = jump.Target; break;
            case JumpUnless jump: if (!(bool)values.Pop()) next = jump.Target; break;
            case EnterNode: Enter(step, ScriptValue.ToText(values.Pop())); break;
            case EndDialogue: runner.Stop(); break;
        }
        return null;
    }

    object Read(Instruction step, ScriptVariable variable) => Try(step, variable.Neutral, () =>
        runner.Variables.TryGetValue(variable.Name, out var value) ? ScriptValue.To(variable.Neutral.GetType(), value) : variable.Neutral);

    void Write(Instruction step, ScriptVariable variable)
    {
        try { runner.Variables.SetValue(variable.Name, ScriptValue.To(variable.Neutral.GetType(), values.Pop())); }
        catch (Exception error) { Log.Exception(step.Place, error); }
    }

    object Evaluate(Instruction step, ScriptMethod function)
    {
        object[] given = Take(function.Parameters.Length);
        return Try(step, ScriptValue.NeutralOf(function.Result), () => ScriptValue.To(function.Result, function.Call(given) ?? ""));
    }

    IEnumerator? Run(Instruction step, ScriptMethod command)
    {
        object[] given = Take(command.Parameters.Length);
        return Try(step, null, () => command.Call(given)) is IEnumerator steps ? Guard(step, steps) : null;
    }

    /// <summary>Steps that fail count as over.</summary>
    static IEnumerator Guard(Instruction step, IEnumerator steps)
    {
        using var end = steps as IDisposable;
        Func<bool> move = steps.MoveNext;
        while (Try(step, false, move))
            yield return steps.Current is IEnumerator inner ? Guard(step, inner) : steps.Current;
    }

    LocalizedLine Localize(Instruction step, ScriptLine line)
    {
        string[] substitutions = TakeTexts(line.Gaps);
        return Try(step, runner.Project.GetLocalizedLine(line.Id, substitutions), () => runner.LineProvider.GetLocalizedLine(line.Id, substitutions));
    }

    IEnumerator Say(LocalizedLine line)
    {
        DialogueView[] views = [.. runner.Views];
        var said = Ask(views, (view, finished) => view.RunLine(line, finished));
        if (!said.IsDone) yield return said;
        var dismissed = Ask(views.Intersect(runner.Views), static (view, done) => view.DismissLine(done));
        if (!dismissed.IsDone) yield return dismissed;
    }

    void Offer(OfferAnswer offer)
    {
        var line = Localize(offer, offer.Line);
        answers.Add((new(answers.Count, line, IsAvailable: (bool)values.Pop()), next));
        next = offer.Target;
    }

    IEnumerator Choose(Instruction step)
    {
        var offered = answers.ToArray();
        answers.Clear();
        DialogueOption[] options = [.. offered.Select(answer => answer.Option)];
        int chosen = -1;
        if (options.Any(option => option.IsAvailable))
        {
            var gone = Ask(runner.Views, (view, _) => view.RunOptions(options, id => { if (chosen < 0 && options[id].IsAvailable) chosen = id; }));
            var choice = new Until(() => chosen >= 0 || gone.IsDone);
            if (!choice.IsDone) yield return choice;
        }
        if (chosen >= 0) next = offered[chosen].Body;
        else Log.Error($"{step.Place}: there was no answer to choose, or nobody to choose it");
    }

    /// <summary>Over when every view has answered or is gone.</summary>
    static Until Ask(IEnumerable<DialogueView> views, Action<DialogueView, Action> ask)
    {
        var missing = views.ToList();
        foreach (var view in missing.ToArray())
        {
            try { ask(view, () => missing.Remove(view)); }
            catch (Exception error)
            {
                Log.Exception(view, error);
                missing.Remove(view);
            }
        }
        return new(() => missing.TrueForAll(static view => view.IsDestroyed));
    }

    void Enter(Instruction step, string name)
    {
        if (jumpFrame != Clock.Frame) (jumpFrame, jumps) = (Clock.Frame, 0);
        if (runner.Project.Find(name) is { } node && ++jumps < MaxJumps) (Node, next) = (node, 0);
        else
        {
            Log.Error($"{step.Place}: {(jumps < MaxJumps ? $"there is no node '{name}'" : "the dialogue goes round in circles")}");
            runner.Stop();
        }
    }

    string[] TakeTexts(int count) => Array.ConvertAll(Take(count), ScriptValue.ToText);

    object[] Take(int count)
    {
        object[] taken = new object[count];
        while (count > 0) taken[--count] = values.Pop();
        return taken;
    }

    static T Try<T>(Instruction step, T otherwise, Func<T> call)
    {
        try { return call(); }
        catch (Exception error)
        {
            Log.Exception(step.Place, error);
            return otherwise;
        }
    }
}
