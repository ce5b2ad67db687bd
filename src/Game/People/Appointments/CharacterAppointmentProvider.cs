using Engine;

namespace Game;

/// <summary>Base class of the rules that say at which places an appointment lets its character appear.</summary>
public abstract class CharacterAppointmentProvider
{
    public abstract bool AvailableAtLocation(LocationTemplate location);
}

/// <summary>The appointment rule that stands for having no appointment. It allows no place.</summary>
[Kind("None")]
public sealed class NoAppointment : CharacterAppointmentProvider
{
    public override bool AvailableAtLocation(LocationTemplate location) => false;
}

/// <summary>The appointment rule that allows every place.</summary>
public sealed class EveryLocation : CharacterAppointmentProvider
{
    public override bool AvailableAtLocation(LocationTemplate location) => true;
}

/// <summary>The appointment rule that keeps a character away from all places.</summary>
public sealed class NoLocation : CharacterAppointmentProvider
{
    public override bool AvailableAtLocation(LocationTemplate location) => false;
}

/// <summary>The appointment rule that allows the listed places.</summary>
public sealed class AnyOfLocations : CharacterAppointmentProvider
{
    public LocationTemplate[] locations = [];

    public override bool AvailableAtLocation(LocationTemplate location) => locations.Contains(location);
}
