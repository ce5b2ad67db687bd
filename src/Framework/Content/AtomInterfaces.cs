namespace Framework;

/// <summary>An asset whose availability depends on the current state of the game.</summary>
public interface IContentAtom
{
    /// <summary>Whether the current state of the game allows this content asset to be picked or used.</summary>
    bool IsAvailable { get; }
}

/// <summary>
/// An asset that indexes itself in the content database under further keys than its class, such as
/// a character or scene.
/// </summary>
public interface IContentAtomQuery
{
    /// <summary>
    /// Adds the asset to the content index under its key paths. Called once, after all content is loaded.
    /// </summary>
    void SetupQuery(CMSDataTree root);
}

/// <summary>An asset with a priority, for queries that choose the highest-priority candidate.</summary>
public interface IPriorityAtom
{
    /// <summary>
    /// Returns the content asset's priority when one of several is chosen. Higher wins, and 0 is the usual value.
    /// </summary>
    int GetPriority();
}

/// <summary>An asset with a weight, for weighted random picks among candidates.</summary>
public interface IWeightedAtom
{
    /// <summary>Returns the asset's weight in a random pick. Its chance is proportional to the weight.</summary>
    int GetWeight();
}

/// <summary>An asset that subscribes to events once during start-up.</summary>
public interface ISetupableAtom
{
    /// <summary>
    /// Lets a content asset subscribe to events at start-up. Called after the run, settings and language
    /// are loaded.
    /// </summary>
    void Setup();
}

/// <summary>An asset whose set-up during start-up takes more than one frame, such as one that loads a file.</summary>
public interface IAsyncSetupableAtom
{
    /// <summary>
    /// Sets the content asset up at start-up, after its <see cref="ISetupableAtom.Setup"/> if it has both. The next
    /// asset waits for the task.
    /// </summary>
    Task Setup();
}
