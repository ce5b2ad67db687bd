using System.Collections;
using Xunit;

namespace Engine.Tests;

public class FrameTests : EngineTest
{
    class Worker : Component
    {
        protected override void OnFixedUpdate() => Say("fixed step");
        protected override void OnUpdate() => Say("update");
        protected override void OnLateUpdate() => Say("late update");

        public IEnumerator Work()
        {
            while (true)
            {
                yield return null;
                Say("routine");
                yield return new EndOfFrame();
                Say("end");
            }
        }
    }

    class Answer : Settling
    {
        protected override bool TryUpdateState() => true;
        protected override void UpdateCallbacks() => Say("answers settled");
    }

    /// <summary>Hundreds of components lean on this.</summary>
    [Fact]
    public void Everything_has_its_place_in_a_frame()
    {
        var worker = new Worker();
        World.Add(new SceneObject { Components = [worker] });
        Frame.Step(0.001f);
        worker.Run(worker.Work());
        Tween.Run(worker, 1, share => { if (share > 0) Say("tween"); });
        Wait();
        new Answer().SetDirty();
        Frame.OnCamerasMoved += () => Say("cameras moved");
        Hears("fixed step, update, tween, routine, task, late update, answers settled, cameras moved, end", () => Frame.Step(0.02f));

        static async void Wait()
        {
            await new Frames(1);
            Say("task");
        }
    }

    [Theory]
    [InlineData(1, 0.1f, 5)]
    [InlineData(0.5f, 0.1f, 2)]
    [InlineData(0, 0.1f, 0)]
    [InlineData(20, 0.01f, 10)]
    public void Fixed_steps_follow_the_speed_of_the_game(float scale, float seconds, int steps)
    {
        World.Add(new SceneObject { Components = [new Worker()] });
        Frame.Step(0.001f);
        Clock.Scale = scale;
        Hears(string.Concat(Enumerable.Repeat("fixed step, ", steps)) + "update, late update", () => Frame.Step(seconds));
    }
}
