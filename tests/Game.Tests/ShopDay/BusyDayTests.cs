using Xunit;

namespace Game.Tests;

/// <summary>Tests the cost of the frames of a crowded day in the rain, apart from drawing them.</summary>
public sealed class BusyDayTests : VisitorDayTest
{
    [Fact]
    public void A_frame_in_which_nothing_begins_or_ends_allocates_nothing()
    {
        TestCrowd.InviteBusyDays();
        Arrive(TestCrowd.BusiestPlace, Weather.Rain);
        Host.OpenShop().UntilBusy().Until(static () => Player.Offer is not null);

        using var recorder = new FrameRecorder(Host);
        Host.Play(10);

        Assert.Equal(0, FrameRecorder.GetSteadyAllocation(recorder.Samples));
        Assert.Empty(Errors);
    }
}
