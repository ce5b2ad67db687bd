using System.Collections;

namespace Engine;

/// <summary>
/// The stack-based virtual machine that executes one dialogue. An exception from game code that a script calls is
/// logged with the script's file and line, and the dialogue continues.
/// </summary>
sealed class DialogueVirtualMachine(DialogueRunner runner, DialogueNode startNode)
{
    const int MaxNodeJumpsPerFrame = 1000;      // more than this is taken for an endless loop

    readonly Stack<object> stack = new();
    readonly List<(DialogueOption Option, int BodyStart)> pendingOptions = [];
    int programCounter;
    int nodeJumpsThisFrame;
    long lastNodeJumpFrame;

    public DialogueNode Node { get; private set; } = startNode;

    /// <summary>The coroutine that runs this dialogue, kept so that the runner can stop it.</summary>
    public Coroutine? Coroutine;

    /// <summary>The coroutine body that executes instructions until the dialogue ends or is stopped.</summary>
    public IEnumerator Run()
    {
        foreach (var view in runner.Views.ToArray()) Log.Guard(view, static view => view.DialogueStarted());

        Enter(Node);
        while (runner.IsCurrent(this))
        {
            if (!runner.LineProvider.LinesAvailable)
            {
                yield return null;
                continue;
            }

            var instruction = Node.Instructions[programCounter];
            programCounter++;

            var wait = Execute(instruction);
            if (wait is not null && runner.IsCurrent(this)) yield return wait;
        }
    }

    /// <summary>Executes one dialogue instruction. Returns a coroutine to wait for, or null if it is done.</summary>
    IEnumerator? Execute(Instruction instruction)
    {
        switch (instruction)
        {
            case Push push:
                stack.Push(push.Value);
                break;
            case ReadVariable read:
                stack.Push(Read(read));
                break;
            case WriteVariable write:
                Write(write, stack.Pop());
                break;
            case ApplyOperator apply:
                object[] operands = Pop(2);
                stack.Push(apply.Operator.Apply(operands[0], operands[1]));
                break;
            case FormatText format:
                stack.Push(LocalizedLine.FillPlaceholders(format.Text, PopAsText(format.PlaceholderCount)));
                break;
            case CallFunction call:
                stack.Push(Call(call));
                break;
            case RunCommand command:
                return StartCommand(command);
            case SayLine say:
                return ShowLine(Localize(say, say.Line));
            case AddOption option:
                CollectOption(option);
                break;
            case ShowOptions:
                return WaitForChoice(instruction);
            case Jump jump:
                programCounter = jump.Target;
                break;
            case JumpIfFalse jump:
                if (!(bool)stack.Pop()) programCounter = jump.Target;
                break;
            case EnterNode:
                JumpToNode(instruction, ScriptValue.ToText(stack.Pop()));
                break;
            case EndDialogue:
                runner.Stop();
                break;
        }
        return null;
    }

    object Read(ReadVariable read)
    {
        var variable = read.Variable;
        return CallSafely(read, fallback: variable.DefaultValue, () =>
            runner.Variables.TryGetValue(variable.Name, out var value)
                ? ScriptValue.ConvertTo(variable.Type, value)
                : variable.DefaultValue);
    }

    void Write(WriteVariable write, object value)
    {
        try
        {
            runner.Variables.SetValue(write.Variable.Name, ScriptValue.ConvertTo(write.Variable.Type, value));
        }
        catch (Exception error)
        {
            Log.Exception(write.Location, error);
        }
    }

    object Call(CallFunction call)
    {
        var function = call.Function;
        object[] arguments = Pop(function.Parameters.Length);
        return CallSafely(call, fallback: ScriptValue.GetDefault(function.ResultType), () =>
            ScriptValue.ConvertTo(function.ResultType, function.Invoke(arguments, call.Location) ?? ""));
    }

    IEnumerator? StartCommand(RunCommand run)
    {
        object[] arguments = Pop(run.Command.Parameters.Length);
        object? result = CallSafely(run, fallback: null, () => run.Command.Invoke(arguments, run.Location));
        return result is IEnumerator coroutine ? RunSafely(run, coroutine) : null;
    }

    LocalizedLine Localize(Instruction instruction, ScriptLine line)
    {
        string[] substitutions = PopAsText(line.PlaceholderCount);
        var untranslated = runner.Project.GetLocalizedLine(line.Id, substitutions);
        return CallSafely(instruction, fallback: untranslated, () =>
            runner.LineProvider.GetLocalizedLine(line.Id, substitutions));
    }

