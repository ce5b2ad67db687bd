namespace Game;

/// <summary>A piece of content that may or may not be used just now.</summary>
public interface IContentAtom
{
    bool IsAvailable { get; }
}

/// <summary>Wants to be found by more than its class: by its character, its phase of the day, its scene.</summary>
public interface IContentAtomQuery
{
    /// <summary>Called once, when all content is read.</summary>
    void SetupQuery(CMSDataTree root);
}

/// <summary>Of several that would do, the one with the highest priority is taken; 0 is usual.</summary>
public interface IPriorityAtom
{
    int GetPriority();
}

/// <summary>Of several that would do, one is drawn; twice the weight is twice the chance.</summary>
public interface IWeightedAtom
{
    int GetWeight();
}

/// <summary>Watches the game: subscribes to what it cares about once everything else has been started.</summary>
public interface ISetupableAtom
{
    void Setup();
}