    IEnumerator ShowLine(LocalizedLine line)
    {
        DialogueView[] views = [.. runner.Views];
        var shown = CallViews(views, (view, finished) => view.RunLine(line, finished));
        if (!shown.IsDone) yield return shown;

        var dismissed = CallViews(views.Intersect(runner.Views), static (view, done) => view.DismissLine(done));
        if (!dismissed.IsDone) yield return dismissed;
    }

    void CollectOption(AddOption add)
    {
        var line = Localize(add, add.Line);
        bool isAvailable = (bool)stack.Pop();
        pendingOptions.Add((new(pendingOptions.Count, line, isAvailable), BodyStart: programCounter));
        programCounter = add.Target;
    }

    IEnumerator WaitForChoice(Instruction instruction)
    {
        var offered = pendingOptions.ToArray();
        pendingOptions.Clear();
        DialogueOption[] options = [.. offered.Select(entry => entry.Option)];

        int chosen = -1;
        if (options.Any(option => option.IsAvailable))
        {
            // The views get no completion callback here, so this wait ends only when all have failed or been destroyed.
            var viewsGone = CallViews(runner.Views, (view, _) => view.RunOptions(options, Select));
            var choice = new Until(() => chosen >= 0 || viewsGone.IsDone);
            if (!choice.IsDone) yield return choice;
        }

        if (chosen >= 0) programCounter = offered[chosen].BodyStart;
        else Log.Error($"{instruction.Location}: no answer is available, or no view can show the answers");

        void Select(int id)
        {
            if (chosen < 0 && options[id].IsAvailable) chosen = id;
        }
    }

    void JumpToNode(Instruction instruction, string name)
    {
        if (runner.Project.FindNode(name) is not { } node)
        {
            Abort(instruction, $"there is no node '{name}'");
            return;
        }

        if (lastNodeJumpFrame != Clock.Frame) nodeJumpsThisFrame = 0;
        lastNodeJumpFrame = Clock.Frame;
        nodeJumpsThisFrame++;
        if (nodeJumpsThisFrame >= MaxNodeJumpsPerFrame)
        {
            Abort(instruction, "endless loop: the dialogue jumps between nodes without ever waiting");
            return;
        }

        Enter(node);
    }

    void Enter(DialogueNode node)
    {
        Node = node;
        programCounter = 0;
        runner.LineProvider.PrepareForLines(node.Lines.Select(static line => line.Id));
    }

    void Abort(Instruction instruction, string problem)
    {
        Log.Error($"{instruction.Location}: {problem}");
        runner.Stop();
    }

    /// <summary>Pops values off the virtual machine's stack and returns them in the order they were pushed.</summary>
    object[] Pop(int count)
    {
        object[] values = new object[count];
        for (int i = count - 1; i >= 0; i--) values[i] = stack.Pop();
        return values;
    }

    string[] PopAsText(int count) => Array.ConvertAll(Pop(count), ScriptValue.ToText);

    /// <summary>
    /// Calls each dialogue view with a completion callback. Returns a wait that ends when every view has called back,
    /// thrown an exception or been destroyed.
    /// </summary>
    static Until CallViews(IEnumerable<DialogueView> views, Action<DialogueView, Action> call)
    {
        var pending = views.ToList();
        foreach (var view in pending.ToArray())
        {
            try
            {
                call(view, () => pending.Remove(view));
            }
            catch (Exception error)
            {
                Log.Exception(view, error);
                pending.Remove(view);
            }
        }
        return new(() => pending.TrueForAll(static view => view.IsDestroyed));
    }

    /// <summary>Wraps a command's coroutine and its nested ones, so that one that throws is logged and ends.</summary>
    static IEnumerator RunSafely(Instruction instruction, IEnumerator coroutine)
    {
        using var disposable = coroutine as IDisposable;
        Func<bool> moveNext = coroutine.MoveNext;
        while (CallSafely(instruction, fallback: false, moveNext))
            yield return coroutine.Current is IEnumerator nested ? RunSafely(instruction, nested) : coroutine.Current;
    }

    /// <summary>Calls game code for a script. If it throws, logs the script's line and returns the fallback.</summary>
    static T CallSafely<T>(Instruction instruction, T fallback, Func<T> call)
    {
        try
        {
            return call();
        }
        catch (Exception error)
        {
            Log.Exception(instruction.Location, error);
            return fallback;
        }
    }
}
